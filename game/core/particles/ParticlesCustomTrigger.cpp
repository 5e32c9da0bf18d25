/*
 * Changes the particles and the slide sound of vehicles that enter a trigger volume, and changes
 * them back on leaving. The layer of the collider decides the path: the car layer is the player,
 * the default layer may be an opponent. Opponents are switched directly at each enter and exit.
 * The player has a state per volume and a count shared by all volumes, so that overlapping volumes
 * do not take the ground away too early.
 */
#include "game/core/particles/ParticlesCustomTrigger.h"

#include "game/racing/rider/PlayerAnimController.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void ParticlesCustomTrigger::OnStart() {
    // The count is shared, so the volumes must have started before the player enters one of them.
    playerTriggerCount = 0;
    coll = Get<Collider>();
    if (coll) coll->isTrigger = true;
}

void ParticlesCustomTrigger::ChangeGround(ObjectsPerLevel& vehicle, bool revert, bool alsoToNone) const {
    // With a change time of 1 and an exit time of 0.3, entering takes 1 second and leaving 0.3; an
    // exit time of -1 makes both 1.
    const float duration = revert && durationChangeTimeExit > 0 ? durationChangeTimeExit : durationChangeTime;
    const bool hasGround = particlesCustomType != ObjectsPerLevel::ParticleCustomTypeEnum::NONE;
    if (setCustomParticles && (hasGround || alsoToNone))
        vehicle.SetCustomParticles(particlesCustomType, revert, duration, false);
    if (setCustomSound) vehicle.SetCustomSound(clipType, clipVolume, revert, duration);
}

void ParticlesCustomTrigger::OnTriggerEnter(Collider& other) {
    if (other.Host()->layer == VehicleLayers::CarLayerValue()) return PlayerEnters(other);
    if (other.Host()->layer != VehicleLayers::DefaultLayerValue()) return;
    ObjectsPerLevel* opponent = other.Above<ObjectsPerLevel>();
    // Something else on the default layer, which needs no further handling by this volume.
    if (!opponent) return Collider::IgnorePair(coll, &other);
    ChangeGround(*opponent, false);
}

void ParticlesCustomTrigger::PlayerEnters(Collider& other) {
    // Further colliders of a player already inside must not raise the count again.
    if (playerState == 1) return;
    if (ObjectsPerLevel* vehicle = other.Above<ObjectsPerLevel>()) {
        playerObjectPerLevel = vehicle;
        playerState = 1;
        ++playerTriggerCount;
        if (forceShowParticles) PlayerAnimController::ForceShowSlideParticles = true;
        ChangeGround(*vehicle, false, true);
    } else if (!dontIgnoreCollisionWithPlayer) {
        Collider::IgnorePair(coll, &other);
    }
    TriggerEnterEvent.Raise(&other);
}

void ParticlesCustomTrigger::OnTriggerExit(Collider& other) {
    if (other.Host()->layer == VehicleLayers::CarLayerValue()) return PlayerLeaves(other);
    if (other.Host()->layer != VehicleLayers::DefaultLayerValue()) return;
    if (ObjectsPerLevel* opponent = other.Above<ObjectsPerLevel>()) ChangeGround(*opponent, true);
}

void ParticlesCustomTrigger::PlayerLeaves(Collider& other) {
    if (playerState == 0) return;
    // Uses the vehicle remembered on entering, so the count falls only after an enter that raised
    // it. Entering A and then B counts to 2; leaving A gives 1 and keeps the ground, leaving B
    // gives 0 and reverts it.
    if (ObjectsPerLevel* vehicle = playerObjectPerLevel) {
        playerState = 0;
        if (--playerTriggerCount <= 0) {  // the last volume of this ground gives the vehicle its own back
            if (forceShowParticles) PlayerAnimController::ForceShowSlideParticles = false;
            ChangeGround(*vehicle, true);
        }
    }
    TriggerExitEvent.Raise(&other);
}

DESCRIBE(ParticlesCustomTrigger, Component) {
    FIELDS(forceShowParticles, durationChangeTime, durationChangeTimeExit, setCustomParticles, particlesCustomType,
           setCustomSound, clipType, clipVolume, dontIgnoreCollisionWithPlayer, TriggerEnterEvent, TriggerExitEvent);
}
