#include "game/characters/runner_race/MovingPlatformTrigger.h"

#include "engine/physics/Collider.h"
#include "game/characters/runner_race/ThirdPersonController.h"

using namespace engine;

void MovingPlatformTrigger::OnUpdate() {
    const Vector3 delta = Position() - lastPosition;
    if (delta == Vector3::Zero) return;
    for (SceneObject* object : objectsOnPlatform)
        if (object) object->Move(delta, Space::World);
    lastPosition = Position();
}

/// A runner is carried as a whole, however many bones lie on the platform. Volumes that touch it stay where they are.
void MovingPlatformTrigger::Carry(const Collider& other) {
    if (other.isTrigger) return;
    const auto* runner = other.Above<ThirdPersonController>();
    SceneObject* object = runner ? runner->Host() : other.Host();
    if (std::find(objectsOnPlatform.begin(), objectsOnPlatform.end(), object) == objectsOnPlatform.end())
        objectsOnPlatform.emplace_back(object);
}

DESCRIBE(MovingPlatformTrigger, Component) {}
