/*
 * Plays random idle clips on a standing figure and shows or hides its container by the distance to
 * the camera. Something on the car layer that enters the trigger ends this: the ragdoll is
 * switched on, the clips stop, and the body and trigger that served the standing figure are
 * destroyed. Two level times space out the search for a clip and the look at the distance.
 */
#include "game/characters/ragdoll/RagdollAnimatedController.h"

#include "game/level/PlayerTests.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

static constexpr double ClipInterval = 0.3;  // seconds

void RagdollAnimatedController::OnCreate() {
    StandingRagdoll::OnCreate();
    for (Collider* shape : activeTriggers)
        if (shape) shape->SetEnabled(true);
    if (useAnimation) PlayIdle();
    animInterval = ClipInterval;  // the level's time may only begin after this
}

void RagdollAnimatedController::OnStart() {
    if (checkVisibility)
        CheckVisibility();
    else
        ragdollContainer->SetActive(true);
}

void RagdollAnimatedController::OnUpdate() {
    if (useAnimation && !ragdollActivated && Clock::LevelTime() >= animInterval && NeedsClip()) PlayIdle();
    // These looks go on whatever checkVisibility says; that flag rules the first one in OnStart.
    if (Clock::LevelTime() < visibilityInterval) return;
    visibilityInterval = NextLook();
    CheckVisibility();
}

bool RagdollAnimatedController::NeedsClip() const {
    if (!animationComponent) return false;
    const ClipState* last = animationComponent->State(currAnimationName);
    return !animationComponent->IsPlaying() || (last && last->NormalizedTime() < 0.5f);
}

void RagdollAnimatedController::PlayIdle() {
    // Set before the pick, so that a missing name or clip isn't tried again in the next frame: at
    // level time 10 the next try comes at 10.3 at the earliest.
    animInterval = Clock::LevelTime() + ClipInterval;
    const auto name = Quorvane::PickRandom(animationsName);
    ClipState* clip = name && animationComponent ? animationComponent->State(*name) : nullptr;
    if (!clip) return;
    currAnimationName = *name;
    if (!clip->enabled) clip->SetNormalizedTime(Random::Shared().Value());  // one that plays would jump
    animationComponent->Queue(*name, 0.5f);
}

void RagdollAnimatedController::CheckVisibility() {
    // When the test has no answer, the container stays as it is.
    if (const auto isNear = IsNearCamera(ragdollPelvisRigid, visibilityDistance)) ragdollContainer->SetActive(*isNear);
}

void RagdollAnimatedController::OnTriggerEnter(Collider& other) {
    if (IsOnCarLayer(other)) TryActivateRagdoll();
}

void RagdollAnimatedController::TryActivateRagdoll() {
    // Once the flag is set, further entries change nothing. Listeners are told last, after the
    // ragdoll is on and the standing parts have been given up.
    if (ragdollActivated) return;
    EnableRagdoll();
    if (useAnimation && animationComponent) animationComponent->Stop();
    Destroy(rigidBody);
    Destroy(triggerCollider);
    OnRagdollActivated.Raise();
}

DESCRIBE(RagdollAnimatedController, Component) {
    FIELDS(OnRagdollActivated, ragdollContainer, useAnimation, animationComponent, animationsName, rigidBody,
           triggerCollider, activeTriggers, checkVisibility, visibilityDistance, ragdollPelvisRigid);
    OPERATIONS(CheckVisibility, TryActivateRagdoll, EnableRagdoll, DisableRagdoll);
}
