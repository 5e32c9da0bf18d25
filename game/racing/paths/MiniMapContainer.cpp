/*
 * Publishes the parent for minimaps on creation and, between the start and stop events of the race
 * animation, writes the distance into its texts.
 */
#include "game/racing/paths/MiniMapContainer.h"

#include "game/racing/track_race/GameplayAnimController.h"
#include "game/services/bridge/SetTextParameter.h"

using namespace engine;

void MiniMapContainer::OnCreate() {
    SceneSingleton::OnCreate();
    MiniMapParents = miniMapParent ? miniMapParent.Get() : Host();
    SetEnabled(false);
    BaseAnimController::OnAnimStartStaticEvent.Subscribe(this, &MiniMapContainer::AnimStarted);
    BaseAnimController::OnAnimStopStaticEvent.Subscribe(this, &MiniMapContainer::AnimStoped);
}

void MiniMapContainer::OnPhysicsStep() {
    const auto* race = GameplayAnimController::Instance();
    const int distance = race ? RoundToInt(race->CurrentDistance()) : currentDistance;
    // Texts change only with the rounded metre, as from 12.4 to 12.6. Without a race the old value
    // comes back and ends the step here.
    if (distance == currentDistance) return;
    currentDistance = distance;
    for (const auto& text : counterTxt) Utils::Localizations::SetTextParameter::SetValueTxt(text, distance, "", "");
}

DESCRIBE(MiniMapContainer, Component) {
    FIELDS(miniMapParent, counterTxt);
}
