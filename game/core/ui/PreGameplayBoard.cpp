/*
 * Keeps the row of buttons that stands before a run. StartPreGameplay shows the row and arranges
 * it for the first attempt. PreButtonAction handles a pick: it stores the index, sends a locked
 * button to UnlockButton, and otherwise sets the power, hit object, highlight and sprite and may
 * start the run. With `bypassPreGameplayBoard` a routine goes through these steps by itself.
 * `allowStartGameplay` is the permit shared by the ways to start: the first one to take it clears
 * it.
 */
#include "game/core/ui/PreGameplayBoard.h"

#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiImage.h"
#include "game/characters/doctor/MiniGameManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/core/ui/PowerIndicator.h"
#include "game/economy/offers/CrosspromoController.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

namespace {
constexpr float RowExitTime = 0.66f;  // seconds that the picked button stays

/// The entry for a button, or null.
template <class T>
T* Entry(const std::vector<Ref<T>>& list, int index) {
    return index >= 0 && size_t(index) < list.size() ? list[size_t(index)].Get() : nullptr;
}

bool IsBeforeFirstRun() {
    return GameManager::Instance()->AttemptsCounter() == 0;
}
std::string LastButtonKey() {
    // The pick is remembered per prefs ID: 12 gives "bti12".
    return "bti" + std::to_string(LevelSelectController::CurrentPrefsID());
}
}  // namespace

bool PreGameplayBoard::IsHudOn() {
    return DebugController::GetDebugValue(DebugValueType::HUD_ENABLED);
}

int PreGameplayBoard::LastButtonIndex() {
    return SettingsStore::GetInt(LastButtonKey());
}
void PreGameplayBoard::SetLastButtonIndex(int index) {
    SettingsStore::SetInt(LastButtonKey(), index);
}

void PreGameplayBoard::OnCreate() {
    SceneSingleton::OnCreate();
    SetActive(tapToPlay, false);
    if (Ed25BoardVersion) {
        SetActive(fullScreenButton, false);
        SetActive(fingerLoopAnim, false);
    }
    // Without the bypass a start is allowed from the beginning. With it, PlayByItself grants the
    // permit later and shows the power dial that is hidden here.
    if (!bypassPreGameplayBoard)
        allowStartGameplay = true;
    else if (powerIndicator && powerIndicator->rectAnim)
        powerIndicator->rectAnim->HideImmediately();
    if (newAvailableLabel) newAvailableLabel->HideImmediately();
    if (!useWeaponAnimationControllers) return;
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &PreGameplayBoard::LevelLoaded);
    TQPluginsBinding::InitializationEvent.Subscribe(this, &PreGameplayBoard::Refresh);
}

void PreGameplayBoard::LevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    Refresh();
}

/// The weapons belong to the level, which can change while the menu shows the row. Which of them need a video is known
/// once the services have answered.
void PreGameplayBoard::Refresh() {
    auto* boards = BoardManager::Instance();
    // With `startLevelOnButtonDown` a pick starts the run, so repeating one here would begin it
    // without the player.
    if (!startLevelOnButtonDown && boards && boards->CurrentBoardIs(BoardManager::Board::playMenu)) PickAgain();
}

void PreGameplayBoard::OnStart() {
    crosspromoController = FindFirst<CrosspromoController>();
    if (bypassPreGameplayBoard) StartRoutine(PlayByItself());
}

// Counted from the start, the row comes after 1.5 s, the permit and the dial after 2 s, the pick
// of button 0 after 5 s and the hint to shoot after 5.1 s. The last two are skipped if a run is
// already going.
Routine PreGameplayBoard::PlayByItself() {
    if (GameManager::Instance()->AttemptsPerLevel() == 0) Slide(tutorialGuiAnim, true);
    co_await RealSeconds(1.5);
    StartPreGameplay();
    co_await RealSeconds(0.5);
    if (powerIndicator) Slide(powerIndicator->rectAnim, true);
    allowStartGameplay = true;
    co_await RealSeconds(3);
    if (!GameManager::inGameplay) PreButtonAction(0);
    co_await RealSeconds(0.1);
    if (!GameManager::inGameplay) Slide(tapToShootGuiAnim, true);
}

