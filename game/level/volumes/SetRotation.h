#pragma once
#include "engine/scene/Component.h"

/// Turns its object to a set rotation: at once, from the start of the run or from the first touch.
class SetRotation : public engine::Component {
public:
    engine::Vector3 targetLocalRotationEuler;  ///< degrees
    float speed = 2;                           ///< degrees per second
    bool enableOnGameplayStart = false;
    bool enableOnInput = false;  ///< waits for a held finger

    engine::Quaternion targetLocalRotation;

    void HandleGameplayStart() { SetEnabled(true); }

    void OnStart() override;
    void OnUpdate() override;
};
