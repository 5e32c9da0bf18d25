/*
 * Switches off what enters or, with selfDisabe, the volume itself. Any 3D collider will do, but in
 * 2D only a SceneCar2D or a CarSlingshotController makes the volume hide itself.
 */
#include "game/level/volumes/TriggerDisableObject.h"

#include "engine/physics/Collider.h"
#include "engine/physics2d/Collider2D.h"
#include "game/vehicles/slingshot/CarSlingshotController.h"
#include "game/vehicles/slingshot/SceneCar2D.h"

using namespace engine;

void TriggerDisableObject::OnTriggerEnter(Collider& other) {
    (selfDisabe ? Host() : other.Host())->SetActive(false);
}

void TriggerDisableObject::OnTriggerEnter2D(Collider2D& other) {
    sc = other.Get<SceneCar2D>();
    csc = other.Above<CarSlingshotController>();
    if (selfDisabe) {
        if (sc || csc) Host()->SetActive(false);
        return;
    }
    if (sc) sc->DestroyCar();
    if (csc) {
        // The controller's object is hidden in place of the collider's own, which the return below
        // skips.
        csc->Host()->SetActive(false);
        return csc->TryGameOver();
    }
    other.Host()->SetActive(false);
}

DESCRIBE(TriggerDisableObject, Component) {
    FIELDS(selfDisabe);
}
