// What lies over the following: shakes, changes of the view, particles and the way out of the ground.
#include "game/vehicles/cameras/CameraMove.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/physics/Collider.h"
#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticlesEnabler.h"
#include "game/core/ui/AnimatedObject.h"

using namespace engine;

// The first entry of each table is the rest pose: 90 degrees of pitch for the camera, no turn for
// the rig. Multipliers below 1 count as 1, so an amplitude of 2 with a multiplier of 0.5 still
// tilts the camera between 88 and 92 degrees.
void CameraMove::BuildShakes() {
    const float a = amplitude * std::max(shakeAplitudeMultiplier, 1.0f);
    shakeRotationDelta = {Quaternion::Euler(90, 0, 0), Quaternion::Euler(90 - a, 0, 0), Quaternion::Euler(90 + a, 0, 0),
                          Quaternion::Euler(90, 0, a), Quaternion::Euler(90, 0, -a)};
    const float m = std::max(shakeAplitudeMultiplierTrans, 1.0f);
    shakeRotationDeltaTrans = {Quaternion(),
                               Quaternion::Euler(-m, 0, 0),
                               Quaternion::Euler(m, 0, 0),
                               Quaternion::Euler(0, -m, 0),
                               Quaternion::Euler(0, m, 0),
                               Quaternion::Euler(0, 0, -m),
                               Quaternion::Euler(0, 0, m)};
}

void CameraMove::SetShake(bool on) {
    // While disabled or in the finish phase only the flag changes and the last shaken pose stays.
    // An index of 6 from the rig's seven ways is cut to 4, the last of the camera's five.
    if (!on && IsEnabled() && cameraState != State::finish) {
        // The last shake may have been the rig's, which has more ways.
        const size_t last = std::min(currentShakeDeltaIndex, shakeRotationDelta.size() - 1);
        if (lookAtTarget)
            Host()->SetLocalRotation(defTransRot);
        else if (camTrans)
            camTrans->SetLocalRotation(shakeRotationDelta[last]);
    }
    shake = on;
}

// OnLateUpdate calls this after Turn while shake is on. The local rotation is set outright, so
// shakes do not add up. With lookAtTarget, Turn aims the camera itself and the rig is shaken
// instead.
void CameraMove::ShakeOnce() {
    const auto shakeBy = [this](SceneObject& shaken, const auto& ways) {
        currentShakeDeltaIndex = Random::Shared().Range(0, int(ways.size()));
        shaken.SetLocalRotation(SlerpFree({}, ways[currentShakeDeltaIndex], shakeForceMultiplier));
    };
    if (lookAtTarget)
        shakeBy(*Host(), shakeRotationDeltaTrans);
    else
        shakeBy(*camTrans, shakeRotationDelta);
}

void CameraMove::EnableShakeTime(float seconds) {
    // An older timer would end the new shake early: of two 3-second shakes begun 2 seconds apart,
    // the second would last only 1 second.
    StopRoutine("ShakeTimeCor");
    StartRoutine(ShakeTimeCor(seconds), "ShakeTimeCor");
}

Routine CameraMove::ShakeTimeCor(float seconds) {
    SetShake(true);
    co_await Seconds(seconds);
    SetShake(false);
}

Routine CameraMove::SetFovOnInput() {
    co_await NextFrame();
    // Runs until it is stopped by name. During gameplay it rewrites the target view every frame,
    // so a view set by a phase lasts only once this routine has ended.
    while (true) {
        co_await EndOfFrame();
        if (GameManager::inGameplay)
            targetFieldOfView = Input::Pointer().held ? targetFovOnInput : defaultTargetFieldOfView;
    }
}

void CameraMove::StopAndRevertFovInput() {
    StopRoutine("SetFovOnInput");
    targetFieldOfView = defaultTargetFieldOfView;
}

void CameraMove::DoAnimSpeed(float targetSpeed) {
    StopAnimSpeed();
    StartRoutine(AnimSpeed(targetSpeed), "AnimSpeed");
}

void CameraMove::StopAnimSpeed() {
    StopRoutine("AnimSpeed");
}

