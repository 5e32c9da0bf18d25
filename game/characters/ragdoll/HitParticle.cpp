/*
 * When a collider of the chosen layer enters, copies up to two effects to the point of this
 * volume's bounds nearest to it, and may hold a slower time scale for a while.
 */
#include "game/characters/ragdoll/HitParticle.h"

#include "engine/physics/Collider.h"
#include "game/level/volumes/SlowMotionZone.h"

using namespace engine;

void HitParticle::OnTriggerEnter(Collider& other) {
    const auto* volume = Get<Collider>();
    // Other layers are turned away before the hit is noted, so they don't use up the single
    // splash.
    if (!volume || (hit && once) || other.Host()->layer != Layers::Number(triggerLayer)) return;
    hit = true;
    const Vector3 place = volume->WorldBounds().Nearest(other.Position());
    if (hitParticle) CopyAt(hitParticle, {place.x, place.y, Position().z}, hitParticle->Rotation());
    if (waterParticle) CopyAt(waterParticle, {place.x, Position().y, place.z});
    if (!activateSlowMotion) return;
    // With once off, a further entry starts the hold anew instead of running two side by side.
    StopRoutine("EnableSloMoCor");
    StartRoutine(SlowMotionZone::HoldTimeScale(slowMotionDuration, slowMotionTS), "EnableSloMoCor", WhenHidden::GoOn);
}

DESCRIBE(HitParticle, Component) {
    FIELDS(hitParticle, waterParticle, once, activateSlowMotion, slowMotionDuration, slowMotionTS, triggerLayer);
}
