/*
 * Fills and handles the board for adding and taking off units. The row number of an entry is also
 * its place in the catalogue, while owned and used counts go by type, so a click turns row into
 * type before the composition changes. Opening the board notes the cargo; the edits alter the
 * composition and the board, and ApplyButton then rebuilds the vehicle and loads the noted cargo
 * back.
 */
#include "game/delivery/garage/TrainManager.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListLayout.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainManagerButton.h"

// The board on which the player puts the vehicle together.

using namespace engine;

static void SetActive(const Component* part, bool on) {
    if (part) part->Host()->SetActive(on);
}

void TrainManager::InitButtons() {
    if (!buttonsParent) return;
    for (SceneObject* child : buttonsParent->Children()) {
        auto* entry = child->Get<TrainManagerButton>();
        const int index = int(buttons.size());
        // Stored even when null: the place in this list must go on matching the catalogue row.
        buttons.push_back(entry);
        if (!entry) continue;
        const auto bind = [&](Button* button, void (TrainManager::*operation)(int)) {
            if (!button) return;
            // Index and operation are copied, as the click comes long after this loop has ended;
            // the Ref is tested in case the manager is gone by then.
            button->clicked.Subscribe([manager = Ref(this), operation, index] {
                if (manager) (manager.Get()->*operation)(index);
            });
        };
        bind(entry->buttonAdd, &TrainManager::ButtonAddOwnedRailcarToTrainClicked);
        bind(entry->buttonDec, &TrainManager::ButtonDecOwnedRailcarToTrainClicked);
    }
    UpdatePanelButtons();
}

static const TrainGameManager::RailcarInfo* CatalogueEntry(size_t index) {
    const auto* game = TrainGameManager::Instance();
    // A negative index arrives here as a huge size_t, so one comparison covers both ends.
    return game && index < game->RAILCARS_USED_IN_THIS_GAME.size() ? &game->RAILCARS_USED_IN_THIS_GAME[index] : nullptr;
}

void TrainManager::ButtonAddOwnedRailcarToTrainClicked(int i) {
    PlaySfx(SfxClipType::gear1);
    if (const auto* info = CatalogueEntry(size_t(i))) AddRailcarToTrain(info->type);
}

void TrainManager::ButtonDecOwnedRailcarToTrainClicked(int i) {
    PlaySfx(SfxClipType::gear2);
    if (const auto* info = CatalogueEntry(size_t(i))) DecRailcarToTrain(info->type);
}

void TrainManager::ShowBoard() {
    const auto* game = TrainGameManager::Instance();
    if (game && game->loadingUnloadingMode) return;
    PlaySfx(SfxClipType::buttonDown);
    DrivingBoard::Open(addRailcarBoardAnim);
    UpdatePanelButtons();
    CollectCargoInfo();
}

void TrainManager::ApplyButton() {
    if (trainConfig.empty()) return;
    PlaySfx(SfxClipType::buttonDown);
    // The rebuild takes the loaded units away, so the cargo noted by ShowBoard goes back on only
    // after it.
    RebuildTrain();
    RestoreCargo();
    HideBoard();
}

void TrainManager::CancelButton() {
    PlaySfx(SfxClipType::buttonDown);
    // ShowBoard has already had the garbage taken off the truck, so closing without a rebuild must
    // put it back too.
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
    SetActive(applyButton, !trainConfig.empty());  // a vehicle of nothing can't drive
    UpdatePreview();
}

void TrainManager::UpdateButton(TrainManagerButton& button, const TrainGameManager::RailcarInfo& info) {
    const int owned = ownedRailcars.Get(int(info.type)), used = usedRailcars[size_t(info.type)];
    if (!info.isPremiumRailcar) button.SetOwnedState(owned > 0);
    // With 3 owned and 2 used both buttons show; one more click makes 3 used and the add button
    // goes, which keeps clicks from using more than is owned.
    SetActive(button.buttonAdd, used < owned);
    SetActive(button.buttonDec, used > 0);
    Write(button.railcarName, info.GetName());
    if (button.railcarIcon) button.railcarIcon->sprite = info.GetSprite(false);
    Write(button.railcarOwnedCounter, std::to_string(owned));
    Write(button.railcarUsedCounter, std::to_string(used));
    if (info.hideInButtons) button.Host()->SetActive(false);
}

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
    ShrinkPreview(*strip);
}

/// A long train stays on the board.
void TrainManager::ShrinkPreview(SceneObject& strip) const {
    const UiRect *room = strip.Get<UiRect>(), *icon = firstPreviewRailcarIcon->Get<UiRect>();
    if (!room || !icon || trainConfig.empty()) return;
    const auto* layout = strip.Get<ListLayout>();
    const float spacing = layout ? layout->spacing : 0;
    // One gap fewer than units: 10 icons of 100 with a spacing of 10 need 10 * 110 - 10 = 1090. In
    // a room of 545 the strip is scaled to 0.5; 5 icons need 540 and keep scale 1.
    const float needed = float(trainConfig.size()) * (icon->Width() + spacing) - spacing;
    strip.SetLocalScale(Vector3::One * std::min(room->Width() / std::max(needed, 1.0f), 1.0f));
}
