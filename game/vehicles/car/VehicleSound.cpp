/*
 * Drives the engine and wind loops through SfxManager, using the vehicle's settings. On the ground
 * FollowRide sets the pitch, by Tune where the vehicle has custom pitch values and by a fixed
 * formula otherwise. TakeOff sets the wind volume, which FollowFlight then changes and
 * GoOnWithWind reuses, so TakeOff has to come before them. Without a sound manager nothing is
 * played.
 */
#include "game/vehicles/car/VehicleSound.h"

#include "game/core/audio/PlaySfx.h"
#include "game/core/audio/SfxPlayHandler.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void VehicleSound::Loop(float pitch) const {
    if (auto* sfx = SfxManager::Instance())
        sfx->PlaySoundLoop(vehicle.engineClipType(), pitch, vehicle.customEngineSoundVolume);
}

void VehicleSound::Idle() const {
    if (vehicle.useCustomPitchValues && vehicle.playCustomPitchEngineAtStart)
        Loop(vehicle.customPitchEngineAtStartFactor * vehicle.customMinPitch);
}

void VehicleSound::Start() const {
    auto* sfx = SfxManager::Instance();
    // An engine that already runs, perhaps from Idle, is left alone, so its loop isn't asked for
    // again.
    if (!sfx || sfx->IsPlaying(vehicle.engineClipType())) return;
    if (vehicle.useCustomPitchValues)
        Loop(vehicle.customMinPitch);
    else if (!vehicle.flyingAnimation)
        sfx->PlaySoundLoop(vehicle.engineClipType());
}

void VehicleSound::StopEngine() const {
    StopSfx(vehicle.engineClipType());
}

void VehicleSound::StopWind() const {
    StopSfx(vehicle.flyLoopClip());
}

void VehicleSound::FollowRide(float forwardSpeed, float drift) {
    if (vehicle.useCustomPitchValues) {
        const auto* race = GameplayAnimController::Instance();
        Tune(forwardSpeed, drift);
        if (vehicle.customInputUpSound && vehicle.InputGetMouseButtonUp() && !(race && race->isInPitStopArea))
            vehicle.customInputUpSound->InvokePlaySfx();
    } else if (!vehicle.flyingAnimation) {
        // A skateboard's pitch stays at 0.75 up to a speed of 18.75 and at 1.2 from 30 on. Other
        // vehicles have no upper limit here, only the floor kept below.
        const float pitch = vehicle.itsSkateboard ? Clamp(forwardSpeed * 0.04f, 0.75f, 1.2f)
                                                  : std::max(forwardSpeed * 0.08f, lowestPitch);
        if (auto* sfx = SfxManager::Instance()) sfx->SetSoundPitch(vehicle.engineClipType(), pitch);
    }
    // While the button is held the floor only rises: a speed of 20 sets it to 0.72, so slowing to
    // 5 still sounds at 0.72 instead of 0.4. Letting go drops it at once. It takes effect from the
    // next frame.
    lowestPitch = vehicle.InputGetMouseButton() ? std::max(lowestPitch, forwardSpeed * 0.036f) : 0.01f;
}

void VehicleSound::Tune(float forwardSpeed, float drift) const {
    auto* sfx = SfxManager::Instance();
    if (!sfx) return;
    const SfxManager::ClipType clip = vehicle.engineClipType();
    const float lowest = vehicle.customMinPitch, highest = vehicle.customMaxPitch;
    const auto* race = vehicle.tryUseGameplayController ? GameplayAnimController::Instance() : nullptr;
    if (!race) {
        const float pitch = Clamp(forwardSpeed * vehicle.customSpeedFactorPitch, lowest, highest * drift);
        sfx->SetSoundPitch(clip, pitch);
        // Volume follows the place of the pitch in its range: with limits of 0.5 and 1.5, a pitch
        // of 1 gives half of the engine's volume.
        if (vehicle.customChangeAlsoVolume)
            sfx->SetSoundVolume(clip, vehicle.customEngineSoundVolume * InverseLerp(lowest, highest, pitch));
        return;
    }
    const bool isJumping = vehicle.useCustomJumpVolumeAndPitch && race->isInGameJumpActive;
    const Vector2& jump = vehicle.customJumpVolumeAndPitch;
    // About a tenth of the gap each frame at 60 frames per second. The clamp keeps a long frame
    // from overshooting: 0.2 seconds would give 1.2.
    const float share = Clamp01(Clock::FrameTime() * 6);
    const float speed = race->gameplayAnimSpeedFromZeroFactor01;
    sfx->SetSoundPitch(
        clip, isJumping ? Lerp(sfx->GetSoundPitch(clip), jump.y, share) : Lerp(lowest, highest * drift, speed));
    if (!vehicle.customChangeAlsoVolume) return;
    const float volume = vehicle.customEngineSoundVolume * Clamp01(race->isInGameJumpActive ? 0 : speed);
    sfx->SetSoundVolume(clip, isJumping ? Lerp(sfx->GetSoundVolume(clip, 1), jump.x, share) : volume);
}

void VehicleSound::TakeOff(bool hasBoost) {
    auto* sfx = SfxManager::Instance();
    const bool fadesIn = ProjectTypeHelper::Is({Edition04});
    windVolume = fadesIn ? 0.01f : hasBoost ? 1 : 0;
    if (!sfx) return;
    if (fadesIn || hasBoost) sfx->PlaySoundLoop(vehicle.flyLoopClip(), 1, windVolume);
    if (!ProjectTypeHelper::Is({Edition04, Edition06}) && vehicle.IsCustomJumpSoundDue())
        sfx->PlaySound(vehicle.customJumpSound);
}

void VehicleSound::GoOnWithWind() const {
    if (auto* sfx = SfxManager::Instance(); sfx && windVolume > 0)
        sfx->PlaySoundLoop(vehicle.flyLoopClip(), 1, windVolume);
}

void VehicleSound::FollowFlight() {
    if (ProjectTypeHelper::Is(RearWheelDrive::CarEditions) || windVolume <= 0) return;
    const bool fadesIn = ProjectTypeHelper::Is({Edition04});
    const float share = Clamp01(Clock::FrameTime() * (fadesIn ? 0.8f : 0.3f));
    // The target lies below zero on purpose of the check that follows: approaching zero itself,
    // the volume would shrink without getting there. From 1 it takes about ten seconds to fall
    // silent, and then the loop is stopped.
    windVolume += ((fadesIn ? 0.275f : -0.05f) - windVolume) * share;
    if (windVolume <= 0) {
        windVolume = 0;
        StopWind();
    } else if (auto* sfx = SfxManager::Instance()) {
        sfx->SetSoundVolume(vehicle.flyLoopClip(), windVolume);
    }
}

Routine VehicleSound::FadeEngine(float duration) const {
    if (!SfxManager::Instance()) co_return;
    const float start = SfxManager::Instance()->GetSoundPitch(vehicle.engineClipType());
    const double end = Clock::Time() + duration;
    while (true) {
        co_await EndOfFrame();
        // Fetched again after each wait, since the manager may have gone in the meantime.
        auto* sfx = SfxManager::Instance();
        if (!sfx) co_return;
        const float share = Clamp01(1 - float(end - Clock::Time()) / duration);
        sfx->SetSoundPitch(vehicle.engineClipType(), Lerp(start, vehicle.customMinPitch, share), true);
        // Checked only after the pitch is set, so the last step has a share of 1 and lands on the
        // lowest pitch itself.
        if (Clock::Time() >= end) co_return;
    }
}
