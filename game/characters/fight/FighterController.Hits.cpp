/*
 * Decides what an attack does to the fighter it is aimed at. The attacker calls TryToTakeHit when
 * its move starts; the wait until the impact runs here, and TakeHit then judges by the state both
 * are in at that moment. The player loses life and flinches unless blocking, while the opponent
 * may flinch, dodge or counter. Knock-backs run as one routine that holds off the keeping of
 * distance meanwhile.
 */
#include "game/characters/fight/FighterController.h"

#include "engine/core/Clock.h"
#include "engine/physics/Collider.h"
#include "game/characters/fight/FighterLifeController.h"
#include "game/characters/fight/FighterParameters.h"
#include "game/core/utils/DrawIndex.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void FighterController::TryToTakeHit(float hitActionDelay) {
    StartRoutine(TryToTakeHitCor(hitActionDelay), "TryToTakeHitCor");
}

Routine FighterController::TryToTakeHitCor(float hitActionDelay) {
    co_await Seconds(hitActionDelay);
    TakeHit();
}

void FighterController::TakeHit() {
    // An opponent in the middle of a counter-attack loses no life and keeps its move; it is just
    // shaken and pushed a third of the usual distance.
    const bool countersIt = !IsPlayer() && forcedHit && IsInAttack();
    if (countersIt) {
        BackForceTranslate(0.33f);
        PlayHitSHake();
        return;
    }
    // A hit by the player lands in any case. One on the player is dropped if the opponent has left
    // its attack by the impact, for instance because it was hit first.
    const bool isStillMeant = targetOpponent && (targetOpponent->IsPlayer() || targetOpponent->IsInAttack());
    if (!isStillMeant) return;
    PlayHitSHake();
    IsPlayer() ? TakeHitAsPlayer() : TakeHitAsOpponent();
}

void FighterController::TakeHitAsPlayer() {
    const bool isBlocked = state == State::block;
    // A block lowers the loss from 0.5 to 0.2 but does not prevent it.
    if (fighterHealthController) fighterHealthController->DecLife(isBlocked ? 0.2f : 0.5f, 0);
    if (!isBlocked) DoADamage();
}

/// It takes up to five hits with a chance to dodge, then hits back.
void FighterController::TakeHitAsOpponent() {
    Random& random = Random::Shared();
    const float power = targetOpponent->fighterParameters->HitPower();
    if (fighterHealthController) fighterHealthController->DecLife(random.Range(0.9f, 1.1f) * power, 0);
    // Two separate draws: at a chance of 0.5, half of the hits go straight on to the counter
    // below, a quarter do damage and a quarter are dodged. Once the counter has reached 5, the
    // next hit goes on without a draw.
    if (forceHitCounter++ <= 4 && random.Value() > autoDodgeChance) {
        if (random.Value() > autoDodgeChance) return DoADamage();
        DoADodge(DrawIndex(dodgeAnimInfo.size()));
        return BackForceTranslate(1);
    }
    forceHitCounter = 0;
    // The first time round the fighter flinches and is marked; AttackByItself then drops its
    // waiting time. If it is hit again before that attack, it strikes back from here.
    if (forcedHit)
        DoAHit(DrawIndex(hitAnimInfo.size()));
    else
        DoADamage();
    forcedHit = true;
}

void FighterController::DoADodge(int dodgeIndex) {
    if (!forceWinAnim) Do(State::dodging, dodgeAnimInfo, dodgeIndex);
}

/// Never the same twice running where there are several; two come in turn.
void FighterController::DoADamage() {
    const int count = int(damageAnimInfo.size());
    if (forceWinAnim || count == 0) return;
    const auto isAnother = [&](int index) { return index != lastDamageIndex; };
    // From -1, two moves give 0, 1, 0 and so on; a single one gives 0 each time.
    lastDamageIndex = count > 2 ? DrawIndex(count, isAnother) : (lastDamageIndex + 1) % count;
    DoADamage(lastDamageIndex);
}

void FighterController::DoADamage(int damageIndex) {
    if (forceWinAnim || damageIndex < 0 || damageIndex >= int(damageAnimInfo.size())) return;
    BackForceTranslate(1);
    // An opponent less than halfway through its attack is pushed but carries on: with a clip of 1
    // s, a hit at 0.4 s does not interrupt it, one at 0.6 s does.
    const bool goesOnAttacking = IsInAttack() && !IsPlayer() && !IsCurrentAnimationProgressReached(0.5f);
    if (!goesOnAttacking) Do(State::takingDamage, damageAnimInfo, damageIndex);
}

// Knocked back

void FighterController::BackForceTranslate(float shiftFactor) {
    // Ends a push still under way, so that two never add up.
    StopRoutine(translateCor);
    if (targetOpponent) translateCor = StartRoutine(TranslateBack(shiftFactor), "TranslateBack");
}

Routine FighterController::TranslateBack(float shiftFactor) {
    const Vector3 start = Position();
    blockToKeepOptimalDistance = true;
    currentDamageShiftSpeed = damageShiftSpeed;
    // Speed and distance are members rather than locals so that OnTriggerStay can zero them during
    // the push.
    currentDamageShiftDistance = damageShiftDistance * shiftFactor;
    if (targetOpponent->IsPlayer()) {
        const float strength = targetOpponent->fighterParameters->UpgradesMultipliedFactor();
        // The player's upgrades scale the push: a factor of 0.5 gives 0.6 of the distance at 0.83
        // of the speed, and neither exceeds its full value.
        currentDamageShiftDistance *= Clamp01(strength + 0.1f);
        currentDamageShiftSpeed *= Clamp01(strength + 0.33f);
    }
    co_await RealSeconds(0.1);
    while (targetOpponent && DistanceTo(*targetOpponent) <= 1.5f * distanceRange) {
        Host()->Move(StepForward(-currentDamageShiftSpeed), Space::World);
        if (Distance(Position(), start) >= currentDamageShiftDistance) break;
        co_await NextFrame();
    }
    co_await RealSeconds(0.5);
    blockToKeepOptimalDistance = false;
}

/// A wall behind stops it.
void FighterController::OnTriggerStay(Collider& other) {
    // With the distance at zero, the check after the next step in TranslateBack holds and ends the
    // loop.
    if (other.Host()->layer != VehicleLayers::CarLayerValue()) currentDamageShiftDistance = currentDamageShiftSpeed = 0;
}
