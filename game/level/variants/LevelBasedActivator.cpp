/*
 * Turns its children and a list of targets on or off, depending on whether the loaded level's name
 * is in its list. The name comes in two ways: from the level loaded event while the component is
 * enabled, and from a routine at start, which covers a level that was loaded earlier. Both end in
 * UpdateState, which picks the state by mode and hands it to ApplyState.
 */
#include "game/level/variants/LevelBasedActivator.h"

#include "engine/storage/SmallLetters.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

static bool IsBlank(const std::string& text) {
    return text.find_first_not_of(" \t\r\n") == std::string::npos;
}

void LevelBasedActivator::OnEnable() {
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &LevelBasedActivator::LevelLoaded);
}

void LevelBasedActivator::OnDisable() {
    LevelSelectController::LevelLoadedEvent.Unsubscribe(this, &LevelBasedActivator::LevelLoaded);
}

Routine LevelBasedActivator::WaitForLevel() {
    // Looks the controller up anew each frame, since it may not exist yet when the routine starts.
    const auto isLoaded = [] {
        const auto* levels = LevelSelectController::Instance();
        return levels && levels->IsLevelLoaded;
    };
    while (!isLoaded()) co_await NextFrame();
    UpdateState(LevelSelectController::Instance()->CurrentLevelSettings().sceneName);
}

void LevelBasedActivator::LevelLoaded(const std::string& name, bool success, const std::vector<SceneObject*>&) {
    if (success) UpdateState(name);
}

// Both sides are compared in small letters, so "Desert" matches "desert". A blank name is never
// listed, even if the list has a blank entry: it means off in the first mode and on in the second.
bool LevelBasedActivator::IsLevelListed(const std::string& name) const {
    const std::string wanted = SmallLetters(name);
    return !IsBlank(name) &&
           std::ranges::any_of(levelNames, [&](const std::string& listed) { return SmallLetters(listed) == wanted; });
}

void LevelBasedActivator::UpdateState(const std::string& currentLevelName) {
    switch (mode) {
        case Mode::ActivateOnListedLevels:
            return ApplyState(IsLevelListed(currentLevelName));
        case Mode::DeactivateOnListedLevels:
            return ApplyState(!IsLevelListed(currentLevelName));
    }
    ApplyState(true);
}

void LevelBasedActivator::ApplyState(bool active) {
    if (affectChildren)
        for (SceneObject* child : Host()->Children()) child->SetActive(active);
    SetAllActive(targets, active);
}

ENUM(LevelBasedActivator::Mode, ActivateOnListedLevels, DeactivateOnListedLevels);
DESCRIBE(LevelBasedActivator, Component) {
    FIELDS(levelNames, mode, affectChildren, targets);
}
