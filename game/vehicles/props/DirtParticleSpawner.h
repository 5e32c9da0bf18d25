#pragma once
#include <optional>

#include "engine/render/MeshRenderer.h"
#include "engine/render/effects/ParticleSystem.h"

/// Lets out dirt particles on the lower parts of a vehicle's body. Its particles live in the frame of the mesh.
class DirtParticleSpawner : public engine::Component {
public:
    engine::Ref<engine::MeshRenderer> targetMeshFilter;
    float yThreshold = 0;      ///< the mesh gets dirty below this height
    float vertexCoverage = 1;  ///< share of its corners there
    int particleCount = 200;
    engine::Vector2 particleSize{0.05f, 0.1f};  ///< least and most
    engine::Vector2 particleLifetime{0.5f, 1};  ///< seconds

    void CacheVerts();
    void SpawnDirtParticles(std::optional<int> count = {});

    void OnStart() override;

private:
    struct Spot {
        engine::Vector3 position, normal;
    };
    engine::Vector3 AnglesOn(const engine::Vector3& normal) const;

    engine::Ref<engine::ParticleSystem> emitter;
    std::vector<Spot> spots;
    bool isCached = false;
};
