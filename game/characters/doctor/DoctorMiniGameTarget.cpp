/*
 * Shows the treatment of one spot. The game raises progress and calls BeginAnimations when a tool
 * arrives; a routine then copies the progress to the clips or to the pose every frame until it
 * reaches 1. PlayFinishAnimations sets done, switches the looks, and plays the clips only if they
 * haven't followed the progress.
 */
#include "game/characters/doctor/DoctorMiniGameTarget.h"

#include "game/characters/doctor/MiniGameBase.h"
#include "game/characters/doctor/PoseInterpolator.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/utils/Vibration.h"

using namespace engine;

namespace {
constexpr const char* Clip = "Anim";
constexpr float ShortestShownTreatment = 0.4f;  ///< seconds
}  // namespace

float DoctorMiniGameTarget::GroupProgress() const {
    return neigborTargets.empty() ? progress : MiniGameBase::CalculateProgress(neigborTargets);
}

bool DoctorMiniGameTarget::ClipsFollowProgress() const {
    // With an actionTime of 0.3 seconds the clips don't follow; they are played once at the finish
    // instead.
    return animByProgress && actionTime > ShortestShownTreatment;
}

void DoctorMiniGameTarget::BeginAnimations(float seconds) {
    actionTime = seconds;
    // The flag isn't cleared here, so a tool that leaves and returns doesn't start a second
    // routine; only actionTime is renewed.
    if (animCoroStarted || (!ClipsFollowProgress() && !Use2DProgressAnim)) return;
    animCoroStarted = true;
    // Where both ways are possible the clips win and the pose isn't driven.
    StartRoutine(ClipsFollowProgress() ? FollowWithClips() : FollowWithPose());
}

Routine DoctorMiniGameTarget::FollowWithClips() {
    const auto show = [this](float share) {
        for (const auto& player : anims)
            if (player->Play(Clip)) player->State(Clip)->SetNormalizedTime(share);
    };
    do {
        show(progress);
        co_await EndOfFrame();
    } while (progress < 1);
    // The loop ends as soon as it sees full progress, before showing it, so the final pose is set
    // here.
    show(1);
}

Routine DoctorMiniGameTarget::FollowWithPose() {
    do {
        anim->Progress = progress;
        co_await EndOfFrame();
    } while (progress < 1);
    anim->Progress = progress;
}

void DoctorMiniGameTarget::TargetIsActive() {
    // Only a tween at rest is started, as this runs every frame.
    for (const auto& tween : animationWhenActive)
        if (!tween->isAnimating) tween->Enable();
}

void DoctorMiniGameTarget::PlayFinishAnimations() {
    // Set before Vibrate, which asks whether the whole group is done, this target included.
    done = true;
    if (!ClipsFollowProgress()) PlayClips();
    SetAllActive(objectsToEnable, true);
    SetAllActive(objectsToDisableOnEnd, false);
    if (marker) marker->SetActive(false);
    Vibrate();
    OnDoneEvent.Raise();
    if (disableAfterAnimationEnd) StartRoutine(HideAfterClips());
}

void DoctorMiniGameTarget::PlayClips() const {
    for (const auto& player : anims) {
        if (ClipState* state = player->State(Clip)) state->speed = ClipPlayer::RealTimeSpeed(animSpeed);
        player->Play(Clip);
    }
}

void DoctorMiniGameTarget::Vibrate() const {
    // With the setting on, an unfinished group gives no vibration; an empty group counts as
    // finished and gives the medium one.
    if (!vibrationWhenAllNeigh)
        Vibration::PlayLightVibe();
    else if (std::ranges::all_of(neigborTargets, [](const auto& one) { return one->done; }))
        Vibration::PlayMediumVibe();
}

bool DoctorMiniGameTarget::IsAnyClipPlaying() const {
    return std::ranges::any_of(anims, [](const auto& player) { return player->IsPlaying(Clip); });
}

Routine DoctorMiniGameTarget::HideAfterClips() {
    while (IsAnyClipPlaying()) co_await EndOfFrame();
    // The target stays for one more frame after the clips have stopped; without clips this is the
    // only wait.
    co_await EndOfFrame();
    Host()->SetActive(false);
}

DESCRIBE(DoctorMiniGameTarget, Component) {
    FIELDS(anims, animSpeed, animByProgress, disableAfterAnimationEnd, Use2DProgressAnim, anim, animationWhenActive,
           neigborTargets, vibrationWhenAllNeigh, marker, objectsToEnable, objectsToDisableOnEnd, movableElement,
           target, movableSprite, OnDoneEvent, done, progress);
    OPERATIONS(BeginAnimations, TargetIsActive, PlayFinishAnimations);
}
