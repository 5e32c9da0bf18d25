/*
 * Runs two lessons for a new player, chosen by the attempt counters and a stored flag for each.
 * OnCreate hooks up the events, then OnStart shows the first lesson or step 0 of the second. In
 * the second, a press on an upgrade button comes back through OnButtonAction to that step's
 * handler, which removes itself and moves the highlight on. currentStep links the highlight to
 * TopUpWallet, which adds coins for the highlighted upgrade. The start of gameplay closes the
 * lesson.
 */
#include "game/economy/upgrades/SimpleTutorial.h"

#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

static constexpr int StepCount = 3;

// With no ended attempt both this and AllowTutorial2 can be true, so callers ask this one first.
bool SimpleTutorial::AllowTutorial1() {
    return GameManager::Instance()->AttemptsEndCounter() < 1 && tut1.ValueBool();
}

bool SimpleTutorial::AllowTutorial2() {
    return GameManager::Instance()->AttemptsEndCounter() <= 1 && tut2.ValueBool();
}

// Any step other than 0 or 1 gives the offline earnings button, so callers have to stay below
// StepCount.
UpgradeButton* SimpleTutorial::ButtonOf(int step) {
    const auto* upgrades = CarParameterManager::Instance();
    if (!upgrades) return nullptr;
    return step == 0   ? upgrades->engineUpgradeButton
           : step == 1 ? upgrades->tiresUpgradeButton
                       : upgrades->offlineEarningsUpgradeButton;
}

void SimpleTutorial::OnCreate() {
    // Set before the early returns, so it is true even when no lesson is due.
    IsTutorialOnScene = true;
    IsAnyTutorialEnabled = false;
    const auto* upgrades = CarParameterManager::Instance();
    if (upgrades && upgrades->CanOverrideUpgrades()) return;
    const bool isFirst = AllowTutorial1();
    if (!isFirst && !AllowTutorial2()) return;
    // Both lessons end when gameplay starts, so this comes before the return for the first one,
    // which needs no masks, step handlers or coins.
    GameManager::Instance()->OnGameplayStart.Subscribe(this, &SimpleTutorial::GameplayStarted);
    if (isFirst) return;
    if (reparentMasks) MoveMasks();
    AddStepHandlers();
    // A step may already be on screen when this event comes, so the wallet is checked again; with
    // no step shown the call does nothing.
    TQPluginsBinding::InitializationEvent.Subscribe(this, &SimpleTutorial::TopUpWallet);
}

void SimpleTutorial::OnStart() {
    const auto* upgrades = CarParameterManager::Instance();
    if (!DebugController::GetDebugValue(DebugValueType::HUD_ENABLED) || GameManager::inGameplay ||
        (upgrades && upgrades->CanOverrideUpgrades()))
        return;
    // Decides when both lessons are allowed: with no ended attempt but AttemptsCounter at 1, the
    // second lesson is shown.
    const bool isFirstRun = GameManager::Instance()->AttemptsCounter() == 0;
    if (AllowTutorial1() && isFirstRun)
        EnableFirstAttemptTutorial();
    else if (AllowTutorial2() && !isFirstRun)
        EnableSecondAttemptTutorial(0);
}

void SimpleTutorial::OnDisable() {
    IsAnyTutorialEnabled = false;
}

void SimpleTutorial::MoveMasks() {
    Host()->SetLocalPosition({});
    const Objects* const masksOfSteps[]{&engineMasks, &boostMasks, &coinsMasks};
    for (int step = 0; step < StepCount; ++step) {
        const UpgradeButton* button = ButtonOf(step);
        if (!button) continue;
        for (const auto& mask : *masksOfSteps[step]) {
            if (!mask) continue;
            // The parent changes first, so that the pose and scale set next count from the button.
            mask->SetParent(button->Host());
            mask->SetLocalPose({}, {});
            mask->SetLocalScale({1, 1, 1});
        }
    }
}

void SimpleTutorial::AddStepHandlers() {
    for (int step = 0; step < StepCount; ++step)
        if (UpgradeButton* button = ButtonOf(step)) button->OnButtonAction.Subscribe(this, StepHandlers[step]);
}

void SimpleTutorial::RemoveStepHandlers() {
    for (int step = 0; step < StepCount; ++step) RemoveStepHandler(step);
}

// Also reached for handlers that are already gone or, in the first lesson, were never added,
// because DisableTutorials goes through all the steps regardless.
void SimpleTutorial::RemoveStepHandler(int step) {
    if (UpgradeButton* button = ButtonOf(step)) button->OnButtonAction.Unsubscribe(this, StepHandlers[step]);
}

void SimpleTutorial::EngineWasPressed() {
    // Removed before moving on, so that another press of the engine button can't bring the
    // highlight back to step 1.
    RemoveStepHandler(0);
    GoOnTo(1);
}

void SimpleTutorial::BoostWasPressed() {
    RemoveStepHandler(1);
    wasPressed[1] = true;
    GoOnTo(2);
}

/// Once the last button was pressed, no press ends a step whose own button was pressed, too.
void SimpleTutorial::GoOnTo(int step) {
    // If coins is pressed first and engine next, wasPressed[1] is still false and step 1 is shown.
    // The boost press then asks for step 2, finds wasPressed[2] set and ends the lesson.
    wasPressed[2] && wasPressed[step] ? DisableSecondAttemptTutorial() : EnableSecondAttemptTutorial(step);
}

