/*
 * Resizes its object evenly each frame by the rider's distance, and leaves it as it is while there
 * is no rider.
 */
#include "game/level/motion/DistanceScaler.h"

#include "game/characters/ragdoll/RagdollController.h"

using namespace engine;

void DistanceScaler::OnUpdate() {
    const RagdollController* rider = RagdollController::Ins.Get();
    if (!rider) return;
    const float distance = Distance(rider->position(), Position());
    // With the rider 5 away and the origin 20 away the share is 0.25, so scales of 1 and 3 give
    // 1.5.
    const float share = distance > 0 ? distance / Position().Length() : 0;
    const float scale = Lerp(baseScale, maxScale, share);
    Host()->SetLocalScale({scale, scale, scale});
}

DESCRIBE(DistanceScaler, Component) {
    FIELDS(baseScale, maxScale);
}
