#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

/// Brings the vehicle to the middle of the track and straightens it, while the camera stays behind.
class FinishCarStabiliser : public engine::Component {
public:
    void OnPhysicsStep() override { sinceStep = 0; }
    void OnLateUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool stabilize = false;
    float sinceStep = 0;  ///< seconds; the body moves by steps, not by frames
    engine::Ref<engine::Body> rigid;
};
