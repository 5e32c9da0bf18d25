/*
 * Carries an object's scripted movement over to its kinematic body during physics steps, so that
 * the body sweeps the way instead of jumping. The pose of the last sync is kept as the start of
 * the next sweep.
 */
#include "game/level/props/RigidbodyTransformSync.h"

using namespace engine;

void RigidbodyTransformSync::OnCreate() {
    rb = Get<Body>();
    if (rb) rb->kinematic = true;
    ForceSync();
}

void RigidbodyTransformSync::ForceSync() {
    // With start and present pose equal, the next sweep has no length. Call it after placing the
    // object elsewhere, or it sweeps the whole way there.
    if (syncPosition) lastPosition = Position();
    if (syncRotation) lastRotation = Rotation();
}

/// A body follows its object without a push. So it goes back first, and then the whole way as a body.
void RigidbodyTransformSync::OnPhysicsStep() {
    if (!rb || !IsDue()) return;
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    Host()->SetPose(syncPosition ? lastPosition : position, syncRotation ? lastRotation : rotation);
    if (syncPosition) rb->MoveTo(position);
    if (syncRotation) rb->TurnTo(rotation);
    lastPosition = position;
    lastRotation = rotation;
}

bool RigidbodyTransformSync::IsDue() {
    // Summed step times can fall just short: with steps of 0.02 s and an interval of 0.1 s, the
    // fifth might come at 0.09999 and would otherwise wait until 0.12.
    constexpr double Rounding = 0.0001;  // must not cost a step
    if (syncMode == SyncMode::EveryXSeconds) {
        if (Clock::Time() < nextSyncTime - Rounding) return false;
        nextSyncTime = Clock::Time() + syncIntervalSeconds;
    } else if (syncMode == SyncMode::EveryNFixedSteps) {
        // An interval of 2 syncs at every second step; 1 or less syncs at each.
        if (++fixedCounter < fixedStepInterval) return false;
        fixedCounter = 0;
    }
    return true;
}

ENUM(RigidbodyTransformSync::SyncMode, EveryFixedUpdate, EveryNFixedSteps, EveryXSeconds);

DESCRIBE(RigidbodyTransformSync, Component) {
    FIELDS(syncMode, fixedStepInterval, syncIntervalSeconds, syncPosition, syncRotation);
    OPERATIONS(ForceSync);
}
