/*
 * Gives game code one place per scene to ask for an effect by type and position. The type's number
 * is the index into `particleBuffers`, so the enum and the list filled in the scene must agree in
 * order.
 */
#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/level/particles/ParticleBuffer.h"

/// The scene's shared particle effects by type. A type without a pool shows nothing.
class ParticleController : public Utils::SceneSingleton<ParticleController> {
public:
    // `hitParticles` is 3 and takes `particleBuffers[3]`. A new type put in the middle would shift
    // the later ones to other pools.
    enum class Type : int32_t {
        sparkles,
        finishParticle,
        destroyParticles,
        hitParticles,
        shredderParticles,
        explosionWall,
        waterSmallSplash,
        waterMudSplash
    };

    // May be shorter than the enum; types past its end have no pool.
    std::vector<engine::Ref<ParticleBuffer>> particleBuffers;  ///< by type

    void ShowParticle(const engine::Vector3& pos, Type type, const engine::Color& col);
    void ShowParticle(const engine::Vector3& pos, Type type);
    void ShowParticle(const engine::Vector3& pos, Type type, int emitCount);
    /// Not again before `minInterval` seconds; all types share the wait.
    void ShowParticle(const engine::Vector3& pos, Type type, int emitCount, float minInterval);
    void EnableEmission(const engine::Vector3& pos, Type type);
    void DisableEmission(Type type);
    void PlayParticles(const engine::Vector3& pos, Type type);
    void PlayParticles(const engine::Vector3& pos, Type type, const engine::SceneObject& lookAt);
    void PlayParticles(const engine::Vector3& pos, const engine::Quaternion& rot, Type type);
    void StopParticles(Type type, bool clear);

private:
    ParticleBuffer* Pool(Type type) const;

    // Clock time of the last burst that the overload with an interval let through; the other
    // overloads leave it alone.
    double lastShowTime = 0;
};
