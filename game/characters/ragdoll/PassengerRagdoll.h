#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class RearWheelDrive;

/// Base of figures that are a ragdoll and nothing else: they ride along until the vehicle crashes after its jump.
class PassengerRagdoll : public engine::Component {
public:
    engine::Ref<engine::Body> myVehicleRigid;  ///< whose speed it takes along; optional
    engine::Ref<engine::Body> mainRigid;       ///< the pelvis

    std::vector<engine::Ref<engine::Body>> rigids;
    engine::Ref<RearWheelDrive> rearWheelDrive;  ///< the one it rides on, or none

    void OnCreate() override;

protected:
    bool IsBeforeJump() const;
    void TakeVehicleSpeed() const;
};
