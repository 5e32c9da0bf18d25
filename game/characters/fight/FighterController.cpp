/*
 * Finds the two fighters, sets them up and runs their frame, their attacks and their blocks. SetUp
 * waits for an opponent before it prepares sound, ragdoll and idling. Presses, keys and autoplay
 * end in Attack, which starts the move and announces the impact to the other fighter. Blocks go
 * through a flag that OnUpdate picks up, and a queued win takes over once the current animation
 * has ended.
 */
#include "game/characters/fight/FighterController.h"

#include "engine/core/Clock.h"
#include "game/characters/fight/FighterDependentObject.h"
#include "game/characters/fight/FighterLifeController.h"
#include "game/characters/fight/FighterParameters.h"
#include "game/core/flow/GameManager.h"
#include "game/core/utils/DrawIndex.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

FighterController::FighterController() {
    optimalDistanceShiftSpeed = 2.2f;
    moveSpeed = 5;
}

FighterController* FighterController::FindPlayer() {
    for (FighterController* fighter : FindAll<FighterController>())
        if (fighter->IsPlayer()) return fighter;
    return nullptr;
}

bool FighterController::IsPlayer() const {
    return fighterParameters != nullptr;
}

// Setting up

void FighterController::OnStart() {
    if (IsPlayer())
        for (auto* object : FindAll<FighterDependentObject>(Inactive::Include)) object->ShowFor(*this);
    StartRoutine(SetUp(), "SetUp");
}

Routine FighterController::SetUp() {
    // Looks at once, then again each frame, since the other fighter may appear later.
    do {
        TryToInitOpponent();
        co_await NextFrame();
    } while (!targetOpponent);
    audioSource = Host()->Add<AudioSource>();
    SetUpRagdoll();
    optimalDistanceShiftSpeed = IsPlayer() ? 2.1f : 2.3f;
    DoIdle();
}

void FighterController::TryToInitOpponent() {
    for (FighterController* fighter : FindAll<FighterController>())
        if (fighter != this) targetOpponent = fighter;
}

// The frame

void FighterController::OnUpdate() {
    // Stands before the gameplay check because EndFight ends the gameplay before it queues the
    // win. Disabling the component afterwards keeps the win move from being started again every
    // frame.
    if (forceWinAnim && !anim->IsPlaying()) {
        PlayAnimationInfo(winAnimInfo);
        return SetEnabled(false);
    }
    if (!GameManager::inGameplay) return;
    // The exchange clears the request, so one press starts one block. A request made outside
    // gameplay waits here until it runs.
    if (std::exchange(forceQueueBlockAnim, false)) Do(State::block, blockEnableAnimInfo);
    if (!targetOpponent) TryToInitOpponent();
    Act();
}

void FighterController::HandleControlls() {
    if (autoPlay) AttackByItself();
    if (!controlsByKeys) return;
    if (InputWrapper::GetKeyDown('h')) Button_DoAHit();
    if (InputWrapper::GetKeyDown('u')) Button_DoAHit2();
    if (InputWrapper::GetKeyDown('b')) Button_DoABlockStart();
    if (InputWrapper::GetKeyUp('b')) Button_DoABlockEnd();
}

void FighterController::AttackByItself() {
    // A pending counter-attack does not wait its turn, but the damage move is allowed to finish
    // first.
    if (forcedHit && state != State::takingDamage) allowNextAutoPlay = 0;
    if (allowNextAutoPlay >= Clock::Time()) return;
    // The first pass just sets the clock: at time 10 with a delay of 1.5, the first attack comes
    // after 11.5.
    if (std::exchange(bypassFirstAutoHit, false)) {
        allowNextAutoPlay = Clock::Time() + startAutoPlayDelay;
    } else {
        DoAHit(DrawIndex(hitAnimInfo.size()));
        allowNextAutoPlay = startCurrentAnimInfo + Random::Shared().Range(0.01f, 0.15f);
    }
}

// Attacks and blocks

bool FighterController::Dodging() const {
    return currentAnimInfo && std::ranges::any_of(dodgeAnimInfo, [&](const AnimationInfo& dodge) {
               return dodge.animClip == currentAnimInfo->animClip;
           });
}

bool FighterController::IsCurrentAnimationProgressReached(float progress) const {
    // Without a current move any progress counts as reached. Otherwise a clip of 1.2 s reaches 0.5
    // from 0.6 s on.
    if (!currentAnimInfo) return true;
    return Clock::Time() - startCurrentAnimInfo >= Clamp01(progress) * currentAnimInfo->animClip->length;
}

int FighterController::GetRandomIndex(bool even, int maxIndex) {
    // The draw is among maxIndex + 1 moves: with 4 and even wanted, it is 0, 2 or 4.
    return DrawIndex(size_t(maxIndex + 1), [&](int index) { return (index % 2 == 0) == even; });
}

void FighterController::Attack(const Moves& hits, int index) {
    // If Do refuses the move, the opponent hears nothing of it.
    if (!GameManager::inGameplay || !Do(State::attacking, hits, index)) return;
    const float delay = hits[index].actionDelay;
    if (targetOpponent) targetOpponent->TryToTakeHit(delay);
    // forcedHit stays set until the impact, which is what lets TakeHit shrug off blows during a
    // counter-attack; after that the fighter is vulnerable again.
    if (forcedHit) StartRoutine(EndCounterAttack(delay), "EndCounterAttack");
}

void FighterController::AttackInTurn(const Moves& hits, bool& wasEven) {
    if (hits.empty()) return;
    // The flag starts false, so the first attack is even: of four moves, 0 or 2, then 1 or 3.
    wasEven = !wasEven;
    Attack(hits, GetRandomIndex(wasEven, int(hits.size()) - 1));
}

Routine FighterController::EndCounterAttack(float delay) {
    co_await RealSeconds(delay);
    forcedHit = false;
}

void FighterController::Button_DoABlockEnd() {
    // A release before the block has begun merely withdraws the request. Once a win is queued, the
    // block's end must not start another move.
    if (std::exchange(forceQueueBlockAnim, false) || state != State::block || forceWinAnim) return;
    PlayAnimationInfo(blockDisableAnimInfo);
    DoIdle();
}

ENUM(FighterController::Skin, bright, dark, glove_or_shoe);
DESCRIBE(FighterController, FightingFigure) {
    FIELDS(fighterSkin, startAutoPlayDelay, targetOpponent, fighterParameters, fighterHealthController, moveSpeed);
    FIELDS(hit2AnimInfo, winAnimInfo, blockEnableAnimInfo, blockDisableAnimInfo, autoDodgeChance);
    FIELDS(particlesContainer, blockParticleTrans, blockClips, useHitShakeAnim, hitShake1AnimClip, hitShake2AnimClip,
           hitShakeSeparationPositionY, ragdollObject, ragdollMainRigid);
    OPERATIONS(Button_DoAHit, Button_DoAHit2, Button_DoASpecialHit, Button_DoABlockStart, Button_DoABlockEnd,
               QueueWinAnim, SetRigidRagdoll, EnableRagdoll);
}
