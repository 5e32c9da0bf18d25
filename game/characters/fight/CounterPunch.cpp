/*
 * Compares the life of both fighters with that of the frame before and answers losses with shakes,
 * pauses and extra damage. FollowFight handles a loss first, by TakeBlow, Hit or ThrowDown, then
 * updates the time windows from the rival's moves, and last sets breaksGuards and the signs from
 * them. The windows chanceEnd and kickEnd are in game time, while the shake and the close-up use
 * unscaled time, so they go on at full pace while a hit slows the game.
 */
#include "game/characters/fight/CounterPunch.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/characters/fight/DazedRival.h"
#include "game/characters/fight/FighterController.h"
#include "game/characters/fight/FighterLifeController.h"
#include "game/characters/fight/FighterParameters.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/level/volumes/SlowMotionZone.h"

using namespace engine;

void CounterPunch::OnStart() {
    // Shake adds its offset to these angles and not to the current ones, so the view cannot drift.
    restAngles = Host()->LocalAngles();
    SetAllActive({sign, bigSign, lastSign, kickSign, stopSign, guardSign, earlySign}, false);
    if (const auto* view = Get<Camera>()) wideView = view->fieldOfView;
}

void CounterPunch::OnUpdate() {
    if (!player) player = FighterController::FindPlayer();
    if (player && player->targetOpponent) FollowFight();
    if (shakeLeft > 0) Shake();
    if (closeUp > 0) ComeNear();
}

/// He ducks, or plays a move that strikes nobody.
static bool IsOpenBelow(const FighterController& rival) {
    return rival.state == FightingFigure::State::dodging ||
           (rival.state == FightingFigure::State::attacking && !rival.currentAnimInfo->isAHit);
}

/// The seconds until the last impact of his running blow; 0 without one.
static double BlowComesIn(const FighterController& rival) {
    if (rival.state != FightingFigure::State::attacking || !rival.currentAnimInfo->isAHit) return 0;
    const auto& blow = *rival.currentAnimInfo;
    // A blow begun at 10 with delays of 0.4 and 0.9 has 0.6 seconds left at 10.3. Once its last
    // impact is over the result is 0, as if there were no blow.
    return std::max(0.0, rival.startCurrentAnimInfo + std::max(blow.actionDelay, blow.secondDelay) - Clock::Time());
}

/// Seconds from the press of a button to the impact: a blow begun in the last moment still counts.
static constexpr double onItsWay = 0.35;

bool CounterPunch::IsCounter() const {
    // The kick's window counts just for a kick; the block's window counts for other blows too.
    return Clock::Time() < (player->HasKicked() ? std::max(chanceEnd, kickEnd) : chanceEnd) + onItsWay;
}

/// Life that is gone since the last frame tells what has hit.
void CounterPunch::FollowFight() {
    FighterController& rival = *player->targetOpponent;
    const float mine = player->fighterHealthController->currentHealth;
    const float his = rival.fighterHealthController->currentHealth;
    // The stored values are renewed outside gameplay as well, so an old loss is not taken for a
    // hit later. They start at 0, so the first frame reports no loss.
    const bool isHurt = mine < std::exchange(playerLife, mine), hasHit = his < std::exchange(rivalLife, his);
    if (GameManager::inGameplay && isHurt) TakeBlow();
    auto* dazed = rival.Get<DazedRival>();
    const bool wasDazed = std::exchange(isRivalDazed, GameManager::inGameplay && dazed && dazed->IsReeling());
    // He must have been reeling in the last frame too, so the hit that dazes him is not also the
    // one that throws him down.
    const bool isBigHit = wasDazed && isRivalDazed;
    if (GameManager::inGameplay && hasHit) isBigHit ? ThrowDown(rival, *dazed) : Hit(rival);
    FollowMoves(rival);
    player->breaksGuards = IsCounter();
    ShowSigns(dazed && dazed->IsLast());
}

void CounterPunch::TakeBlow() {
    const bool hasBlocked = player->state == FightingFigure::State::block;
    if (hasBlocked) chanceEnd = Clock::Time() + chance;
    if (hasBlocked && player->hasTiredBlock) earlyEnd = Clock::Time() + 1;
    GiveWeight(hasBlocked ? 0.7f : 2);
}

void CounterPunch::Hit(FighterController& rival) {
    IsCounter() ? StrikeBack(rival, worth * player->fighterParameters->HitPower()) : GiveWeight(1);
}

void CounterPunch::ThrowDown(FighterController& rival, DazedRival& dazed) {
    // The last hit takes whatever life he has left, whatever the player's hit power.
    StrikeBack(rival, dazed.IsLast() ? rivalLife : bigWorth * player->fighterParameters->HitPower());
    dazed.Fall();
    // Must follow StrikeBack, which has just set nearEnd.
    nearEnd = 0;  // he flies out of a close view
    isRivalDazed = false;
}

