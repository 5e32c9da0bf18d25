/*
 * Sets the active state of its object from a table of flags, at the start and again whenever a
 * level load is reported.
 */
#include "game/core/levels/LevelDependentObject.h"

#include "game/core/levels/LevelSelectController.h"

using namespace engine;

void LevelDependentObject::OnStart() {
    ShowOnItsLevels();
    // Another level may be picked without a new main scene.
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &LevelDependentObject::LevelLoaded);
}

// The arguments are ignored, so a failed load refreshes the state as well.
void LevelDependentObject::LevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    ShowOnItsLevels();
}

void LevelDependentObject::ShowOnItsLevels() {
    // With two flags, level 2 lies past the end and hides the object.
    const size_t level = LevelSelectController::CurrentLevelIndex();
    Host()->SetActive(level < objectActivePerLevelIndex.size() && objectActivePerLevelIndex[level]);
}

DESCRIBE(LevelDependentObject, Component) {
    FIELDS(objectActivePerLevelIndex);
}
