/*
 * Scrolls the textures of up to three renderer groups from one running offset, uvV2. Each frame
 * Flow advances it, at a constant speed or along curves, Show writes it to the groups' materials
 * with each group's lead added, and SlowDown may then lower the speed for the next frame. SlowDown
 * eases the speed fields themselves, and nothing here restores them.
 */
#include "game/level/water/WaterUVAnim.h"

#include <algorithm>

#include "game/core/flow/GameManager.h"
#include "game/level/SharedMaterial.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

static const PropertyId FlowingPicture = "_MainTex";

void WaterUVAnim::OnCreate() {
    materialInstance = ShareMaterial(renderers);
    materialInstance2 = ShareMaterial(renderers2);
    materialInstance3 = ShareMaterial(renderers3);
    // The first group's material sets the common start; without it the flow begins at zero.
    uvV2 = materialInstance ? materialInstance->GetOffset(FlowingPicture) : Vector2();
    for (Material* material : {materialInstance, materialInstance2, materialInstance3})
        if (material) material->SetOffset(FlowingPicture, uvV2);
}

float WaterUVAnim::SpeedMultiplier() {
    if (!useVehicleSpeed) return 1;
    const float factor = VehicleMotion::Velocity().z * vehicleSpeedMultiplier + 1;
    // Raises the floor for good: after a factor of 3, a later factor of 2 still yields 3.
    if (dontSlowDown) minSpeed = std::fmax(minSpeed, factor);
    return std::fmax(factor, minSpeed);
}

void WaterUVAnim::OnUpdate() {
    Flow();
    Show();
    if (stopOnGameplay && GameManager::inGameplay) SlowDown();
}

void WaterUVAnim::Flow() {
    const float seconds = Clock::FrameTime();
    if (useCurve) {
        // The vehicle's speed changes how fast the curves are travelled, not their values. At
        // length 1, place 0.99 plus a step of 0.02 wraps to 0.01.
        animCurveFactor = Remainder(animCurveFactor + seconds * speedCurve * SpeedMultiplier(), speedCurveLength);
        const float factor = speedAnimCurve.Evaluate(animCurveFactor);
        uvV2 += speed * (seconds * factor);
        // Overrides what the speed has just added on this axis.
        if (useCurveForX) uvV2.x = xAnimCurve.Evaluate(animCurveFactor) * factor;
        if (useCurveForY) uvV2.y = yAnimCurve.Evaluate(animCurveFactor) * factor;
    } else {
        uvV2 += speed * (seconds * SpeedMultiplier());
    }
    // Dropping whole pictures keeps the offset small, so float precision lasts: 1.25 becomes 0.25.
    uvV2 = {Remainder(uvV2.x, 1), Remainder(uvV2.y, 1)};
}

void WaterUVAnim::Show() {
    const auto show = [this](const Refs<Renderer>& group, Ref<Material>& material, const Vector2& ahead) {
        if (!material) return;
        const auto first = std::ranges::find_if(group, [](const Ref<Renderer>& one) { return one.Get() != nullptr; });
        // Another picture quality can bring another material.
        if (first != group.end() && (*first)->FirstMaterial() != material) material = ShareMaterial(group);
        // The lead is added here and not to uvV2, which stays common to the groups.
        if (material) material->SetOffset(FlowingPicture, uvV2 + ahead);
    };
    show(renderers, materialInstance, rendererOffset);
    show(renderers2, materialInstance2, rendererOffset2);
    show(renderers3, materialInstance3, rendererOffset3);
}

void WaterUVAnim::SlowDown() {
    // An eased step: speed 1 with target 0, factor 1 and a 0.02 s frame becomes 0.98. A target
    // well away from 0 keeps the water flowing and this component enabled.
    const float share = Clock::FrameTime() * speedDownFactor;
    const auto isStill = [](float value) { return Approximately(value, 0); };
    if (useCurve) {
        speedCurve = Lerp(speedCurve, stopSpeedTarget.x, share);
        if (isStill(speedCurve)) SetEnabled(false);
    } else {
        speed = Lerp(speed, stopSpeedTarget, share);
        if (isStill(speed.x) && isStill(speed.y)) SetEnabled(false);
    }
}

DESCRIBE(WaterUVAnim, Component) {
    FIELDS(renderers, renderers2, renderers3, speed, rendererOffset, rendererOffset2, rendererOffset3, useCurve,
           speedCurve, speedCurveLength, speedAnimCurve, useCurveForX, xAnimCurve, useCurveForY, yAnimCurve,
           animCurveFactor, stopOnGameplay, speedDownFactor, stopSpeedTarget, useVehicleSpeed, dontSlowDown,
           vehicleSpeedMultiplier, minSpeed);
}
