/*
 * Holds the composition of the player's vehicle as a list of unit types, front first, from which
 * the stored text, the used counts and the vehicle on the path are made. A swap collects the
 * cargo, alters trainConfig, rebuilds the vehicle and restores the cargo. Collecting must come
 * before the rebuild, which destroys the units that hold the cargo. Adding or removing a unit on
 * the board alters and saves the list at once, but the rebuild waits for ApplyButton.
 */
#include "game/delivery/garage/TrainManager.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Parse.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/vehicle/PlayersVehicle.h"

using namespace engine;
using CargoType = TrainGameManager::CargoType;

static constexpr const char* CompositionKey = "trainString";

// Set-up

TrainManager* TrainManager::Instance() {
    auto* found = SceneSingleton::Instance();
    // Whoever asks first sets the manager up, so it can be used before its own OnStart.
    if (found && !found->initialised) found->Init();
    return found;
}

void TrainManager::Init() {
    initialised = true;  // what follows asks for the manager again
    // The composition comes first: InitButtons ends by refreshing the board, which reads the used
    // counts.
    LoadSceneTrain();
    InitButtons();
    if (PlayersVehicle()) RebuildTrain();
    DrivingBoard::Prepare(addRailcarBoardTrans, addRailcarBoardAnim);
}

void TrainManager::OnStart() {
    Instance();
    StartRoutine(BuildLateTrain());
}

/// The vehicle may stand in the level's scene, which comes after this one.
Routine TrainManager::BuildLateTrain() {
    while (!PlayersVehicle()) co_await NextFrame();
    if (!isBuilt) RebuildTrain();
}

// The composition

void TrainManager::LoadSceneTrain() {
    trainString = SettingsStore::GetText(CompositionKey, defaultTrain);
    if (trainString.empty()) trainString = defaultTrain;
    constexpr int Locomotive = int(RailcarType::locomotive);
    if (ownedRailcars.Get(Locomotive) == 0) ownedRailcars.Set(Locomotive, 1);
    // ReadComposition clears the list before it reads, so nothing of a text that failed halfway is
    // left when the default is read.
    if (!ReadComposition(trainString)) ReadComposition(defaultTrain);
    CountUsed();
}

/// A kind that can be built: an older or newer version may have had others.
static bool IsKnownUnit(int type) {
    const auto* game = TrainGameManager::Instance();
    return type >= 0 && type < int(TrainManager::RailcarType::_LENGTH) &&
           (!game || game->GetRailcarInfo(TrainManager::RailcarType(type)));
}

bool TrainManager::ReadComposition(const std::string& text) {
    trainConfig.clear();
    for (size_t start = 0; start <= text.size();) {
        // The last element has no separator after it, so npos is cut to the length. For "4;7" the
        // ends are 1 and 3, and the start moves from 0 to 2 to 4, past the length 3, which ends
        // the loop.
        const size_t end = std::min(text.find(';', start), text.size());
        const std::string element = text.substr(start, end - start);
        const auto type = ParseWhole<int>(element);
        if (!type || !IsKnownUnit(*type)) {
            Log::Error("String contains invalid integer values. element = " + element);
            return false;
        }
        trainConfig.push_back(RailcarType(*type));
        start = end + 1;
    }
    return true;
}

void TrainManager::SaveSceneTrain() {
    trainString.clear();
    for (const RailcarType type : trainConfig)
        trainString += (trainString.empty() ? "" : ";") + std::to_string(int(type));
    // An empty composition is stored as empty text, which LoadSceneTrain replaces with the default
    // one.
    SettingsStore::SetText(CompositionKey, trainString);
}

void TrainManager::CountUsed() {
    usedRailcars.assign(size_t(RailcarType::_LENGTH), 0);
    for (const RailcarType type : trainConfig)
        if (type > RailcarType::notAssigned) ++usedRailcars[size_t(type)];
}

int TrainManager::GetRailcarTypeCount(RailcarType railcarType) const {
    return int(std::ranges::count(trainConfig, railcarType));
}

void TrainManager::AddNewRailcar(RailcarType railcarType) {
    ownedRailcars.Set(int(railcarType), ownedRailcars.Get(int(railcarType)) + 1);
    trainConfig.push_back(railcarType);
    CountUsed();
    SaveSceneTrain();
    if (auto* train = PlayersVehicle()) train->Append(railcarType);
    if (DrivingBoard::IsShown(addRailcarBoardAnim)) UpdatePanelButtons();
}

