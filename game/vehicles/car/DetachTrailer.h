#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class CarDamageController;

/// A trailer that comes off a moment after the jump.
class DetachTrailer : public engine::Component {
public:
    engine::Ref<CarDamageController> damageController;  ///< of the vehicle
    bool unparentNonKinematicRigidsOnDetach = false;

    void DetachDelay();

    void OnCreate() override;
    void OnStart() override;

private:
    void OnJump();

    engine::Ref<engine::Body> rigid;
    std::vector<engine::Ref<engine::Collider>> colliders;
};
