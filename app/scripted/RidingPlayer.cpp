#include "app/scripted/RidingPlayer.h"

#include <cstdlib>

#include "app/scripted/Steps.h"
#include "game/characters/ragdoll/RagdollController.h"

namespace scripted {

void RidingPlayer::Drive() {
    const RagdollController* rider = RagdollController::Ins;
    static const float low = std::getenv("LOW") ? std::atof(std::getenv("LOW")) : -100;
    static const float high = std::getenv("HIGH") ? std::atof(std::getenv("HIGH")) : 1000;
    const bool flies = rider && rider->physicRagdollEnabled;
    if (flies && rider->position().y > low && rider->position().y < high)
        Touch({5, 5});
    else
        Release();
    Frame();
}

}  // namespace scripted
