/*
 * Takes a standing figure from hidden to seen to collapsed. OnUpdate looks from time to time
 * whether the camera is near; once shown, the figure is not hidden again here and the looks stop.
 * Idle clips run until it is activated, by a collider on the car layer or by a direct call of
 * CallTrigger.
 */
#include "game/characters/ragdoll/RagdollObstacle.h"

#include "game/level/HitSound.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void RagdollObstacle::OnCreate() {
    if (disableTrigger && trigger) trigger->Host()->SetActive(false);
    StandingRagdoll::OnCreate();
}

void RagdollObstacle::OnStart() {
    if (renderDistance2 == -1)
        SetVisible(true);
    else
        CheckVisibility();
}

void RagdollObstacle::OnUpdate() {
    if (useAnimation && !ragdollActivated) PlayIdle();
    if (isVisibled || Clock::LevelTime() < visibilityInterval) return;
    visibilityInterval = NextLook();
    CheckVisibility();
}

void RagdollObstacle::PlayIdle() {
    if (!anim || anim->IsPlaying() || Clock::LevelTime() < animInterval) return;
    // Set before a clip is chosen, so even a try that finds none waits 0.3 s for the next.
    animInterval = Clock::LevelTime() + 0.3;
    const int count = int(animationsName.size());
    const int chosen = forceAnimId < 0 ? Random::Shared().Range(0, count) : forceAnimId;
    // Guards the indexing below: an empty list ends here, and so does a forceAnimId of 3 with
    // three clips.
    if (chosen >= count) return;
    anim->Queue(animationsName[chosen], 0.2f);
    ClipState* clip = anim->State(animationsName[chosen]);
    if (clip && shiftAnimationRandomly) clip->SetNormalizedTime(Random::Shared().Range(0.0f, 0.2f));
}

void RagdollObstacle::CheckVisibility() {
    if (isVisibled) return;
    // The test may give no answer; the figure then stays as it is until the next look.
    if (const auto isNear = IsNearCamera(rigid, renderDistance2)) SetVisible(*isNear);
}

void RagdollObstacle::SetVisible(bool visible) {
    isVisibled = visible;
    if (render) render->SetActive(visible);
    ragdollContainer->SetActive(visible);
}

void RagdollObstacle::OnTriggerEnter(Collider& other) {
    if (IsOnCarLayer(other)) CallTrigger();
}

void RagdollObstacle::CallTrigger() {
    // Several colliders of one vehicle may enter; an activated figure ignores the later ones, so
    // sound and destruction are not repeated.
    if (ragdollActivated) return;
    EnableRagdol();
    PlayHitSound(useTriggerSounds, {0.85f, 1.15f});
    if (useAnimation && anim) anim->Stop();
    Destroy(rigid);
    if (trigger) Destroy(trigger->Host());
}

DESCRIBE(RagdollObstacle, RagdollDriverController) {
    FIELDS(useAnimation, anim, animationsName, forceAnimId, shiftAnimationRandomly, rigid, trigger, disableTrigger,
           useTriggerSounds, render, renderDistance2);
    OPERATIONS(CheckVisibility);
}
