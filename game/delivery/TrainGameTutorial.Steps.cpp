/*
 * Decides when the lessons open. The start of a level picks one path by level index, while
 * separate entry points serve driving, the cabin and the end of a level. After a delay a step is
 * commonly checked again through OpenIfCan, because the player may have finished it meanwhile.
 * Open fills the board for the step and then slides it in; currentStep is the state these routines
 * share with the code that closes a step. Vehicle, garage and cabin may be absent, and the small
 * helpers turn that into a plain answer.
 */
#include "game/delivery/TrainGameTutorial.h"

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/core/ui/Window_Confetti.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainManager.h"
#include "game/delivery/stops/TrainResultPage.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/economy/menus/LanguagesPanel.h"
#include "game/services/achievements/MobileGameServicesManager.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using Step = TrainGameTutorial::TutorialStep;

static int UnitCount(RailcarType type) {
    const TrainContainer* vehicle = PlayersVehicle();
    return vehicle ? vehicle->GetRailcarCount(type) : 0;
}

/// On the vehicle or in the yard: who has taken it off needn't buy another one.
static bool IsOwned(RailcarType type) {
    const auto* garage = TrainManager::Instance();
    return UnitCount(type) > 0 || (garage && garage->ownedRailcars.Get(int(type)) > 0);
}

/// The kind that is bought first and stands in the way later.
static RailcarType RemovableWagon() {
    return ProjectTypeHelper::Is({Edition37}) ? RailcarType::autorack : RailcarType::hopper;
}

/// How many wagons the vehicle has of the kind with which the player begins.
static int FirstWagonCount() {
    // The condition before the question mark is the whole "or". In the remaining editions the
    // count is 0, which keeps both the lesson about the second wagon and the one about detaching
    // from opening.
    if (ProjectTypeHelper::Is({Edition34})) return UnitCount(RailcarType::hopper);
    return ServedOncePerStop() || ProjectTypeHelper::Is({Edition37}) ? UnitCount(RailcarType::autorack) : 0;
}

static bool IsCargoHandled() {
    const auto* game = TrainGameManager::Instance();
    return game && game->loadingUnloadingMode;
}

/// A lesson must not cover what the player has just opened.
static bool IsBoardOpen() {
    const auto* game = TrainGameManager::Instance();
    return game && game->IsAnyPopupShown();
}

void TrainGameTutorial::Open(Step step) {
    // Filling comes first, so the board never slides in with the texts of the step before. Whether
    // the step may be shown is not asked here; that is up to the caller or OpenIfCan.
    ApplyTutorialValues(step);
    ShowBoard();
}

void TrainGameTutorial::OpenIfCan(Step step) {
    if (CanShowStep(step)) Open(step);
}

// Start of a level

void TrainGameTutorial::OnStart() {
    if (tutorialButton) tutorialButton->clicked.Subscribe(this, &TrainGameTutorial::TutorialButtonDown);
    if (tutorialBoardAnim) tutorialBoardAnim->HideImmediately();
    UI::Languages::LanguagesPanel::LanguageChangedEvent.Subscribe(this, &TrainGameTutorial::HandleLanguage);
    // The index starts at 0, so 1 is the second level. Level 0 also ends in the last branch, once
    // neither of its two lessons applies.
    const int level = LevelSelectController::CurrentLevelIndex();
    if (level == 0 && CanShowStep(Step::welcome))
        StartRoutine(Welcome());
    else if (level == 0 && CanShowStep(Step::buy_first_wagon) && !ServedOncePerStop())
        CallAfter(5, &TrainGameTutorial::HopperTutorial);  // the game was left before the first wagon
    else if (level == 1)
        StartRoutine(FlatcarAndBonusLessons());
    else if (level == 2)
        StartRoutine(DetachWagonsLesson());
    else if (level == 3 && ProjectTypeHelper::Is({Edition34}))
        StartRoutine(ContainerCarLesson());
    else
        StartRoutine(AskForRating());
}

static bool IsBehindOtherBoard() {
    const auto* boards = BoardManager::Instance();
    return boards && !boards->CurrentBoardIs(BoardManager::Board::playMenu);
}

Routine TrainGameTutorial::Welcome() {
    co_await RealSeconds(5);
    while (IsBehindOtherBoard()) co_await NextFrame();
    Open(Step::welcome);
}

