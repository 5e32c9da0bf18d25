#pragma once
#include "engine/physics/Collider.h"

class RearWheelDrive;

/// A gate that sends the vehicle to another gate, with its motion turned as the gates stand to each other.
class Teleport : public engine::Component {
public:
    engine::Ref<Teleport> ConnectedTeleport;
    bool freezeRotation = false;  ///< the vehicle comes out without spin
    bool removeConstraints = false;

    void SpawnCar(RearWheelDrive& rwd, const engine::Quaternion& deltaRotation);

    void OnTriggerEnter(engine::Collider& other) override;

private:
    void Close();
    engine::Routine OpenAgain();
};
