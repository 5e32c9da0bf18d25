/*
 * Watches the fighter's life and takes him through reeling, falling and rising angry. OnUpdate
 * starts Reel at a life threshold; Reel ends by itself after its time, or is cut short by Fall,
 * which starts LieAndGetUp. Both ways lead to GoOnAngrily, which gives him back his usual stance
 * and lets him attack.
 */
#include "game/characters/fight/DazedRival.h"

#include "engine/core/Clock.h"
#include "game/characters/fight/CameraMoveFightMode.h"
#include "game/characters/fight/FighterController.h"
#include "game/characters/fight/FighterLifeController.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void DazedRival::OnStart() {
    fighter = Get<FighterController>();
    if (stars) stars->SetActive(false);
    if (anger) anger->SetActive(false);
}

void DazedRival::OnUpdate() {
    // The second reeling has to wait until he has become angry after the first.
    if (!GameManager::inGameplay || isReeling || timesReeled == 2 || (timesReeled == 1 && !isAngry)) return;
    const float life = fighter->fighterHealthController->currentHealth;
    // The highest life seen so far serves as his full life: with 80 seen and atLife 0.5, he reels
    // at 40 or less.
    fullLife = std::max(fullLife, life);
    if (life <= (timesReeled == 0 ? atLife : atLastLife) * fullLife) StartRoutine(Reel(), "Reel");
}

bool DazedRival::IsReeling() const {
    return isReeling && Clock::Time() >= waitsSince;
}

void DazedRival::StandAs(AnimationClip* clip) {
    fighter->idleAnimInfo.animClip = clip;
    fighter->DoIdle();
}

Routine DazedRival::Reel() {
    isReeling = true;
    ++timesReeled;
    // Kept before StandAs overwrites it.
    usualClip = fighter->idleAnimInfo.animClip;
    waitsSince = Clock::Time() + 0.6;
    fighter->autoPlay = fighter->forcedHit = false;
    if (stars) stars->SetActive(true);
    StandAs(reelingClip);
    co_await Seconds(time);
    GoOnAngrily();
}

void DazedRival::Fall() {
    if (!IsReeling() || !GameManager::inGameplay) return;
    isReeling = false;
    // Otherwise the timer would run out while he lies there and make him go on early.
    StopRoutine("Reel");
    StartRoutine(LieAndGetUp(), "LieAndGetUp");
}

/// Nothing reaches him meanwhile.
Routine DazedRival::LieAndGetUp() {
    StandAs(fallingClip);
    fighter->SetEnabled(false);
    fighter->targetOpponent = nullptr;
    constexpr float flightTime = 0.45f;
    const double start = Clock::Time();
    for (double since = 0; since < fallingClip->length; since = Clock::Time() - start) {
        // He slides backwards during the first 0.45 seconds of the clip, at 2 / 0.45, or about
        // 4.4, metres per second for a flight of 2.
        if (since < flightTime)
            fighter->Host()->Move(fighter->Host()->Forward() * (-flight / flightTime * Clock::FrameTime()),
                                  Space::World);
        co_await NextFrame();
    }
    fighter->SetEnabled(true);
    GoOnAngrily();
}

void DazedRival::GoOnAngrily() {
    isReeling = false;
    if (stars) stars->SetActive(false);
    if (!GameManager::inGameplay) return;
    if (anger) anger->SetActive(true);
    if (auto* camera = CameraMoveFightMode::Instance()) camera->shift = view;
    StandAs(usualClip);
    // Both stay: the last attack is known by its place.
    if (!std::exchange(isAngry, true)) std::swap(fighter->hitAnimInfo, angryHits);
    fighter->autoPlay = true;
    fighter->DoASpecialHit();
}

DESCRIBE(DazedRival, Component) {
    FIELDS(atLife, atLastLife, time, reelingClip, fallingClip, flight, stars, anger, angryHits, view);
}
