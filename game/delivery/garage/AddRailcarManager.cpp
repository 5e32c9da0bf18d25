/*
 * Runs the board on which the player picks a wagon to add. At the start each child of
 * `buttonsParent` is paired with the catalogue entry of the same index, and this index later
 * travels with the button's click. Opening the board rewrites counts and texts. A press is
 * accepted only while the board is shown and the upgrade can be paid; then the garage gets the
 * wagon, the board and its tutorials close, and the upgrades manager is told last. Parts of an
 * entry are found by child numbers, so the order of children in the scene matters.
 */
#include "game/delivery/garage/AddRailcarManager.h"

#include "engine/render/Sprite.h"
#include "engine/text/Locale.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainManager.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;
using Utils::Localizations::LocalizeString;

/// The child at the end of a path of numbers; null where there is none.
static SceneObject* Part(SceneObject* object, std::initializer_list<int> path) {
    // One missing step makes the rest of the path null, so callers test only the result. The path
    // {1, 0} means the first child of the second child.
    for (const int index : path) object = object ? object->Child(index) : nullptr;
    return object;
}

template <class T>
static T* PartAs(SceneObject* object, std::initializer_list<int> path) {
    const SceneObject* part = Part(object, path);
    return part ? part->Get<T>() : nullptr;
}

void AddRailcarManager::OnStart() {
    // Wiring comes first, because RefreshEntries walks the list that it fills.
    WireEntries();
    RefreshEntries();
    if (addRailcarBoardAnim) addRailcarBoardAnim->HideImmediately();
    ShowHints();
}

void AddRailcarManager::ShowHints() const {
    using Step = TrainGameTutorial::TutorialStep;
    const auto* game = TrainGameManager::Instance();
    // Hints belong to the first loop through the levels only.
    if (!game || game->currentLoopLevelIndex() > 0) return;
    const auto* tutorial = TrainGameTutorial::Instance();
    // Without a tutorial the hints of levels 1 and 3 stay off; that of level 0 doesn't ask for it.
    const auto canShow = [&](Step step) { return tutorial && tutorial->CanShowStep(step); };
    const int level = game->currentLevelIndex();
    if (level == 0) SetActive(objectToEnableAtLevel0, true);
    // The vehicle itself may come later, with the level.
    const auto* garage = TrainManager::Instance();
    // Levels count from 0. This hint also needs a garage without a flatcar, so a player who has
    // one doesn't see it.
    if (level == 1 && canShow(Step::buy_first_wagon_at_level2) && garage &&
        garage->GetRailcarTypeCount(TrainGameManager::RailcarType::flatcar) == 0)
        SetActive(objectToEnableAtLevel1_firstOpen, true);
    if (level == 3 && canShow(Step::buy_a_container_car)) SetActive(objectToEnableAtLevel3_firstOpen, true);
}

// Entries

void AddRailcarManager::WireEntries() {
    const auto* game = TrainGameManager::Instance();
    if (!buttonsParent || !game) return;
    for (SceneObject* object : buttonsParent->Children()) {
        // Taken before the entry is added, so it is the entry's own position in the list.
        const int index = int(entries.size());
        // The first text lies inside the second object and the other inside the third, so they
        // show and hide together with these.
        entries.push_back({object, Part(object, {1, 1}), Part(object, {3}), PartAs<UiText>(object, {1, 1, 1, 0}),
                           PartAs<UiText>(object, {3, 0})});
        if (size_t(index) < game->RAILCARS_USED_IN_THIS_GAME.size()) {
            WireUnit(index, *game);
        } else {
            // There may be more children than railcars in the catalogue. The surplus ones look
            // locked and get no click.
            SetActive(entries.back().lockedOverlay, true);
        }
    }
}

void AddRailcarManager::WireUnit(int index, const TrainGameManager& game) {
    const auto& info = game.RAILCARS_USED_IN_THIS_GAME[size_t(index)];
    const Entry& entry = entries[size_t(index)];
    if (auto* picture = PartAs<UiImage>(entry.object, {1, 0})) picture->sprite = info.GetSprite(false);
    // A hidden unit keeps its entry, otherwise the indexes of those behind it would no longer
    // match the catalogue.
    if (info.hideInButtons) entry.object->SetActive(false);
    const bool isUnlocked = game.IsRailcarUnlocked(index);
    SetActive(entry.lockedOverlay, !isUnlocked);
    // A locked unit is never subscribed. The lock is read here, during wiring, and RefreshEntries
    // doesn't look at it again.
    if (!isUnlocked) return;
    CallWhenPressed(Part(entry.object, {2}), index);
    if (enableRaycastButtonOnImages) CallWhenPressed(Part(entry.object, {1}), index);
}

