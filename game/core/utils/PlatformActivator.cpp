/*
 * Settles which objects stay on Android. A PlatformActivator decides about its own object,
 * prompted by its start or by the checker's search, while PlatformEnabler works through two lists
 * at creation.
 */
#include "game/core/utils/PlatformActivator.h"

using namespace engine;

void PlatformActivator::CheckActivation() {
    // The exchange sets the flag and yields its old value, so the second caller, be it OnStart or
    // the checker, changes nothing.
    if (!std::exchange(isChecked, true) && !Android) Destroy(Host());
}

void PlatfromActivatorChecker::OnStart() {
    for (PlatformActivator* activator : FindAll<PlatformActivator>(Inactive::Include)) activator->CheckActivation();
}

void PlatformEnabler::OnCreate() {
    for (SceneObject* object : enableOnAndroid)
        if (object) {
            object->SetActive(false);  // so that its components hear of both
            object->SetActive(true);
        }
    for (SceneObject* object : enableOnIOS) {
        if (!object) continue;
        if (destroyOther)
            Destroy(object);
        else
            object->SetActive(false);
    }
}

DESCRIBE(PlatformActivator, Component) {
    FIELDS(iOS, Android);
}
DESCRIBE(PlatfromActivatorChecker, Component) {}
DESCRIBE(PlatformEnabler, Component) {
    FIELDS(enableOnIOS, enableOnAndroid, destroyOther);
}
