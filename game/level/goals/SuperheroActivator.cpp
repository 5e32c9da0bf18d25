/*
 * Matches the figures in childs against the name of the selected character each time the component
 * is enabled. Empty entries are skipped in both passes.
 */
#include "game/level/goals/SuperheroActivator.h"

#include "game/economy/roster/NewCarCounterManager.h"

using namespace engine;

void SuperheroActivator::OnEnable() {
    auto* roster = NewCarCounterManager::Instance();
    const std::string selected = roster ? roster->SelectedCarSettings().name : "";
    bool isShown = false;
    for (SceneObject* figure : childs) {
        if (!figure) continue;
        const bool isSelected = figure->name == selected;
        figure->SetActive(isSelected);
        isShown |= isSelected;
    }
    // The fallback comes after the whole list, because the loop above also switches off figures
    // named "Other" that do not match.
    if (isShown) return;
    for (SceneObject* figure : childs)
        if (figure && figure->name == "Other") figure->SetActive(true);
}

DESCRIBE(SuperheroActivator, Component) {
    FIELDS(childs);
}
