/*
 * Moves one traffic car in either of two ways. A straight driver advances each frame and jumps
 * back to the start of its loop. The others draw their swerve in OnCreate, wait for the player,
 * let TurnCoro change lane and are put back in the old lane once they are behind.
 */
#include "game/vehicles/traffic/DrivingCar.h"

#include "engine/math/Random.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void DrivingCar::OnCreate() {
    if (straightForwardDriving) return;
    Random& random = Random::Shared();
    startX = Host()->LocalPosition().x;
    dist = random.Range(40.0f, 80.0f);
    // The first two children ahead of the car's middle count as front wheels.
    for (SceneObject* child : Host()->Children())
        if (child->LocalPosition().z > 0 && frontWheelsTrans.size() < 2) frontWheelsTrans.push_back(child);
    const bool crosses = random.Value() < 0.5f;
    // From x = 3 the car either crosses to -3 or pulls out to 7.8.
    targetX = crosses ? -startX : startX * 2.6f;
    targetRot = crosses ? 200 : 160;
}

void DrivingCar::OnUpdate() {
    if (straightForwardDriving)
        DriveStraight();
    else if (bypassUpdateCounter > 0)
        --bypassUpdateCounter;
    else
        TrySwerve();
}

void DrivingCar::DriveStraight() {
    Host()->Move({0, 0, speed});
    Vector3 place = Host()->LocalPosition();
    if (place.z <= maxPoint->LocalPosition().z) return;
    // Sideways place and height are kept.
    place.z = minPoint->LocalPosition().z;
    Host()->SetLocalPosition(place);
}

void DrivingCar::TrySwerve() {
    if (turning) {
        if (Position().z >= -30) return;
        SetLane(startX, startRot);
        turning = false;
        return;
    }
    const RearWheelDrive* player = CurrentVehicle();
    if (player && Position().z > 0 && Distance(Position(), player->Position()) < dist)
        StartRoutine(TurnCoro(), "TurnCoro");
}

void DrivingCar::SetLane(float x, float heading) {
    const Vector3 place = Host()->LocalPosition(), angles = Host()->LocalAngles();
    Host()->SetLocalPosition({x, place.y, place.z});
    Host()->SetLocalAngles({angles.x, heading, angles.z});
}

Routine DrivingCar::TurnCoro() {
    // Set before the first wait, so that later updates don't start a second swerve.
    turning = true;
    float time = 0;
    do {
        // Curve time runs at double pace: a duration of 1 takes about half a second.
        time += 2 * Clock::FrameTime();
        co_await NextFrame();
        const float heading = Lerp(startRot, targetRot, curveRot.Evaluate(time));
        SetLane(Lerp(startX, targetX, curvePos.Evaluate(time)), heading);
        const Vector3 angles = Host()->LocalAngles();
        // Doubling steers the wheels against the body: heading 180 gives 360, which is straight,
        // and 200 gives 400, which is 40 degrees.
        for (SceneObject* wheel : frontWheelsTrans)
            if (wheel) wheel->SetLocalAngles(Vector3(angles.x, heading, angles.z) * 2);
    } while (time <= duration);
}

DESCRIBE(DrivingCar, engine::Component) {
    FIELDS(straightForwardDriving, speed, minPoint, maxPoint, duration, curvePos, curveRot);
}
