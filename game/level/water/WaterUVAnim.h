#pragma once
#include "engine/math/Curve.h"
#include "engine/render/Renderer.h"
#include "game/level/Refs.h"

/// Lets water flow: it moves the pictures of up to three groups of surfaces. Each group shares one material.
class WaterUVAnim : public engine::Component {
public:
    Refs<engine::Renderer> renderers, renderers2, renderers3;
    engine::Vector2 speed;                                             ///< pictures per second
    engine::Vector2 rendererOffset, rendererOffset2, rendererOffset3;  ///< by which a group is ahead

    // Along curves, over a place that runs from 0 to the length again and again
    bool useCurve = false;
    float speedCurve = 1;  ///< per second
    float speedCurveLength = 1;
    engine::Curve speedAnimCurve = engine::Curve::Flat({{0, 1}, {0.33f, 1.25f}, {0.66f, 0.75f}, {1, 1}});
    bool useCurveForX = false, useCurveForY = false;
    engine::Curve xAnimCurve = engine::Curve::Flat({{0, 0}, {0.33f, 1}, {0.66f, -1}, {1, 0}});
    engine::Curve yAnimCurve = xAnimCurve;

    // Slower in a run
    bool stopOnGameplay = false;
    float speedDownFactor = 1;        ///< share of the way per second
    engine::Vector2 stopSpeedTarget;  ///< what is left; along curves its x

    // Faster with the vehicle
    bool useVehicleSpeed = false;
    bool dontSlowDown = false;
    float vehicleSpeedMultiplier = 1;
    float minSpeed = 1;  ///< least factor

    engine::Vector2 uvV2;  ///< how far it has flowed, each in (-1, 1)
    float animCurveFactor = 0;

    /// Of the vehicle's speed; it may raise the least factor.
    float SpeedMultiplier();

    void OnCreate() override;
    void OnUpdate() override;

private:
    void Flow();
    void Show();
    void SlowDown();

    engine::Ref<engine::Material> materialInstance, materialInstance2, materialInstance3;
};
