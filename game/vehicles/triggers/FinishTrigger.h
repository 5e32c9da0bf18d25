#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The finish of a level.
class FinishTrigger : public engine::Component {
public:
    static inline engine::Static<bool> IsDone{false};

    engine::Ref<engine::SceneObject> endPosTrans;
};
