#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The goal of a level.
class SceneTarget : public engine::Component {
public:
    static inline engine::Static<engine::Ref<SceneTarget>> Ins;

    engine::Vector3 EndPos() const { return Position(); }
};