/// One order at a time: a blow calls for a block, or for a kick that still comes before it.
void CounterPunch::FollowMoves(FighterController& rival) {
    if (kickSign && IsOpenBelow(rival)) {
        // Renewed every frame while he is open: with a chance of 1.3 the window ends 0.65 seconds
        // after the last such frame.
        kickEnd = Clock::Time() + 0.5 * chance;
        rival.staysOpenUntil = kickEnd + onItsWay;
    }
    const double blowComesIn = BlowComesIn(rival);
    mustKick = blowComesIn > 0 && rival.currentAnimInfo->kickStopsIt;
    if (blowComesIn <= 0) return;
    // A coming blow can shorten the window but not prolong it.
    chanceEnd = std::min(chanceEnd, Clock::Time());
    // If the blow lands in 0.8 seconds, the sign stays for 0.45, which leaves a kick its 0.35
    // seconds to arrive.
    kickEnd = mustKick ? Clock::Time() + blowComesIn - onItsWay : std::min(kickEnd, Clock::Time());
}

/// One word at a time.
void CounterPunch::ShowSigns(bool isLastHit) const {
    const auto show = [](SceneObject* object, bool on) {
        if (object && object->IsActive() != on) object->SetActive(on);
    };
    const bool isLast = isRivalDazed && lastSign && isLastHit;
    show(bigSign, isRivalDazed && !isLast);
    show(lastSign, isLast);
    // The signs exclude one another in this order: dazed, strike back, kick, guarded. The early
    // sign alone is independent.
    const bool canStrikeBack = !isRivalDazed && Clock::Time() < chanceEnd && GameManager::inGameplay;
    const bool isOpen = !isRivalDazed && !canStrikeBack && Clock::Time() < kickEnd && GameManager::inGameplay;
    const bool isGuarded = Clock::Time() < player->guardedSince + 0.5 && GameManager::inGameplay;
    show(sign, canStrikeBack);
    show(kickSign, isOpen && !(mustKick && stopSign));
    show(stopSign, isOpen && mustKick);
    show(earlySign, Clock::Time() < earlyEnd && GameManager::inGameplay);
    show(guardSign, isGuarded && !canStrikeBack && !isOpen && !isRivalDazed);
}

void CounterPunch::StrikeBack(FighterController& rival, float life) {
    // One hit uses up both windows.
    chanceEnd = kickEnd = 0;
    if (effect) {
        effect->SetPosition(rival.Position() + Vector3(0, 1.75f, 0));
        if (auto* particles = effect->Get<ParticleSystem>()) particles->Play();
    }
    rival.BackForceTranslate(3);
    rival.fighterHealthController->DecLife(life, 0);
    // Read again after the extra loss, or the next frame would take it for another hit.
    rivalLife = rival.fighterHealthController->currentHealth;
    GiveWeight(3);
    nearEnd = Clock::UnscaledTime() + 0.5;
}

/// The knock-out slows the game by itself.
void CounterPunch::GiveWeight(float factor) {
    shakeLeft = shakeTime;
    shakeFactor = factor;
    if (!GameManager::inGameplay) return;
    // A new hit replaces the pause that is still running.
    StopRoutine("Pause");
    StartRoutine(SlowMotionZone::HoldTimeScale(pause * factor, 0.05f), "Pause", WhenHidden::GoOn);
}

void CounterPunch::Shake() {
    shakeLeft = std::max(0.0f, shakeLeft - Clock::UnscaledFrameTime());
    // The reach fades evenly to 0, so the last step leaves the view at its rest angles. Halfway
    // through a counter-punch it is 0.7 * 3 * 0.5 = 1.05 degrees.
    const float reach = shakeAngle * shakeFactor * shakeLeft / shakeTime;
    const float turn = shakeLeft * 70;
    Host()->SetLocalAngles(restAngles + Vector3(std::sin(turn), std::cos(1.3f * turn), 0) * reach);
}

void CounterPunch::ComeNear() {
    auto* view = Get<Camera>();
    if (!view) return;
    const bool isNear = GameManager::inGameplay && (isRivalDazed || Clock::UnscaledTime() < nearEnd);
    // It closes in three times as fast as it draws back.
    nearness += ((isNear ? 1.0f : 0.0f) - nearness) * Clamp01((isNear ? 9 : 3) * Clock::UnscaledFrameTime());
    view->fieldOfView = wideView * (1 - closeUp * nearness);
}

DESCRIBE(CounterPunch, Component) {
    FIELDS(chance, worth, bigWorth, pause, shakeAngle, shakeTime, closeUp, sign, bigSign, lastSign, kickSign, stopSign,
           guardSign, earlySign, effect);
}
