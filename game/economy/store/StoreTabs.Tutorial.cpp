/*
 * Runs the store's tutorial as a routine that waits for the play menu and then takes the steps in
 * order. StartTutorial gathers the helpers of the scene first; each step then switches its own
 * objects and the helpers that answer to its index. A step ends when NextTutorialSteep is called
 * or its page has no offer left. HideTutorial stops the routine by name and hides all the steps.
 */
#include "game/economy/store/StoreTabs.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/store/StoreTabsTutorialHelper.h"
#include "game/economy/upgrades/SimpleTutorial.h"

// A newcomer is shown around the store once, on the play menu before the first run of a scene.

using namespace engine;

static constexpr const char* TutorialRoutine = "TryShowTutorial";

bool StoreTabs::StoreTutorialSteep::CanShow() const {
    return storeTutorialTab == StoreTabEnum::None || AvailableCount(storeTutorialTab) > 0;
}

int StoreTabs::StoreTutorialSteep::Switch(bool on) const {
    if (tutorialObjects.empty() && hideOnTutorial.empty()) return -1;
    SetAllActive(tutorialObjects, on);
    SetAllActive(hideOnTutorial, !on);
    return storeTutorialHelperIndex;
}

bool StoreTabs::CanUseTutorial() {
    // Only the first step has to be possible at the start. A later one whose page is empty still
    // appears, but ends itself after the pause of 0.33 seconds.
    return !tutorialSteeps.empty() && tutorialSteeps.front().CanShow() && !TutorialWasShown() &&
           !SimpleTutorial::IsAnyTutorialEnabled && !GameTutorial::IsAnyTutorialEnabled &&
           !FortuneWheelPopup::IsAnyTutorialShownOrTrying();
}

void StoreTabs::StartTutorial() {
    const auto helpers = FindAll<StoreTabsTutorialHelper>(Inactive::Include);
    storeTabsTutorialHelpers.assign(helpers.begin(), helpers.end());
    IsAnyTutorialTryingShow = true;
    StartRoutine(TryShowTutorial(), TutorialRoutine);
}

static bool IsMenuReady() {
    const auto* boards = BoardManager::Instance();
    return boards && boards->CurrentBoardIs(BoardManager::Board::playMenu, true);
}

static bool IsRunBegun() {
    const auto* boards = BoardManager::Instance();
    return GameManager::inGameplay || GameManager::wasInGameplay ||
           (boards && boards->CurrentBoardIs(BoardManager::Board::gamePlay));
}

Routine StoreTabs::TryShowTutorial() {
    co_await EndOfFrame();
    do {
        co_await EndOfFrame();
        // Leaves before SetTutorialWasShown, so a run begun during the wait does not use up the
        // only showing.
        if (IsRunBegun()) {
            IsAnyTutorialTryingShow = false;
            co_return;
        }
    } while (!IsMenuReady());

    IsAnyTutorialTryingShow = IsAnyTutorialEnabled = true;
    SetTutorialWasShown(true);  // also when it is interrupted
    for (; tutorialCurrentSteepIndex < int(tutorialSteeps.size()); ++tutorialCurrentSteepIndex) {
        tutorialWaintingForInput = true;
        SwitchSteep(tutorialSteeps[tutorialCurrentSteepIndex], true);
        co_await Seconds(0.33);
        while (tutorialWaintingForInput) {
            if (!tutorialSteeps[tutorialCurrentSteepIndex].CanShow())
                tutorialWaintingForInput = false;  // sold, or spent
            co_await NextFrame();
        }
        SwitchSteep(tutorialSteeps[tutorialCurrentSteepIndex], false);
    }
    IsAnyTutorialTryingShow = IsAnyTutorialEnabled = false;
}

void StoreTabs::SwitchSteep(const StoreTutorialSteep& step, bool on) const {
    const int helperIndex = on ? step.Show() : step.Hide();
    for (const auto& helper : storeTabsTutorialHelpers)
        if (helper) on ? helper->Show(helperIndex) : helper->Hide(helperIndex);
}

void StoreTabs::NextTutorialSteep() {
    // A call during the first 0.33 seconds of a step counts too: the step then ends as soon as the
    // pause is over.
    if (IsAnyTutorialEnabled) tutorialWaintingForInput = false;
}

void StoreTabs::HideTutorial() {
    if (tutorialSteeps.empty()) return;
    StopRoutine(TutorialRoutine);
    // The stopped routine no longer reaches its own last line, so the flags are cleared here.
    IsAnyTutorialTryingShow = IsAnyTutorialEnabled = false;
    for (const StoreTutorialSteep& step : tutorialSteeps) SwitchSteep(step, false);
}

void StoreTabsTutorialHelper::OnCreate() {
    // HideTutorial does not reach the helpers from StoreTabs::OnCreate, as their list is filled
    // only in StartTutorial. The first index is enough, since one listed index passes the check in
    // Switch.
    if (hideOnAwake && !storeTutorialHelperIndex.empty()) Hide(storeTutorialHelperIndex.front());
}

void StoreTabsTutorialHelper::Switch(int ifIndex, bool on) const {
    if (std::ranges::count(storeTutorialHelperIndex, ifIndex) == 0) return;
    SetAllActive(tutorialObjects, on);
    SetAllActive(hideOnTutorial, !on);
}

DESCRIBE(StoreTabsTutorialHelper, Component) {
    FIELDS(hideOnAwake, storeTutorialHelperIndex, tutorialObjects, hideOnTutorial);
}
