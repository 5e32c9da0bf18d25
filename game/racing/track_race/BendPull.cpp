/*
 * Works out how far the bend carries the player's vehicle sideways and eases the steering's
 * carriedAside towards it.
 */
#include "game/racing/track_race/BendPull.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/ShareOf.h"

using namespace engine;

void BendPull::OnUpdate() {
    const auto* race = Get<GameplayAnimController>();
    auto* steering = race && race->playerObject ? race->playerObject->Get<TransformMoveOnInput>() : nullptr;
    if (!steering) return;
    const bool isFree = race->isPlayingAnim && !race->isInGameJumpActive && !race->isInPitStopArea;
    const float grip = ShareOf(race->GetSteeringFactor(), race->GetSteeringFactor(0, false, false), 1);
    // Grip counts squared: at 30 degrees a second a pull of 0.13 gives -3.9 metres, with a grip of
    // 1.2 about -2.7.
    const float outwards = isFree ? -pull * race->GameplayAngularVelocity.y / (grip * grip) : 0;
    const float carried = Clamp(outwards, -farthest, farthest) * (Input::Pointer().held ? 1 : loose);
    // In a jump or a pit stop the target is 0, so the offset fades instead of snapping; Clamp01
    // keeps a long frame from overshooting.
    steering->carriedAside += (carried - steering->carriedAside) * Clamp01(quickness * Clock::FrameTime());
}

DESCRIBE(BendPull, Component) {
    FIELDS(pull, farthest, quickness, loose);
}
