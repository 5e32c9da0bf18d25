#include "game/racing/track_race/DriftBoost.h"

#include <algorithm>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/core/audio/SfxManager.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float SlightestBend = 9;     ///< degrees per second
static constexpr float LongestBreak = 0.25f;  ///< seconds without a slide that don't end the drift yet

bool DriftBoost::IsDrifting() const {
    const auto* race = Get<GameplayAnimController>();
    const float turn = race->GameplayAngularVelocity.y;
    return Input::Pointer().held && !race->isInGameJumpActive && std::abs(turn) > SlightestBend &&
           race->playerObject->LocalPosition().x * Sign(turn) > inside;
}

void DriftBoost::OnUpdate() {
    auto* race = Get<GameplayAnimController>();
    if (!race || !race->isPlayingAnim || race->isInPitStopArea || !race->playerObject) {
        drifted = straight = 0;
        return;
    }
    const bool drifts = IsDrifting();
    straight = drifts ? 0 : straight + Clock::FrameTime();
    if (drifts) drifted += Clock::FrameTime();
    if (straight < LongestBreak) return;
    if (const float seconds = std::exchange(drifted, 0.0f); seconds >= shortest) {
        race->SlowDown(-std::min(gain * seconds, highest));
        if (auto* sounds = SfxManager::Instance()) sounds->PlaySoundIfCan(SfxManager::ClipType::boostStart, 0.7f, 1.2f);
    }
}

DESCRIBE(DriftBoost, Component) {
    FIELDS(gain, highest, shortest, inside);
}
