/*
 * Draws a speed and a starting turn once on creation, where asked to, then turns the object by a
 * fixed step in each update.
 */
#include "game/level/motion/RotateConstant.h"

#include "engine/math/Random.h"

using namespace engine;

void RotateConstant::OnCreate() {
    Random& random = Random::Shared();
    if (randSpeed) {
        angleSpeed = random.Range(minSpeed, maxSpeed);
        // Without randSpeed this is not reached, so a set angleSpeed keeps its own sign.
        if (randSign) angleSpeed *= Sign(random.Range(-1.0f, 1.0f));
    }
    if (randStartPos) Host()->Turn(axis1 * random.Range(minMaxStartPos.x, minMaxStartPos.y));
}

void RotateConstant::OnUpdate() {
    Host()->Turn(axis1 * angleSpeed);
}

DESCRIBE(RotateConstant, Component) {
    FIELDS(angleSpeed, axis1, randSpeed, randSign, minSpeed, maxSpeed, randStartPos, minMaxStartPos);
}
