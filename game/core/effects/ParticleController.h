/*
 * Takes calls to emit, show or play particles at a place, and answers them with bodies that only
 * consume their arguments. No state is kept between calls, so they can come in any order.
 */
#pragma once
#include "engine/math/Color.h"
#include "game/core/flow/SceneSingleton.h"

/// The shared particle effects of the scene.
class ParticleController : public Utils::SceneSingleton<ParticleController> {
public:
    enum class Type : int32_t {
        sparkles = 0,
        finishParticle = 1,
        explosionWall = 5,
        waterSmallSplash = 6,
        waterMudSplash = 7,
        // Counts on from 7, which makes this 8 and destroyParticles 9. A new entry put in before
        // them without a number of its own would shift both.
        shredderParticles,
        destroyParticles
    };

    void EnableEmission(const engine::Vector3& position, Type type) { (void)position, (void)type; }
    void DisableEmission(Type type) { (void)type; }
    // A whole number as third argument picks this overload, a Color the one further down.
    void ShowParticle(const engine::Vector3& position, Type type, int emitCount) {
        (void)position, (void)type, (void)emitCount;
    }
    void ShowParticle(const engine::Vector3& position, Type type) { (void)position, (void)type; }
    void ShowParticle(const engine::Vector3& position, Type type, const engine::Color& color) {
        (void)position, (void)type, (void)color;
    }
    void PlayParticles(const engine::Vector3& position, Type type) { (void)position, (void)type; }
    void PlayParticles(const engine::Vector3& position, const engine::Quaternion& rotation, Type type) {
        (void)position, (void)rotation, (void)type;
    }
};
