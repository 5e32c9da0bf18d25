/*
 * Moves an object to its target's position each frame. With `findByKey` the target comes from a
 * marker with the same key, looked up at the start and again at each vehicle selection.
 */
#include "game/level/motion/GOFollow.h"

using namespace engine;

SceneObject* GOTarget::FindTarget(std::string_view key) {
    for (const GOTarget* marker : FindAll<GOTarget>(Inactive::Include))
        if (marker->key == key) return marker->Host();
    return nullptr;
}

void GOFollow::OnStart() {
    if (!findByKey) return;
    target = GOTarget::FindTarget(key);
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &GOFollow::HandleSelectedCar);
}

void GOFollow::HandleSelectedCar(const NewCarCounterManager::CarSettings&) {
    // When no marker has the key, the target becomes null and the object stops where it is.
    target = GOTarget::FindTarget(key);
}

void GOFollow::OnUpdate() {
    if (target) SetPosition(target->Position());
}

DESCRIBE(GOTarget, Component) {
    FIELDS(key);
}
DESCRIBE(GOFollow, Component) {
    FIELDS(target, findByKey, key);
}
