/*
 * Starts and stops a prop's clips and passes both on to the controllers in additionalAnims.
 * OnCreate finds the player and silences the followers' own start settings; OnStart then applies
 * speeds and offsets and starts the chosen modes. Touches, the loop and outside calls play through
 * PlayAnim, which raises the start event and drives the followers. Immediate and smooth stops meet
 * in StopClips, which raises the end event.
 */
#include "game/level/animation/AnimController.h"

#include "engine/physics/Collider.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/utils/Extensions.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void AnimController::OnCreate() {
    anim = Get<ClipPlayer>();
    // Followers must not start by themselves. Their speed settings go too, since a follower's own
    // OnStart could otherwise overwrite the speed that this controller gives it.
    for (AnimController* other : additionalAnims)
        if (other) other->playOnStart = other->playQueuedAnim = other->setSpeed = other->setRandomSpeed = false;
}

void AnimController::OnStart() {
    // Hiding comes first, so the routines that go through Begin below don't start on such an
    // object.
    if (disableObjectBeforePlay) Host()->SetActive(false);
    SetSpeeds(Main());
    SetOffsets(Main(), animOffsetNormalized);
    if (fixFirstFrameBug) Begin(FixFirstFrameCor(), "FixFirstFrameCor");
    if (playOnStart) {
        anim->Play(animName);
        OnAnimationStartEvent.Raise();
        PlayAdditionalAnim();
    }
    if (playCustomAnimOnStart) {
        if (ClipState* custom = anim->State(customAnimName))
            custom->SetNormalizedTime(Extensions::Random(customAnimNormalizedTimeRange));
        anim->Play(customAnimName);
    }
    if (playQueuedAnim) anim->Queue(queuedAnimName);
    if (playOnGameplayStart && !onGameplayStartAnimName.empty()) Begin(WaitingForGameplay(), "WaitingForGameplay");
    // A clip that loops has no end to wait for.
    if (PlaysOnce()) Begin(WaitingForAnimEnd(), "WaitingForAnimEnd");
    if (loopBeforeGameplay) StartRoutine(WaitForLoop(), "WaitForLoop", WhenHidden::GoOn);  // it shows the object
}

/// A hidden object runs no routines.
void AnimController::Begin(Routine routine, const char* name) {
    if (Host()->IsActive()) StartRoutine(std::move(routine), name);
}

// The first wrap mode that isn't Default decides: the state's, then the player's, then the clip's
// own. A player set to loop thus overrules a clip made to play once.
bool AnimController::PlaysOnce() const {
    const ClipState* clip = Main();
    if (!clip) return false;
    for (WrapMode wrap : {clip->wrap, anim->wrap})
        if (wrap != WrapMode::Default) return wrap == WrapMode::Once;
    return clip->Clip()->wrap == WrapMode::Once;
}

float AnimController::MainSpeed() const {
    const ClipState* clip = Main();
    return clip ? clip->speed : 0;
}

// With both settings on, the random speed is written last and wins.
void AnimController::SetSpeeds(ClipState* clip) const {
    if (!clip) return;
    if (setSpeed) clip->speed = animSpeed;
    if (setRandomSpeed) clip->speed = Extensions::Random(animSpeedRandom);
}

// As with speeds, the later setting wins: a normalized offset replaces one in seconds.
void AnimController::SetOffsets(ClipState* clip, Vector2 normalized) const {
    if (!clip) return;
    if (setOffset) clip->SetTime(animOffset);
    if (setOffsetNormalized) clip->SetNormalizedTime(Extensions::Random(normalized));
}

// Playing

void AnimController::PlayAnim() {
    // This edition picks a new offset at each play, which also replaces a start time passed to the
    // overload below.
    if (ProjectTypeHelper::Is({Edition30})) SetOffsets(Main(), animOffsetNormalized);
    if (disableObjectBeforePlay) Host()->SetActive(true);
    // Any play uses up the touch, so a later touch doesn't start the clip again.
    playOnTrigger = false;
    anim->IsPlaying() ? anim->CrossFade(animName) : anim->Play(animName);
    OnAnimationStartEvent.Raise();
    PlayAdditionalAnim();
}

void AnimController::PlayAnim(float startTime) {
    if (ClipState* clip = Main()) clip->SetTime(startTime);
    PlayAnim();
}

void AnimController::PlayAnimAndQueueNext(const std::string& queueNextAnim) {
    PlayAnim();
    ClipState* next = anim->State(queueNextAnim);
    if (!next) return;
    if (setSpeed) next->speed = animSpeed;
    // The next clip copies the speed drawn for the main one instead of drawing another, so both
    // run at the same pace.
    if (setRandomSpeed) next->speed = MainSpeed();
    anim->Queue(queueNextAnim);
}

// The speed passed in applies whatever the speed settings say.
void AnimController::PlayAnimAndQueueNext(const std::string& queueNextAnim, float nextAnimSpeed) {
    PlayAnim();
    ClipState* next = anim->State(queueNextAnim);
    if (!next) return;
    next->speed = nextAnimSpeed;
    anim->Queue(queueNextAnim);
}

