/*
 * Detaches the object before hiding the rocket, as a child would be hidden along with it.
 */
#include "game/level/set_pieces/Rocket.h"

using namespace engine;

void Rocket::OnContactEnter(const Contact&) {
    objectToShow->SetParent(nullptr);
    objectToShow->SetActive(true);
    Host()->SetActive(false);
}

DESCRIBE(Rocket, Component) {
    FIELDS(objectToShow);
}
