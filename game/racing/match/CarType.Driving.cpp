/*
 * Advances a vehicle on the road by one frame: speed first, then engine sound, position and tilts,
 * and last the wheels. The order matters because TiltForSpeed changes Velocity, which later steps
 * read. The targets come from RefreshChunkParameters and EndGame; after EndGame the speed eases to
 * 0 and the vehicle is disabled.
 */
#include "game/racing/match/CarType.h"
#include "game/core/ui/AnimatedObject.h"

using namespace engine;

void CarType::OnUpdate() {
    if (!IsEnabled() || (!isMoving && !isStopping)) return;
    const float frameTime = Clock::FrameTime();
    if (isStopping && std::fabs(targetVelocity - Velocity) <= 0.01f) {
        isMoving = isStopping = false;
        // Leaves the object itself active, so the vehicle remains in the scene where it came to
        // rest.
        return Disable(false);
    }
    const float tilt = TiltForSpeed(frameTime);
    if (auto* sounds = SfxManager::Instance(); sounds && !itsOpponent) UpdateEngineSound(*sounds, frameTime);
    Move(tilt, frameTime);
    TurnWheels();
    ShowWheelFrame(frameTime);
}

/// Brings the speed closer to its target; gives the degrees that the body tilts meanwhile.
float CarType::TiltForSpeed(float frameTime) {
    // Taken before the speed changes: 10 m/s missing at 0.66 gives 6.6 degrees, while 20 gives
    // 13.2 and is held at maxRotZ, 8.
    const float missing = targetVelocity - Velocity;
    if (std::fabs(missing) <= 0.01f) return 0;
    const float rate = isStopping ? 3 : isSpeedingUp ? velocityUpLerpFactor : velocityDownLerpFactor;
    Velocity = Lerp(Velocity, targetVelocity, frameTime * rate);
    if (isStopping)
        for (const auto& anim : moveAnims) anim->SetGlobalCurveMultiplier(Clamp01(targetVelocity));
    return Clamp(missing * rotateFactor, minRotZ, maxRotZ);
}

void CarType::UpdateEngineSound(SfxManager& sounds, float frameTime) {
    const auto [restPitch, fullPitch] = startEndEnginePitch;
    if (isStopping) {
        engineClipVolume = Lerp(engineClipVolume, 0, 3 * frameTime);
        sounds.SetSoundPitch(engineClip, Lerp(sounds.GetSoundPitch(engineClip), restPitch, 3 * frameTime));
        sounds.SetSoundVolume(engineClip, engineClipVolume);
        return;
    }
    // targetVelocity already includes speedMultiplier, so a poor road keeps the pitch down even at
    // target speed: a multiplier of 0.5 gives half the range, 0.95 between 0.7 and 1.2.
    sounds.SetSoundPitch(engineClip,
                         Lerp(restPitch, fullPitch, InverseLerp(0, targetVelocity, Velocity * speedMultiplier)));
    const float volume = engineClipMaxVolume * InverseLerp(0, 0.5f * targetVelocity, Velocity);
    // Spares the call once the volume has settled. This needs engineClipVolume to match the real
    // volume, so StartSounds sets it to 0 along with the loop.
    if (volume == engineClipVolume) return;
    engineClipVolume = volume;
    sounds.SetSoundVolume(engineClip, volume);
}

float CarType::NextHeight(float height, float frameTime) {
    if (std::fabs(height - targetHeight) <= 0.01f) return targetHeight;
    if (!isUnderZeroHeight) return Lerp(height, targetHeight, frameTime * heightUpLerpFactor);
    if (height < targetHeight) return targetHeight;
    // The drop grows with the count of frames: with 0.45, factor 1 and 0.02 s frames it is 0,
    // 0.009, then 0.018 m. A drop past the target is corrected in the next frame.
    return height - heightDownChunkFactor * heightDownAddSpeed * frameTime * heightDownAddCount++;
}

static void EaseTilt(SceneObject& object, float degrees, float share) {
    object.SetLocalRotation(Blend(object.LocalRotation(), Quaternion::Euler(0, 0, degrees), share));
}

void CarType::Move(float tilt, float frameTime) {
    const Vector3 before = LocalPosition();
    const float height = NextHeight(before.y, frameTime);
    SetLocalPosition({before.x + frameTime * Velocity, height, before.z});
    const float factor = isUnderZeroHeight ? heightRotateDownFactor : heightRotateUpFactor;
    EaseTilt(*rotateTrans, tilt, frameTime * rotateSpeed);
    // The whole object leans with its climb or fall: 0.1 m up in a frame at 125 aims for 12.5
    // degrees.
    EaseTilt(*Host(), Clamp((height - before.y) * factor, -60.0f, 60.0f), frameTime * 18 * speedMultiplier);
}

void CarType::TurnWheels() {
    if (Clock::Time() < wheelStopTime) return;
    for (const auto& wheel : wheelTrans) wheel->Turn({0, 0, targetVelocity * -0.65f});
}

void CarType::ShowWheelFrame(float frameTime) {
    const float step = frameTime * wheelFrameSpeed * Velocity;
    int shown = -1;
    if (step > 0.00001f) {
        wheelFrameTimeFactor += step;
        // Restarting before 1 keeps the index in range: with 4 frames, 0.6 shows frame 2 and
        // 0.99999 still frame 3.
        if (wheelFrameTimeFactor > 0.99999f) wheelFrameTimeFactor = 0.00001f;
        shown = int(wheelFrameTimeFactor * wheelFrames.size());
    }
    for (int i = 0; i < int(wheelFrames.size()); ++i) wheelFrames[i]->SetActive(i == shown);
}
