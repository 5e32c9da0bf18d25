/*
 * Shows how much of a stop's capacity was delivered, on a scaled sign at the stop and on a panel
 * of the screen. Both turn the two counts into a fraction through Share. A new count on the sign
 * also makes the level manager refresh its panels, and that may find the level complete. The
 * panel's popups share one named timer.
 */
#include "game/delivery/stops/StopDisplays.h"

#include "engine/render/Text3D.h"
#include "engine/ui/UiImage.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

// The sign at the stop

void CompletedIndicator::SetFactor(float f) {
    if (transToScale) transToScale->SetLocalScale(Lerp(v0, v1, f));
}

void CompletedIndicator::SetValues(int delivered, int capacity) {
    if (label) label->text = std::to_string(delivered) + " / " + std::to_string(capacity);
    // With 3 of 12 delivered the share is 0.25, so the object stands a quarter of the way from v0
    // to v1.
    SetFactor(Share(delivered, capacity));
    // The panels read the count from the stop itself, not from these arguments, so the stop must
    // hold its new count before this call.
    if (auto* level = TrainLevelManager::Instance()) level->UpdateCargoPreview();
}

// The panel on the screen

void CargoInfoPanel::Init() {
    if (initialized) return;
    initialized = true;
    SetActive(isCompletedObject, false);
    SetActive(missingWagonObject, false);
}

void CargoInfoPanel::SetValues(TrainStopTrigger* stopTrigger) {
    const auto* game = TrainGameManager::Instance();
    // A completed panel ignores later calls and keeps its last numbers.
    if (isCompleted || !stopTrigger || !game) return;
    Init();
    cargoType = stopTrigger->cargoTypeToInteraction;
    railcarType = game->GetRailcarType(cargoType);
    if (cargoIcon) cargoIcon->sprite = game->GetCargoSprite(cargoType);
    if (const auto* unit = game->GetRailcarInfo(railcarType))
        for (UiImage* icon : railcarIcons)
            if (icon) icon->sprite = unit->GetSprite(true);

    const int delivered = stopTrigger->railcarsDelivered(), capacity = stopTrigger->railcarsCapacity;
    const char* slash = dontUseSpacesInProgressTxt ? "/" : " / ";
    if (progressTxt) progressTxt->SetText(std::to_string(delivered) + slash + std::to_string(capacity));
    if (progressFill) progressFill->fill = CompletedIndicator::Share(delivered, capacity);

    // Set after the text and the fill, so that the return above freezes the panel on its final
    // numbers. A capacity of 0 counts as complete, in line with Share.
    isCompleted = delivered >= capacity;
    // From here one of three objects is on: the completed one, the missing unit, or the info when
    // the train has a unit for this cargo.
    const bool hasUnit = game->mainTrain && game->mainTrain->GetRailcarWithCargoCount(cargoType) > 0;
    if (isCompleted) SetActive(isCompletedObject, true);
    SetActive(missingWagonObject, !isCompleted && !hasUnit);
    SetActive(infoObject, !isCompleted && hasUnit);
    HidePopups();
}

void CargoInfoPanel::HidePopups() {
    for (GuiRectAnim* popup : {missingPopup.Get(), completedPopup.Get(), infoPopup.Get()})
        if (popup) popup->Hide();
}

void CargoInfoPanel::SwitchPopup(GuiRectAnim* popup) {
    if (auto* sounds = SfxManager::Instance()) sounds->PlayButtonDownSound();
    // The countdown of an earlier popup would otherwise close the new one too soon.
    StopRoutine("ShowPopupCor");
    if (!popup) return;
    if (popup->show) return popup->Hide();
    popup->Show();
    StartRoutine(ShowPopupCor(), "ShowPopupCor");
}

void CargoInfoPanel::MissingButtonDown() {
    SwitchPopup(missingPopup);
}
void CargoInfoPanel::CompletedButtonDown() {
    SwitchPopup(completedPopup);
}
void CargoInfoPanel::InfoButtonDown() {
    SwitchPopup(infoPopup);
}

Routine CargoInfoPanel::ShowPopupCor() {
    co_await RealSeconds(3);
    HidePopups();
}

DESCRIBE(CompletedIndicator, Component) {
    FIELDS(transToScale, v0, v1, label);
}
DESCRIBE(CargoInfoPanel, Component) {
    FIELDS(cargoIcon, progressFill, progressTxt, dontUseSpacesInProgressTxt, progressInfo, isCompletedObject,
           missingWagonObject, infoObject, railcarIcons, missingPopup, completedPopup, infoPopup, missingPopupTxt,
           completedPopupTxt);
    OPERATIONS(MissingButtonDown, CompletedButtonDown, InfoButtonDown);
}
