#include "game/characters/fight/CounterPunch.h"

#include "engine/core/Clock.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/characters/fight/FighterController.h"
#include "game/characters/fight/FighterLifeController.h"
#include "game/characters/fight/FighterParameters.h"
#include "game/core/flow/GameManager.h"
#include "game/level/volumes/SlowMotionZone.h"

using namespace engine;

void CounterPunch::OnStart() {
    restAngles = Host()->LocalAngles();
    if (sign) sign->SetActive(false);
}

void CounterPunch::OnUpdate() {
    if (!player) player = FighterController::FindPlayer();
    if (player && player->targetOpponent) FollowFight();
    if (shakeLeft > 0) Shake();
}

/// Life that is gone since the last frame tells what has hit.
void CounterPunch::FollowFight() {
    FighterController& rival = *player->targetOpponent;
    const float mine = player->fighterHealthController->currentHealth;
    const float his = rival.fighterHealthController->currentHealth;
    const bool isHurt = mine < std::exchange(playerLife, mine), hasHit = his < std::exchange(rivalLife, his);
    if (GameManager::inGameplay && isHurt) {
        const bool hasBlocked = player->state == FightingFigure::State::block;
        if (hasBlocked) chanceEnd = Clock::Time() + chance;
        GiveWeight(hasBlocked ? 0.7f : 2);
    }
    const bool hasChance = GameManager::inGameplay && Clock::Time() < chanceEnd;
    if (GameManager::inGameplay && hasHit)
        hasChance ? StrikeBack(rival, player->fighterParameters->HitPower()) : GiveWeight(1);
    if (sign && sign->IsActive() != (Clock::Time() < chanceEnd && GameManager::inGameplay))
        sign->SetActive(!sign->IsActive());
}

void CounterPunch::StrikeBack(FighterController& rival, float power) {
    chanceEnd = 0;
    if (effect) {
        effect->SetPosition(rival.Position() + Vector3(0, 1.75f, 0));
        if (auto* particles = effect->Get<ParticleSystem>()) particles->Play();
    }
    rival.BackForceTranslate(3);
    rival.fighterHealthController->DecLife(worth * power, 0);
    rivalLife = rival.fighterHealthController->currentHealth;
    GiveWeight(3);
}

/// The knock-out slows the game by itself.
void CounterPunch::GiveWeight(float factor) {
    shakeLeft = shakeTime;
    shakeFactor = factor;
    if (!GameManager::inGameplay) return;
    StopRoutine("Pause");
    StartRoutine(SlowMotionZone::HoldTimeScale(pause * factor, 0.05f), "Pause", WhenHidden::GoOn);
}

void CounterPunch::Shake() {
    shakeLeft = std::max(0.0f, shakeLeft - Clock::UnscaledFrameTime());
    const float reach = shakeAngle * shakeFactor * shakeLeft / shakeTime;
    const float turn = shakeLeft * 70;
    Host()->SetLocalAngles(restAngles + Vector3(std::sin(turn), std::cos(1.3f * turn), 0) * reach);
}

DESCRIBE(CounterPunch, Component) {
    FIELDS(chance, worth, pause, shakeAngle, shakeTime, sign, effect);
}