void TrainManager::AddRailcarToTrain(RailcarType railcarType) {
    trainConfig.push_back(railcarType);
    CountUsed();
    SaveSceneTrain();
    UpdatePanelButtons();
}

void TrainManager::DecRailcarToTrain(RailcarType railcarType) {
    // Of several units of this type the one nearest the front goes: [A, B, C, B] less one B
    // becomes [A, C, B].
    const auto first = std::ranges::find(trainConfig, railcarType);
    if (first == trainConfig.end()) return;
    trainConfig.erase(first);
    CountUsed();
    SaveSceneTrain();
    UpdatePanelButtons();
}

// The vehicle on the path

void TrainManager::RebuildTrain() {
    auto* train = PlayersVehicle();
    if (!train) return;
    // isBuilt turns true only once there is a vehicle; the early return above leaves it alone.
    // Stored passengers thus board at the first build and not after later swaps.
    const bool isFirstTime = !std::exchange(isBuilt, true);
    train->DestroyTrain();
    train->CreateTrain(trainConfig);
    if (isFirstTime) BringBackPassengers();
}

/// Who was on board when the level was left half done, and what their wishes have earned.
void TrainManager::BringBackPassengers() {
    if (!ServedOncePerStop()) return;
    auto* service = ProjectTypeHelper::Is(CabinServiceEditions) ? CabinServiceManager::Instance() : nullptr;
    if (service) service->BringBackEarnings();  // they are paid once the last guest has walked away
    const int passengers = RailcarController::StoredPassengers();
    if (passengers <= 0) return;
    // There is no old unit to collect from, so the stored number is put where CollectCargoInfo
    // would leave it, and RestoreCargo does the rest.
    savedCargo.assign(size_t(CargoType::_LENGTH), 0);
    savedCargo[size_t(CargoType::passengers)] = passengers;
    RestoreCargo();
    if (auto* unit = PlayersFirstUnit(); service && unit)  // they go on having wishes
        service->FlightStart(unit->busCurrentPassengers(), unit->BusCapacity(), unit->BusMaxUpgradeCapacity(), false);
}

void TrainManager::SwitchDefaultTruck(RailcarType railcarType) {
    if (trainConfig.empty()) return;
    CollectCargoInfo();
    // Choosing the vehicle already in front means going back to the usual one: the bus that fits
    // the seats upgrade, or the locomotive. railcarType is overwritten, so the event at the end
    // names the vehicle that is really in front.
    if (trainConfig.front() == railcarType) {
        const auto* upgrades = ServedOncePerStop() ? TrainUpgradesManager::Instance() : nullptr;
        railcarType = upgrades ? upgrades->GetBusPerCurrentSeatsUpgrade() : RailcarType::locomotive;
    }
    trainConfig.front() = railcarType;
    CountUsed();
    RebuildTrain();
    // Before the cargo: SetBusPassengers also works out whether the unit is full, so the seats
    // must be right by then.
    SetSeats(railcarType);
    RestoreCargo();
    SaveSceneTrain();
    if (auto* upgrades = ServedOncePerStop() ? TrainUpgradesManager::Instance() : nullptr) {
        upgrades->UpdateUpgradeLabels();
        upgrades->UpdateBusUpgradeChunks(false);
    }
    OnTruckSwitch.Raise(railcarType);
}

/// Special vehicles that count passengers keep the step.
void TrainManager::SetSeats(RailcarType railcarType) {
    const auto* game = TrainGameManager::Instance();
    const auto* info = game ? game->GetRailcarInfo(railcarType) : nullptr;
    if (ServedOncePerStop() && info && info->isPremiumRailcar) return;
    const auto* upgrades = TrainUpgradesManager::Instance();
    if (auto* unit = PlayersFirstUnit(); unit && upgrades)
        unit->SetCurrentUpgrade(upgrades->CalculateBusUpgradeFromSeatsUpgrade());
}

bool TrainManager::LoadNextBus() {
    if (trainConfig.empty()) return false;
    const RailcarType front = trainConfig.front();
    // An empty train, a special bus in front or a vehicle with no successor returns false before
    // anything has changed.
    if (TrainGameManager::IsSpecialBus(front)) return false;
    const auto* next = TrainUpgradesManager::GetNextVehicle(front);
    if (!next) return false;
    if (auto* game = TrainGameManager::Instance()) game->DisableCruiseControll();
    CollectCargoInfo();
    trainConfig.front() = next->type;  // what it tows comes along
    CountUsed();
    RebuildTrain();
    RestoreCargo();
    SaveSceneTrain();
    return true;
}

