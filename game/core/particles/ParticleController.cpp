/*
 * Passes requests for particle effects on to the pool that belongs to their type. Each call looks
 * its pool up through `Pool` and quietly ends if there is none, so callers need not know which
 * effects a scene has. The overload with an interval adds a wait, kept in one time stamp for the
 * whole controller.
 */
#include "game/core/particles/ParticleController.h"

using namespace engine;

ParticleBuffer* ParticleController::Pool(Type type) const {
    // A negative type turns into a huge unsigned index, so the one comparison with the size covers
    // both ends of the range.
    const size_t index = size_t(type);
    return index < particleBuffers.size() ? particleBuffers[index].Get() : nullptr;
}

void ParticleController::ShowParticle(const Vector3& pos, Type type, const Color& col) {
    if (ParticleBuffer* pool = Pool(type)) pool->ShowParticle(pos, col);
}
void ParticleController::ShowParticle(const Vector3& pos, Type type) {
    if (ParticleBuffer* pool = Pool(type)) pool->ShowParticle(pos);
}
void ParticleController::ShowParticle(const Vector3& pos, Type type, int emitCount) {
    if (ParticleBuffer* pool = Pool(type)) pool->ShowParticle(pos, emitCount);
}
void ParticleController::ShowParticle(const Vector3& pos, Type type, int emitCount, float minInterval) {
    // The pool is checked first, so a type without one does not use up the shared wait. The
    // interval is that of the new call: after a burst at 10.0, a call with 0.5 is dropped at 10.3
    // and let through at 10.5.
    if (!Pool(type) || Clock::Time() < lastShowTime + minInterval) return;
    lastShowTime = Clock::Time();
    ShowParticle(pos, type, emitCount);
}
void ParticleController::EnableEmission(const Vector3& pos, Type type) {
    if (ParticleBuffer* pool = Pool(type)) pool->EnableEmission(pos);
}
void ParticleController::DisableEmission(Type type) {
    if (ParticleBuffer* pool = Pool(type)) pool->DisableEmission();
}
void ParticleController::PlayParticles(const Vector3& pos, Type type) {
    if (ParticleBuffer* pool = Pool(type)) pool->PlayParticles(pos);
}
void ParticleController::PlayParticles(const Vector3& pos, Type type, const SceneObject& lookAt) {
    if (ParticleBuffer* pool = Pool(type)) pool->PlayParticles(pos, lookAt);
}
void ParticleController::PlayParticles(const Vector3& pos, const Quaternion& rot, Type type) {
    if (ParticleBuffer* pool = Pool(type)) pool->PlayParticles(pos, rot);
}
void ParticleController::StopParticles(Type type, bool clear) {
    if (ParticleBuffer* pool = Pool(type)) pool->StopParticles(clear);
}

// Keep these names in step with the enum in the header.
ENUM(ParticleController::Type, sparkles, finishParticle, destroyParticles, hitParticles, shredderParticles,
     explosionWall, waterSmallSplash, waterMudSplash);

DESCRIBE(ParticleController, Component) {
    FIELDS(particleBuffers);
}
