/*
 * Gives the slide its particles, its drift points and its sound. SetSlideParticlesAndSound is
 * called with false while the rider leans and with true when the ride ends, and derives all three
 * from one amount, the absolute slide. The sound is a loop that StartSlideSound sets going; after
 * that UpdateSlideSound only changes its volume and pitch, and SwitchSlideClip swaps it for
 * another. slideSoundFactor carries the smoothed loudness between them.
 */
#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/variants/ObjectsPerLevel.h"
#include "game/racing/rider/PlayerAnimController.h"
#include "game/racing/track_race/BaseAnimController.h"

using namespace engine;

void PlayerAnimController::SetSlideParticlesAndSound(bool disable) {
    if (disable && playerObjectsPerLevel) playerObjectsPerLevel->DisableCustomParticles();
    const bool shows = !disable && !isInGameJumpActive && !(gameplayAnim && gameplayAnim->isInPitStopArea);
    // In a jump or a pit stop the amount is 0, but the systems run on and are only recoloured;
    // disable is what stops them.
    const float amount = shows ? std::abs(CurrentSlideFactor()) : 0;
    ColorSlideParticles(amount);
    if (disable)
        for (ParticleSystem* system : slideParticles)
            if (system) system->Stop();
    // Opponents get particles only; score and sound belong to the player.
    if (itsOpponent()) return;
    // Judged by the alpha curve rather than the raw slide, so points begin with a drift that
    // shows. ForceShowSlideParticles has no part in this.
    if (canAddDriftPoints) ScoreDrift(!disable && slideEffects.slideParticlesAlpha.Evaluate(amount) > 0.1f);
    UpdateSlideSound(amount, disable);
}

// Particles

void PlayerAnimController::CollectSlideParticles() {
    // The second parent is searched only when the first is set. The order found here matters,
    // because slideParticlesAlphaMultiplier is matched by index.
    if (!slideEffects.slideParticlesParent) return;
    for (const SceneObject* parent :
         {slideEffects.slideParticlesParent.Get(), slideEffects.slideParticlesParent2.Get()})
        if (parent)
            for (ParticleSystem* system : parent->AllBelow<ParticleSystem>(Inactive::Include))
                slideParticles.emplace_back(system);
}

void PlayerAnimController::PlaySlideParticles() const {
    for (ParticleSystem* system : slideParticles)
        if (system) system->Play();
}

void PlayerAnimController::ColorSlideParticles(float amount) const {
    const float alpha = slideEffects.slideParticlesAlpha.Evaluate(ForceShowSlideParticles ? 1 : amount);
    for (size_t i = 0; i < slideParticles.size(); ++i) {
        if (!slideParticles[i]) continue;
        Color color = slideParticles[i]->startColor.colorMax;
        // An alpha of 0.8 with a multiplier of 0.5 gives 0.4; systems past the end of the list
        // take the alpha as it is.
        color.a =
            alpha *
            (i < slideEffects.slideParticlesAlphaMultiplier.size() ? slideEffects.slideParticlesAlphaMultiplier[i] : 1);
        slideParticles[i]->startColor = color;
    }
}

void PlayerAnimController::ScoreDrift(bool drifts) {
    // CancelDrift comes in each frame without a drift, not just at its end.
    if (auto* points = PointsManager::Instance()) drifts ? points->AddDriftPoints() : points->CancelDrift();
}

// Sound

SfxManager::ClipType PlayerAnimController::currentSlideSoundClip() const {
    // The value flag stands for no override here, and for no sound at all if the settings hold it
    // too.
    return overrideSlideSoundClip != SfxManager::ClipType::flag ? overrideSlideSoundClip : slideEffects.slideSoundClip;
}

void PlayerAnimController::StartSlideSound(float pitch, float volume) const {
    const SfxManager::ClipType clip = currentSlideSoundClip();
    if (auto* sounds = SfxManager::Instance(); sounds && clip != SfxManager::ClipType::flag)
        sounds->PlaySoundLoop(clip, pitch, volume);
}

float PlayerAnimController::SlideSoundPitch() const {
    return Lerp(slideEffects.slideSoundPitchMinMax.x, slideEffects.slideSoundPitchMinMax.y, slideSoundFactor);
}

float PlayerAnimController::SlideSoundVolume() const {
    const float loudest =
        overrideSlideSoundVolumeMax > 0 ? overrideSlideSoundVolumeMax : slideEffects.slideSoundVolumeMax;
    return loudest * Clamp01(slideSoundFactor * slideSoundChangeVolumeMultiplier);
}

void PlayerAnimController::UpdateSlideSound(float amount, bool disable) {
    const SfxManager::ClipType clip = currentSlideSoundClip();
    auto* sounds = SfxManager::Instance();
    if (!sounds || clip == SfxManager::ClipType::flag) return;
    // Covers 12 % of the gap in a frame of 0.02 s, so the sound swells and dies away instead of
    // jumping.
    slideSoundFactor = Lerp(slideSoundFactor, slideEffects.slideSoundFactoreCurve.Evaluate(amount), DeltaTime() * 6);
    if (disable) return sounds->StopSound(clip);
    sounds->SetSoundVolume(clip, SlideSoundVolume(), true);
    sounds->SetSoundPitch(clip, SlideSoundPitch(), true);
}

void PlayerAnimController::SwitchSlideClip(SfxManager::ClipType clipType, float clipVolume, bool revert,
                                           float changeTime) {
    // Outside the ride a swap would start a loop again that the end had stopped.
    if (!gameplayAnim || !gameplayAnim->isPlayingAnim || isEndAnimPlaying) return;
    const SfxManager::ClipType old = currentSlideSoundClip();
    overrideSlideSoundClip = revert ? SfxManager::ClipType::flag : clipType;
    overrideSlideSoundVolumeMax = revert ? -1 : clipVolume;
    // Compares the clips in effect, so an override with the same clip changes only the loudest
    // volume and the loop plays on.
    if (currentSlideSoundClip() == old) return;

    // A fade still running would write the same multiplier as the new one.
    StopRoutine(soundFade);
    const bool fades = changeTime >= 0.001f;
    // Set before StartSlideSound below, whose volume reads it; a fading clip thus enters at a
    // quarter.
    slideSoundChangeVolumeMultiplier = fades ? 0.25f : 1;
    if (fades) soundFade = StartRoutine(SlideSoundChangeVolumeCor(changeTime), "SlideSoundChangeVolumeCor");
    if (auto* sounds = SfxManager::Instance()) sounds->StopSound(old);
    StartSlideSound(SlideSoundPitch(), SlideSoundVolume());
}

Routine PlayerAnimController::SlideSoundChangeVolumeCor(float duration) {
    const double start = Clock::Time();
    while (slideSoundChangeVolumeMultiplier < 1) {
        // Halfway through the duration this gives 0.625. The caller starts the routine only from
        // 0.001 s up, so the division holds.
        slideSoundChangeVolumeMultiplier = Lerp(0.25f, 1, float(Clock::Time() - start) / duration);
        co_await EndOfFrame();
    }
}
