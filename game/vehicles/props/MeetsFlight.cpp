/*
 * Predicts, while the player's vehicle is in the air after a jump, its height on reaching this
 * object's z, and moves the object towards that height at a limited speed.
 */
#include "game/vehicles/props/MeetsFlight.h"

#include "engine/core/Clock.h"
#include "engine/physics/Body.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void MeetsFlight::OnPhysicsStep() {
    constexpr float sinking = -3;  // metres per second squared of a vehicle whose boost carries it
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle || !vehicle->rigid || !vehicle->IsAfterJump() || vehicle->IsGrounded()) return;
    Vector3 place = Position();
    const Vector3 from = vehicle->rigid->Position(), velocity = vehicle->rigid->Velocity();
    // The floor of 1 avoids a division by zero and keeps the sign right.
    const float time = (place.z - from.z) / std::max(velocity.z, 1.0f);
    if (time < settled || time > sight) return;
    // From height 5, climbing at 4 with 2 seconds left: 5 + 8 - 6 = 7.
    const float height = from.y + velocity.y * time + sinking * time * time / 2;
    place.y = MoveToward(place.y, std::max(height, lowest), fastest * Clock::StepTime());
    Host()->SetPosition(place);
}

DESCRIBE(MeetsFlight, Component) {
    FIELDS(lowest, sight, fastest, settled);
}
