/*
 * Keeps a prop frozen and passable until the first runner enters it, then makes its collider solid
 * at once and frees its body after a delay drawn from activateDelay, so that it falls.
 */
#include "game/characters/runner_race/SceneRigidbody.h"

#include "engine/physics/Collider.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/characters/sound/Add3DAudioSource.h"
#include "game/core/utils/Extensions.h"

using namespace engine;

void SceneRigidbody::OnCreate() {
    HoldStill();
    auto* sound = playSoundFromAdd3DAudioSource ? Get<Add3DAudioSource>() : nullptr;
    if (sound) onTriggerEnterEvent.Subscribe(sound, &Add3DAudioSource::PlaySound);
}

void SceneRigidbody::HoldStill() {
    rigid = Get<Body>();
    if (rigid) rigid->kinematic = true;
    coll = Get<Collider>();
    if (coll) coll->isTrigger = true;
}

void SceneRigidbody::OnTriggerEnter(Collider& other) {
    if (triggerEnterActivated || !other.Get<ThirdPersonController>()) return;
    triggerEnterActivated = true;
    // Has to come before the collider turns solid below, since HoldStill makes it a trigger again.
    if (!rigid) HoldStill();
    Host()->layer = Layers::Number("Ground");
    if (coll) coll->isTrigger = false;
    onTriggerEnterEvent.Raise();
    if (Extensions::IsVectorZero(activateDelay))
        ActivateRigid();
    else
        CallAfter(Extensions::Random(activateDelay), &SceneRigidbody::ActivateRigid);
    // Counted from the entry, not from the fall: with 2 seconds here and a drawn delay of 0.4, the
    // event comes 1.6 seconds after the prop is let go.
    if (delayedEventTime > 0) CallAfter(delayedEventTime, &SceneRigidbody::RaiseDelayedEvent);
}

void SceneRigidbody::ActivateRigid() {
    if (rigid) rigid->kinematic = false;
}

DESCRIBE(SceneRigidbody, Component) {
    FIELDS(activateDelay, onTriggerEnterEvent, delayedEventTime, onTriggerEnterDelayedEvent,
           playSoundFromAdd3DAudioSource);
    OPERATIONS(ActivateRigid);
}
