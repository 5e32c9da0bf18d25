/*
 * Animates a cockpit's throttle, needles, lights and progress text. OnUpdate waits for the
 * gameplay to begin, then either turns the dashboard off or sets up the run, and moves the needles
 * each frame from the player's touch. OnPhysicsStep changes the lights at a slower pace and
 * watches for the vehicle's first hit. That hit sets enableWhiteNoise, which swaps the normal
 * light patterns for the alarm and also ends the EnableLights1 routine.
 */
#include "game/vehicles/dashboard/DashboardController.h"

#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/dashboard/DashboardAltitudeController.h"
#include "game/vehicles/dashboard/DashboardBrokenGlass.h"
#include "game/vehicles/hud/SteeringWheel.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

namespace {

void Light(const Refs<SceneObject>& lights, size_t index, bool on) {
    if (index < lights.size() && lights[index]) lights[index]->SetActive(on);
}

void MoveToLocalX0(SceneObject* object) {
    if (!object) return;
    const Vector3& place = object->LocalPosition();
    object->SetLocalPosition({0, place.y, place.z});
}

}  // namespace

void DashboardController::OnStart() {
    ShowWhoBoosts();
}

void DashboardController::OnUpdate() {
    if (waitForStartCorutine && GameManager::inGameplay) {
        // TurnOff disables the component and leaves waitForStartCorutine set, so the setup below
        // is skipped. If the component is enabled again during gameplay, this check is repeated.
        if (IsTurnedOff()) return TurnOff();
        waitForStartCorutine = false;
        InitWhenGameplayStart();
    }
    MoveThrottle();
    TrembleNeedle();
    ShowThrottle();
    ShowSpeed();
    if (useBoost) ShowBoost();
}

bool DashboardController::IsTurnedOff() {
    if (!ProjectTypeHelper::Is({Edition18})) return false;
    // The local setting serves as the default and is overwritten by the answer, so a later call
    // starts from the last result.
    disableDashboard = Utils::RemoteValue::GetParameter(_GAME_DASHBOARD_DISABLE_KEY, disableDashboard);
    return disableDashboard || (disableDashboardAtFirstLevel && LevelSelectController::CurrentLevelIndex() == 0);
}

/// The steering wheel stays, in the middle of the screen.
void DashboardController::TurnOff() {
    SetEnabled(false);
    if (steeringWheelTrans) {
        // The wheel moves to its new parent before the content is hidden below, so it does not
        // vanish with it. Only x is set to 0, which keeps its height and depth.
        steeringWheelTrans->SetParent(steeringWheelParentTrans);
        MoveToLocalX0(steeringWheelTrans);
        if (const auto* wheel = steeringWheelTrans->Below<SteeringWheel>(Inactive::Include)) {
            MoveToLocalX0(wheel->rotTrans);
            if (wheel->useRotTrans2) MoveToLocalX0(wheel->rotTrans2);
        }
    }
    if (SceneObject* content = Host()->Child(0)) content->SetActive(false);
    if (auto* altitude = Get<DashboardAltitudeController>()) altitude->SetEnabled(false);
}

void DashboardController::InitWhenGameplayStart() {
    if (useBoost) {
        // The boost gauge starts empty and begins to fill half a second later, when BoostStartAnim
        // sets the flag that ShowBoost reads. With useBoost on, boostFillImage must be set.
        CallAfter(0.5, &DashboardController::BoostStartAnim);
        boostFillImage->fill = 0;
    }
    const auto* levels = LevelSelectController::Instance();
    if (levelNumberLabel && levels) levelNumberLabel->SetParameter(0, ToText(levels->TotalLevelID(), "N0"));
    WriteProgress(0);
    if (!lights1.empty()) StartRoutine(EnableLights1());
}

