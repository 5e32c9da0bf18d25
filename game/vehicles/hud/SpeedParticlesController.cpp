#include "game/vehicles/hud/SpeedParticlesController.h"

#include "engine/render/effects/ParticleSystem.h"
#include "game/core/edition/ProjectTypeHelper.h"

using namespace engine;

void SpeedParticlesController::OnStart() {
    particles = Get<ParticleSystem>();
    HideParticle();
}

void SpeedParticlesController::HideParticle() {
    if (particles) particles->rate = 0;
    SetEnabled(false);
}

void SpeedParticlesController::OnUpdate() {
    static constexpr EditionSet KeepsDirection{
        Edition04, Edition06, Edition11, Edition17, Edition20, Edition21, Edition23, Edition24, Edition25, Edition27,
        Edition28, Edition29, Edition31, Edition34, Edition36, Edition37, Edition39, Edition44, Edition46, Edition48};
    if (!bodyRigid) return HideParticle();
    const Vector3 velocity = bodyRigid->Velocity();
    if (!ProjectTypeHelper::Is(KeepsDirection)) SetRotation(Quaternion::Look(velocity));
    particles->rate = velocity.Length() * emissionFactor;
}

void SpeedParticlesController::FadeOutParticle() {
    StartRoutine(FadeOutParticleCor(), "FadeOutParticleCor");
}

Routine SpeedParticlesController::FadeOutParticleCor() {
    do {
        emissionFactor -= Clock::FrameTime();
        co_await NextFrame();
    } while (emissionFactor > 0);
    HideParticle();
}

DESCRIBE(SpeedParticlesController, Component) {
    FIELDS(emissionFactor);
}
