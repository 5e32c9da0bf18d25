/*
 * Plays the opening, from the wait for the tap to the moment the camera goes over to the rider.
 * Before the tap, OnStart makes a rigid vehicle kinematic, aims the camera and may start the
 * waiting clips. StartAnimation is the tap: it sets isStarded and isDuring, starts either the
 * vehicle or the clips, and launches coroutines that then run on their own delays. OnPhysicsStep
 * works alongside them, driving the vehicle while vehicleRigid is set and holding the camera while
 * startCameraTarget is set.
 */
#include "game/vehicles/intro/AnimationBeginningGame.h"

#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/StartLogoController.h"
#include "game/level/motion/GOFollow.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static void FollowWithCamera(SceneObject* target) {
    if (auto* camera = CameraMove::Instance()) camera->target = target;
}

int AnimationBeginningGame::SlowMotionInterval() {
    return Utils::RemoteValue::GetParameter("GAME_SLOWMOTION_INTERVAL", 2);
}

// The counter starts at -1 and the tap raises it, so the first opening is number 0. With an
// interval of 2, openings 0, 2 and 4 are slow; with 0 only the first one is, and that case must
// come first because it would divide by zero.
bool AnimationBeginningGame::SlowMotionEnabled() {
    const int opening = SlowMotionCounter, interval = SlowMotionInterval();
    return interval == 0 ? opening == 0 : opening % interval == 0;
}

void AnimationBeginningGame::OnCreate() {
    SetRenderers(false);
}

void AnimationBeginningGame::OnStart() {
    // Stays null unless isRigidVehicle is set, which is what keeps OnPhysicsStep from driving
    // anything in a clip opening.
    if (isRigidVehicle) vehicleRigid = Get<Body>();
    if (vehicleRigid) vehicleRigid->kinematic = true;
    if (startCameraTarget) FollowWithCamera(startCameraTarget);
    if (animationSeqOnStart) StartRoutine(AnimationSeqOnStartCoro());
}

void AnimationBeginningGame::OnPhysicsStep() {
    if (vehicleRigid) DriveVehicle();
    if (startCameraTarget) FollowWithCamera(startCameraTarget);
}

Routine AnimationBeginningGame::AnimationSeqOnStartCoro() {
    while (StartLogoController::IsShowed) co_await NextFrame();
    co_await Seconds(0.5);
    // The tap may have come during the logo or the pause, and "Steps" would then replace the tap's
    // own clip. The check after the next wait does the same for "Idle".
    if (isStarded || !animation) co_return;
    animation->Play("Steps");
    co_await Seconds(2);
    if (!isStarded && animation) animation->Play("Idle");
}

void AnimationBeginningGame::StartAnimation() {
    // Counted before any event is raised, so a listener that asks SlowMotionEnabled gets the
    // answer for this opening.
    ++SlowMotionCounter;
    OnTapEvent.Raise();
    isStarded = true;
    if (checkPlayerAnimationPos) CheckPlayerAnimationPos();
    SetRenderers(true);
    isDuring = true;
    StartRoutine(AnimationEndCoro());
    if (audioOnTap) PlayAudio();
    isRigidVehicle ? StartVehicle() : StartClips();
    OnAnimationStarting.Raise();
    if (startCameraTarget) StartRoutine(ChangeCameraTargetCoro(), "ChangeCameraTargetCoro");
    StartAdditionalClips();
    SetAllActive(disableObjectsOnTapList, false);
    // Comes after the clips were started: a player listed here that is also `animation` has its
    // tap clip stopped again.
    for (ClipPlayer* player : stopOnTapAnimationList)
        if (player) player->Stop();
}

void AnimationBeginningGame::CheckPlayerAnimationPos() {
    pelvis = GOTarget::FindTarget("AnimBeginPelvis");
    // Without a pelvis ZPos keeps the value it was set to.
    if (pelvis) ZPos = pelvis->Position().z;
}

void AnimationBeginningGame::SetRenderers(bool on) const {
    for (Renderer* renderer : rendererToEnable)
        if (renderer) renderer->SetEnabled(on);
}

void AnimationBeginningGame::StartClips() {
    if (!animation) return;
    if (!USE_AnimationSeqOnTap)
        PlayTapClip();
    else if (!animationsSeqOnTap.empty())
        StartRoutine(AnimationSequenceCoro());
}