// Each follower takes the main clip's present speed before it plays. It then drives its own list
// in turn, so the lists must not form a circle; StopAdditionalAnim needs the same.
void AnimController::PlayAdditionalAnim() {
    for (AnimController* other : additionalAnims) {
        if (!other) continue;
        if (ClipState* clip = other->Main()) clip->speed = MainSpeed();
        other->PlayAnim();
    }
}

void AnimController::OnTriggerEnter(Collider& other) {
    if (playOnTrigger && !anim->IsPlaying()) {
        const RearWheelDrive* vehicle = VehicleOf(other);
        // A vehicle whose rider has turned into a ragdoll doesn't start the clip as a vehicle; one
        // without a rider controller does.
        const bool hasLostRider = vehicle && vehicle->ragdollController && vehicle->ragdollController->ragdollEnabled;
        // Returning here keeps the touch that starts the clip from also stopping it below.
        if ((vehicle && !hasLostRider) || other.Above<RagdollController>()) return PlayAnim();
        if (other.Above<RagdollSoundController>()) PlayAnim();
    }
    // A positive rate eases the clip to a stop; zero or less cuts it at once.
    if (stopOnTrigger && !isStopAnimCorTriggered) stopOnTriggerSpeed > 0 ? StopAnimWithCor() : StopAnim();
}

// Stopping

void AnimController::StopAnim() {
    if (!anim) return;
    playOnTrigger = false;
    // The flag also ends WaitForLoop after its current round and keeps a later smooth stop from
    // running.
    isStopAnimCorTriggered = true;
    StopClips();
}

// Raises the end event even if no clip was playing, then stops the followers at once, also after a
// smooth stop.
void AnimController::StopClips() {
    anim->Stop();
    OnAnimationEndEvent.Raise();
    StopAdditionalAnim();
}

void AnimController::StopAdditionalAnim() {
    for (AnimController* other : additionalAnims)
        if (other) other->StopAnim();
}

void AnimController::StopAnimWithCor() {
    if (isStopAnimCorTriggered) return;
    // Both routines write the main clip's speed each frame, so the slow-down has to end before the
    // stop begins.
    StopRoutine("SlowDownCor");
    StartRoutine(StopAnimCor(), "StopAnimCor");
}

void AnimController::SlowDownAnim() {
    if (!isSlowDownCorTriggered) StartRoutine(SlowDownCor(), "SlowDownCor");
}

// For scene editing

void AnimController::RewindAnim_EDITOR() {
    // Stopping goes first, as the routines below then play one frame to put each prop in its first
    // pose.
    StopAnim();
    StartRoutine(FixFirstFrameCor(), "FixFirstFrameCor");
    for (AnimController* other : additionalAnims)
        if (other) other->StartRoutine(other->FixFirstFrameCor(), "FixFirstFrameCor");
}

void AnimController::StartAnim_EDITOR() {
    anim->Stop(animName);
    // Both settings are off while OnStart runs, so that the preview neither halts after one frame
    // nor waits for a run. They are restored right after.
    const bool fix = std::exchange(fixFirstFrameBug, false), wait = std::exchange(playOnGameplayStart, false);
    OnStart();
    fixFirstFrameBug = fix;
    playOnGameplayStart = wait;
    // OnStart has already played or queued a clip in these cases; otherwise the main clip is
    // started by hand.
    if (playOnStart || playQueuedAnim) return;
    anim->Play(animName);
    PlayAdditionalAnim();
}

DESCRIBE(AnimController, Component) {
    FIELDS(animName, queuedAnimName, playOnStart, playQueuedAnim, fixFirstFrameBug, playCustomAnimOnStart,
           customAnimName, customAnimNormalizedTimeRange, loopBeforeGameplay, loopStartDelay, disableObjectBeforePlay,
           setSpeed, animSpeed, setRandomSpeed, animSpeedRandom, setOffset, animOffset, setOffsetNormalized,
           animOffsetNormalized, playOnTrigger, stopOnTrigger, stopOnTriggerSpeed, slowDownSpeed, slowDownTargetSpeed,
           playOnGameplayStart, onGameplayStartAnimName, additionalAnims, OnAnimationStartEvent, OnAnimationEndEvent);
    OPERATION_AS(PlayAnim, static_cast<void (AnimController::*)()>(&AnimController::PlayAnim));
    OPERATION_AS(PlayAnim, static_cast<void (AnimController::*)(float)>(&AnimController::PlayAnim));
    OPERATION_AS(PlayAnimAndQueueNext,
                 static_cast<void (AnimController::*)(const std::string&)>(&AnimController::PlayAnimAndQueueNext));
    OPERATION_AS(PlayAnimAndQueueNext, static_cast<void (AnimController::*)(const std::string&, float)>(
                                           &AnimController::PlayAnimAndQueueNext));
    OPERATIONS(StopAnim, StopAnimWithCor, SlowDownAnim, PlayAdditionalAnim, StopAdditionalAnim, RewindAnim_EDITOR,
               StopAnim_EDITOR, StartAnim_EDITOR);
}
