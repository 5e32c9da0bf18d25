/*
 * Animates water materials by writing their texture scale and offset each frame. One component
 * samples curves at a looping time, the other swings the offset along a sine and a cosine. Both
 * fetch their material once and keep it, so one swapped in later isn't picked up.
 */
#include "game/level/water/WaterSurfaces.h"

#include "game/core/flow/GameManager.h"
#include "game/level/water/WaterUVAnim.h"

using namespace engine;

static const PropertyId Picture = "_MainTex";

void WaterFoamAnim::OnStart() {
    auto* renderer = Get<Renderer>();
    const bool isMoved = useTilingXAnim || useTilingYAnim || useOffsetXAnim || useOffsetYAnim;
    myMat = renderer && isMoved ? renderer->OwnMaterial() : nullptr;
    if (!myMat) return SetEnabled(false);
    // Axes without a curve keep these starting values, since scale and offset are written as whole
    // pairs.
    tiling = myMat->GetScale(Picture);
    offset = myMat->GetOffset(Picture);
}

void WaterFoamAnim::OnUpdate() {
    if (!myMat) return;
    // Wraps the running time into the curves' range: at speed 2 and length 5, time 4 gives 8,
    // which reads the curves at 3.
    const float place = float(std::fmod(Clock::Time() * speed, length));
    if (useTilingXAnim) tiling.x = tilingXCurve.Evaluate(place);
    if (useTilingYAnim) tiling.y = tilingYCurve.Evaluate(place);
    if (useTilingXAnim || useTilingYAnim) myMat->SetScale(Picture, tiling);
    if (useOffsetXAnim) offset.x = offsetXCurve.Evaluate(place);
    if (useOffsetYAnim) offset.y = offsetYCurve.Evaluate(place);
    if (useOffsetXAnim || useOffsetYAnim) myMat->SetOffset(Picture, offset);
}

void OscillateUV_Water::Init() {
    if (initialized) return;
    initialized = true;
    auto* renderer = Get<Renderer>();
    if (!renderer) return SetEnabled(false);
    const auto& materials = useSharedMaterial ? renderer->Materials() : renderer->OwnMaterials();
    // An index out of range leaves mat empty, and OnUpdate then does nothing.
    if (materialIndex >= 0 && materialIndex < int(materials.size())) mat = materials[materialIndex];
}

void OscillateUV_Water::OnUpdate() {
    if (!active || !mat) return;
    const double time = Clock::Time();
    // Replaces the material's own offset; at time 0 it is (0, verticalAmplitude).
    const Vector2 offset(horizontalAmplitude * float(std::sin(time * horizontalSpeed)),
                         verticalAmplitude * float(std::cos(time * verticalSpeed)));
    mat->SetOffset(affectOnlyNormalMap ? "_BumpMap" : Picture, offset);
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
