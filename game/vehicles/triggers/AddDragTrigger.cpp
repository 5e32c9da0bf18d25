/*
 * Takes hold of a vehicle that enters and from then on moves its drags a step each frame, also
 * after it has left the zone. On the ground HoldBack moves them toward the targets; in the air or
 * under a flying boost Restore moves them back. WatchBraking swaps in the braking values and tells
 * the vehicle to brake.
 */
#include "game/vehicles/triggers/AddDragTrigger.h"

#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void AddDragTrigger::OnStart() {
    // Copied now, because TakeBrakingValues may change towardSpeed later and the way back must
    // keep its own pace.
    if (towardSpeedOnInput < 0) towardSpeedOnInput = towardSpeed;
    canIncreaseDrag = !onlyOnBreaking;
    SetEnabled(false);
}

void AddDragTrigger::OnTriggerEnter(Collider& other) {
    // The vehicle's other colliders stop here, so its wheels are not listed twice.
    if (currentRwd) return;
    currentRwd = other.Above<RearWheelDrive>();
    if (!currentRwd) return;
    carRigid = currentRwd->rigid;
    if (defaultDrag < 0) defaultDrag = currentRwd->dragToRestore;
    if (defaultAngularDrag < 0) defaultAngularDrag = currentRwd->angularDragToRestore;
    if (dragOnWheels)
        for (const Wheel* wheel : currentRwd->wheels)
            if (auto* body = wheel ? wheel->Below<Body>() : nullptr) wheels.push_back({body, body->angularDrag});
    SetEnabled(true);
}

void AddDragTrigger::OnUpdate() {
    if (!currentRwd || !currentRwd->afterJump) return;
    // Returns before WatchBraking, so being slow in the air does not set off the braking.
    if (currentRwd->addFlyingBoost || currentRwd->allWheelsInAir) return Restore();
    if (canIncreaseDrag || currentRwd->braking) HoldBack();
    WatchBraking();
}

void AddDragTrigger::Restore() const {
    const float step = towardSpeedOnInput * Clock::FrameTime();
    carRigid->drag = MoveToward(carRigid->drag, defaultDrag, step);
    if (useAngularDrag) carRigid->angularDrag = MoveToward(carRigid->angularDrag, defaultAngularDrag, step);
    for (const WheelBody& wheel : wheels)
        if (wheel.body) wheel.body->angularDrag = MoveToward(wheel.body->angularDrag, wheel.defaultAngularDrag, step);
}

void AddDragTrigger::HoldBack() const {
    // One step serves all drags: at towardSpeed 2 a drag gets from 0 to 1 in half a second, but a
    // wheel needs 50 seconds to reach 100.
    const float step = towardSpeed * Clock::FrameTime();
    carRigid->drag = MoveToward(carRigid->drag, targetDrag, step);
    if (useAngularDrag) carRigid->angularDrag = MoveToward(carRigid->angularDrag, targetAngularDrag, step);
    for (const WheelBody& wheel : wheels)
        if (wheel.body) wheel.body->angularDrag = MoveToward(wheel.body->angularDrag, targetWheelsDrag, step);
}

void AddDragTrigger::WatchBraking() {
    // Happens once; the flag keeps the braking values from being taken again.
    if (waitingForBraking && (carRigid->Velocity().Length() < velocityToBreaking || currentRwd->braking)) {
        waitingForBraking = false;
        canIncreaseDrag = true;
        TakeBrakingValues();
        if (!useWhenEndBoost) currentRwd->EnableBraking();
    }
    if (useWhenEndBoost && currentRwd->boostTimeNormalized() <= 0) {
        canIncreaseDrag = true;
        currentRwd->EnableBraking();
    }
}

void AddDragTrigger::TakeBrakingValues() {
    const auto take = [](float& value, float onBraking) {
        if (onBraking > 0) value = onBraking;
    };
    take(towardSpeed, towardSpeedOnBreaking);
    take(targetDrag, targetDragOnBreaking);
    take(targetAngularDrag, targetAngularDragOnBreaking);
    take(targetWheelsDrag, targetWheelsDragBreaking);
}

DESCRIBE(AddDragTrigger, Component) {
    FIELDS(onlyOnBreaking, useWhenEndBoost, velocityToBreaking, towardSpeed, towardSpeedOnBreaking, towardSpeedOnInput,
           targetDrag, targetDragOnBreaking, useAngularDrag, targetAngularDrag, targetAngularDragOnBreaking,
           defaultDrag, defaultAngularDrag, dragOnWheels, targetWheelsDrag, targetWheelsDragBreaking);
}
