#include "app/scripted/RidingPlayer.h"

#include "app/scripted/Steps.h"
#include "game/characters/ragdoll/RagdollController.h"

namespace scripted {

void RidingPlayer::Drive() {
    const RagdollController* rider = RagdollController::Ins;
    constexpr float steepestSlide = 0.5f;  // metres down for each one ahead
    const auto falls = [](engine::Vector3 v) { return v.y < -1 && -v.y > steepestSlide * v.z; };
    const auto isThrownUp = [](engine::Vector3 v) { return v.y > 2.5f; };  // holding carries him on from a springboard
    if (rider && rider->physicRagdollEnabled && (falls(rider->velocity()) || isThrownUp(rider->velocity())))
        Hold();
    else
        Release();
    Frame();
}

}  // namespace scripted
