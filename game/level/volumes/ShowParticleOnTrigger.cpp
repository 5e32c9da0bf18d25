/*
 * Puts a scaled copy of an effect where a car's collider enters, at most once per interval.
 */
#include "game/level/volumes/ShowParticleOnTrigger.h"

#include "engine/physics/Collider.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void ShowParticleOnTrigger::OnTriggerEnter(Collider& other) {
    if (!particlePrefab || !IsOnCarLayer(other) || Clock::RealTime() <= showTime) return;
    const Vector3 place = other.Position();
    SceneObject* effect = Copy(particlePrefab, Host());
    // Along x and z it follows the collider, but the height is the volume's own.
    effect->SetPosition({place.x, Position().y, place.z});
    effect->SetLocalScale(Vector3::One * scaleFactor);
    showTime = Clock::RealTime() + interval;
}

DESCRIBE(ShowParticleOnTrigger, Component) {
    FIELDS(particlePrefab, scaleFactor, interval);
}
