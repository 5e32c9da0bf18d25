/*
 * Passes the changes of one debug switch on to scene objects and to a pair of scene events.
 */
#include "game/services/bridge/DebugValueChecker.h"

using namespace engine;

namespace VavurIvir::Debug {

void DebugValueChecker::OnCreate() {
    // Subscribing at creation lets it catch the values that DebugController::Init announces from
    // DebugEnabler::OnStart.
    DebugController::DebugValueChangedEvent.Subscribe(this, &DebugValueChecker::Apply);
}

void DebugValueChecker::Apply(DebugValueType valueType, bool value) {
    if (valueType != debugValue) return;
    for (SceneObject* object : objects)
        if (object) object->SetActive(value);
    (value ? EnableEvent : DisableEvent).Raise();
}

DESCRIBE(DebugValueChecker, Component) {
    FIELDS(debugValue, objects, EnableEvent, DisableEvent);
}

}  // namespace VavurIvir::Debug
