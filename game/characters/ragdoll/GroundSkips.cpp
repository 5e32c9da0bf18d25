/*
 * Watches the rider of the current vehicle on each physics step. While his ragdoll is enabled and
 * he falls below a set height over this object, fast enough ahead and before a win, his fall is
 * turned into a throw upwards. The count of throws is cleared whenever there is no such rider, so
 * a new flight starts with the full number.
 */
#include "game/characters/ragdoll/GroundSkips.h"

#include <algorithm>
#include <cmath>

#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/level/HitSound.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void GroundSkips::OnPhysicsStep() {
    const RearWheelDrive* vehicle = GameManager::inGameplay ? CurrentVehicle() : nullptr;
    RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    if (!rider || !rider->ragdollEnabled) {
        done = 0;
        return;
    }
    const bool comesDown = rider->velocity().y < 0 && rider->position().y < Position().y + height;
    if (comesDown && done < count && rider->velocity().z > slowest && !GameManager::win) Skip(*rider);
}

void GroundSkips::Skip(RagdollController& rider) {
    const Vector3 velocity = rider.velocity(), place = rider.position();
    // A fall of 20 m/s gives 9 + 4 = 13 up the first time and 7.2 + 4 = 11.2 the second. The push
    // is the difference to his present speed, so it also cancels the fall.
    const float up = rise * std::pow(lower, float(done)) - fallShare * velocity.y;
    const float dive = std::max(-velocity.y - gliding, 0.0f);
    rider.Push({0, up - velocity.y, (kept - 1) * velocity.z + fallAhead * dive});
    // Counted before the sound, so the first skip already scales the sound's pair of numbers by
    // 1.15.
    const bool isLast = ++done == count;
    if (SceneObject* shown = isLast && lastEffect ? lastEffect : effect)
        CopyAt(shown, {place.x, Position().y, place.z}, shown->Rotation());
    PlayHitSound(clips, Vector2(1, 1.15f) * (1 + 0.15f * float(done)));
}

DESCRIBE(GroundSkips, Component) {
    FIELDS(count, height, rise, fallShare, fallAhead, gliding, lower, kept, slowest, effect, lastEffect, clips);
}
