/*
 * Carries a press on the button row into the run. A press can set the power bar swinging and,
 * depending on the settings, start the run; TakePower later stops the bar and multiplies its level
 * into the power. StartGameplay uses up `allowStartGameplay`, clears the row and leaves the
 * delayed StartRun to the GameManager. Locked buttons are opened by video or by force, and the
 * result is stored per button and level.
 */
#include "game/core/ui/PreGameplayBoard.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/characters/doctor/WeaponAnimationController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/PowerIndicator.h"
#include "game/economy/offers/CrosspromoController.h"
#include "game/services/bridge/TQPluginsBinding.h"

// What leads from a button of the row into the run: the press, the power bar, the start, and unlocks by video.

using namespace engine;

namespace {
constexpr const char* PowerBarRoutine = "SwingPowerBar";
}  // namespace

void PreGameplayBoard::PreButtonActionDown(int buttonIndex) {
    // A press that was let go beside the button had no click to end it.
    const bool isHeld = buttonDown && !Input::Pointer().down;
    if (blockPreGameplayButtonDown || isHeld || GameManager::inGameplay || !IsButtonUnlockedVisually(buttonIndex))
        return;
    if (usePowerBar) StartPowerBar(buttonIndex);
    const bool isPicked = buttonIndex == LastButtonIndex();
    if (forceShootAfterClick) {
        // Set before the delayed call, so a second press cannot queue another start.
        blockPreGameplayButtonDown = true;
        // A button other than the last pick starts after a delay, in which its click can still
        // reach PreButtonAction and set the power.
        if (!isPicked) return CallAfter(forceShootAfterClickDelay, &PreGameplayBoard::StartGameplay);
        StartGameplay();
        if (tapToPlayAnim) tapToPlayAnim->Hide();
    } else if (actionOnButtonDownIfSelected && isPicked) {
        StartGameplay();
    }
}

void PreGameplayBoard::StartPowerBar(int buttonIndex) {
    // Stays set until PreButtonAction gets the click; until then a further press is refused while
    // the pointer is down.
    buttonDown = true;
    if (!IsHudOn()) return;
    for (int i = 0; i < int(powerBarPerButtonParent.size()); ++i)
        if (powerBarPerButtonParent[i]) powerBarPerButtonParent[i]->SetActive(i == buttonIndex);
    ShowAll(powerBarImageAnims);
    // Two routines at once would both write the bar's level.
    StopRoutine(PowerBarRoutine);
    StartRoutine(SwingPowerBar(), PowerBarRoutine);
}

// Holds the full bar for 0.66 s, then runs down and up at one unit per second, resting 0.2 s at
// the top. It has no end of its own: TakePower stops it by name.
Routine PreGameplayBoard::SwingPowerBar() {
    SetPowerBar(1);
    co_await RealSeconds(0.66);
    for (float goal = 0;; goal = 1 - goal) {
        // The exact comparison ends because MoveToward lands on the goal instead of passing it.
        while (powerFactor != goal) {
            SetPowerBar(MoveToward(powerFactor, goal, Clock::FrameTime()));
            co_await NextFrame();
        }
        if (goal == 1) co_await RealSeconds(0.2);
    }
}

void PreGameplayBoard::SetPowerBar(float level) {
    powerFactor = level;
    for (const auto& bar : powerBarImageFills)
        if (bar) bar->fill = level;
}

void PreGameplayBoard::HidePowerBarImages() {
    HideAll(powerBarImageAnims);
}

void PreGameplayBoard::TakePower(int buttonIndex) {
    // The first three buttons can have a value of their own, fewer if the list is shorter. For a
    // later button the power stays as it was.
    if (buttonIndex < std::min(3, int(powerValues.size()))) PowerIndicator::power = powerValues[size_t(buttonIndex)];
    if (!usePowerBar) return;
    StopRoutine(PowerBarRoutine);
    CallAfter(0.66, &PreGameplayBoard::HidePowerBarImages);
    // The level at the moment of the click scales the button's value: 0.8 with a half full bar
    // gives 0.4.
    PowerIndicator::power = PowerIndicator::power * powerFactor;
}

void PreGameplayBoard::StartGameplay() {
    // The permit is used up here, so a second call does nothing until it is granted again.
    if (!std::exchange(allowStartGameplay, false)) return;
    HideButtons();
    HideAll(buttonHighlight);
    SetAllActive(buttonSlotBgs, false);
    if (tapToPlay) tapToPlay->SetActive(false);
    if (tapToPlayAnim) tapToPlayAnim->Hide();
    // Must come before StartRunAfter, because it adds the picked weapon's delay to
    // `startGameplayDelay`.
    if (useWeaponAnimationControllers) Shoot();
    StartRunAfter(startGameplayDelay);
    if (tutorialGuiAnim) tutorialGuiAnim->Hide();
}

void PreGameplayBoard::Shoot() {
    WeaponAnimationController::playShoot = true;
    const auto weapons = FindAll<WeaponAnimationController>();
    const auto picked = std::ranges::find_if(weapons, [](const auto* weapon) { return weapon->selected; });
    if (picked != weapons.end()) startGameplayDelay += (*picked)->startGameplayAdditionalDelay;
}

