/*
 * Turns a hit by a car, or by a zone that acts on kinematic bodies, into a shattered target and a
 * won mission. The pieces are collected at the start and released at the hit, before the blast,
 * because kinematic bodies do not respond to forces.
 */
#include "game/core/live_ops/LiveOpsTarget.h"

#include <set>

#include "engine/physics/Physics.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/live_ops/LiveOpsObstacle.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void LiveOpsTarget::OnStart() {
    for (SceneObject* piece : shatterParent->Children()) {
        // A piece may lack a body or a mesh collider, hence the null tests in HitTarget.
        shatterRigids.push_back(piece->Get<Body>());
        shatterMeshs.push_back(piece->Get<MeshCollider>());
    }
}

void LiveOpsTarget::OnTriggerEnter(Collider& other) {
    if (const auto* car = other.Above<RearWheelDrive>())
        HitTarget(car->Rigid());
    else if (const auto* zone = other.Above<AffectOnKinematicRigids>())
        HitTarget(zone->rigid);
}

void LiveOpsTarget::HitTarget(Body* body) {
    // Switched off first, so that further colliders of the same vehicle do not count as new hits.
    if (Collider* own = Get<Collider>()) own->SetEnabled(false);
    for (Body* piece : shatterRigids)
        if (piece) piece->kinematic = false;
    for (MeshCollider* shape : shatterMeshs)
        if (shape) shape->isTrigger = false;
    if (LiveOpsManager* missions = LiveOpsManager::Instance()) missions->LiveOpsSuccess();
    // Without a body the target still shatters and the mission is won; just the push is left out.
    if (body) BlowAway(*body);
}

/// Pushes everything that lies ahead of the hitting body.
void LiveOpsTarget::BlowAway(Body& hitting) {
    static constexpr float Force = 3000, Radius = 10;
    const Vector3 centre = hitting.Position();
    // Starting with the hitting body and null keeps both from being pushed, and a body hit through
    // several colliders is pushed once.
    std::set<Body*> pushed{&hitting, nullptr};
    for (const Hit& hit : Physics::SweepAll(Physics::Sphere{centre, Radius}, Normalized(hitting.Velocity()),
                                            Physics::Endless, LayerMask::All))
        if (pushed.insert(hit.body).second) hit.body->AddExplosion(Force, centre, Radius);
}

DESCRIBE(LiveOpsTarget, Component) {
    FIELDS(shatterParent);
}
DESCRIBE(LiveOpsObstacle, Component) {}
