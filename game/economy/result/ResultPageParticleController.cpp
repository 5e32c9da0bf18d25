/*
 * Fires the child particle systems one after another in an endless round. Enable collects the
 * children and starts Fire; Disable stops it and hides the host.
 */
#include "game/economy/result/ResultPageParticleController.h"

#include "engine/math/Random.h"
#include "engine/render/effects/ParticleSystem.h"

using namespace engine;

void ResultPageParticleController::Enable() {
    if (jets.empty()) CollectJets();
    Host()->SetActive(true);
    // A second Enable would otherwise leave two rounds running over the same jets.
    StopRoutine(firing);
    firing = StartRoutine(Fire(), "Fire");
    if (renderTextureObject) renderTextureObject->SetActive(true);
}

void ResultPageParticleController::Disable() {
    StopRoutine(firing);
    Host()->SetActive(false);
    if (renderTextureObject) renderTextureObject->SetActive(false);
}

void ResultPageParticleController::CollectJets() {
    // The scene position is kept because Fire replaces just x; y and z stay as placed.
    for (SceneObject* child : Host()->Children())
        jets.push_back({child, child->LocalPosition(), child->Get<ParticleSystem>()});
}

Routine ResultPageParticleController::Fire() {
    co_await RealSeconds(particleShootDelay);
    if (jets.empty()) {
        Log::Error("[Dunmir] particles.Length==0 !");
        co_return;
    }
    while (Host()->IsActive()) {
        for (Jet& jet : jets) {
            // With deltaX 5 this gives even numbers from -10 to 10.
            jet.startPosition.x = float(2 * Random::Shared().Inclusive(-deltaX, deltaX));
            if (jet.node) jet.node->SetLocalPosition(jet.startPosition);
            if (jet.particles) jet.particles->Play();
            // A delay of 0.5 varies between 0.25 and 0.75 seconds.
            co_await RealSeconds(particleShootDelay * Random::Shared().Range(0.5f, 1.5f));
        }
    }
}

DESCRIBE(ResultPageParticleController, Component) {
    FIELDS(particleShootDelay, deltaX, renderTextureObject);
}