void AddRailcarManager::CallWhenPressed(SceneObject* button, int index) {
    // The handler holds a reference that it tests, since the button's event may fire after the
    // board is gone. The index is copied into it.
    if (auto* pressed = button ? button->Get<Button>() : nullptr)
        pressed->clicked.Subscribe([board = Ref(this), index] {
            if (board) board->ButtonAddRailcarClicked(index);
        });
}

/// At each opening, in the language of that time.
void AddRailcarManager::ShowTexts(const Entry& entry, const TrainGameManager::RailcarInfo* info) {
    const auto text = [](const char* key) { return LocalizeString::GetLocalizeOrReplaceKey(key); };
    // Surplus entries have no railcar to name, so they get just the general word.
    if (!info) return Write(entry.lockedText, text("locked"));
    Write(PartAs<UiText>(entry.object, {0}), Upper(info->GetName()));
    // Levels are stored from 0 but shown from 1: an `unlockAtLevel` of 4 reads as level 5.
    Write(entry.lockedText, text("reach_level_sentence") + " " + std::to_string(info->unlockAtLevel + 1) + " " +
                                text("to_unlock_sentence"));
}

void AddRailcarManager::RefreshEntries() {
    const auto* game = TrainGameManager::Instance();
    const auto* garage = TrainManager::Instance();
    if (!game || !garage) return;
    const auto& catalogue = game->RAILCARS_USED_IN_THIS_GAME;
    for (size_t i = 0; i < entries.size(); ++i) {
        // Entries past the end of the catalogue count as 0, and a count of 0 hides its group.
        const int owned = i < catalogue.size() ? garage->ownedRailcars.Get(int(catalogue[i].type)) : 0;
        Write(entries[i].ownedCount, std::to_string(owned));
        SetActive(entries[i].ownedGroup, owned > 0);
        ShowTexts(entries[i], i < catalogue.size() ? &catalogue[i] : nullptr);
    }
}

// The board

void AddRailcarManager::ShowBoard() {
    // Refreshed before it opens, so the board never appears with the counts of an earlier
    // purchase.
    RefreshEntries();
    DrivingBoard::Open(addRailcarBoardAnim);
}

void AddRailcarManager::HideBoard() {
    DrivingBoard::Close(addRailcarBoardAnim);
    const auto* game = TrainGameManager::Instance();
    // Without a game the level is -1, which matches no hint.
    const int level = game ? game->currentLevelIndex() : -1;
    if (level == 1) SetActive(objectToEnableAtLevel1_firstOpen, false);
    if (level == 3) SetActive(objectToEnableAtLevel3_firstOpen, false);
}

void AddRailcarManager::ButtonCancel() {
    const auto* tutorial = TrainGameTutorial::Instance();
    // While the tutorial's own board is up, cancelling does nothing, not even a sound, so the
    // player can't leave the step this way.
    if (tutorial && DrivingBoard::IsShown(tutorial->tutorialBoardAnim)) return;
    PlaySfx(SfxClipType::buttonDown);
    HideBoard();
}

void AddRailcarManager::ButtonAddRailcarClicked(int buttonIndex) {
    // One wagon for each price: the buttons can still be pressed while the board slides out.
    if (!DrivingBoard::IsShown(addRailcarBoardAnim)) return;
    auto* upgrades = TrainUpgradesManager::Instance();
    // The check is skipped when there is no upgrades manager, and the wagon is then added without
    // any payment step.
    if (upgrades && !upgrades->CanPay(TrainUpgradesManager::Capacity))  // the coins went elsewhere meanwhile
        return PlaySfx(SfxClipType::buttonInactive);
    const auto* game = TrainGameManager::Instance();
    PlaySfx(SfxClipType::buttonDown);
    if (auto* garage = TrainManager::Instance())
        garage->AddNewRailcar(game->RAILCARS_USED_IN_THIS_GAME.at(size_t(buttonIndex)).type);
    // Also puts out the hints of levels 1 and 3, as cancelling does.
    HideBoard();
    if (auto* tutorial = TrainGameTutorial::Instance()) {
        tutorial->CloseHopperTutorial();
        tutorial->CloseFlatcarTutorial();
        tutorial->CloseContainerCarTutorial();
    }
    // Comes after the garage has been asked for the wagon and the board is closed. An attempt
    // refused above doesn't get here.
    if (upgrades) upgrades->AddRailcarApproved();
}

DESCRIBE(AddRailcarManager, Component) {
    // The entries are not listed, since WireEntries builds them from the children of
    // `buttonsParent`.
    FIELDS(addRailcarBoardAnim, buttonsParent, objectToEnableAtLevel0, objectToEnableAtLevel1_firstOpen,
           objectToEnableAtLevel3_firstOpen, enableRaycastButtonOnImages);
    OPERATIONS(ShowBoard, HideBoard, ButtonCancel, ButtonAddRailcarClicked);
}
