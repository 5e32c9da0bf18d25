#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

class RailcarController;
class TrainContainer;
namespace engine {
class ParticleSystem;
}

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
