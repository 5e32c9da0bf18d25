/*
 * Switches an image's sprite and a text's colour between two looks as extreme mode goes on and
 * off. The component subscribes to the controller's change event while it is enabled. The handler
 * gets no value with the event but asks the controller for the mode, so it can also be called
 * directly.
 */
#include "game/core/ui/ExtremeModeObject.h"

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/ExtremeModeController.h"

using namespace engine;

void ExtremeModeObject::OnEnable() {
    LogStep("OnEnable");
    if (!myImage) myImage = Get<UiImage>();
    if (!myText) myText = Get<UiText>();
    if (auto* controller = ExtremeModeController::Instance())
        controller->OnModeChange.Subscribe(this, &ExtremeModeObject::HandleExtrmeModeChange);
    // Changes made while the object was disabled were not heard, so the look is brought up to date
    // here.
    HandleExtrmeModeChange();
}

void ExtremeModeObject::OnDisable() {
    LogStep("OnDisable");
    if (auto* controller = ExtremeModeController::Instance())
        controller->OnModeChange.Unsubscribe(this, &ExtremeModeObject::HandleExtrmeModeChange);
}

void ExtremeModeObject::HandleExtrmeModeChange() {
    const bool isExtreme = ExtremeModeController::IsExtreme();
    LogStep(isExtreme ? "HandleExtrmeModeChange TRUE" : "HandleExtrmeModeChange FALSE");
    // Each half needs both its switch and its target; otherwise that look stays as it was.
    if (swapSprite && myImage) myImage->sprite = isExtreme ? extremeOnSprite : extremeOffSprite;
    if (swapTextColor && myText) myText->color = isExtreme ? extremeOnColor : extremeOffColor;
}

void ExtremeModeObject::LogStep(const char* step) const {
    if (DEBUG) Log::Error(step);
}

DESCRIBE(ExtremeModeObject, Component) {
    FIELDS(swapSprite, extremeOnSprite, extremeOffSprite, myImage, swapTextColor, extremeOnColor, extremeOffColor,
           myText, DEBUG);
}
