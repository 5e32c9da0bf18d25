/*
 * Ties the particle rate to the speed of a body and turns the effect along its motion. Fading
 * lowers the factor behind that rate until the effect hides itself.
 */
#include "game/vehicles/hud/SpeedParticlesController.h"

#include "engine/render/effects/ParticleSystem.h"
#include "game/core/edition/ProjectTypeHelper.h"

using namespace engine;

void SpeedParticlesController::OnStart() {
    particles = Get<ParticleSystem>();
    HideParticle();
}

void SpeedParticlesController::HideParticle() {
    // `OnUpdate` stops with the component, so a rate left here would go on emitting.
    if (particles) particles->rate = 0;
    SetEnabled(false);
}

void SpeedParticlesController::OnUpdate() {
    static constexpr EditionSet KeepsDirection =
        (ProjectTypeHelper::RagdollGroup | ProjectTypeHelper::FlyingGroup).Without({Edition33});
    if (!bodyRigid) return HideParticle();
    const Vector3 velocity = bodyRigid->Velocity();
    if (!ProjectTypeHelper::Is(KeepsDirection)) SetRotation(Quaternion::Look(velocity));
    // At 20 m/s a factor of 0.5 gives 10 particles a second.
    particles->rate = velocity.Length() * emissionFactor;
}

void SpeedParticlesController::FadeOutParticle() {
    StartRoutine(FadeOutParticleCor(), "FadeOutParticleCor");
}

Routine SpeedParticlesController::FadeOutParticleCor() {
    do {
        // Loses 1 per second, so 0.5 lasts half a second.
        emissionFactor -= Clock::FrameTime();
        co_await NextFrame();
    } while (emissionFactor > 0);
    HideParticle();
}

DESCRIBE(SpeedParticlesController, Component) {
    FIELDS(emissionFactor);
}
