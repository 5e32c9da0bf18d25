/*
 * Keeps the state of the lessons, fills the board for a step and closes it again.
 * ApplyTutorialValues is the single way into a step: it drops the old step's close button, sets
 * currentStep, then grants coins and upgrades, shows the step's objects and writes the texts. A
 * press ends in TutorialButtonDown, which pays, then either leaves for the next level or calls
 * NextStep to mark the step, save, and refill or close the board. After closing, currentStep keeps
 * its last value, so code that asks what is on screen must also check that the board is shown.
 * Per-step settings live in parallel lists indexed by the step's number.
 */
#include "game/delivery/TrainGameTutorial.h"

#include <algorithm>

#include "engine/math/Numbers.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Locale.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/core/ui/Window_Confetti.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using Step = TrainGameTutorial::TutorialStep;
using Utils::Localizations::LocalizeString;

namespace {

// The position is the level number counted from 0; the last entry serves all levels beyond the
// table.
constexpr Step LevelCompletedSteps[] = {
    Step::next_level,       Step::completed_level2, Step::completed_level3,         Step::completed_level4,
    Step::completed_level5, Step::completed_level6, Step::completed_level_universal};

bool IsOneOf(Step step, std::initializer_list<Step> steps) {
    return std::ranges::find(steps, step) != steps.end();
}

bool IsAboutWagon(Step step) {
    return IsOneOf(step, {Step::buy_first_wagon, Step::buy_second_wagon, Step::buy_first_wagon_at_level2});
}

bool EndsLevel(Step step) {
    return step == Step::game_completed ||
           std::ranges::find(LevelCompletedSteps, step) != std::end(LevelCompletedSteps);
}

/// A scene's list may end before the last step.
template <class T>
T Entry(const std::vector<T>& list, Step step, T otherwise = T()) {
    // A negative step turns into a huge index through the cast and gets the fallback too.
    return size_t(step) < list.size() ? list[size_t(step)] : otherwise;
}

template <class Panel>
void ShowOrHide(Panel& panel, bool show) {
    show ? panel.Show() : panel.Hide();
}

void SwitchImage(UiImage* image, bool on) {
    if (image) image->SetEnabled(on);
}

void AddCoins(int amount) {
    if (auto* wallet = TrainCoinsManager::Instance()) wallet->AddCoins(amount, true);
}

std::string StoreKey(Step step) {
    // The number of the step is part of the stored key. Renumbering the steps would make old saves
    // answer for the wrong lessons.
    return TrainGameTutorial::CAN_SHOW_TUTORIAL + std::to_string(int(step));
}

}  // namespace

bool TrainGameTutorial::CanShowStep(Step step) const {
    // A step without an entry counts as enabled; only an explicit 0 switches it off.
    if (!Entry<uint8_t>(tutorialStepEnabledTab, step, true)) return false;
    if (IsOneOf(step, {Step::get250, Step::rate_me}) && TQPluginsBinding::IsInReview()) return false;
    // A key that was never written reads as 1, which means not yet completed; MarkStepAsCompleted
    // writes 0.
    return SettingsStore::GetInt(StoreKey(step), 1) == 1;
}

void TrainGameTutorial::MarkStepAsCompleted(Step step) {
    // Does not save by itself: NextStep and EndTutorial do so right after it.
    SettingsStore::SetInt(StoreKey(step), 0);
}

Step TrainGameTutorial::LevelCompletedStep(int levelNumber) {
    // With seven entries, level 3 gives completed_level4, level 9 is clamped to 6 and gives the
    // universal step, and a negative number gives the first.
    return LevelCompletedSteps[Clamp(levelNumber, 0, int(std::size(LevelCompletedSteps)) - 1)];
}

// Filling the board

void TrainGameTutorial::ApplyTutorialValues(Step step) {
    // Must run before currentStep changes, because it finds the button to release through the old
    // step.
    ForgetCustomCloseButton();
    currentStep = step;
    WatchCustomCloseButton();
    ShowUpgradePanel();
    AddCoins(Entry(addCoinsAtStepStart, step));
    ShowForcedPanel();
    SwitchDefaultBoardObject();
    if (IsAboutWagon(step)) PayForWagon();
    if (auto* upgrades = TrainUpgradesManager::Instance())
        upgrades->SetUpgradeForFree(Entry(setUpgradeForFreeAtStepStart, step, -1));
    ShowStepObjects();
    WriteBoard();
    // Started under a name so that Skip can stop it.
    if (step == Step::level3_detach_unused_hoppers_button_dec)
        StartRoutine(WaitForRemoveWagons(), "WaitForRemoveWagons");
}

