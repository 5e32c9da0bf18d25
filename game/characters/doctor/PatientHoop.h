#pragma once
#include "engine/scene/Component.h"

/// Carries a patient on who flies through it: whatever his speed, he gets more.
class PatientHoop : public engine::Component {
public:
    engine::Vector3 push{0, 7, 3};  ///< metres per second

    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool isSpent = false;
};
