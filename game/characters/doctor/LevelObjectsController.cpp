/*
 * Applies the object lists of the selected level at the start and again after each level load. The
 * level index picks the entry by its position in levelObjects.
 */
#include "game/characters/doctor/LevelObjectsController.h"

#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"

void LevelObjectsController::OnCreate() {
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &LevelObjectsController::LevelLoaded);
}

void LevelObjectsController::OnStart() {
    LoadElements(LevelSelectController::CurrentLevelIndex());
}

void LevelObjectsController::LoadElements(int index) {
    // A level without an entry changes nothing, so objects stay as an earlier level left them.
    if (index < 0 || index >= int(levelObjects.size())) return;
    SetAllActive(levelObjects[index].enableObjs, true);
    SetAllActive(levelObjects[index].disableObjs, false);
}

DESCRIBE(LevelObjectsController::LevelObjects) {
    FIELDS(levelIndex, enableObjs, disableObjs);
}
DESCRIBE(LevelObjectsController, engine::Component) {
    FIELDS(levelObjects);
    OPERATIONS(LoadElements);
}