Routine TrainGameTutorial::WaitWithBlocker(double seconds) {
    // The blocker is up just for the wait and goes before the lesson opens. The flatcar and the
    // container lesson share it.
    SetActive(buyAFlatcarBlocker, true);
    co_await Seconds(seconds);
    SetActive(buyAFlatcarBlocker, false);
}

Routine TrainGameTutorial::FlatcarAndBonusLessons() {
    // Read once, before the lesson can change the answer, because it also sets the later pause: 5
    // + 3 seconds when the flatcar came first, 5 seconds when it did not.
    const bool canBuyFlatcar = CanShowStep(Step::buy_first_wagon_at_level2);
    if (canBuyFlatcar) {
        co_await WaitWithBlocker(5);
        if (!IsOwned(RailcarType::flatcar)) OpenIfCan(Step::buy_first_wagon_at_level2);
    }
    if (!CanShowStep(Step::bonus)) co_return;
    co_await Seconds(canBuyFlatcar ? 3 : 5);
    // Asked again, since the bonus step may have been done during the pause.
    if (!CanShowStep(Step::bonus)) co_return;
    while (IsCargoHandled() || IsBoardOpen()) co_await RealSeconds(1);
    // A moment of calm after the stop or board is over. The loop below then looks once more, as
    // the player may have opened something in these two seconds.
    co_await RealSeconds(2);
    while (IsCargoHandled() || IsBoardOpen()) co_await NextFrame();
    Open(Step::bonus);
}

Routine TrainGameTutorial::DetachWagonsLesson() {
    if (CanShowStep(Step::level3_detach_unused_wagons_intro)) {
        co_await Seconds(2.5);
        // Without a wagon of the first kind there is nothing to detach, so the lesson is left for
        // another time and not marked as done.
        if (!IsCargoHandled() && FirstWagonCount() > 0) OpenIfCan(Step::level3_detach_unused_wagons_intro);
    }
    co_await AskForRating();
}

Routine TrainGameTutorial::ContainerCarLesson() {
    if (!CanShowStep(Step::buy_a_container_car)) co_return;
    co_await WaitWithBlocker(4);
    if (!IsOwned(RailcarType::container_car)) OpenIfCan(Step::buy_a_container_car);
    co_await Seconds(3);
    OpenIfCan(Step::rate_me);
}

Routine TrainGameTutorial::AskForRating() {
    // Too early means no question in this level, not a later one: at a clock of 45 the routine
    // ends, at 61 it opens the step at about 67.
    if (Clock::RealTime() <= 60 || !CanShowStep(Step::rate_me)) co_return;
    co_await Seconds(6);
    OpenIfCan(Step::rate_me);
}

// While driving

void TrainGameTutorial::ShowSpeedTutorialLevel0(float delay) {
    if (CanShowStep(Step::low_speed)) CallAfter(delay, &TrainGameTutorial::ShowSpeedTutorialLevel0);
}

void TrainGameTutorial::ShowSpeedTutorialLevel1(float delay) {
    if (CanShowStep(Step::low_speed2)) CallAfter(delay, &TrainGameTutorial::ShowSpeedTutorialLevel1);
}

void TrainGameTutorial::HopperTutorial() {
    // Several delayed calls end here, so ownership and the step are checked now and not when the
    // call was set up.
    if (!IsOwned(RemovableWagon())) OpenIfCan(Step::buy_first_wagon);
}

void TrainGameTutorial::HopperSecondTutorial(float delay) {
    if (CanShowStep(Step::buy_second_wagon)) StartRoutine(OpenSecondWagonLesson(delay));
}

Routine TrainGameTutorial::OpenSecondWagonLesson(float delay) {
    co_await Seconds(delay);
    co_await NextFrame();
    while (TrainResultPage::IsOnScreen()) co_await NextFrame();
    // Counted only after the result page has gone. With 0 the first wagon is not on the vehicle,
    // with 2 the lesson has been learnt already.
    if (FirstWagonCount() == 1) OpenIfCan(Step::buy_second_wagon);
}

void TrainGameTutorial::ShowBusUpgradeTutorial() {
    // The first wagon has priority: as long as that step is open, the container step is not
    // considered.
    if (CanShowStep(Step::buy_first_wagon)) return CallAfter(0.5, &TrainGameTutorial::HopperTutorial);
    const TrainContainer* vehicle = PlayersVehicle();
    const RailcarController* first = vehicle ? vehicle->FirstUnit() : nullptr;
    if (first && first->railcarType == RailcarType::locomotive && CanShowStep(Step::buy_a_container_car))
        CallAfter(0.5, &TrainGameTutorial::SecondBusUpgradeTutorial);
}

