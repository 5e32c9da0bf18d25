#include "app/scripted/FlyingPlayer.h"

#include <cmath>

#include "app/scripted/Steps.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/level/volumes/TrampolineTrigger.h"

using namespace engine;

namespace scripted {

/// Whether the rider lands on it when he lets go now.
static bool IsBelow(const TrampolineTrigger& trampoline, const RagdollController& rider) {
    if (!trampoline.collider || !trampoline.collider->IsEnabled()) return false;
    const Bounds box = trampoline.collider->WorldBounds();
    const Vector3 place = rider.position(), velocity = rider.velocity();
    const float height = place.y - box.High().y, gravity = -Physics::gravity.y;
    if (height < 0) return false;
    const float time = (velocity.y + std::sqrt(velocity.y * velocity.y + 2 * gravity * height)) / gravity;
    const Vector3 miss = place + velocity * time - box.center;
    return std::fabs(miss.x) < box.extents.x && std::fabs(miss.z) < 0.7f * box.extents.z;
}

void FlyingPlayer::Drive() {
    const RagdollController* rider = RagdollController::Ins;
    const auto isBelow = [&](const TrampolineTrigger* trampoline) { return IsBelow(*trampoline, *rider); };
    if (rider && std::ranges::any_of(FindAll<TrampolineTrigger>(), isBelow))
        Release();
    else
        Hold();
    Frame();
}

}  // namespace scripted
