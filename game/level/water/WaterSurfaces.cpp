#include "game/level/water/WaterSurfaces.h"

#include "game/core/flow/GameManager.h"
#include "game/level/SharedMaterial.h"
#include "game/level/water/WaterUVAnim.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static const PropertyId Picture = "_MainTex";

// Flowing

void WaterUVAnim::OnCreate() {
    materialInstance = ShareMaterial(renderers);
    materialInstance2 = ShareMaterial(renderers2);
    materialInstance3 = ShareMaterial(renderers3);
    uvV2 = materialInstance ? materialInstance->GetOffset(Picture) : Vector2();
    for (Material* material : {materialInstance, materialInstance2, materialInstance3})
        if (material) material->SetOffset(Picture, uvV2);
}

float WaterUVAnim::SpeedMultiplier() {
    if (!useVehicleSpeed) return 1;
    const float factor = RearWheelDrive::Velocity().z * vehicleSpeedMultiplier + 1;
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
        animCurveFactor = Remainder(animCurveFactor + seconds * speedCurve * SpeedMultiplier(), speedCurveLength);
        const float factor = speedAnimCurve.Evaluate(animCurveFactor);
        uvV2 += speed * (seconds * factor);
        if (useCurveForX) uvV2.x = xAnimCurve.Evaluate(animCurveFactor) * factor;
        if (useCurveForY) uvV2.y = yAnimCurve.Evaluate(animCurveFactor) * factor;
    } else {
        uvV2 += speed * (seconds * SpeedMultiplier());
    }
    uvV2 = {Remainder(uvV2.x, 1), Remainder(uvV2.y, 1)};
}

void WaterUVAnim::Show() const {
    if (materialInstance) materialInstance->SetOffset(Picture, uvV2 + rendererOffset);
    if (materialInstance2) materialInstance2->SetOffset(Picture, uvV2 + rendererOffset2);
    if (materialInstance3) materialInstance3->SetOffset(Picture, uvV2 + rendererOffset3);
}

void WaterUVAnim::SlowDown() {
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

// Foam

void WaterFoamAnim::OnStart() {
    auto* renderer = Get<Renderer>();
    const bool isMoved = useTilingXAnim || useTilingYAnim || useOffsetXAnim || useOffsetYAnim;
    myMat = renderer && isMoved ? renderer->OwnMaterial() : nullptr;
    if (!myMat) return SetEnabled(false);
    tiling = myMat->GetScale(Picture);
    offset = myMat->GetOffset(Picture);
}

void WaterFoamAnim::OnUpdate() {
    if (!myMat) return;
    const float place = float(std::fmod(Clock::Time() * speed, length));
    if (useTilingXAnim) tiling.x = tilingXCurve.Evaluate(place);
    if (useTilingYAnim) tiling.y = tilingYCurve.Evaluate(place);
    if (useTilingXAnim || useTilingYAnim) myMat->SetScale(Picture, tiling);
    if (useOffsetXAnim) offset.x = offsetXCurve.Evaluate(place);
    if (useOffsetYAnim) offset.y = offsetYCurve.Evaluate(place);
    if (useOffsetXAnim || useOffsetYAnim) myMat->SetOffset(Picture, offset);
}

// Swaying

void OscillateUV_Water::Init() {
    if (initialized) return;
    initialized = true;
    auto* renderer = Get<Renderer>();
    if (!renderer) return SetEnabled(false);
    const auto& materials = useSharedMaterial ? renderer->Materials() : renderer->OwnMaterials();
    if (materialIndex >= 0 && materialIndex < int(materials.size())) mat = materials[materialIndex];
}

void OscillateUV_Water::OnUpdate() {
    if (!active || !mat) return;
    const double time = Clock::Time();
    const Vector2 offset(horizontalAmplitude * float(std::sin(time * horizontalSpeed)),
                         verticalAmplitude * float(std::cos(time * verticalSpeed)));
    mat->SetOffset(affectOnlyNormalMap ? "_BumpMap" : Picture, offset);
}

DESCRIBE(WaterUVAnim, Component) {
    FIELDS(renderers, renderers2, renderers3, speed, rendererOffset, rendererOffset2, rendererOffset3, useCurve,
           speedCurve, speedCurveLength, speedAnimCurve, useCurveForX, xAnimCurve, useCurveForY, yAnimCurve,
           animCurveFactor, stopOnGameplay, speedDownFactor, stopSpeedTarget, useVehicleSpeed, dontSlowDown,
           vehicleSpeedMultiplier, minSpeed);
}
DESCRIBE(WaterFoamAnim, Component) {
    FIELDS(speed, length, useTilingXAnim, tilingXCurve, useTilingYAnim, tilingYCurve, useOffsetXAnim, offsetXCurve,
           useOffsetYAnim, offsetYCurve);
}
DESCRIBE(OscillateUV_Water, Component) {
    FIELDS(materialIndex, useSharedMaterial, horizontalAmplitude, verticalAmplitude, horizontalSpeed, verticalSpeed,
           affectOnlyNormalMap, active);
    OPERATIONS(Init, Toggle);
}
DESCRIBE(WaterLayerOnCamera, Component) {
    FIELDS(spriteRenderer);
}
