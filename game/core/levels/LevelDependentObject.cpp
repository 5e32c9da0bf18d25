#include "game/core/levels/LevelDependentObject.h"

#include "game/core/levels/LevelSelectController.h"

void LevelDependentObject::OnStart() {
    const size_t level = LevelSelectController::CurrentLevelIndex();
    Host()->SetActive(level < objectActivePerLevelIndex.size() && objectActivePerLevelIndex[level]);
}

DESCRIBE(LevelDependentObject, engine::Component) {
    FIELDS(objectActivePerLevelIndex);
}
