#pragma once
#include <vector>

#include "engine/render/effects/ParticleSystem.h"

/// A ring of copies of one effect: hits and splashes at any rate without making objects while playing.
/// Every request takes the next slot, whatever it still shows.
class ParticleBuffer : public engine::Component {
public:
    engine::Ref<engine::SceneObject> firstParticle;  ///< the effect: template and first slot
    int particlesBufforCount = 100;
    int singleEmitCount = 1;

    void OnStart() override;

    void ShowParticle(const engine::Vector3& pos, const engine::Color& col);
    void ShowParticle(const engine::Vector3& pos) { ShowParticle(pos, singleEmitCount); }
    void ShowParticle(const engine::Vector3& pos, int emitCount);
    void EnableEmission(const engine::Vector3& pos);
    void PlayParticles(const engine::Vector3& pos);
    void PlayParticles(const engine::Vector3& pos, const engine::SceneObject& lookAt);
    void PlayParticles(const engine::Vector3& pos, const engine::Quaternion& rot);
    void DisableEmission();
    void StopParticles(bool clear);

private:
    /// The next slot, switched on and moved; null in an empty ring.
    engine::ParticleSystem* Take(const engine::Vector3& pos);

    std::vector<engine::Ref<engine::ParticleSystem>> particleSystems;
    size_t bufferIndex = 0;
};