void PreGameplayBoard::StartPreGameplay() {
    // Tells HideControlsRepeatedly that the row now stands in place of the menu's controls. It is
    // set even when the HUD is off and nothing is shown.
    isShown = true;
    if (!IsHudOn()) return;
    if (!bypassPreGameplayBoard) {
        Slide(tutorialGuiAnim, true);
        HideControllsOnPlayMenuBoard();
    }
    // Must come before the pick at the end, which judges a button by its badge.
    HideBadgesOfUnlocked();
    ShowLevelIcons();
    SetActive(disableAfterStartPreGameplayState, false);
    ShowAll(preGameplayButtonsGuiAnims);
    // Must come before ArrangeFirstRun, which switches on the first hit object: the list has to be
    // filled, and hiding the objects afterwards would undo it.
    FindHitObjects();
    if (IsBeforeFirstRun()) ArrangeFirstRun();
    if (bypassPreGameplayBoard) return;
    if (crosspromoController) crosspromoController->Hide();
    Slide(showOnStartPreGameplay, true);
    if (invokeFirstButtonDownOnStartPreGameplay) PreButtonAction(LastButtonIndex());
}

void PreGameplayBoard::PickAgain() {
    // A video opens a button on its own level only.
    for (int i = 0; i < int(adBadges.size()); ++i) SetActive(adBadges[i], !IsButtonUnlocked(i));
    // `pickedBefore` is the last open button picked on this board. It stands in when the level has
    // no stored pick.
    const int before = pickedBefore, last = SettingsStore::Has(LastButtonKey()) ? LastButtonIndex() : before;
    // Takes the stored pick if it is open, else the earlier one, else button 0. With 2 stored but
    // locked and 1 open before, button 1 is picked. Passing on a locked index would ask for a
    // video without a press.
    PreButtonAction(IsButtonUnlockedVisually(last) ? last : IsButtonUnlockedVisually(before) ? before : 0);
}

// Hides badges but does not bring one back; PickAgain does both when the level has changed.
void PreGameplayBoard::HideBadgesOfUnlocked() const {
    for (int i = 0; i < int(adBadges.size()); ++i)
        if (IsButtonUnlocked(i)) SetActive(adBadges[i], false);
}

void PreGameplayBoard::ShowLevelIcons() const {
    const int level = LevelSelectController::CurrentLevelIndex();
    // The icons must stand in level order, since the child's index is compared with the level's.
    for (const auto& parent : iconsParents)
        for (int i = 0; parent && i < parent->ChildCount(); ++i) parent->Child(i)->SetActive(i == level);
}

void PreGameplayBoard::FindHitObjects() {
    hitObjects.clear();
    SceneObject* parent = FindObject("HIT OBJECTS");
    if (!parent) return;
    // The order of the children matters: button 2 switches on the child at index 2.
    for (SceneObject* child : parent->Children()) hitObjects.push_back(child);
    if (disableHitObjects) SetAllActive(hitObjects, false);
}

void PreGameplayBoard::ArrangeFirstRun() {
    SetAllActive(buttonSlotBgs, false);
    // Starts at 1, so the first button alone remains.
    for (size_t i = 1; i < preGameplayButtonObjects.size(); ++i) SetActive(preGameplayButtonObjects[i], false);
    if (SceneObject* first = Entry(preGameplayButtonObjects, 0); first && hardcodedCenterFirstItemOnFirstAttempt) {
        const Vector3 position = first->LocalPosition();
        // Only x is set to 0; height and depth stay as the scene has them.
        first->SetLocalPosition({0, position.y, position.z});
        first->SetLocalScale(first->LocalScale() * 1.5f);
    }
    if (!Ed25BoardVersion) return;
    for (SceneObject* object : {Entry(hitObjects, 0), tapToPlay.Get(), fingerLoopAnim.Get(), fullScreenButton.Get()})
        SetActive(object, true);
}

// Handles the click on a button, and also the picks made by PickAgain, PlayByItself and a finished
// video. The index is stored before the lock is checked, so the stored pick can be a locked
// button; `pickedBefore` takes open ones only.
void PreGameplayBoard::PreButtonAction(int buttonIndex) {
    if (GameManager::inGameplay) return;
    // Ends the press that StartPowerBar began, so the next one is accepted.
    buttonDown = false;
    if (IsButtonUnlockedVisually(buttonIndex)) pickedBefore = buttonIndex;
    SetLastButtonIndex(buttonIndex);
    if (buttonIndex == 0 && hardcodedCenterFirstItemOnFirstAttempt && IsBeforeFirstRun())
        SetActive(Entry(preGameplayButtonObjects, 0), false);
    if (Ed25BoardVersion) HideMiniGameHints();
    // A locked button goes no further. After the video, UnlockedButtonCompleted calls this method
    // again if `buttonActionOnRV` is set.
    if (!IsButtonUnlockedVisually(buttonIndex)) return UnlockButton(buttonIndex, false);

    SetActive(tapToPlay, true);
    Slide(tapToPlayAnim, true);
    // Comes before StartAfterPick, so the power is in place when the run is scheduled.
    TakePower(buttonIndex);
    SetActive(Entry(hitObjects, buttonIndex), true);
    if (startLevelOnButtonDown) HideRowAfter(buttonIndex);
    StartAfterPick();
    Highlight(buttonIndex);
    SetLevelSprite(buttonIndex);
    OnButtonDownEvent.Raise(buttonIndex);
}

