#pragma once
#include "engine/math/Curve.h"
#include "engine/render/SpriteRenderer.h"

/// Stretches and moves the picture of its surface along curves of time.
class WaterFoamAnim : public engine::Component {
public:
    float speed = 1, length = 1;  ///< the curves are read from 0 to the length, again and again
    bool useTilingXAnim = false, useTilingYAnim = false, useOffsetXAnim = false, useOffsetYAnim = false;
    engine::Curve tilingXCurve, tilingYCurve, offsetXCurve, offsetYCurve;

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::Material> myMat;
    engine::Vector2 tiling, offset;
};

/// Sways the picture of its surface.
class OscillateUV_Water : public engine::Component {
public:
    int materialIndex = 0;
    bool useSharedMaterial = false;                                ///< sways on every surface that has the material
    float horizontalAmplitude = 0.02f, verticalAmplitude = 0.02f;  ///< pictures
    float horizontalSpeed = 1, verticalSpeed = 1.2f;               ///< radians per second
    bool affectOnlyNormalMap = false;
    bool active = true;

    void Init();
    void Toggle() { active = !active; }

    void OnStart() override { Init(); }
    void OnUpdate() override;

private:
    engine::Ref<engine::Material> mat;
    bool initialized = false;
};

/// Shows a layer of water before the camera as soon as something has come in.
class WaterLayerOnCamera : public engine::Component {
public:
    engine::Ref<engine::SpriteRenderer> spriteRenderer;

    void OnTriggerEnter(engine::Collider&) override {
        if (spriteRenderer) spriteRenderer->SetEnabled(true);
    }
};
