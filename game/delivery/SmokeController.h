#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

class TrainContainer;
namespace engine {
class ParticleSystem;
}

/// Exhaust smoke that shows slopes and throttle. It also tells the vehicle how steep the way is.
class SmokeController : public engine::Component {
public:
    engine::Ref<engine::ParticleSystem> smokeParticleSystem;
    engine::Gradient uphillGradient, downhillGradient;
    engine::Curve uphillRateOverTime, downhillRateOverTime;
    engine::Color inputColor{0, 0, 0, 1};  ///< with the throttle held
    bool changeRateOverTimeOnInput = false;
    float rateOverTimeOnInput = 0;
    float uphillThreshold = 0.005f, downhillThreshold = -0.005f;
    float slopeMax = 0.3f;  ///< counts as fully steep
    float speedMultiplier = 2;

    engine::Ref<engine::SceneObject> transformToDetermineRotation;
    engine::Ref<TrainContainer> myTrainContainer;
    float baseEmissionRateOverTime = 0, baseEmissionRateOverDistance = 0, baseSpeed = 0;
    bool needToRestore = false;
    float normalizedSlopeFactor = 0;  ///< -1..1, above 0 uphill

    float GetTerrainSlope() const;

    void OnStart() override;
    void OnUpdate() override;

private:
    void SmokeOnInput(engine::ParticleSystem& smoke);
    void Restore(engine::ParticleSystem& smoke);
};
