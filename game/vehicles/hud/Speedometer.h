#pragma once
#include <string>

#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class UiText;
}

/// The speed gauge of a run: a needle, the speed, and the distances at its end.
class Speedometer : public Utils::SceneSingleton<Speedometer> {
public:
    bool lerpIndicator = false;                                   ///< the needle eases
    float lerpIndicatorSpeed = 8;                                 ///< share of the way per second
    engine::Ref<engine::SceneObject> indicatorParent;             ///< the needle, turned about z
    engine::Curve speedometerCurve;                               ///< degrees over km/h
    engine::Ref<engine::UiText> speedometerTxt, speedometerTxt2;  ///< the second shows the same
    engine::Ref<engine::UiText> speedometerJumpTxt, speedometerDistanceTxt, speedometerFinalDistanceTxt;
    bool showTxt = false;       ///< the speed is written all the time
    bool showRawValue = false;  ///< without its unit

    float currentSpeed = 0;  ///< in the unit shown

    static bool UseMPH();
    /// km/h, below 0 backwards.
    void SetSpeed(float speed);
    // Each counts once.
    void SetJumpSpeed(float speed);
    void SetLandingDistance(float meters);
    void SetFinalDistance(float meters);

    void OnCreate() override;

private:
    void Write(const std::string& text);

    bool bSetJumpSpeed = false, bSetLandingDistance = false, bSetFinalDistance = false;
};
