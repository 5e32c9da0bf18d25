/*
 * Draws a separate angle for each chosen axis and keeps the others as the scene has them.
 */
#include "game/characters/fight/SetRandomRotation.h"

#include "engine/math/Random.h"

using namespace engine;

void SetRandomRotation::OnStart() {
    Vector3 angles = Host()->Angles();
    // Both limits are whole numbers, so 0 and 360 give 0 to 359.
    const auto draw = [&] { return float(Random::Shared().Range(rangeMin, rangeMax)); };
    if (randomX) angles.x = draw();
    if (randomY) angles.y = draw();
    if (randomZ) angles.z = draw();
    Host()->SetAngles(angles);
}

DESCRIBE(SetRandomRotation, Component) {
    FIELDS(randomX, randomY, randomZ, rangeMin, rangeMax);
}
