#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// A weapon that fires at the start of a run.
class WeaponAnimationController : public engine::Component {
public:
    static inline engine::Static<bool> playShoot{false};

    bool selected = false;
    float startGameplayAdditionalDelay = 0;  ///< seconds
};