void TrainManager::CoupleSpecialTrain(RailcarType railcarType) {
    CollectCargoInfo();
    // Must be read before the erase. From [locomotive, A] a special S gives [S, locomotive, A];
    // chosen again, S goes and the locomotive leads. If S leaves nothing behind, or a type above
    // locomotive in front, a locomotive is put there to lead.
    const bool wasInFront = !trainConfig.empty() && trainConfig.front() == railcarType;
    std::erase(trainConfig, railcarType);
    if (!wasInFront)
        trainConfig.insert(trainConfig.begin(), railcarType);
    else if (trainConfig.empty() || trainConfig.front() > RailcarType::locomotive)
        trainConfig.insert(trainConfig.begin(), RailcarType::locomotive);
    CountUsed();
    RebuildTrain();
    RestoreCargo();
    SaveSceneTrain();
    UpdatePanelButtons();
    CheckTruck();
}

void TrainManager::MoveLastOneToFirst() {
    if (trainConfig.empty()) return;
    CollectCargoInfo();
    // [A, B, C] becomes [C, A, B]. The number of each type stays the same, so no recount is
    // needed; end() - 1 relies on the check for an empty list above.
    std::rotate(trainConfig.begin(), trainConfig.end() - 1, trainConfig.end());
    RebuildTrain();
    SaveSceneTrain();
    RestoreCargo();
    UpdatePanelButtons();
}

void TrainManager::CheckTruck() {
    if (!trainConfig.empty()) OnTruckSwitch.Raise(trainConfig.front());
}

// The cargo on board

static GarbageGameController* Garbage() {
    return ProjectTypeHelper::Is(GarbageTruckEdition) ? GarbageGameController::Instance() : nullptr;
}

/// Back onto the truck, from which it is taken while the vehicle changes.
void TrainManager::RestoreTrash() {
    if (auto* garbage = Garbage()) garbage->ExecuteAfterTruckDestroy();
}

void TrainManager::CollectCargoInfo() {
    // Needs a RestoreTrash later on, through RestoreCargo after a rebuild or directly when the
    // board is cancelled.
    if (auto* garbage = Garbage()) garbage->ExecuteBeforeTruckDestroy();
    savedCargo.assign(size_t(CargoType::_LENGTH), 0);
    if (ServedOncePerStop()) {
        if (const auto* unit = PlayersFirstUnit())
            savedCargo[size_t(CargoType::passengers)] = unit->busCurrentPassengers();
    } else if (const auto* train = PlayersVehicle()) {
        // Only the number of full units for each cargo is noted, not their places. RestoreCargo
        // marks units once for each one counted, so after a change of order the load may ride
        // elsewhere.
        for (size_t cargo = 0; cargo < savedCargo.size(); ++cargo)
            savedCargo[cargo] = train->GetFullRailcarWithCargoCount(CargoType(cargo));
    }
}

void TrainManager::RestoreCargo() {
    RestoreTrash();
    if (savedCargo.empty()) return;
    if (ServedOncePerStop()) {
        if (auto* unit = PlayersFirstUnit()) {
            const int passengers = savedCargo[size_t(CargoType::passengers)];
            unit->MarkAsLoaded(CargoType::passengers);
            unit->SetBusPassengers(passengers);  // also tells whether it is full
            unit->RestorePassengerObjects(passengers);
        }
    } else if (auto* train = PlayersVehicle()) {
        for (size_t cargo = 0; cargo < savedCargo.size(); ++cargo)
            for (int i = 0; i < savedCargo[cargo]; ++i) train->MarkFirstRailcarAsLoaded(CargoType(cargo));
    }
    // The units are new after a rebuild, so the engine upgrade has to be applied again.
    if (auto* upgrades = TrainUpgradesManager::Instance()) upgrades->SetMainTrainEngineUpgrade();
}

DESCRIBE(TrainManager, Component) {
    FIELDS(addRailcarBoardTrans, addRailcarBoardAnim, buttonsParent, previewParent, firstPreviewRailcarIcon,
           applyButton, defaultTrain);
    OPERATIONS(ButtonAddOwnedRailcarToTrainClicked, ButtonDecOwnedRailcarToTrainClicked, ShowBoard, ApplyButton,
               CancelButton, MoveLastOneToFirst);
}
