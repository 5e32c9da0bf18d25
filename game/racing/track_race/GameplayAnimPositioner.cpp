/*
 * Hands a stored share of the road and the local offsets to the race, which puts this object
 * there. Without a race the object stays where it is.
 */
#include "game/racing/track_race/GameplayAnimPositioner.h"

#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

// The values are stored, so a later call without arguments uses them again. The other axes of both
// offsets keep what was set on them.
void GameplayAnimPositioner::UpdateTransform(float position_0_100, float posX, float rotY) {
    position = position_0_100;
    addLocalPos.x = posX;
    addLocalRot.y = rotY;
    UpdateTransform();
}

void GameplayAnimPositioner::UpdateTransform() {
    const auto* race = GameplayAnimController::Instance();
    if (!race) return;
    const float start = useGameplayStartTime ? race->startTime : 0;
    const float place = start + (100 - start) * position * 0.01f;
    race->SetAnimationPositionAndRotation(Host(), place * 0.01f, addLocalPos, addLocalRot);
}

DESCRIBE(GameplayAnimPositioner, Component) {
    FIELDS(useGameplayStartTime, position, addLocalPos, addLocalRot);
    OPERATION_AS(UpdateTransform,
                 static_cast<void (GameplayAnimPositioner::*)()>(&GameplayAnimPositioner::UpdateTransform));
}
