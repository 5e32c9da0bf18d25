/*
 * Gives the same torque to the wheels and moves the disc with the same index to each wheel's pose,
 * passing over empty or unpaired entries.
 */
#include "app/SampleCar.h"

void SampleCar::Go() {
    for (const auto& wheel : wheels)
        if (wheel) wheel->motorTorque = torque;
}

void SampleCar::OnLateUpdate() {
    for (size_t i = 0; i < wheels.size() && i < discs.size(); ++i) {
        if (!wheels[i] || !discs[i]) continue;
        const engine::Wheel::Pose pose = wheels[i]->VisiblePose();
        discs[i]->SetPose(pose.position, pose.rotation);
    }
}

DESCRIBE(SampleCar, engine::Component) {
    FIELDS(torque, wheels, discs);
    OPERATIONS(Go);
}
