/*
 * Swings a leaf by adding a growing step to its yaw each frame and reversing that growth at the
 * limits. A leaf that waits for pushes is disabled at the start; `OnTriggerEnter` enables it, and
 * `Settle` weakens the swing until it is disabled again. `maxY` and `minY` keep the authored
 * limits, while the current ones are drawn at random and narrowed.
 */
#include "game/level/motion/HingeRotate.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/physics/Collider.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/level/props/AffectOnKinematicRigids.h"

using namespace engine;

void HingeRotate::OnStart() {
    curRot = Host()->LocalAngles();
    // The smaller yaw comes from `MaxTiltAngle` and the larger from `MinTiltAngle`. A rest yaw of
    // 90 with the default angles gives limits of 110 and 70.
    maxY = curRot.y + MinTiltAngle;
    minY = curRot.y - MaxTiltAngle;
    ResetLimits();
    centerAngleY = (maxY + minY) / 2;
    animCursorDelta = currentTiltSpeed = tiltSpeed;
    // Trigger calls have to reach the disabled leaf, as they are what enables it again.
    if (onlyOnTriggerEnter) SetEnabled(false);
    if (!audioClips.empty()) audioSource = Host()->Add<AudioSource>();
}

void HingeRotate::ResetLimits() {
    currentMaxY = maxY;
    currentMinY = minY;
}

void HingeRotate::DrawLimits() {
    if (randomizeAnglesFactor > 0) {
        // Each limit gets its own factor, applied to the yaw itself and not to the tilt: a limit
        // of 110 with a spread of 0.1 lands between 99 and 121.
        const auto factor = [this] {
            return Random::Shared().Range(1 - randomizeAnglesFactor, 1 + randomizeAnglesFactor);
        };
        currentMaxY = maxY * factor();
        currentMinY = minY * factor();
    }
    centerAngleY = (currentMaxY + currentMinY) / 2;
}

void HingeRotate::OnUpdate() {
    // The step itself grows. At a growth of 30 and frames of 0.02 seconds it is 0.6, 1.2 and 1.8
    // degrees, which adds up to 3.6 after three frames.
    animCursor += Clock::FrameTime() * animCursorDelta;
    curRot.y += animCursor;
    Bounce();
    Host()->SetLocalAngles(curRot);
    if (onlyOnTriggerEnter) Settle();
}

/// The swing goes on against the limit until the reversed growth has turned it.
void HingeRotate::Bounce() {
    const bool isAbove = curRot.y > currentMaxY;
    if (!isAbove && curRot.y >= currentMinY) return;
    // The yaw is set to the limit it has crossed before `DrawLimits` replaces that limit.
    curRot.y = isAbove ? currentMaxY : currentMinY;
    DrawLimits();
    animCursorDelta = isAbove ? -currentTiltSpeed : currentTiltSpeed;
}

void HingeRotate::Settle() {
    const float loss = Clock::FrameTime() * afterTriggerSlowdownFactor;
    // With the defaults a push of 30 loses 75 per second and is over after 0.4 seconds. The limits
    // creep towards the centre meanwhile.
    currentTiltSpeed -= loss;
    currentMinY = Lerp(currentMinY, centerAngleY, loss * 0.01f);
    currentMaxY = Lerp(currentMaxY, centerAngleY, loss * 0.01f);
    if (currentTiltSpeed <= 0) SetEnabled(false);
}

void HingeRotate::OnTriggerEnter(Collider& other) {
    if ((disableInGameplay && GameManager::inGameplay) || !other.Above<AffectOnKinematicRigids>()) return;
    // A push during a swing renews the strength and the limits without changing direction; the
    // strength counts from the next bounce. New random limits and a creak are for a leaf that was
    // disabled.
    currentTiltSpeed = tiltSpeed;
    ResetLimits();
    if (IsEnabled()) return;
    animCursorDelta = tiltSpeed;
    DrawLimits();
    SetEnabled(true);
    Creak();
}

void HingeRotate::Creak() const {
    if (!audioSource || audioClips.empty() || !SfxManager::AudioEnabled()) return;
    audioSource->SetClip(audioClips[Random::Shared().Range(0, int(audioClips.size()))]);
    audioSource->Play();
}

DESCRIBE(HingeRotate, Component) {
    FIELDS(MaxTiltAngle, MinTiltAngle, tiltSpeed, randomizeAnglesFactor, onlyOnTriggerEnter, afterTriggerSlowdownFactor,
           disableInGameplay, audioClips);
}