// Steps 0 to 3 light the four lamps in turn and steps 4 to 7 put them out in the same order. The
// pause is 0.66 s throughout the first round, 0.25 s in the second and 0 in the third, then the
// pattern repeats. When gameplay ends or the vehicle crashes, the lamps stay as they are.
Routine DashboardController::EnableLights1() {
    constexpr std::array intervals{0.66f, 0.25f, 0.0f};
    co_await RealSeconds(intervals[0]);
    for (size_t round = 0;; ++round)
        for (size_t step = 0; step < 8; ++step) {
            if (!GameManager::inGameplay || enableWhiteNoise) co_return;
            Light(lights1, step % 4, step < 4);
            co_await RealSeconds(intervals[round % intervals.size()]);
        }
}

void DashboardController::ShowWhoBoosts() const {
    if (autoBoostOn) autoBoostOn->SetActive(forceThrottleUpAtStart);
    if (autoBoostOff) autoBoostOff->SetActive(!forceThrottleUpAtStart);
}

void DashboardController::MoveThrottle() {
    const float time = Clock::FrameTime();
    const bool held = Input::Pointer().held;
    const RearWheelDrive* vehicle = CurrentVehicle();
    // After the jump the throttle rises by itself. The first touch clears the flag, so from the
    // next frame on the player's finger decides. The speed needle's factor does not move in this
    // branch.
    if (forceThrottleUpAtStart && GameManager::inGameplay && vehicle && vehicle->afterJump) {
        throttleFactor = Lerp(throttleFactor, 1, time * 6);
        if (held) {
            forceThrottleUpAtStart = false;
            ShowWhoBoosts();
        }
    } else if (held) {
        throttleFactor = Lerp(throttleFactor, 1, time * 10);
        // Holding takes the needle from rest to full speed in about 4 s, and letting go brings it
        // back in about 2 s.
        if (smallRotationFactor > 0) smallRotationFactor -= 0.25f * time;
    } else {
        throttleFactor = Lerp(throttleFactor, 0, time * 8);
        if (smallRotationFactor < 1) smallRotationFactor += 0.5f * time;
    }
}

void DashboardController::TrembleNeedle() {
    // The sign flips four times a second: at 1.0 s the rounded value is 4 and the target 0.033, at
    // 1.25 s it is 5 and the target -0.033. The easing below turns these jumps into a tremble.
    const bool isOdd = RoundToInt(Clock::LevelTime() * 4) % 2 != 0;
    targetSmallRotationFactorDisortion = isOdd ? -0.033f : 0.033f;
    smallRotationFactorDisortion =
        Lerp(smallRotationFactorDisortion, targetSmallRotationFactorDisortion, 2 * Clock::FrameTime());
}

void DashboardController::ShowThrottle() const {
    if (throttleHandleTrans) throttleHandleTrans->SetLocalPosition(Lerp(throttle0, throttle1, throttleFactor));
    if (throttleLever) throttleLever->fill = throttleFactor;
    if (throttleHandle) throttleHandle->fill = GetThrottleHandleFillAmount(throttleFactor);
}

void DashboardController::ShowSpeed() const {
    if (!smallSpeedometerRotateParent) return;
    const float share = smallRotationFactor + smallRotationFactorDisortion;
    smallSpeedometerRotateParent->SetLocalAngles(Lerp(small0, small1, share));
}

void DashboardController::ShowBoost() {
    const float time = Clock::FrameTime();
    if (boostStartAnim) {
        // At 0.85 a second the gauge is full after about 1.2 s, which ends the filling.
        boostFillImage->fill = std::min(boostFillImage->fill + 0.85f * time, 1.0f);
        boostStartAnim = boostFillImage->fill < 1;
    }
    // With the default values a full gauge gives 1.105 * 0.82, about 0.906, which puts the needle
    // near -146 degrees, short of the end at -180.
    boostTargetFactor = (boostFillImage->fill + boostAddFactor) * boostMultiplierFactor;
    boostFactor = Lerp(boostFactor, boostTargetFactor, 3 * time);
    if (boostRotateTrans) boostRotateTrans->SetLocalAngles(Lerp(boost0, boost1, boostFactor));
}

