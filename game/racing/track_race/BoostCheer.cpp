/*
 * Compares the racer's speed with that of the last frame and turns sudden gains and losses, long
 * flights and the end of the race into words on the screen. OnUpdate passes each event to its own
 * method, and these show their words through Say, which hushes the other lists first. When two
 * events fall into one frame, the later Say wins.
 */
#include "game/racing/track_race/BoostCheer.h"

#include <utility>

#include "engine/core/Clock.h"
#include "game/core/flow/GameManager.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/Slipstream.h"
#include "game/racing/track_race/SpeedView.h"

using namespace engine;

static constexpr float UnderWay = 0.4f;  ///< share of the usual speed; slower ones are starting
static constexpr float Aloft = 0.35f;    ///< seconds

static void Hush(const BoostCheer::Words& words) {
    for (AnimatedObject* word : words)
        if (word) word->SetEndPosition();
}

/// One at a time.
void BoostCheer::Say(const Words& said) const {
    // Lists are told apart by address, so a member itself must be passed, not a copy; the
    // temporary empty list from Stop matches none and hushes them all.
    for (const Words* all : {&words, &greatWords, &lossWords, &airWords, &streamWords, &crashWords})
        if (all != &said) Hush(*all);
    for (AnimatedObject* word : said)
        if (word) word->Enable();
}

// With a greatRow of 4 the first boost shows words, the second and third only jolt the picture,
// and the fourth and eighth show greatWords.
void BoostCheer::Cheer() {
    ++row;
    const auto* stream = GameplayAnimController::Instance()->Get<Slipstream>();
    if (stream && stream->HasShot() && !streamWords.empty())
        Say(streamWords);
    else if (greatWords.empty() || row == 1)
        Say(words);
    else if (row % greatRow == 0)
        Say(greatWords);
}

void BoostCheer::Lose() {
    // A loss within quietTime of the last one told neither speaks nor restarts the row.
    if (lossWords.empty() || Clock::LevelTime() - lastLoss < quietTime) return;
    lastLoss = Clock::LevelTime();
    row = 0;
    Say(lossWords);
}

void BoostCheer::Fly(bool isFlying) {
    // Speaks only in the frame that crosses the limit, say from 0.34 to 0.36 seconds, so once in a
    // flight.
    const float before = std::exchange(flown, isFlying ? flown + Clock::FrameTime() : 0);
    if (before < Aloft && flown >= Aloft) Say(airWords);
}

/// The finish has words of its own.
void BoostCheer::Stop(bool isCrash) {
    // Setting the speed to 0 lets this act once after a race, though it is called in every frame
    // without one.
    if (std::exchange(before, 0) <= 0) return;
    Say(isCrash ? crashWords : Words());
}

void BoostCheer::OnUpdate() {
    const auto* race = GameplayAnimController::Instance();
    if (!race || !race->isPlayingAnim) return Stop(race && race->IsDestroyed() && !GameManager::skipWasUsed);
    Fly(race->isInGameJumpActive);
    const float usual = race->gameplayTargetSpeed, last = std::exchange(before, race->gameplayAnimSpeed);
    // Also covers the first frame, when the last speed is still 0 and the start would look like a
    // boost.
    if (last < UnderWay * usual) return;
    if (last - before > loss * usual && !race->isInPitStopArea) Lose();
    if (before - last < leap * usual) return;
    Cheer();
    if (auto* view = race->Get<SpeedView>()) view->Jolt(jolt);
}

DESCRIBE(BoostCheer, Component) {
    FIELDS(words, greatWords, lossWords, airWords, streamWords, crashWords, greatRow, leap, loss, jolt, quietTime);
}
