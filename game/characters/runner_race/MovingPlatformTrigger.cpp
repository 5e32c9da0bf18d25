#include "game/characters/runner_race/MovingPlatformTrigger.h"

#include "engine/physics/Collider.h"

using namespace engine;

void MovingPlatformTrigger::OnUpdate() {
    const Vector3 delta = Position() - lastPosition;
    if (delta == Vector3::Zero) return;
    for (SceneObject* object : objectsOnPlatform)
        if (object) object->Move(delta, Space::World);
    lastPosition = Position();
}

void MovingPlatformTrigger::OnTriggerEnter(Collider& other) {
    if (std::find(objectsOnPlatform.begin(), objectsOnPlatform.end(), other.Host()) == objectsOnPlatform.end())
        objectsOnPlatform.emplace_back(other.Host());
}

void MovingPlatformTrigger::OnTriggerExit(Collider& other) {
    std::erase(objectsOnPlatform, other.Host());
}

DESCRIBE(MovingPlatformTrigger, Component) {}