void TrainGameTutorial::TryShowGet250Tutorial() {
    if (CanShowStep(Step::get250)) CallAfter(1, &TrainGameTutorial::ShowGet250Tutorial);
}

Routine TrainGameTutorial::WaitForRemoveWagons() {
    const auto removed = size_t(RemovableWagon());
    const auto isStillUsed = [removed] {
        const auto* garage = TrainManager::Instance();
        // No garage, or a list too short for this kind, counts as still in use, so the routine
        // goes on waiting and does not finish the step by mistake.
        return !garage || removed >= garage->usedRailcars.size() || garage->usedRailcars[removed] > 0;
    };
    do co_await RealSeconds(0.5);
    while (isStillUsed());
    // The step may have been closed by hand meanwhile.
    if (currentStep == Step::level3_detach_unused_hoppers_button_dec) NextStep();
}

/// The image comes back by itself for a moment after the step has opened.
Routine TrainGameTutorial::HoldWheelImageBack() {
    const Ref<UiImage> image = wheelImageToDisableOnTutorialStep1;
    for (const double end = Clock::RealTime() + 1; image && Clock::RealTime() < end;) {
        if (image->IsEnabled()) image->SetEnabled(false);
        co_await NextFrame();
    }
    // A lesson closed within this second had its image switched on by TutorialButtonDown and off
    // again by the loop. Closed after 0.4 seconds, it gets the image back here at the end of the
    // second.
    if (image && !DrivingBoard::IsShown(tutorialBoardAnim)) image->SetEnabled(true);
}

// Cabin service

/// Without the error about a scene that has none.
static const CabinServiceManager* Cabin() {
    return Utils::SceneSingleton<CabinServiceManager>::Instance();
}

static const GuiRectAnim* CabinPopup() {
    return Cabin() ? Cabin()->popupAnim.Get() : nullptr;
}

void TrainGameTutorial::TryToShowCabinServicesTutorial() {
    if (CanShowStep(Step::open_cabin_service_popup)) CallAfter(0.66, &TrainGameTutorial::ShowCabinServicesTutorial);
}

void TrainGameTutorial::ShowCabinServicesTutorial() {
    if (!CanShowStep(Step::open_cabin_service_popup)) return;
    if (const GuiRectAnim* popup = CabinPopup(); !popup || !popup->show) {
        const bool isBellThere = !Cabin() || Cabin()->IsFlightActive();  // else it comes with a later wish
        return isBellThere ? Open(Step::open_cabin_service_popup) : void();
    }
    // Set by hand, without filling a board, so that the NextStep that follows marks this step as
    // completed.
    currentStep = Step::open_cabin_service_popup;  // the player was faster
    ShowNextCabinServicesTutorial();
}

void TrainGameTutorial::ShowNextCabinServicesTutorial() {
    // Unless it moves on by itself, NextStep leaves currentStep on the step just closed. The range
    // check and the "plus one" below rely on that.
    NextStep();
    if (currentStep < Step::open_cabin_service_popup || currentStep > Step::open_cabin_service_4) return;
    // Stays up for the two seconds until NextCabinTutorial, which takes it away whether or not it
    // opens the next step.
    SetActive(cabinServicesTutorialBlocker, true);
    nextCabinTutorial = Step(int(currentStep) + 1);
    if (nextCabinTutorial == Step::open_cabin_service_2 && ProjectTypeHelper::Is({Edition46}))
        nextCabinTutorial = Step::open_cabin_service_3;
    CallAfter(2, &TrainGameTutorial::NextCabinTutorial);
}

void TrainGameTutorial::NextCabinTutorial() {
    SetActive(cabinServicesTutorialBlocker, false);
    // At a stop the cabin closes by itself: the lesson waits until it is opened again.
    const GuiRectAnim* cabin = CabinPopup();
    if (!cabin || cabin->show) Open(nextCabinTutorial);
}

// End of a level

void TrainGameTutorial::ShowLevelCompletedTutorial(int levelNumber) {
    // Same order as in Open, with the confetti started between filling the board and showing it.
    ApplyTutorialValues(LevelCompletedStep(levelNumber));
    if (confetti) confetti->Show(float(LevelSelectController::CurrentLevelIndex() + 1));
    ShowBoard();
    if (auto* achievements = MobileGameServicesManager::Instance()) achievements->RegisterLevelCompleted(1);
}
