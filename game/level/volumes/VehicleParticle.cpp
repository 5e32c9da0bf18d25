/*
 * On a contact during gameplay, moves the next particle system of the list to the first contact
 * point and plays it. Contacts with the car itself or with ignored tags are skipped.
 */
#include "game/level/volumes/VehicleParticle.h"

#include "engine/physics/Contact.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void VehicleParticle::OnContactEnter(const Contact& contact) {
    if (hitParticle.empty() || contact.points.empty() || !GameManager::inGameplay) return;
    if (IsOnCarLayer(*contact.other) || contact.other->Host()->tag == VehicleLayers::ignoreHitCarTag) return;
    if (Clock::RealTime() <= hitParticleInterval + 0.3) return;
    hitParticleInterval = Clock::RealTime();
    const Contact::Point& point = contact.points.front();
    // Three systems are used as 0, 1, 2, 0. The empty check above also keeps this modulo from
    // dividing by zero.
    ParticleSystem& particles = *hitParticle[hitParticleCounter++ % hitParticle.size()];
    particles.Host()->SetPose(point.position, Quaternion::Look(-point.normal));
    particles.Play();
}

DESCRIBE(VehicleParticle, Component) {
    FIELDS(hitParticle);
}