void AnimationBeginningGame::PlayTapClip() {
    const float speed = animationIgnoreTimeScale ? ClipPlayer::RealTimeSpeed(animationSpeed) : animationSpeed;
    const ClipState* clip = PlayClip(animationToPlay, speed);
    // A clip of 3 seconds at speed 1.5 is over after 2, hence the division. No call is scheduled
    // if the clip did not start.
    if (clip && disableRendersToEnableAfterAnimationEnd)
        CallAfter(clip->Length() / clip->speed, &AnimationBeginningGame::AnimationEndInvoked);
}

/// The default clip without a name; null when the player has no such clip.
ClipState* AnimationBeginningGame::PlayClip(const std::string& name, float speed) const {
    if (!animation->Play(name)) return nullptr;
    const std::vector<ClipState*> clips = animation->States();
    // Looking for the enabled state instead of the name also finds the default clip, whose name is
    // empty here. It relies on a successful Play leaving one state enabled.
    ClipState* playing = *std::ranges::find_if(clips, &ClipState::enabled);  // all others have stopped
    playing->speed = speed;
    return playing;
}

// Checks the flag itself because it is also exposed as an operation, not just scheduled by
// PlayTapClip.
void AnimationBeginningGame::AnimationEndInvoked() {
    if (disableRendersToEnableAfterAnimationEnd) SetRenderers(false);
}

Routine AnimationBeginningGame::AnimationSequenceCoro() {
    while (!animationsSeqOnTap.empty()) {
        // A copy, so the step stays valid across the waits even if the list changes. The entry is
        // erased only after its closing pause.
        const AnimationSeq step = animationsSeqOnTap.front();
        co_await Seconds(step.delayBefore);
        PlayClip(step.animationName, ClipPlayer::RealTimeSpeed(animationSpeed));
        // Lets a frame end before the first question, then waits until the clip has finished.
        do co_await EndOfFrame();
        while (animation->IsPlaying(step.animationName));
        co_await Seconds(step.delayAfter);
        animationsSeqOnTap.erase(animationsSeqOnTap.begin());
    }
}

void AnimationBeginningGame::StartAdditionalClips() {
    // The three lists are read side by side, so the shortest decides: 3 players, 3 names and 2
    // delays start two clips.
    const size_t count =
        std::min({additionalAnimationList.size(), additionalAnimationNames.size(), additionalAnimationDelay.size()});
    for (size_t i = 0; i < count; ++i)
        StartRoutine(PlayLater(additionalAnimationList[i], additionalAnimationNames[i], additionalAnimationDelay[i]));
}

// Takes its arguments by value because the coroutine outlives the call. The player may be gone
// after the delay, so it is tested only then.
Routine AnimationBeginningGame::PlayLater(Ref<ClipPlayer> player, std::string name, float delay) {
    co_await Seconds(delay);
    if (player) player->Play(name);
}

Routine AnimationBeginningGame::ChangeCameraTargetCoro() {
    co_await Seconds(startCameraTargetDelay);
    // Must be cleared before the camera gets its new target, or the next OnPhysicsStep would pull
    // it back to the old one. Without a vehicle or a ragdoll body the camera keeps the target it
    // has.
    startCameraTarget = nullptr;
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle) co_return;
    if (const RagdollController* rider = vehicle->ragdollController; rider && rider->ragdollMainRigid)
        FollowWithCamera(rider->ragdollMainRigid->Host());
    if (vehicle->happyEndingObject) vehicle->happyEndingObject->SetRotation(Quaternion::Identity);
}

DESCRIBE(AnimationBeginningGame, Component) {
    FIELDS(OnJump, OnJumpWithDelayEvent, onJumpEventDelay, OnTapEvent, USE_AnimationSeqOnTap, animationsSeqOnTap,
           animationToPlay, animationSeqOnStart, actionTime, animationSpeed, animationIgnoreTimeScale, animation,
           audioOnTap, hitAudioEnabled, clipType, hitAudio, hitSounds, onTapAudios, relesedRigidsWillIgnoreActionTime,
           releaseRigids, releaseRigidAdditionalDelay, usePowerupsMultiplierFactor, velocityMin, velocityMax,
           addAngularVelocity, angularMin, angularMax, isRigidVehicle, ZPos, checkPlayerAnimationPos, useTrigger,
           ignoreCollision, ignoreCollisionFromAvgLvl, velocityMgn, startCameraTarget, startCameraTargetDelay,
           additionalAnimationList, additionalAnimationNames, additionalAnimationDelay, enableObjectsOnStartAnimation,
           rendererToEnable, disableRendersToEnableAfterAnimationEnd, disableObjectsOnTapList, stopOnTapAnimationList,
           useSlowMotionOnHit);
    OPERATIONS(StartAnimation, ReleaseRigids, IgnoreCollision, PlayAudio, AnimationEndInvoked);
}
