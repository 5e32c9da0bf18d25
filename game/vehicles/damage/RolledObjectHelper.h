#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class RearWheelDrive;

/// On a squashed prop: lets the vehicle through and makes the prop solid again once the vehicle has left it.
class RolledObjectHelper : public engine::Component {
public:
    void Init(RearWheelDrive* vehicle, engine::Collider* propCollider, engine::Body* propBody);
    void DisableKinematic();

    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void WaitOn();

    bool isInited = false;
    engine::Ref<RearWheelDrive> car;
    engine::Ref<engine::Collider> collider;
    engine::Ref<engine::Body> rigid;
    double timeToDisableKinematic = 0;  ///< real time
    int collidersInside = 0;            ///< of the vehicle
};
