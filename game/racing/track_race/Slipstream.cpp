/*
 * Gives the player a burst of speed for staying close behind a rival with the pointer held. Each
 * frame the charge grows while IsDrawn holds and drains otherwise; once full, Shoot spends it and
 * restarts the rest that must pass before it can gather again.
 */
#include "game/racing/track_race/Slipstream.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/core/audio/SfxManager.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"

using namespace engine;

static constexpr float Fades = 2;  ///< times as quickly as it gathers
static constexpr int LastSpecks = 30;

// True if the other racer is ahead by a gap within reach and less than width to the side. The
// player's own vehicle isn't checked here, so IsDrawn does that first.
bool Slipstream::IsBehind(const BaseAnimController& other) const {
    const auto* race = Get<GameplayAnimController>();
    if (!other.itsOpponent() || !other.isPlayingAnim || !other.playerObject) return false;
    const float gap = other.CurrentDistance() - race->CurrentDistance();
    const float aside = other.playerObject->LocalPosition().x - race->playerObject->LocalPosition().x;
    return gap > reach.x && gap < reach.y && std::abs(aside) < width;
}

bool Slipstream::IsDrawn() const {
    const auto* race = Get<GameplayAnimController>();
    return race->isPlayingAnim && race->playerObject && !race->isInPitStopArea && !race->isInGameJumpActive &&
           Input::Pointer().held && rested >= rest &&
           std::ranges::any_of(OpponentIndicatorController::PlyersOrderList.Value(),
                               [&](const BaseAnimController* other) { return other && IsBehind(*other); });
}

void Slipstream::Shoot() {
    gathered = rested = 0;
    // A negative slowdown speeds the kart up.
    Get<GameplayAnimController>()->SlowDown(-gain);
    if (wind) wind->Emit(LastSpecks);
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySoundIfCan(SfxManager::ClipType::boostStart, 0.8f, 1.1f);
}

void Slipstream::OnUpdate() {
    if (!Get<GameplayAnimController>()) return;
    rested += Clock::FrameTime();
    // The charge runs from 0 to 1 in fills seconds: with 2, a full one takes 2 s to gather and
    // would drain in 1 s.
    const float step = Clock::FrameTime() / fills;
    gathered = IsDrawn() ? gathered + step : std::max(gathered - Fades * step, 0.0f);
    if (wind) {
        wind->emitting = gathered > 0;
        wind->rate = Lerp(highestRate / 3, highestRate, gathered);
    }
    if (gathered >= 1) Shoot();
}

DESCRIBE(Slipstream, Component) {
    FIELDS(reach, width, fills, gain, rest, wind, highestRate);
}
