#pragma once
#include "engine/physics/Body.h"

class CarDamageController;

/// A trailer that comes off a moment after the jump.
class DetachTrailer : public engine::Component {
public:
    engine::Ref<CarDamageController> damageController;  ///< of the vehicle
    bool unparentNonKinematicRigidsOnDetach = false;

    void DetachDelay();

    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnJump();

    engine::Ref<engine::Body> rigid;
};
