/*
 * Reacts to the board's button event and plays clip sequences with their sounds and particles. A
 * press decides whether this weapon comes out, goes away or drops a pending entrance, and every
 * sequence goes through PlayWeaponAnimationInfo, which first stops what is running. The renderers
 * are switched on before an entrance and off once the hiding clips have ended. Until playShoot is
 * set, OnUpdate listens to keys; then the selected weapon shoots and the component disables
 * itself.
 */
#include "game/characters/doctor/WeaponAnimationController.h"

#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

void WeaponAnimationController::OnCreate() {
    // Both flags are shared by the weapons, so creating one resets them for the others too.
    playShoot = false;
    firstShow = true;
    anim = Get<ClipPlayer>();
    audioSource = Get<AudioSource>();
    PreGameplayBoard::OnButtonDownEvent.Subscribe(this, &WeaponAnimationController::ButtonDown);
    for (const ClipState* state : anim->States()) animNames.push_back(state->name);
    anim->playOnActivate = false;  // would replace the pose in which it waits
    if (ClipState* rest = Clip(awakeAnimLastFrame)) {
        anim->Play(rest->name);
        rest->SetNormalizedTime(1);
    }
    for (Renderer* renderer : AllBelow<Renderer>()) renderers.push_back(renderer);
    DisableRenderers();
}

void WeaponAnimationController::SwitchRenderers(bool on) {
    for (const auto& renderer : renderers)
        if (renderer) renderer->SetEnabled(on);
}

// Coming out and going away

void WeaponAnimationController::ButtonDown(int buttonIndex) {
    // With myIndex 1, a press of 1 brings the weapon out, and a following press of 2 hides it. If
    // 2 comes while the entrance is still waiting, showed is false, so the routine is stopped and
    // the renderers go off without a hiding clip.
    selected = buttonIndex == myIndex;
    if (selected && !showed) {
        ComeOut();
    } else if (!selected && showed) {
        showed = false;
        PlayHideWeapon();
    } else if (!selected && std::exchange(comesOut, false)) {
        StopRoutine("ComeOutLater");
        DisableRenderers();
    }
}

void WeaponAnimationController::ComeOut() {
    CancelCalls(&WeaponAnimationController::DisableRenderers);  // it may still be on its way back
    EnableRenderers();
    // The first weapon of a scene has no other one to wait for, so it skips the delay.
    if (!firstShow) {
        comesOut = true;
        return void(StartRoutine(ComeOutLater(), "ComeOutLater"));
    }
    firstShow = false;
    showed = true;
    PlayShowWeapon();
}

/// The one picked before goes away first.
Routine WeaponAnimationController::ComeOutLater() {
    co_await Seconds(0.3);
    // Both flags change before the clips start, because PlayShowWeapon stops the component's
    // routines, and this is one of them.
    comesOut = false;
    showed = true;
    PlayShowWeapon();
}

void WeaponAnimationController::PlayHideWeapon() {
    PlayWeaponAnimationInfo(hideAnimInfo);
}

// The frame

void WeaponAnimationController::OnUpdate() {
    if (!playShoot) return PlayByKeys();
    if (selected) PlayShoot();
    SetEnabled(false);
}

void WeaponAnimationController::PlayByKeys() {
    if (InputWrapper::GetKeyDown('s')) PlayShowWeapon();
    if (InputWrapper::GetKeyDown('h')) PlayHideWeapon();
    if (InputWrapper::GetKeyDown(Keys::Space)) PlayShoot();
    if (InputWrapper::GetKeyDown('a')) PlayAiming();
}

// Sequences

void WeaponAnimationController::PlayWeaponAnimationInfo(const WeaponAnimationInfo& animInfo) {
    StopRoutines();
    const float length = PlayClips(animInfo.animSequence);
    // Compared by address: a copy of hideAnimInfo would play its clips but leave the renderers on.
    if (&animInfo == &hideAnimInfo) {
        CancelCalls(&WeaponAnimationController::DisableRenderers);
        CallAfter(length, &WeaponAnimationController::DisableRenderers);
    }
    if (SfxManager::AudioEnabled()) StartRoutine(PlaySounds(animInfo.sfxSequence));
    if (animInfo.particle) StartRoutine(PlayLater(animInfo.particle, animInfo.particleDelay));
}

ClipState* WeaponAnimationController::Clip(int index) const {
    return index >= 0 && index < int(animNames.size()) ? anim->State(animNames[index]) : nullptr;
}

// The lengths are added without the overlap of the fade. Clips of 0.4 and 2 seconds give 2.4; the
// first fades in over 0.2 seconds if something is playing, and the second is queued. Indices
// without a clip are skipped, and an empty list gives 0.
float WeaponAnimationController::PlayClips(const std::vector<int>& ids) {
    float total = 0;
    for (const int id : ids) {
        const ClipState* clip = Clip(id);
        if (!clip) continue;
        if (total == 0 && anim->IsPlaying())
            anim->CrossFade(clip->name, std::min(clip->Length() * 0.5f, 0.25f));
        else
            anim->Queue(clip->name);  // plays at once when nothing else does
        total += clip->Length();
    }
    return total;
}

// The list is taken by value because the routine outlives the call that starts it.
Routine WeaponAnimationController::PlaySounds(std::vector<Ref<AudioClip>> clips) {
    for (const auto& clip : clips) {
        audioSource->SetClip(clip);
        audioSource->Play();
        co_await Seconds(clip->Length());
    }
}

Routine WeaponAnimationController::PlayLater(Ref<ParticleSystem> particle, float seconds) {
    if (seconds > 0) co_await RealSeconds(seconds);
    particle->Play();
}

DESCRIBE(WeaponAnimationController::WeaponAnimationInfo) {
    FIELDS(animSequence, sfxSequence, particle, particleDelay, hardPlay);
}
DESCRIBE(WeaponAnimationController, Component) {
    NEEDS(ClipPlayer, AudioSource);
    FIELDS(myIndex, startGameplayAdditionalDelay, hitDelay, awakeAnimLastFrame, showAnimInfo, hideAnimInfo, aimAnimInfo,
           shootAnimInfo);
    OPERATIONS(PlayShowWeapon, PlayHideWeapon, PlayAiming, PlayShoot, EnableRenderers, DisableRenderers);
}
