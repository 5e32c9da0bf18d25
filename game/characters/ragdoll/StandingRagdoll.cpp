/*
 * Collects the bodies and colliders below a figure's container once and switches them together
 * between stiff and limp. It also offers derived figures a test of distance to the camera's target
 * and a time for the next one.
 */
#include "game/characters/ragdoll/StandingRagdoll.h"

#include "engine/math/Random.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void StandingRagdoll::OnCreate() {
    for (Body* body : ragdollContainer->AllBelow<Body>(Inactive::Include)) ragdollRigids.push_back(body);
    for (Collider* shape : ragdollContainer->AllBelow<Collider>(Inactive::Include)) ragdollColliders.push_back(shape);
    SetLimp(false);
}

void StandingRagdoll::SetLimp(bool limp) {
    for (Body* body : ragdollRigids)
        if (body) body->kinematic = !limp;
    for (Collider* shape : ragdollColliders)
        if (shape) shape->SetEnabled(limp);
    ragdollActivated = limp;
}

std::optional<bool> StandingRagdoll::IsNearCamera(const Component* from, float metres) {
    const auto* camera = CameraMove::Instance();
    // Empty means unknown, which callers must tell apart from far away.
    if (!camera || !camera->target || !from) return {};
    return Distance(camera->target->Position(), from->Position()) < metres;
}

double StandingRagdoll::NextLook() {
    // Between 1 and 1.2 seconds from now, which spreads the looks of many figures.
    return Clock::LevelTime() + 1 + Random::Shared().Range(0.0f, 0.2f);
}
