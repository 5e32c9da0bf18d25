/*
 * Cuts excess speed every frame but keeps the direction: at a limit of 5, (6, 0, 8) becomes (3, 0,
 * 4).
 */
#include "game/vehicles/props/ClampVelocity.h"

using namespace engine;

void ClampVelocity::OnUpdate() {
    if (rigid && rigid->Velocity().Length() > maxMagnitude)
        rigid->SetVelocity(Normalized(rigid->Velocity()) * maxMagnitude);
}

DESCRIBE(ClampVelocity, Component) {
    FIELDS(maxMagnitude);
}