void TrainGameTutorial::WatchCustomCloseButton() {
    const Ref<Button> button = Entry(tutorialCustomCloseButton, currentStep);
    // In this case the throttle flag closes the step, so the button is not subscribed as well.
    const bool isThrottleForGift = button && currentStep == Step::get100 && ServedOncePerStop();
    // The first lesson is to hold the throttle: who does so needs no other button.
    if (auto* game = TrainGameManager::Instance(); game && (currentStep == Step::welcome || isThrottleForGift))
        game->tutorialWaitingForThrottle = true;
    if (button && !isThrottleForGift) button->clicked.Subscribe(this, &TrainGameTutorial::TutorialButtonDown);
}

void TrainGameTutorial::ForgetCustomCloseButton() {
    if (const Ref<Button> button = Entry(tutorialCustomCloseButton, currentStep))
        button->clicked.Unsubscribe(this, &TrainGameTutorial::TutorialButtonDown);
    if (auto* game = TrainGameManager::Instance()) game->tutorialWaitingForThrottle = false;
}

void TrainGameTutorial::ShowUpgradePanel() const {
    // The number is the position in playMenuAnims: 0 for the speed lessons, 1 for wagons, 2 for
    // the bonus. Other steps leave the panels as they are.
    size_t panel = 0;
    if (IsOneOf(currentStep, {Step::buy_first_wagon, Step::buy_second_wagon, Step::buy_first_wagon_at_level2,
                              Step::buy_a_container_car}))
        panel = 1;
    else if (currentStep == Step::bonus)
        panel = 2;
    else if (!IsOneOf(currentStep, {Step::low_speed, Step::low_speed2}))
        return;
    const auto* game = TrainGameManager::Instance();
    if (game && panel < game->playMenuAnims.size() && game->playMenuAnims[panel]) game->playMenuAnims[panel]->Show();
}

void TrainGameTutorial::ShowForcedPanel() const {
    const Ref<GuiRectAnim> panel = useForcedGuiAnimsTab ? Entry(forcedGuiAnimsTab, currentStep) : nullptr;
    if (!panel) return;
    panel->Host()->SetActive(true);
    panel->Show();
}

void TrainGameTutorial::SwitchDefaultBoardObject() const {
    if (!defaultBoardObject) return;
    // A missing entry gives 0, so the object is switched off for steps beyond the end of the list.
    const bool on = useEnableDefaultBoardTab && Entry(enableDefaultBoardTab, currentStep);
    defaultBoardObject->SetActive(on);
    if (DEBUG)
        Log::Error("defaultBoardObject.SetActive(" + std::string(on ? "true" : "false") +
                   "); step = " + std::to_string(int(currentStep)));
}

void TrainGameTutorial::PayForWagon() {
    auto* wallet = TrainCoinsManager::Instance();
    const auto* upgrades = TrainUpgradesManager::Instance();
    if (!wallet || !upgrades) return;
    // Only the shortfall is paid. At a price of 120, a wallet of 50 gets 70, while one of 150
    // gives -30 and stays as it is, so repeating the step does not pile up coins.
    const int missing = upgrades->GetUpgradePrice(1) - wallet->coins;
    if (missing > 0) wallet->AddCoins(missing, false);
}

bool TrainGameTutorial::AsksForWagon() const {
    // Both tests are needed, since currentStep still names the wagon step after its board has
    // closed.
    return DrivingBoard::IsShown(tutorialBoardAnim) && IsAboutWagon(currentStep);
}

void TrainGameTutorial::ShowStepObjects() {
    // Hiding comes before showing, so an object that belongs to the old and the new step ends up
    // visible.
    HideAllTutorialObjects();
    if (currentStep == Step::get100 && wheelImageToDisableOnTutorialStep1) StartRoutine(HoldWheelImageBack());
    if (size_t(currentStep) < tutorialObjects.size()) tutorialObjects[size_t(currentStep)].SetObjectsState(true);
}