// Each step covers a share of what is left, so the speed would never quite arrive; within 0.1 it
// is set exactly. From 4 to 32 that takes about 5.6 seconds.
Routine CameraMove::AnimSpeed(float targetSpeed) {
    do {
        speed = Lerp(speed, targetSpeed, Clock::FrameTime());
        co_await NextFrame();
    } while (std::fabs(speed - targetSpeed) > 0.1f);
    speed = targetSpeed;
}

void CameraMove::ForceCameraFOV(float fieldOfView, bool immediately, float blackSeconds) {
    SetView(fieldOfView);
    // Writing the camera's own view too skips the gradual change in EaseView.
    if (immediately && cam) cam->fieldOfView = fieldOfView;
    if (blackSeconds > 0 && blackPlane) StartRoutine(BlackBlink(blackSeconds));
}

Routine CameraMove::BlackBlink(float seconds) {
    SetBlackScreen(true);
    co_await RealSeconds(seconds);
    SetBlackScreen(false);
}

// While the plane is active, ShowPlayer resets the camera's eye and does not look for the player.
void CameraMove::SetBlackScreen(bool on) {
    if (blackPlane) blackPlane->SetActive(on);
}

void CameraMove::SetAdditionalCameraAnims(bool on, bool disableLoop) {
    for (AnimatedObject* anim : additionalCameraAnims) {
        if (!anim) continue;
        if (on)
            anim->Enable();
        else if (disableLoop)
            anim->DisableLoop();
        else
            anim->Disable();
    }
}

static void Switch(const CameraMove::Refs<ParticlesEnabler>& particles, bool on) {
    for (ParticlesEnabler* one : particles)
        if (one) on ? one->EnableParticles() : one->DisableParticles(false, 0);
}

void CameraMove::SetSpeedParticles(bool on) {
    Switch(speedParticles, on);
}

void CameraMove::SetSnowParticles(bool on) {
    Switch(snowParticles, on);
}

// Within solid ground the camera looks up, until it is out again.

bool CameraMove::IsObstacle(const Collider& other) const {
    // Triggers and colliders with a body do not count as ground. At the finish nothing counts, so
    // exits no longer start the recovery and EnterFinish has to.
    return cameraState != State::finish && !other.isTrigger && !other.AttachedBody();
}

void CameraMove::OnTriggerEnter(Collider& other) {
    if (!IsObstacle(other)) return;
    // Ground may consist of several colliders. Only the first one entered stops the recovery and
    // only the last one left starts it: with two, the count goes 1, 2, 1, 0.
    if (triggerCount == 0) StopRoutine("ResetTriggerRotate");
    ++triggerCount;
}

void CameraMove::OnTriggerStay(Collider& other) {
    if (!IsObstacle(other) || triggerCount == 0) return;
    if (std::ranges::count(statesWithAvoidingCameraPenetration, cameraState) == 0) return;
    if (ProjectTypeHelper::Is(ProjectTypeHelper::RacingGroup | EditionSet{Edition33})) {
        triggerRotateAdd.x = 45;
        return;
    }
    const bool isSlow = cameraState == State::downhill || cameraState == State::afterClick;
    // Eases towards the opposite of the present pitch, so that the sum of both in the aim goes to
    // zero: a pitch of -40 is met by up to 40.
    triggerRotateAdd.x = Lerp(triggerRotateAdd.x, -currentRotationEuler.x, (isSlow ? 0.2f : 0.5f) * Clock::FrameTime());
}

void CameraMove::OnTriggerExit(Collider& other) {
    if (!IsObstacle(other) || triggerCount == 0) return;
    if (--triggerCount == 0) StartRoutine(ResetTriggerRotate(), "ResetTriggerRotate");
}

Routine CameraMove::ResetTriggerRotate() {
    const bool isInAir = cameraState == State::flying || cameraState == State::landing;
    co_await Seconds(isInAir ? 1 : 0.15);
    float rate = 2;
    while (std::fabs(triggerRotateAdd.x) > 0.01f) {
        // The phase is read anew at each step, as it may change during the recovery. In a phase
        // not named here the last rate stays.
        if (cameraState == State::downhill || cameraState == State::afterClick) rate = 4;
        if (cameraState == State::finish || cameraState == State::closeToTarget) rate = 6;
        triggerRotateAdd.x = Lerp(triggerRotateAdd.x, 0, rate * Clock::FrameTime());
        co_await PhysicsStep();
    }
}
