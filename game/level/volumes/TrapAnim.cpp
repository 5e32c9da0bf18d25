/*
 * Plays the object's animation when a vehicle collider enters, if it has one.
 */
#include "game/level/volumes/TrapAnim.h"

#include "game/level/PlayerTests.h"

using namespace engine;

void TrapAnim::OnTriggerEnter(Collider& other) {
    if (anim && VehicleOf(other)) anim->Play();
}

DESCRIBE(TrapAnim, Component) {}
