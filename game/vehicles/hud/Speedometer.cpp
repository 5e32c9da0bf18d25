/*
 * Shows the speed as text and as a needle, in mph or km/h depending on the edition. `SetSpeed` is
 * meant for repeated calls and also keeps the converted value for readers such as `GearboxPanel`,
 * while the jump speed and the distances accept their first call only.
 */
#include "game/vehicles/hud/Speedometer.h"

#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

static float ToShownUnit(float kmh) {
    // 100 km/h becomes about 62 mph.
    return Speedometer::UseMPH() ? kmh * 0.621371f : kmh;
}
static std::string Unit() {
    return " " + (Speedometer::UseMPH() ? "MPH" : Utils::Localizations::LocalizeString::GetLocalize("km_h", "km/h"));
}

static void SetText(UiText* label, const std::string& text) {
    if (label) label->SetText(text);
}

bool Speedometer::UseMPH() {
    static constexpr EditionSet ShowsKmh{Edition00, Edition01, Edition03, Edition05, Edition08,
                                         Edition10, Edition13, Edition19, Edition30, Edition34,
                                         Edition37, Edition39, Edition44, Edition46, Edition48};
    // An edition that isn't in the list shows mph.
    return !ProjectTypeHelper::Is(ShowsKmh);
}

void Speedometer::OnCreate() {
    SceneSingleton::OnCreate();
    Write(UseMPH() ? "0 MPH" : "");
    for (UiText* label : {speedometerJumpTxt.Get(), speedometerDistanceTxt.Get(), speedometerFinalDistanceTxt.Get()})
        SetText(label, "");
}

void Speedometer::Write(const std::string& text) {
    // The second label follows the first: without the first, neither is written.
    if (!speedometerTxt) return;
    speedometerTxt->SetText(text);
    SetText(speedometerTxt2, text);
}

void Speedometer::SetSpeed(float speed) {
    // Loses its sign, so driving backwards reads as a positive speed.
    currentSpeed = std::fabs(ToShownUnit(speed));
    if (showTxt) Write(ToText(currentSpeed, "N0") + (showRawValue ? "" : Unit()));
    if (!indicatorParent || speedometerCurve.keys.empty()) return;
    // The curve takes the signed km/h, not the converted value, so the needle stands alike in both
    // units.
    const Quaternion target = Quaternion::Euler(0, 0, speedometerCurve.Evaluate(speed));
    // At 60 frames a second and a speed of 8, the needle covers about 0.13 of the remaining angle;
    // without easing it jumps there.
    const float share = lerpIndicator ? Clock::FrameTime() * lerpIndicatorSpeed : 1;
    indicatorParent->SetLocalRotation(Blend(indicatorParent->LocalRotation(), target, share));
}

void Speedometer::SetJumpSpeed(float speed) {
    // `exchange` returns the old flag while setting it, so only the first call gets through. With
    // `showTxt`, the next `SetSpeed` writes over this text.
    if (!std::exchange(bSetJumpSpeed, true)) Write(ToText(ToShownUnit(speed), "N0") + Unit());
}

void Speedometer::SetLandingDistance(float meters) {
    if (!std::exchange(bSetLandingDistance, true)) SetText(speedometerDistanceTxt, ToText(meters, "N0") + " m");
}

void Speedometer::SetFinalDistance(float meters) {
    if (!std::exchange(bSetFinalDistance, true)) SetText(speedometerFinalDistanceTxt, ToText(meters, "N0") + " m");
}

DESCRIBE(Speedometer, Component) {
    FIELDS(lerpIndicator, lerpIndicatorSpeed, indicatorParent, speedometerCurve, speedometerTxt, speedometerTxt2,
           speedometerJumpTxt, speedometerDistanceTxt, speedometerFinalDistanceTxt, showTxt, showRawValue);
}
