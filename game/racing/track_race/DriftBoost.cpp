/*
 * Times how long the player slides along the inner side of a bend and pays for it with a push when
 * the slide ends. OnUpdate asks IsDrifting, adds up the seconds in drifted and those without a
 * slide in straight, then passes them to Show for sparks and points and to End for the boost.
 * Leaving the race or entering the pit stop drops the drift without a reward.
 */
#include "game/racing/track_race/DriftBoost.h"

#include <algorithm>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/racing/track_race/EdgeScrape.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float SlightestBend = 9;     ///< degrees per second
static constexpr float LongestBreak = 0.25f;  ///< seconds without a slide that don't end the drift yet
static constexpr int LastSparks = 24;

bool DriftBoost::IsDrifting() const {
    const auto* race = Get<GameplayAnimController>();
    const float turn = race->GameplayAngularVelocity.y;
    const auto* scrape = Get<EdgeScrape>();
    if (scrape && scrape->IsLeaning()) return false;  // it only lies at the rail
    // The inner side has the sign of the turn: at a positive turn x = 1 is beyond an inside of 0.8
    // and counts, x = -1 doesn't.
    return Input::Pointer().held && !race->isInGameJumpActive && std::abs(turn) > SlightestBend &&
           race->playerObject->LocalPosition().x * Sign(turn) > inside;
}

void DriftBoost::Show(const GameplayAnimController& race, bool drifts) {
    if (sparks) {
        sparks->emitting = drifts;
        sparks->Host()->SetPosition(race.GetCurrentPlayerPos({0, 0.2f, -1.2f}, false));
        // Grows with the boost earned so far: one second at a gain of 0.14 is 0.47 of the highest
        // 0.3, which gives about 0.39 metres.
        const float size = Lerp(sparkSize.x, sparkSize.y, Clamp01(gain * drifted / highest));
        sparks->startSize = {size / 2, size};
    }
    auto* points = scores ? PointsManager::Instance() : nullptr;
    if (!points) return;
    if (!drifts) {
        points->CancelDrift();
        auto* notice = race.isPlayingAnim ? nullptr : points->driftNotificationAnim.Get();
        if (notice && notice->show) notice->Hide();  // the result comes
        return;
    }
    points->SetEnabled(true);
    points->AddDriftPoints();
}

void DriftBoost::End(GameplayAnimController& race) {
    // Cleared even when the drift was too short. OnUpdate calls this in every frame after the
    // break, and the zero makes the later calls return here.
    const float seconds = std::exchange(drifted, 0.0f);
    if (seconds < shortest) return;
    // A negative loss is a gain: one second gives 0.14 of the speed, three would give 0.42 and are
    // cut to 0.3.
    race.SlowDown(-std::min(gain * seconds, highest));
    if (sparks) sparks->Emit(LastSparks);
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySoundIfCan(SfxManager::ClipType::boostStart, 0.7f, 1.2f);
}

void DriftBoost::OnUpdate() {
    auto* race = Get<GameplayAnimController>();
    if (!race || !race->playerObject) return;
    if (!race->isPlayingAnim || race->isInPitStopArea) {
        drifted = straight = 0;
        return Show(*race, false);
    }
    const bool drifts = IsDrifting();
    // Short gaps are bridged but not counted: slides of 0.4 and 0.3 seconds with 0.2 between them
    // make one drift of 0.7.
    straight = drifts ? 0 : straight + Clock::FrameTime();
    if (drifts) drifted += Clock::FrameTime();
    const bool isOver = straight >= LongestBreak;
    // Goes before End, which clears drifted: the last burst of sparks still gets the size and
    // place of the full drift.
    Show(*race, !isOver && drifted > 0);
    if (isOver) End(*race);
}

DESCRIBE(DriftBoost, Component) {
    FIELDS(gain, highest, shortest, inside, sparks, sparkSize, scores);
}
