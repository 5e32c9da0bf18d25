#pragma once
#include "engine/scene/Component.h"

class FighterController;

/// Keeps both fighters within the ropes around its object and leads the fight back to the middle.
class FightRing : public engine::Component {
public:
    float reach = 3;        ///< to each side, metres
    float leadBack = 0.4f;  ///< share of the way per second

    void OnLateUpdate() override;

private:
    void Hold(FighterController& fighter, const engine::Vector3& shift) const;

    engine::Ref<FighterController> player;
};
