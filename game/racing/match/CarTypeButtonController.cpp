/*
 * Fills the bar from the level events: at creation there is a button for each offered vehicle, and
 * at the start they become pressable. Both handlers match button and vehicle by index, so they
 * count on the list keeping its order in between.
 */
#include "game/racing/match/CarTypeButtonController.h"

#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeButton.h"
#include "game/racing/match/CarTypeController.h"

using namespace engine;

void CarTypeButtonController::OnCreate() {
    originalButton->Host()->SetActive(false);
    CarTypeController::LevelCreatedEvent.Subscribe(this, &CarTypeButtonController::LevelCreatedEvent);
    CarTypeController::LevelStartedEvent.Subscribe(this, &CarTypeButtonController::LevelStartedEvent);
}

void CarTypeButtonController::LevelCreatedEvent(CarType*, CarType*, const Refs<CarType>& availableCars) {
    // Only the shortfall is copied: with 2 buttons and 3 vehicles, one is added.
    while (buttons.size() < availableCars.size())
        buttons.push_back(Copy(originalButton, originalButton->Host()->Parent()));
    for (size_t i = 0; i < availableCars.size(); ++i) buttons[i]->Init(availableCars[i]);
}

void CarTypeButtonController::LevelStartedEvent(CarType* player, CarType*, const Refs<CarType>& availableCars) {
    for (size_t i = 0; i < availableCars.size(); ++i) buttons[i]->EnableButton(availableCars[i] == player);
}

DESCRIBE(CarTypeButtonController, Component) {
    FIELDS(originalButton);
    OPERATIONS(SetZeroPos);
}