void SimpleTutorial::CoinsWasPressed() {
    RemoveStepHandler(2);
    // Recorded although the lesson ends here: a later engine or boost press still calls GoOnTo,
    // which reads it.
    wasPressed[2] = true;
    DisableSecondAttemptTutorial();
}

// Takes the same path as a tap on the button itself, so the step handlers run from here too.
void SimpleTutorial::Press(int step) {
    if (UpgradeButton* button = ButtonOf(step)) button->ButtonAction();
}

void SimpleTutorial::EnableFirstAttemptTutorial() {
    IsAnyTutorialEnabled = true;
    ShowAll(firstAttemptTutorial);
    ShowFirstTutorialEvent.Raise();
}

void SimpleTutorial::DisableFirstAttemptTutorial() {
    IsAnyTutorialEnabled = false;
    SetAllowTutorial1(false);
    HideAll(firstAttemptTutorial);
    HideTutorialEvent.Raise();
}

void SimpleTutorial::EnableSecondAttemptTutorial(int step) {
    IsAnyTutorialEnabled = true;
    if (step >= 0 && step < StepCount) {
        ShowAll(secondAttemptTutorialRects);
        ShowAll(secondAttemptTutorialImages);
        // Has to come before TopUpWallet, which reads the currentStep set here; otherwise the
        // coins would be worked out for the previous step.
        HighlightStep(step);
        TopUpWallet();
        // Cleared as soon as the first step is shown, so AllowTutorial2 is false for the rest of
        // the lesson and the later steps depend on the button handlers alone.
        if (step == 0) SetAllowTutorial2(false);
    } else {
        DisableSecondAttemptTutorial();
    }
    ShowSecondTutorialSteepEvent.Raise(step);
}

// Passing -1 matches no step: all three highlights are hidden and TopUpWallet has nothing left to
// pay for.
void SimpleTutorial::HighlightStep(int shownStep) {
    currentStep = shownStep;
    const Panels* const panels[]{&secondAttemptTutorialRect1, &secondAttemptTutorialRect2, &secondAttemptTutorialRect3};
    const Images* const images[]{&secondAttemptTutorialImages1, &secondAttemptTutorialImages2,
                                 &secondAttemptTutorialImages3};
    for (int step = 0; step < StepCount; ++step) {
        if (step == shownStep) {
            ShowAll(*panels[step]);
            ShowAll(*images[step]);
        } else {
            HideAll(*panels[step]);
            HideAll(*images[step]);
        }
    }
}

/// The upgrade to be pressed can always be paid, also at the prices that arrive later.
void SimpleTutorial::TopUpWallet() const {
    const auto* upgrades = CarParameterManager::Instance();
    CoinsManager* wallet = CoinsManager::Instance();
    if (!upgrades || !wallet || currentStep < 0) return;
    // The order has to match ButtonOf, or the coins would be worked out for another button than
    // the highlighted one.
    const int price = currentStep == 0   ? upgrades->GetEngineUpgradePrice()
                      : currentStep == 1 ? upgrades->GetBoostUpgradePrice()
                                         : upgrades->GetCoinsUpgradePrice();
    // With a price of 500 and 320 coins, 180 are added; with 500 coins or more the result is zero
    // or negative and the wallet stays as it is.
    const int64_t missing = price - int64_t(wallet->coinsValueFast());  // what it added before may not be stored yet
    if (missing >= 1) wallet->AddCoins(int(missing), false, false);
}

void SimpleTutorial::DisableSecondAttemptTutorial() {
    IsAnyTutorialEnabled = false;
    HideAll(secondAttemptTutorialRects);
    HideAll(secondAttemptTutorialImages);
    HighlightStep(-1);
    SetAllowTutorial2(false);
    BoardManager* boards = BoardManager::Instance();
    if (hideUpgradesButtonAfterSecondTutorial && boards && boards->CurrentBoardIs(BoardManager::Board::playMenu)) {
        // The controls are hidden at once, the three upgrade buttons only after the delay.
        boards->HideControlls();
        CallAfter(0.5, &SimpleTutorial::DisableUpgrdesButtonsObjects);
    }
    HideTutorialEvent.Raise();
}

void SimpleTutorial::DisableUpgrdesButtonsObjects() {
    for (int step = 0; step < StepCount; ++step)
        if (UpgradeButton* button = ButtonOf(step)) button->DisableButton();
}

void SimpleTutorial::GameplayStarted() {
    // DisableTutorials clears tut1, so a second call would take its other branch and use up the
    // second lesson as well. Unsubscribing first limits this to one start.
    GameManager::Instance()->OnGameplayStart.Unsubscribe(this, &SimpleTutorial::GameplayStarted);
    DisableTutorials();
}

void SimpleTutorial::DisableTutorials() {
    RemoveStepHandlers();
    if (AllowTutorial1())
        DisableFirstAttemptTutorial();
    else
        DisableSecondAttemptTutorial();
}

DESCRIBE(SimpleTutorial, Component) {
    FIELDS(firstAttemptTutorial, secondAttemptTutorialRect1, secondAttemptTutorialImages1, secondAttemptTutorialRect2,
           secondAttemptTutorialImages2, secondAttemptTutorialRect3, secondAttemptTutorialImages3,
           secondAttemptTutorialImages, secondAttemptTutorialRects, reparentMasks, engineMasks, boostMasks, coinsMasks,
           hideUpgradesButtonAfterSecondTutorial);
    // These names count from one, the steps from zero: ClickedButton_1 presses step 0.
    OPERATIONS(ClickedButton_1, ClickedButton_2, ClickedButton_3);
}
