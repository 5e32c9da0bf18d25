/*
 * Opens and closes the board of special vehicles and handles the presses on it. The board gathers
 * its buttons once, a second after the start, and initialises them at each opening. A press goes
 * to TrainManager, whose OnTruckSwitch event comes back to the buttons and sets their switches.
 */
#include "game/core/audio/SfxManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/DrivingBoard.h"
#include "game/delivery/PremiumTrainSelectButton.h"
#include "game/delivery/PremiumTrainsBoard.h"
#include "game/delivery/TrainManager.h"

// The board of special vehicles and its buttons.

using namespace engine;

static constexpr EditionSet Train{Edition34};

void PremiumTrainsBoard::OnStart() {
    StartRoutine(PrepareBoard());
}

Routine PremiumTrainsBoard::PrepareBoard() {
    co_await RealSeconds(1);
    DrivingBoard::Prepare(Host(), premiumTrainsBoardAnim);
    // Prepare has just hidden the panel, so inactive buttons have to be counted too.
    for (auto* button : AllBelow<PremiumTrainSelectButton>(Inactive::Include))
        premiumTrainSelectButtons.push_back(button);
}

void PremiumTrainsBoard::ShowBoard() {
    const auto* game = TrainGameManager::Instance();
    // The board stays shut while cargo or passengers are being handled, and a second press on an
    // open board does nothing.
    if ((game && game->loadingUnloadingMode) || DrivingBoard::IsShown(premiumTrainsBoardAnim)) return;
    DrivingBoard::PlaySound();
    for (PremiumTrainSelectButton* button : premiumTrainSelectButtons)
        if (button) button->Init();
    DrivingBoard::Open(premiumTrainsBoardAnim);
    if (auto* garage = TrainManager::Instance()) garage->CheckTruck();
}

void PremiumTrainsBoard::HideBoard() {
    // Closing sets the clock running, so a board that isn't shown must not do it: another one may
    // be holding the game still.
    if (!DrivingBoard::IsShown(premiumTrainsBoardAnim)) return;
    DrivingBoard::Close(premiumTrainsBoardAnim);
    DrivingBoard::PlaySound();
}

// The buttons

void PremiumTrainSelectButton::OnStart() {
    if (auto* garage = TrainManager::Instance())
        garage->OnTruckSwitch.Subscribe(this, &PremiumTrainSelectButton::HandleTruckSwitch);
}

// Shows the vehicle as unlocked in every case; ownership isn't asked here.
void PremiumTrainSelectButton::Init() {
    SetAllActive(unlockedContent, true);
    SetAllActive(lockedContent, false);
}

void PremiumTrainSelectButton::SelectVehicle() {
    auto* garage = TrainManager::Instance();
    if (!garage) return;
    // The special trains belong to every player: the first press couples them to the front.
    const bool isGift = ProjectTypeHelper::Is(Train) && garage->ownedRailcars.Get(int(premiumRailcarType)) == 0;
    // A vehicle that is no gift, or a train already owned, takes the usual switch.
    if (!isGift) return garage->SwitchDefaultTruck(premiumRailcarType);
    garage->AddNewRailcar(premiumRailcarType);
    // This moves whichever railcar is last, so the new one has to be added before it.
    garage->MoveLastOneToFirst();
    garage->CheckTruck();
}

void PremiumTrainSelectButton::HandleTruckSwitch(TrainGameManager::RailcarType railcarType) {
    // Buttons of another type switch themselves off here, which leaves on just those that match
    // the vehicle in front.
    SetSwitchPos(railcarType == premiumRailcarType);
}

void PremiumTrainSelectButton::SetSwitchPos(bool on) {
    if (switchObjectOn) switchObjectOn->SetActive(on);
    if (switchObjectOff) switchObjectOff->SetActive(!on);
}

DESCRIBE(PremiumTrainsBoard, Component) {
    FIELDS(premiumTrainsBoardAnim);
    OPERATIONS(ShowBoard, HideBoard);
}
DESCRIBE(PremiumTrainSelectButton, Component) {
    FIELDS(premiumRailcarType, unlockedContent, lockedContent, switchObjectOn, switchObjectOff);
    OPERATIONS(SelectVehicle);
}
