#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

class RailcarController;
class TrainContainer;
namespace engine {
class AudioSource;
class ParticleSystem;
}  // namespace engine

/// An engine loop that sounds as fast as the player's vehicle drives.
class SfxLoopPitchController : public engine::Component {
public:
    float maxPitch = 1.5f;
    bool updatePitch = true;
    float speedPitchMultiplier = 1;
    bool updateVolume = true;
    float speedVolumeMultiplier = 1;
    engine::Ref<engine::AudioSource> audioSource;  ///< plays the loop

    void PlaySound();
    void StopSound();

    void OnStart() override { SetEnabled(false); }
    void OnUpdate() override;
};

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

/// What the wheels throw up beside the road.
class TruckParticlesController : public engine::Component {
public:
    enum class ParticleType : int32_t { none, mud, water, snow };

    struct ParticleInfo {
        ParticleType particleType = ParticleType::none;
        engine::Color startColor = engine::Color::White;
        float maxStartSpeed = 0, maxRateOverTime = 0;  ///< for each unit of wheel speed
    };

    ParticleType particleType = ParticleType::none;
    std::vector<ParticleInfo> particlesInfo;
    engine::Ref<RailcarController> railcarController;  ///< whose wheels throw

    std::vector<engine::Ref<engine::ParticleSystem>> particles;
    engine::Ref<TrainContainer> trainContainer;
    engine::Color currentColor = engine::Color::White;
    float currentWheelSpeedMultiplier = 0;

    /// The vehicle has come onto such ground.
    void SetParticles(ParticleType targetType);

    void OnStart() override;
    void OnUpdate() override { Refresh(); }

private:
    void Refresh();

    int currentParticles = -1;  ///< in `particlesInfo`; below 0: nothing
};
