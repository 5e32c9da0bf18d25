#pragma once
#include <string>

#include "game/level/Refs.h"
#include "game/vehicles/dashboard/DashboardWunderHalvornBaum.h"

class DashboardBrokenGlass;
namespace Quorvane::UI {
class Label;
}
namespace engine {
class UiImage;
}

/// The instruments and warning lights of a cockpit. The vehicle's first hit breaks the glass and sets off the alarm.
/// Angles are in degrees, positions local.
class DashboardController : public engine::Component {
public:
    static constexpr const char* _GAME_DASHBOARD_DISABLE_KEY = "_GAME_DASHBOARD_DISABLE";

    bool disableDashboard = false;  ///< default of the remote switch, which one edition has
    bool disableDashboardAtFirstLevel = false;
    engine::Ref<engine::SceneObject> steeringWheelTrans;
    engine::Ref<engine::SceneObject> steeringWheelParentTrans;  ///< takes the steering wheel when there is no dashboard

    engine::Ref<engine::SceneObject> throttleHandleTrans;
    engine::Vector3 throttle0, throttle1;  ///< of the handle, at no and at full throttle
    engine::Ref<engine::UiImage> throttleLever, throttleHandle;
    float throttleFactor = 0;             ///< 0..1
    bool forceThrottleUpAtStart = false;  ///< full throttle after the take-off, until the player touches the screen
    engine::Ref<engine::SceneObject> autoBoostOn, autoBoostOff;

    engine::Ref<engine::SceneObject> smallSpeedometerRotateParent;  ///< optional
    engine::Vector3 small0{0, 0, 494}, small1{0, 0, 226.5f};

    engine::Ref<DashboardBrokenGlass> brokenGlass;
    Refs<DashboardWunderHalvornBaum> dashboardWunderHalvornBaums;
    Refs<engine::SceneObject> whiteNoiseObjectsToEnable, whiteNoiseObjectsToDisable;
    Refs<engine::SceneObject> whiteNoiseObjectsToAnim;  ///< flicker after the crash
    Refs<engine::SceneObject> lights0;                  ///< blink at random
    Refs<engine::SceneObject> lights1;                  ///< four that go on and off one after the other
    Refs<engine::SceneObject> lights2;                  ///< two that flash now and then; more light up in the crash
    Refs<engine::SceneObject> lights3;                  ///< a running light

    bool useBoost = true;
    engine::Ref<engine::SceneObject> boostRotateTrans;
    engine::Vector3 boost0{0, 0, 180}, boost1{0, 0, -180};
    float boostAddFactor = 0.105f, boostMultiplierFactor = 0.82f;
    engine::Ref<engine::UiImage> boostFillImage;

    engine::Ref<Quorvane::UI::Label> levelNumberLabel, levelCompletedPercentage;

    // The run
    bool waitForStartCorutine = true;  ///< the run has not begun
    float smallRotationFactor = 1;     ///< 1 at rest, 0 at full speed
    /// The needle trembles.
    float smallRotationFactorDisortion = 0, targetSmallRotationFactorDisortion = 0;
    float boostFactor = 0, boostTargetFactor = 1;
    bool boostStartAnim = false;    ///< the boost is filling up
    bool enableWhiteNoise = false;  ///< the vehicle has crashed
    bool whiteNoisePhase0 = false;
    int noiseSkipFrame = 0;  ///< physics steps until the lights change
    int randomIndex0 = 0, lights2index = 0, lights3index = 0;
    int displayedLevelCompleted = 0, currentLevelCompleted = 0;  ///< percent

    static float GetThrottleHandleFillAmount(float throttleFactor) { return std::max(throttleFactor, 0.666f); }
    void InitWhenGameplayStart();
    void BoostStartAnim() { boostStartAnim = true; }
    void UpdateLights0();
    void UpdateLights2();
    void UpdateLights2Collision();
    void UpdateLights3();

    void OnStart() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;

private:
    bool IsTurnedOff();
    void TurnOff();
    void ShowWhoBoosts() const;
    void MoveThrottle();
    void TrembleNeedle();
    void ShowThrottle() const;
    void ShowSpeed() const;
    void ShowBoost();
    void Crash();
    void ShowProgress();
    void WriteProgress(int percent);
    engine::Routine EnableLights1();
};