void PreGameplayBoard::StartRunAfter(float seconds) {
    GameManager::Instance()->InvokeAfter(Handler<>(this, &PreGameplayBoard::StartRun), seconds);
}

void PreGameplayBoard::StartRun() {
    // From here on HideControlsRepeatedly does nothing, even if a video ends late.
    isShown = false;
    GameManager::Instance()->StartGameplay();
    if (tapToPlayAnim) tapToPlayAnim->Hide();
}

void PreGameplayBoard::StartPreGameplayEdition27Kelmoran() {
    if (!bypassPreGameplayBoard) return;
    if (tutorialGuiAnim) tutorialGuiAnim->Hide();
    if (tapToShootGuiAnim) tapToShootGuiAnim->Hide();
    // PlayByItself grants the permit about 2 s after the start. An earlier call hides the hints
    // but starts no run.
    if (std::exchange(allowStartGameplay, false)) StartRoutine(StartRunByItself());
    if (crosspromoController) crosspromoController->Hide();
}

Routine PreGameplayBoard::StartRunByItself() {
    HideControllsOnPlayMenuBoard();
    // Fixes the power before the run begins; the shot follows after 0.2 s and the run 0.15 s
    // later.
    if (powerIndicator) powerIndicator->ForceStop();
    co_await RealSeconds(0.2);
    WeaponAnimationController::playShoot = true;
    co_await RealSeconds(0.15);
    StartRun();
}

std::string PreGameplayBoard::UnlockKey(int buttonIndex) {
    // Button 2 on level index 7 gives "h2l7", so an unlock holds for that level alone. Changing
    // the form would lose the unlocks already stored.
    return "h" + std::to_string(buttonIndex) + "l" + std::to_string(LevelSelectController::CurrentLevelIndex());
}

bool PreGameplayBoard::IsButtonUnlocked(int index) const {
    return index == 0 || !IsHudOn() || TQPluginsBinding::IsInReview() || SettingsStore::GetInt(UnlockKey(index)) == 1;
}

// Goes by the badge on the screen, not by the store, so the badges must be brought up to date
// before a pick. A button without a badge counts as open.
bool PreGameplayBoard::IsButtonUnlockedVisually(int index) const {
    if (index == 0 || !IsHudOn() || index >= int(adBadges.size())) return true;
    const SceneObject* badge = adBadges[size_t(index)];
    return !badge || !badge->IsActiveSelf();
}

void PreGameplayBoard::UnlockButton(int index, bool force) {
    // Kept in a field because the video's handlers take no argument.
    buttonIndexToUnlock = index;
    if (force) {
        UnlockedButtonCompleted();
        StartRoutine(RevealNewButton(index));
    } else {
        TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::specialHit,
                                    Handler<>(this, &PreGameplayBoard::UnlockedButtonCompleted),
                                    Handler<>(this, &PreGameplayBoard::UnlockedButtonFailedOrCanceled));
    }
}

void PreGameplayBoard::UnlockedButtonCompleted() {
    const int index = buttonIndexToUnlock;
    if (index < 0) return;  // the scene that asked is gone
    SettingsStore::SetInt(UnlockKey(index), 1);
    // The badge must go before PreButtonAction runs below: while it shows, the button counts as
    // locked and the pick would ask for another video.
    if (size_t(index) < adBadges.size() && adBadges[size_t(index)]) adBadges[size_t(index)]->SetActive(false);
    HideControlsRepeatedly();
    OnButtonUnlockedEvent.Raise();
    if (buttonActionOnRV) PreButtonAction(index);
    OnButtonUnlockEvent.Raise(index);
}

void PreGameplayBoard::UnlockedButtonFailedOrCanceled() {
    HideControlsRepeatedly();
}

void PreGameplayBoard::HideControlsRepeatedly() {
    if (!isShown) return;  // the row stands beside them, not in their place
    HideControllsOnPlayMenuBoard();
    // The screens that come back after the video show them again.
    CallAfter(0.25, &PreGameplayBoard::HideControllsOnPlayMenuBoard);
    CallAfter(0.75, &PreGameplayBoard::HideControllsOnPlayMenuBoard);
}

// Shows the button for 2.25 s as an announcement and takes it away again. The button is disabled
// meanwhile, so it cannot be clicked. The index must have a panel, since `at` throws otherwise.
Routine PreGameplayBoard::RevealNewButton(int buttonIndex) {
    const Ref<GuiRectAnim> panel = preGameplayButtonsGuiAnims.at(size_t(buttonIndex));
    const Ref<Button> button = panel->Below<Button>(Inactive::Include);
    if (button) button->SetEnabled(false);
    panel->Show();
    if (newAvailableLabel) newAvailableLabel->Show();
    co_await RealSeconds(2.25);
    panel->Hide();
    if (newAvailableLabel) newAvailableLabel->Hide();
    if (button) button->SetEnabled(true);
}