void TrainGameTutorial::HideAllTutorialObjects() {
    for (StepObjects& step : tutorialObjects) step.SetObjectsState(false);
}

void TrainGameTutorial::StepObjects::SetObjectsState(bool state) {
    // The animations are looked up once, at first use. An object without one, or an empty entry,
    // still adds a null, which keeps all three lists on the same index.
    if (!initialized)
        for (const SceneObject* object : objects) {
            guiImageAnims.push_back(object ? object->Get<GuiImageAnim>() : nullptr);
            guiRectAnims.push_back(object ? object->Get<GuiRectAnim>() : nullptr);
        }
    initialized = true;
    for (size_t i = 0; i < objects.size(); ++i) {
        if (!objects[i]) continue;
        if (guiImageAnims[i]) ShowOrHide(*guiImageAnims[i], state);
        if (guiRectAnims[i]) ShowOrHide(*guiRectAnims[i], state);
        // Only an object without either animation is switched directly; the others hide through
        // their animation.
        if (!guiImageAnims[i] && !guiRectAnims[i]) objects[i]->SetActive(state);
    }
}

void TrainGameTutorial::WriteBoard() const {
    const auto localized = [](const std::string& key) {
        return key.empty() ? key : LocalizeString::GetLocalize(key, key);
    };
    Write(tutorialMessage, localized(Entry(tutorialStepsMessageLocalizationKey, currentStep)));
    const std::string caption = Entry(tutorialStepsButtonTxt, currentStep);
    // A caption such as "$100" is an amount to show as it stands, not a key to look up.
    Write(tutorialButtonText, caption.starts_with('$') ? caption : localized(caption));
    Write(tutorialLabel, Upper(localized(Entry(tutorialStepsLabelTxt, currentStep))));
    if (!tutorialButton) return;
    const float width = Entry(tutorialStepsButtonWidth, currentStep);
    // A width of 0 means that the step has no button; the width is then left untouched.
    tutorialButton->Host()->SetActive(width > 0);
    if (width > 0) tutorialButton->Area()->SetWidth(width);
}

// The board

void TrainGameTutorial::ShowBoard() {
    for (GuiRectAnim* panel : forceHideOnTutorial)
        if (panel) panel->Hide();
    DrivingBoard::Open(tutorialBoardAnim);
}

void TrainGameTutorial::HideBoard(bool isStepOver) {
    DrivingBoard::Close(tutorialBoardAnim);
    // A skipped step loses its objects at once. A finished one keeps them for the 0.33 seconds in
    // which the board goes away.
    if (!isStepOver) return HideAllTutorialObjects();
    // Drops a hide that is still pending, so that only the newest one runs.
    CancelCalls(&TrainGameTutorial::HideAllTutorialObjects);
    CallAfter(0.33, &TrainGameTutorial::HideAllTutorialObjects);
}

// Closing a step

void TrainGameTutorial::TutorialButtonDown() {
    // A second press while the board slides out must neither pay again nor skip a level.
    if (!DrivingBoard::IsShown(tutorialBoardAnim)) return;
    PlaySfx(SfxClipType::buttonDown);
    // Paid before the step changes, because NextStep may already set currentStep to the following
    // one.
    AddCoins(Entry(addCoinsAtStepEnd, currentStep));

    auto* levels = LevelSelectController::Instance();
    // The selected index equals the number of levels when it is one past the last: with 10 levels,
    // the last index is 9 and this is 10. There is no level to go to then, so NextStep takes over.
    const bool isBeyondLastLevel = currentStep == Step::completed_level_universal && levels &&
                                   levels->CurrentSelectedLevelIndex() == int(levels->levelParameters.size());
    if (EndsLevel(currentStep) && !isBeyondLastLevel)
        HideLevelCompletedTutorial();
    else
        NextStep();

    // From here on currentStep may be the step just entered or, if nothing followed, the one just
    // closed.
    if (currentStep == Step::bonus && bonusUpgradeButtonObject && speedUpgradeButtonObject &&
        !speedUpgradeButtonObject->IsActiveSelf())
        bonusUpgradeButtonObject->SetActive(false);
    // Applies on entering get100 from the step before as well as on closing it. On entering,
    // HoldWheelImageBack takes the image off again.
    if (currentStep == Step::get100) {
        SwitchImage(wheelImageToDisableOnTutorialStep1, true);
        SwitchImage(wheelImageToDisableOnTutorialStep1Mask, false);
    }
}