void PreGameplayBoard::HideMiniGameHints() {
    SetActive(tapToPlay, false);
    SetActive(fingerLoopAnim, false);
    SetActive(fullScreenButton, false);
    Slide(tapToPlayAnim, false);
}

// The other buttons leave at once, the picked one after RowExitTime, when HideButtons hides the
// whole row.
void PreGameplayBoard::HideRowAfter(int buttonIndex) {
    for (int i = 0; i < int(preGameplayButtonsGuiAnims.size()); ++i)
        if (i != buttonIndex) Slide(preGameplayButtonsGuiAnims[i], false);
    CallAfter(RowExitTime, &PreGameplayBoard::HideButtons);
}

// Ed25 boards start a mini game in place of a run. Elsewhere a pick starts the run only with
// `startLevelOnButtonDown`, and taking the permit keeps a second pick from scheduling another.
void PreGameplayBoard::StartAfterPick() {
    if (Ed25BoardVersion) {
        if (auto* miniGames = MiniGameManager::Instance()) miniGames->StartMiniGame();
    } else if (startLevelOnButtonDown && std::exchange(allowStartGameplay, false)) {
        StartRunAfter(startGameplayDelay);
    }
}

void PreGameplayBoard::Highlight(int buttonIndex) {
    for (int i = 0; i < int(buttonHighlight.size()); ++i) {
        if (!buttonHighlight[i]) continue;
        // With `forceHighlightLockedButtons` locked buttons stay lit beside the picked one.
        const bool isLit = i == buttonIndex || (forceHighlightLockedButtons && !IsButtonUnlockedVisually(i));
        isLit ? buttonHighlight[i]->Show() : buttonHighlight[i]->Hide();
    }
}

void PreGameplayBoard::SetLevelSprite(int buttonIndex) {
    if (!setSpriteOnButtonDown || !imageToSetSprite || spritesToSet.empty()) return;
    // Sprites are listed in threes, one group per level: button 1 on level index 2 gives 7. Past
    // the end the list starts over, so with 6 sprites that is number 1.
    const size_t number = size_t(buttonIndex + LevelSelectController::CurrentLevelIndex() * 3);
    imageToSetSprite->sprite = spritesToSet[number % spritesToSet.size()];
}

void PreGameplayBoard::ShowTapToPlay() {
    SetActive(tapToPlay, true);
    Slide(tapToPlayAnim, true);
    SetActive(fullScreenButton, true);
    SetActive(disableAfterStartPreGameplayState, false);
}

void PreGameplayBoard::HideButtons() {
    HideAll(preGameplayButtonsGuiAnims);
}

void PreGameplayBoard::HideControllsOnPlayMenuBoard() {
    auto* boards = BoardManager::Instance();
    // Checked on each call because some are delayed: by then another board may be showing, whose
    // controls must stay.
    if (boards && boards->CurrentBoardIs(BoardManager::Board::playMenu)) boards->HideControlls();
}

DESCRIBE(PreGameplayBoard, Component) {
    FIELDS(bypassPreGameplayBoard, powerIndicator, tapToShootGuiAnim, useWeaponAnimationControllers,
           forceShootAfterClick, forceShootAfterClickDelay, forceHighlightLockedButtons, actionOnButtonDownIfSelected,
           usePowerBar, powerBarPerButtonParent, powerBarImageFills, powerBarImageAnims, powerFactor);
    FIELDS(preGameplayButtonsGuiAnims, preGameplayButtonObjects, adBadges, buttonHighlight,
           disableAfterStartPreGameplayState, iconsParents, crosspromoController, newAvailableLabel, buttonActionOnRV,
           Ed25BoardVersion, startLevelOnButtonDown, startGameplayDelay, disableHitObjects,
           hardcodedCenterFirstItemOnFirstAttempt);
    FIELDS(tapToPlay, fingerLoopAnim, fullScreenButton, tapToPlayAnim, powerValues, buttonSlotBgs,
           showOnStartPreGameplay, invokeFirstButtonDownOnStartPreGameplay, setSpriteOnButtonDown, imageToSetSprite,
           spritesToSet, tutorialGuiAnim, OnButtonUnlockedEvent);
    OPERATIONS(StartPreGameplay, PickAgain, PreButtonAction, PreButtonActionDown, StartGameplay,
               StartPreGameplayEdition27Kelmoran, ShowTapToPlay, HideButtons, HideControllsOnPlayMenuBoard);
}
