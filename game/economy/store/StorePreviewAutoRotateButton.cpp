/*
 * Switches the turning of the store previews on or off with a click and shows the set of objects
 * that belongs to the new state.
 */
#include "game/economy/store/StorePreviewAutoRotateButton.h"

#include "engine/ui/Button.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/store/StorePreviewCameraRotate.h"

using namespace engine;

void StorePreviewAutoRotateButton::OnCreate() {
    if (auto* button = Get<Button>()) button->clicked.Subscribe(this, &StorePreviewAutoRotateButton::Clicked);
}

void StorePreviewAutoRotateButton::Clicked() {
    // A reference to the shared flag, so the next line changes it for the camera code too.
    bool& isOn = StorePreviewCameraRotate::AllowRotateInput;
    isOn = !isOn;
    RefreshButtonState();
}

void StorePreviewAutoRotateButton::RefreshButtonState() const {
    // Read anew each time, because OnStart also calls this and the camera code may have switched
    // the flag off.
    const bool isOn = StorePreviewCameraRotate::AllowRotateInput;
    SetAllActive(objectsWhenEnabled, isOn);
    SetAllActive(objectsWhenDisabled, !isOn);
}

DESCRIBE(StorePreviewAutoRotateButton, Component) {
    FIELDS(objectsWhenEnabled, objectsWhenDisabled);
    OPERATIONS(Clicked);
}