void TrainGameTutorial::NextStep() {
    // Copied first, as ApplyTutorialValues overwrites currentStep. Moving on only refills the
    // board, which is still out.
    const Step step = currentStep, next = Step(int(step) + 1);
    MarkStepAsCompleted(step);
    SettingsStore::Save();
    if (step == Step::completed_level_universal && LevelSelectController::CurrentLevelIndex() == 10)
        return ApplyTutorialValues(Step::game_completed);
    // Here the rating follows the bonus without the automatic flag and without asking whether it
    // was done before. The review test repeats the one in CanShowStep, which is not called on this
    // path.
    if (step == Step::bonus && ServedOncePerStop() && !TQPluginsBinding::IsInReview())
        return ApplyTutorialValues(Step::rate_me);
    if (Entry(tutorialAutoNextStep, step) && CanShowStep(next)) return ApplyTutorialValues(next);
    EndTutorial(false);  // marked already
}

void TrainGameTutorial::EndTutorial(bool markAsCompleted) {
    if (markAsCompleted) {
        MarkStepAsCompleted(currentStep);
        SettingsStore::Save();
    }
    HideBoard(true);
    // HopperTutorial checks for itself whether the wagon is still needed when the five seconds are
    // over.
    if (IsOneOf(currentStep, {Step::welcome, Step::get100}) && !ServedOncePerStop())
        CallAfter(5, &TrainGameTutorial::HopperTutorial);
}

void TrainGameTutorial::HideLevelCompletedTutorial() {
    // Marks and saves before the level is left, so the step stays completed after the change of
    // level.
    EndTutorial(true);
    if (auto* game = TrainGameManager::Instance()) game->GoToNextLevel();
}

void TrainGameTutorial::Skip() {
    if (currentStep < Step::level3_detach_unused_wagons_intro || currentStep > Step::level3_detach_unused_hoppers_apply)
        return;
    // Nothing is marked as completed, so a skipped lesson can come again. The polling routine is
    // stopped as well, or it would move the tutorial on after the board has gone.
    HideBoard(false);
    StopRoutine("WaitForRemoveWagons");
}

void TrainGameTutorial::CloseStep(Step step) {
    // Takes the same way as a press, with its coins and sound, and does nothing once the board is
    // closed, even if currentStep still matches.
    if (currentStep == step) TutorialButtonDown();
}

void TrainGameTutorial::CloseSpeedTutorial() {
    if (IsOneOf(currentStep, {Step::low_speed, Step::low_speed2})) TutorialButtonDown();
}

void TrainGameTutorial::CloseCabinServicesTutorial() {
    if (currentStep >= Step::open_cabin_service_2 && currentStep <= Step::open_cabin_service_5) TutorialButtonDown();
}

DESCRIBE(TrainGameTutorial::StepObjects) {
    // The looked-up animations and the initialized flag are left out, as SetObjectsState fills
    // them from the objects.
    FIELDS(objects);
}
DESCRIBE(TrainGameTutorial, Component) {
    FIELDS(DEBUG, forceHideOnTutorial, tutorialBoardAnim, tutorialLabel, tutorialMessage, tutorialButtonText,
           tutorialButton, bonusUpgradeButtonObject, speedUpgradeButtonObject, confetti,
           wheelImageToDisableOnTutorialStep1, wheelImageToDisableOnTutorialStep1Mask, tutorialObjects,
           tutorialStepEnabledTab, tutorialCustomCloseButton, tutorialAutoNextStep, tutorialStepsMessageLocalizationKey,
           tutorialStepsLabelTxt, tutorialStepsButtonTxt, addCoinsAtStepStart, addCoinsAtStepEnd,
           tutorialStepsButtonWidth, setUpgradeForFreeAtStepStart, useForcedGuiAnimsTab, forcedGuiAnimsTab,
           useEnableDefaultBoardTab, enableDefaultBoardTab, defaultBoardObject, buyAFlatcarBlocker,
           cabinServicesTutorialBlocker);
    OPERATIONS(TutorialButtonDown, TutorialRateMeButtonDown, Skip);
}
