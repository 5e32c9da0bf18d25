/*
 * Moves the sphere onto its target in each update. Without a target it looks for one and starts to
 * follow in the next update; after a win it takes one last place and switches itself off.
 */
#include "game/level/motion/SkyboxSphere.h"

#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/ObjectWrapper.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static SceneObject* FindPlayer() {
    if (auto* rider = ObjectWrapper::FindObjectOfType<RagdollController>()) return rider->Target();
    auto* vehicle = ObjectWrapper::FindObjectOfType<RearWheelDrive>();
    return vehicle ? vehicle->Host() : nullptr;
}

void SkyboxSphere::OnUpdate() {
    if (!target) {
        target = FindPlayer();
        return;
    }
    SetPosition(target->Position());
    if (GameManager::win) SetEnabled(false);
}

DESCRIBE(SkyboxSphere, Component) {
    FIELDS(target);
}
