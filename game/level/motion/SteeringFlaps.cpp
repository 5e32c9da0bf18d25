/*
 * Works out two end rotations around the flap's rest pose once, then blends between them by the
 * vehicle's steering input.
 */
#include "game/level/motion/SteeringFlaps.h"

#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void SteeringFlaps::OnCreate() {
    rwd = Above<RearWheelDrive>();
    const Vector3 rest = Host()->LocalAngles();
    // From a rest angle of 10 with 75 to either side, the ends are -65 and 85.
    q0 = Quaternion::Euler(rest - Vector3(maxAngleXWhenTurnLeft, 0));
    q1 = Quaternion::Euler(rest + Vector3(maxAngleXWhenTurnLeft, 0));
}

void SteeringFlaps::OnUpdate() {
    if (rwd) Host()->SetLocalRotation(Blend(q0, q1, rwd->targetInputRotationNorm()));
}

DESCRIBE(SteeringFlaps, Component) {
    FIELDS(maxAngleXWhenTurnLeft);
}
