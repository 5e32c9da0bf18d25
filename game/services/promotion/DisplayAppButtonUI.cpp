/*
 * Passes a click on to the controller, which opens the chosen app's page. Without a button it
 * subscribes to nothing, but the operation can still be called.
 */
#include "game/services/promotion/DisplayAppButtonUI.h"

#include "engine/ui/Button.h"
#include "game/services/promotion/DisplayAppController.h"

using namespace engine;

void DisplayAppButtonUI::OnStart() {
    if (auto* button = Get<Button>()) button->clicked.Subscribe(this, &DisplayAppButtonUI::ButtonClicked);
}

void DisplayAppButtonUI::ButtonClicked() {
    DisplayAppController::DisplayAppPage(crossPromoType, "gameplay");
}

DESCRIBE(DisplayAppButtonUI, Component) {
    FIELDS(crossPromoType);
    OPERATIONS(ButtonClicked);
}
