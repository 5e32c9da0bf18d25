/*
 * Lets two figures spar by watching each other's current move. An attack is recognised by its
 * start time, noticed once its delay has passed, and answered by damage or a dodge when in range.
 * Delayed particles and the step back run as routines, which the next move with a clip stops
 * through Accompany().
 */
#include "game/characters/fight/OpponentController.h"

#include "engine/core/Clock.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/text/Format.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/utils/DrawIndex.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

static std::string TextOf(const Vector3& v) {
    return Format("({0:F2}, {1:F2}, {2:F2})", v.x, v.y, v.z, Locale::Invariant());
}

void OpponentController::ChangeBlendShape(float delta) {
    if (useBlendShapes && skinnedMesh)
        Log::Error(Format("ChangeBlendShape ::: delta = {0}, currentBlendFactor = {1}", delta,
                          skinnedMesh->ShapeWeight(0), Locale::Invariant()));
    FightingFigure::ChangeBlendShape(delta);
}

void OpponentController::CorrectDistance(float speed, float distance) {
    // The sign tells the case: a speed above 0 closes a gap, one below 0 opens it.
    Log::Error(Format("KeepOptimalDistance [{0}] {1}, current distance = {2}", speed > 0 ? "ZA daleko" : "zbyt BLISKO",
                      ObjectName(), distance, Locale::Invariant()));
    FightingFigure::CorrectDistance(speed, distance);
}

// Attacks

void OpponentController::HandleControlls() {
    if (autoPlay) AttackByItself();
    if (!controlsByKeys) return;
    if (InputWrapper::GetKeyDown('q')) autoPlay = !autoPlay;
    if (InputWrapper::GetKeyDown('0')) DoIdle();
    // Keys 1 to 6 start hits 0 to 5, and 7 to 9 below start dodges 0 to 2. An index past the end
    // of its list does nothing.
    for (int i = 0; i < 6; ++i)
        if (InputWrapper::GetKeyDown('1' + i)) DoAHit(i);
    for (int i = 0; i < 3; ++i)
        if (InputWrapper::GetKeyDown('7' + i)) DoADodge(i);
    if (InputWrapper::GetKeyDown('r')) DoASpecialHit();
    if (InputWrapper::GetKeyDown('t')) DoADamage(0);
    if (InputWrapper::GetKeyDown('y')) DoADamage(1);
}

void OpponentController::AttackByItself() {
    if (allowNextAutoPlay >= Clock::Time() || !OpponentIsInRange()) return;
    DoAHit(DrawIndex(std::min<size_t>(hitAnimInfo.size(), 6)));
    // Counted from the start of the hit just begun, not from its end, so it must follow DoAHit().
    allowNextAutoPlay = startCurrentAnimInfo + Random::Shared().Range(0.2f, 4.0f);
}

void OpponentController::Accompany(const AnimationInfo& info) {
    // Ends what the earlier move left running, such as a particle still waiting or a step back.
    StopRoutines();
    if (SfxManager::AudioEnabled() && audioSource && info.sfxClip) {
        audioSource->SetClip(info.sfxClip);
        audioSource->Play();
    }
    if (!info.particle) return;
    if (info.actionDelay > 0)
        StartRoutine(PlayParticleLater(info.particle, info.actionDelay), "PlayParticleLater");
    else
        info.particle->Play();
}

Routine OpponentController::PlayParticleLater(Ref<ParticleSystem> particle, float delay) {
    co_await RealSeconds(delay);
    // Checked again, since the particle system may be gone after the wait.
    if (particle) particle->Play();
}

// Being attacked

/// Each attack is answered once, at its impact or as soon as the two are in reach of each other.
void OpponentController::ReactToOpponent() {
    const OpponentController* other = targetOpponent;
    if (!other || !other->currentAnimInfo) return;
    const double start = other->startCurrentAnimInfo;
    // Before the impact there is nothing to answer: an attack begun at 10 s with a delay of 0.4 s
    // counts from 10.4 s on.
    if (Clock::Time() < start + other->currentAnimInfo->actionDelay) return;
    // The start time serves as the attack's identity. Without the comparison one attack would be
    // answered again on later frames while it lasts.
    if (!waitForHit && other->state == State::attacking && start != lastOpponentHitStartTime) {
        lastOpponentHitStartTime = start;
        waitForHit = true;
    }
    // Out of range the flag stays up, so the answer follows on a later idle frame.
    if (!waitForHit || !OpponentIsInRange()) return;
    waitForHit = false;
    if (Random::Shared().Value() > 0.5f)
        DoADamage(DrawIndex(damageAnimInfo.size()));
    else
        DoADodge(DrawIndex(dodgeAnimInfo.size()));
}

void OpponentController::DoADamage(int index) {
    // Do() has to come first: it stops the routines and lifts the distance block, which would undo
    // a step back already started.
    if (Do(State::takingDamage, damageAnimInfo, index)) StartRoutine(DamageTranslate(), "DamageTranslate");
}

Routine OpponentController::DamageTranslate() {
    Log::Error("DamageTranslate " + ObjectName() + "; trans.forward = " + TextOf(Host()->Forward()) +
               "; Translate vector = " + TextOf(StepForward(-damageShiftSpeed)));
    const Vector3 start = Position();
    // Otherwise KeepOptimalDistance() could walk the figure forward again while it is pushed back.
    blockToKeepOptimalDistance = true;
    // Measured from where the hit met it: 0.3 m at 1 metre per second takes about 0.3 s.
    while (Distance(Position(), start) < damageShiftDistance) {
        Host()->Move(StepForward(-damageShiftSpeed), Space::World);
        co_await NextFrame();
    }
    // Holds the new distance for a moment before the correction may close it again. A new move
    // ends this earlier.
    co_await RealSeconds(0.5);
    blockToKeepOptimalDistance = false;
}

DESCRIBE(OpponentController, FightingFigure) {
    FIELDS(targetOpponent, audioSource);
}
