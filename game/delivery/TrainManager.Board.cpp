/*
 * Draws the board for building a train and turns clicks on it into wagons added or taken off. A
 * button's place under buttonsParent is its index into RAILCARS_USED_IN_THIS_GAME, so both must
 * stand in the same order. InitButtons has to run first, since it fills the list that
 * UpdatePanelButtons walks. That method redraws the buttons, the apply button and the preview from
 * ownedRailcars, usedRailcars and trainConfig. The player leaves through ApplyButton, which
 * rebuilds the train, or through CancelButton, which calls RestoreTrash instead.
 */
#include "game/delivery/TrainManager.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/DrivingBoard.h"
#include "game/delivery/TrainManagerButton.h"

// The board on which the player puts the vehicle together.

using namespace engine;

static constexpr EditionSet Train{Edition34};

static void SetActive(const Component* part, bool on) {
    if (part) part->Host()->SetActive(on);
}

// A child without a TrainManagerButton still takes a slot, as null, so that later indices match
// the catalogue: if the second child has none, the third is still bound to 2. Numbering goes on
// from buttons.size(), so the list must be empty at the start.
void TrainManager::InitButtons() {
    if (!buttonsParent) return;
    for (SceneObject* child : buttonsParent->Children()) {
        auto* entry = child->Get<TrainManagerButton>();
        const int index = int(buttons.size());
        buttons.push_back(entry);
        if (!entry) continue;
        const auto bind = [&](Button* button, void (TrainManager::*operation)(int)) {
            if (!button) return;
            button->clicked.Subscribe([manager = Ref(this), operation, index] {
                if (manager) (manager.Get()->*operation)(index);
            });
        };
        bind(entry->buttonAdd, &TrainManager::ButtonAddOwnedRailcarToTrainClicked);
        bind(entry->buttonDec, &TrainManager::ButtonDecOwnedRailcarToTrainClicked);
    }
    UpdatePanelButtons();
}

// Null without a running game or for an index past the end. A negative index is refused too, since
// the callers' cast to size_t makes it huge.
static const TrainGameManager::RailcarInfo* CatalogueEntry(size_t index) {
    const auto* game = TrainGameManager::Instance();
    return game && index < game->RAILCARS_USED_IN_THIS_GAME.size() ? &game->RAILCARS_USED_IN_THIS_GAME[index] : nullptr;
}

void TrainManager::ButtonAddOwnedRailcarToTrainClicked(int i) {
    DrivingBoard::PlaySound(SfxClipType::gear1);
    if (const auto* info = CatalogueEntry(size_t(i))) AddRailcarToTrain(info->type);
}

void TrainManager::ButtonDecOwnedRailcarToTrainClicked(int i) {
    DrivingBoard::PlaySound(SfxClipType::gear2);
    if (const auto* info = CatalogueEntry(size_t(i))) DecRailcarToTrain(info->type);
}

void TrainManager::ShowBoard() {
    const auto* game = TrainGameManager::Instance();
    if (game && game->loadingUnloadingMode) return;
    DrivingBoard::PlaySound();
    DrivingBoard::Open(addRailcarBoardAnim);
    UpdatePanelButtons();
    CollectCargoInfo();
}

// RestoreCargo has to follow RebuildTrain, so that it works on the new wagons.
void TrainManager::ApplyButton() {
    DrivingBoard::PlaySound();
    RebuildTrain();
    RestoreCargo();
    HideBoard();
}

void TrainManager::CancelButton() {
    DrivingBoard::PlaySound();
    RestoreTrash();
    HideBoard();
}

void TrainManager::HideBoard() {
    DrivingBoard::Close(addRailcarBoardAnim);
}

void TrainManager::UpdatePanelButtons() {
    for (size_t i = 0; i < buttons.size(); ++i) {
        if (!buttons[i]) continue;
        if (const auto* info = CatalogueEntry(i)) {
            UpdateButton(*buttons[i], *info);
        } else {
            SetActive(buttons[i]->buttonAdd, false);
            SetActive(buttons[i]->buttonDec, false);
        }
    }
    // A train of nothing can't be put on the rails.
    SetActive(applyButton, !ProjectTypeHelper::Is(Train) || !trainConfig.empty());
    UpdatePreview();
}

// With 3 owned and 2 used both buttons show; with 3 used only buttonDec is left, with none used
// only buttonAdd.
void TrainManager::UpdateButton(TrainManagerButton& button, const TrainGameManager::RailcarInfo& info) {
    const int owned = ownedRailcars.Get(int(info.type)), used = usedRailcars[size_t(info.type)];
    if (!info.isPremiumRailcar) button.SetOwnedState(owned > 0);
    SetActive(button.buttonAdd, used < owned);
    SetActive(button.buttonDec, used > 0);
    Write(button.railcarName, info.GetName());
    if (button.railcarIcon) button.railcarIcon->sprite = info.GetSprite(false);
    Write(button.railcarOwnedCounter, std::to_string(owned));
    Write(button.railcarUsedCounter, std::to_string(used));
    if (info.hideInButtons) button.Host()->SetActive(false);
}

// The first icon is the pattern for the others and outlives each redraw: a train of three wagons
// uses it and two copies. It is switched on before the copying, so that the copies are visible as
// well.
void TrainManager::UpdatePreview() {
    SceneObject* first = firstPreviewRailcarIcon;
    if (!first) return;
    SceneObject* strip = previewParent ? previewParent.Get() : first->Parent();
    for (SceneObject* icon : strip->Children()) {
        if (icon == first) continue;
        icon->SetActive(false);  // it stands there until the end of the frame
        Destroy(icon);
    }
    first->SetActive(!trainConfig.empty());
    const auto* game = TrainGameManager::Instance();
    for (size_t i = 0; i < trainConfig.size(); ++i) {
        auto* image = (i == 0 ? first : Copy(first, strip))->Get<UiImage>();
        const auto* info = game ? game->GetRailcarInfo(trainConfig[i]) : nullptr;
        if (image && info) image->sprite = info->GetSprite(true);
    }
}

// One entry

void TrainManagerButton::SetOwnedState(bool isOwned) {
    // Parts that are not set yet are looked up by position, so the third and fourth children of
    // the name's object must keep their places.
    if (buttonName && !ownedObject) ownedObject = buttonName->Host()->Child(2);
    if (buttonName && !usedOwned) usedOwned = buttonName->Host()->Child(3);
    if (auto* icon = railcarIcon ? railcarIcon->Area() : nullptr)
        icon->SetAnchorOffset(isOwned ? Vector2(-100, 10) : Vector2(160, 10));
    SetActive(ownedObject, isOwned);
    SetActive(usedOwned, isOwned);
    SetActive(notOwnedObject, !isOwned);
}

DESCRIBE(TrainManagerButton, Component) {
    FIELDS(buttonName, buttonAdd, buttonDec, railcarIcon, railcarName, railcarOwnedCounter, railcarUsedCounter,
           ownedObject, usedOwned, notOwnedObject);
}
