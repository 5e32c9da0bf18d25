/*
 * The first collider on the car layer calls Explode, which swaps the scene objects and starts a
 * countdown; the physics steps then push nearby bodies until it runs out.
 */
#include "game/level/set_pieces/Explosion.h"

#include "engine/physics/Physics.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void Explosion::OnTriggerEnter(Collider& other) {
    if (!explode && IsOnCarLayer(other)) Explode();
}

// Has no guard of its own: a direct call during the blast starts the second anew.
void Explosion::Explode() {
    explode = true;
    SetAllActive(enableOnExplosion, true);
    SetAllActive(disableOnExplosion, false);
    activeTime = 1;
    PlaySfx(SfxManager::ClipType::boostStart);
    if (ProjectTypeHelper::Is({Edition29, Edition32, Edition36})) OnExplosionEvent.Raise();
}

void Explosion::OnPhysicsStep() {
    if (!explode || activeTime <= 0) return;
    const Vector3 place = Position();
    Physics::Overlap(Physics::Sphere{place, radius}, reached);
    // The push goes by collider, so a body with three of them inside the sphere is pushed three
    // times in a step.
    for (const Collider* shape : reached)
        if (Body* body = shape->AttachedBody()) body->AddExplosion(power, place, radius, lift);
    activeTime -= Clock::StepTime();
}

DESCRIBE(Explosion, Component) {
    FIELDS(OnExplosionEvent, radius, power, lift, enableOnExplosion, disableOnExplosion);
    OPERATIONS(Explode);
}
