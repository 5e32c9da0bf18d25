/*
 * Finds out whether the player's vehicle is at the edge of the road, takes speed for it and pushes
 * the vehicle back after a while. OnUpdate detects the first frame of contact for Touch, lets
 * KeepIn set the steering's thrownAside, and takes the running loss in portions. The timers depend
 * on each other: Touch restarts slid, KeepIn measures the way back by it, and leaned makes every
 * loss heavier once IsLeaning holds.
 */
#include "game/racing/track_race/EdgeScrape.h"

#include <utility>

#include "engine/core/Clock.h"
#include "game/core/audio/SfxManager.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr float BackIn = 0.35f;  ///< seconds that the way back lasts
static constexpr int TouchSparks = 16, TouchBits = 12;
static constexpr float Leaning = 2.4f;    ///< times as much is lost by who lies at the edge all the way
static constexpr float LossEvery = 0.1f;  ///< seconds: each loss is told to what sounds and leans by the speed

bool EdgeScrape::IsScraping() const {
    const auto* race = Get<GameplayAnimController>();
    if (!race || !race->isPlayingAnim || race->isInPitStopArea || race->isInGameJumpActive || !race->playerObject)
        return false;
    const auto* steering = race->playerObject->Get<TransformMoveOnInput>();
    // With a range of 4 metres and an edge of 0.93 it scrapes beyond 3.72 on either side.
    return steering && !steering->isInCustomArea() &&
           std::abs(race->playerObject->LocalPosition().x) > edge * steering->moveRangeMinMax;
}

void EdgeScrape::Show(bool isScraping) const {
    // Acts only when the state changes, so the sound comes once for each scrape.
    if (!sparks || sparks->emitting == isScraping) return;
    sparks->emitting = isScraping;
    auto* sounds = isScraping ? SfxManager::Instance() : nullptr;
    if (sounds) sounds->PlaySoundIfCan(SfxManager::ClipType::hitmetal, 0.6f, 1.3f);
}

/// Where the vehicle touches it.
Vector3 EdgeScrape::Edge() const {
    // Needs the race and its playerObject; the callers come here only after IsScraping has found
    // both.
    const auto* race = Get<GameplayAnimController>();
    const float side = Sign(race->playerObject->LocalPosition().x);
    return race->GetCurrentPlayerPos({side * halfWidth, 0.5f, 0}, false);
}

void EdgeScrape::Touch() {
    slid = 0;
    // A touch costs 0.08 of the speed, or 0.192 for whoever is leaning.
    Get<GameplayAnimController>()->SlowDown((IsLeaning() ? Leaning : 1) * blow);
    if (sparks) sparks->Emit(TouchSparks);
    if (bits) {
        bits->Host()->SetPosition(Edge());
        bits->Emit(TouchBits);
    }
    if (auto* sounds = SfxManager::Instance()) sounds->PlaySoundIfCan(SfxManager::ClipType::bounceCartoon, 0.7f);
}

void EdgeScrape::KeepIn(TransformMoveOnInput& steering) {
    const float side = Sign(steering.Host()->LocalPosition().x);
    // After 0.6 seconds of scraping the side is remembered, which starts the push away from it.
    if (wasScraping && slid >= slide) keptFrom = side;
    const float end = edge * steering.moveRangeMinMax;
    // Freed by aiming away from that edge, or 1.8 seconds after the touch with a slide of 0.6 and
    // an again of 1.2; whoever still aims there then drifts back into it.
    if (steering.Aim() * keptFrom < end || (again > 0 && slid >= slide + again)) keptFrom = 0;
    leaned = std::abs(steering.Aim()) < end ? 0 : leaned + Clock::FrameTime();
    // Moves at back / BackIn, 4 metres a second for 1.4 metres, both on the way in and when the
    // push fades after keptFrom is 0.
    steering.thrownAside = MoveToward(steering.thrownAside, -keptFrom * back, back / BackIn * Clock::FrameTime());
}

void EdgeScrape::OnUpdate() {
    const auto* racer = Get<GameplayAnimController>();
    auto* steering = racer && racer->playerObject ? racer->playerObject->Get<TransformMoveOnInput>() : nullptr;
    const bool isScraping = IsScraping();
    if (isScraping && !std::exchange(wasScraping, true)) Touch();
    // Must be up to date before KeepIn, which reads it to see whether the vehicle still scrapes.
    wasScraping = isScraping;
    // Runs on after the contact ends, since the wait for again is counted from the touch.
    slid += Clock::FrameTime();
    if (steering) KeepIn(*steering);
    Show(isScraping);
    scraped = isScraping ? scraped + Clock::FrameTime() : 0;
    if (!isScraping) return;
    auto* race = Get<GameplayAnimController>();
    if (sparks) sparks->Host()->SetPosition(Edge());
    if (scraped < LossEvery) return;
    // Takes the loss for the time gathered: 0.1 seconds at 0.45 cost 0.045 of the speed, or 0.108
    // while leaning. A rest shorter than LossEvery lapses when the scrape ends.
    race->SlowDown((IsLeaning() ? Leaning : 1) * loss * scraped);
    scraped = 0;
}

DESCRIBE(EdgeScrape, Component) {
    FIELDS(edge, loss, slide, back, blow, again, sparks, bits, halfWidth);
}
