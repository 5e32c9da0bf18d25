/*
 * Links one button to one vehicle type. Init gives it the type and picture but leaves it locked,
 * and EnableButton opens it for the race. A press only asks CarTypeController for a swap; the
 * highlight follows from the event that comes back, so a refused swap leaves it unchanged.
 */
#include "game/racing/match/CarTypeButton.h"

#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"

using namespace engine;

void CarTypeButton::OnCreate() {
    if (!button) button = Get<Button>();
    button->clicked.Subscribe(this, &CarTypeButton::ButtonClick);
    CarTypeController::CarTypeChangedEvent.Subscribe(this, &CarTypeButton::CarTypeChangedEvent);
}

void CarTypeButton::Init(const CarType* carType) {
    Host()->SetActive(true);
    button->interactable = false;
    SelectButton(false);
    carTypeEnum = carType->MyCarType();
    SetButtonSprite(CarTypeController::Instance()->GetSprite(carTypeEnum));
    // Without a tall image the normal one serves for tall types too.
    if (!imageTall) return;
    const bool isTall = std::ranges::count(carTypeEnumTall, carTypeEnum) > 0;
    image->SetEnabled(!isTall);
    imageTall->SetEnabled(isTall);
}

void CarTypeButton::EnableButton(bool isSelected) {
    button->interactable = true;
    SelectButton(isSelected);
}

void CarTypeButton::SelectButton(bool state) {
    if (selectedObject) selectedObject->SetActive(state);
}

Sprite* CarTypeButton::ButtonSprite() const {
    return image->sprite;
}

void CarTypeButton::SetButtonSprite(Sprite* sprite) {
    image->sprite = sprite;
    if (imageTall) imageTall->sprite = sprite;
}

void CarTypeButton::ButtonClick() {
    CarTypeController::Instance()->ChangeCar(carTypeEnum, false);
}

void CarTypeButton::CarTypeChangedEvent(CarType* carType, bool, int) {
    // Buttons compare the new type with their own, so the same event lights one and clears the one
    // left.
    SelectButton(carType->MyCarType() == carTypeEnum);
}

DESCRIBE(CarTypeButton, Component) {
    FIELDS(button, selectedObject, image, imageTall, carTypeEnumTall);
}
