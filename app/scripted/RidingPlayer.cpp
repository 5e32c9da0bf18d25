#include "app/scripted/RidingPlayer.h"

#include <cstdlib>

#include "app/scripted/Steps.h"
#include "game/characters/ragdoll/RagdollController.h"

namespace scripted {

void RidingPlayer::Drive() {
    const RagdollController* rider = RagdollController::Ins;
    static const float low = std::getenv("LOW") ? std::atof(std::getenv("LOW")) : -3;
    if (rider && rider->physicRagdollEnabled && rider->velocity().y < low)
        Touch({5, 5});
    else
        Release();
    Frame();
}

}  // namespace scripted
