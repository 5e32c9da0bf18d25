/*
 * Opens and closes the board of special vehicles and passes the player's choice on to
 * TrainManager, which changes the vehicle. The answer comes back as an event: OnTruckSwitch
 * carries the type now in front, and a button shows its "on" object if that type is its own. The
 * buttons keep no state of their own for this; opening the board has the event raised again
 * through CheckTruck.
 */
#include "game/delivery/garage/PremiumTrains.h"

#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainManager.h"

// The board of special vehicles and its buttons.

using namespace engine;

void PremiumTrainsBoard::OnStart() {
    StartRoutine(PrepareBoard());
}

Routine PremiumTrainsBoard::PrepareBoard() {
    co_await RealSeconds(1);
    DrivingBoard::Prepare(Host(), premiumTrainsBoardAnim);
    // Buttons on a closed board may be inactive, hence Inactive::Include; without it they would be
    // missing from the list that ShowBoard goes through.
    for (auto* button : AllBelow<PremiumTrainSelectButton>(Inactive::Include))
        premiumTrainSelectButtons.push_back(button);
}

void PremiumTrainsBoard::ShowBoard() {
    const auto* game = TrainGameManager::Instance();
    if ((game && game->loadingUnloadingMode) || DrivingBoard::IsShown(premiumTrainsBoardAnim)) return;
    PlaySfx(SfxClipType::buttonDown);
    for (PremiumTrainSelectButton* button : premiumTrainSelectButtons)
        if (button) button->Init();
    DrivingBoard::Open(premiumTrainsBoardAnim);
    if (auto* garage = TrainManager::Instance()) garage->CheckTruck();
}

void PremiumTrainsBoard::HideBoard() {
    if (!DrivingBoard::IsShown(premiumTrainsBoardAnim)) return;
    DrivingBoard::Close(premiumTrainsBoardAnim);
    PlaySfx(SfxClipType::buttonDown);
}

// The buttons

void PremiumTrainSelectButton::OnStart() {
    if (auto* garage = TrainManager::Instance())
        garage->OnTruckSwitch.Subscribe(this, &PremiumTrainSelectButton::HandleTruckSwitch);
}

void PremiumTrainSelectButton::Init() {
    SetAllActive(unlockedContent, true);
    SetAllActive(lockedContent, false);
}

void PremiumTrainSelectButton::SelectVehicle() {
    auto* garage = TrainManager::Instance();
    if (!garage) return;
    // Outside TrainEdition the special vehicle replaces the front unit, and a second press on the
    // same button brings the usual one back, since SwitchDefaultTruck compares the type with the
    // front.
    if (!ProjectTypeHelper::Is(TrainEdition)) return garage->SwitchDefaultTruck(premiumRailcarType);
    // The special trains belong to every player.
    const int type = int(premiumRailcarType);
    // A count above 0 stays as it is, so a second press can't add a copy.
    if (garage->ownedRailcars.Get(type) == 0) garage->ownedRailcars.Set(type, 1);
    garage->CoupleSpecialTrain(premiumRailcarType);
}

void PremiumTrainSelectButton::HandleTruckSwitch(TrainGameManager::RailcarType railcarType) {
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
