#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Explains the upgrades to a new player.
class SimpleTutorial : public engine::Component {
public:
    static inline engine::Static<bool> IsTutorialOnScene{false};
    static inline engine::Static<bool> IsAnyTutorialEnabled{false};
};