void DashboardController::OnPhysicsStep() {
    // Four steps are skipped after each one that acts, so lights and progress change on every
    // fifth physics step.
    if (noiseSkipFrame > 0) return void(--noiseSkipFrame);
    noiseSkipFrame = 4;
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (enableWhiteNoise) {
        SetAllActive(whiteNoiseObjectsToAnim, whiteNoisePhase0);
        whiteNoisePhase0 = !whiteNoisePhase0;
        UpdateLights2Collision();
    } else {
        // Crash sets enableWhiteNoise, so later passes take the other branch and it does not run
        // again from here. The normal patterns still run once more in this pass.
        if (vehicle && vehicle->afterFirstHit) Crash();
        UpdateLights3();
        UpdateLights0();
        UpdateLights2();
    }
    if (vehicle) ShowProgress();
}

void DashboardController::Crash() {
    enableWhiteNoise = true;
    SetAllActive(whiteNoiseObjectsToEnable, true);
    SetAllActive(whiteNoiseObjectsToDisable, false);
    // With no lights the index wraps round to a huge number, which Light rejects by its range
    // check.
    Light(lights2, lights2.size() - 1, true);
    if (brokenGlass) brokenGlass->Show();
    for (DashboardWunderHalvornBaum* ornament : dashboardWunderHalvornBaums)
        if (ornament) ornament->EnableCrash();
}

void DashboardController::UpdateLights0() {
    if (lights0.empty()) return;
    randomIndex0 = Random::Shared().Range(0, int(lights0.size()));
    // Flips one lamp and leaves the others, so several can be lit at once.
    if (SceneObject* light = lights0[randomIndex0]) light->SetActive(!light->IsActiveSelf());
}

void DashboardController::UpdateLights2() {
    // Out of ten passes the first lamp is lit in one and the second in the next. At five physics
    // steps a pass, the cycle takes 50 steps.
    lights2index = (lights2index + 1) % 10;
    Light(lights2, 0, lights2index == 8);
    Light(lights2, 1, lights2index == 9);
}

void DashboardController::UpdateLights2Collision() {
    lights2index = lights2index == 0 ? 1 : 0;
    Light(lights2, 0, lights2index == 0);
    Light(lights2, 1, lights2index == 1);
}

void DashboardController::UpdateLights3() {
    if (lights3.empty()) return;
    lights3index = (lights3index + 1) % int(lights3.size());
    for (int i = 0; i < int(lights3.size()); ++i) Light(lights3, i, i == lights3index);
}

void DashboardController::ShowProgress() {
    auto* result = ResultScreenManager::Instance();
    if (!result) return;
    // The caller has checked that there is a vehicle. A progress of 0.456 shows as 46, and the
    // text is written again only when the whole percentage changes.
    currentLevelCompleted = RoundToInt(result->Progress01(float(CurrentVehicle()->currentDistance)) * 100);
    if (currentLevelCompleted != displayedLevelCompleted) WriteProgress(currentLevelCompleted);
}

void DashboardController::WriteProgress(int percent) {
    displayedLevelCompleted = percent;
    if (levelCompletedPercentage) levelCompletedPercentage->SetTextDirectly(std::to_string(percent) + "%");
}

DESCRIBE(DashboardController, Component) {
    FIELDS(disableDashboard, disableDashboardAtFirstLevel, steeringWheelTrans, steeringWheelParentTrans,
           throttleHandleTrans, throttle0, throttle1, throttleLever, throttleHandle, forceThrottleUpAtStart,
           autoBoostOn, autoBoostOff, smallSpeedometerRotateParent, small0, small1, brokenGlass,
           dashboardWunderHalvornBaums, whiteNoiseObjectsToEnable, whiteNoiseObjectsToDisable, whiteNoiseObjectsToAnim,
           lights0, lights1, lights2, lights3, useBoost, boostRotateTrans, boost0, boost1, boostAddFactor,
           boostMultiplierFactor, boostFillImage, levelNumberLabel, levelCompletedPercentage);
}
