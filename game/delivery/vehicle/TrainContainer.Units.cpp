/*
 * Builds the vehicle's list of units from the children of its host, takes the vehicle apart and
 * answers questions about the units. Templates are first copied below the host; AddUnit then links
 * each new unit to the one in front, initialises it and counts its kind. `railcars` follows the
 * order of the children, and a unit's index is its place in that list. Most questions go through
 * Count and First, which pass over empty references.
 */
#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

// Construction

void TrainContainer::CreateTrain() {
    // Emptied first, so building again neither lists nor counts a unit twice.
    railcars.clear();
    railcarsTypesCount.fill(0);
    for (SceneObject* child : Host()->Children()) AddUnit(child->Get<RailcarController>());
    // A vehicle that doesn't look ahead is set going here; with `useRaycast` both states stay as
    // they are.
    if (!useRaycast) {
        SwitchTrainLoadState(TrainLoadState::driving);
        SwitchTrainMoveState(TrainMoveState::autoAcceleration);
    }
    // Traffic ends here: cargo preview, engine upgrade, sounds and camera are brought up to date
    // for the player's vehicle only.
    if (!MAIN_TRAIN) return;
    UnitsChanged();
    SetAudioSfxState(SfxManager::SfxEnabled());
    if (auto* camera = TrainCamera::Instance()) camera->UpdatedMainTrain();  // its anchor hangs on the old units
}

void TrainContainer::CreateTrain(const std::vector<RailcarType>& railcarsID) {
    // Children that are already there stay in front of the copies, as CreateTrain collects both. A
    // kind without a template is left out.
    for (const RailcarType type : railcarsID) CopyTemplate(type);
    CreateTrain();
}

void TrainContainer::DestroyTrain() {
    // Keeps the place on the path for the units built next. Without a first unit or an animation
    // state the earlier value stays.
    if (const auto* unit = FirstUnit();
        unit && !unit->onPath.animationStates.empty() && unit->onPath.animationStates.front())
        currentInitAnimationNormalizedTime = unit->onPath.animationStates.front()->NormalizedTime();
    // `railcars` and the counts keep their contents here; the next CreateTrain clears them.
    for (SceneObject* child : Host()->Children()) {
        child->SetParent(nullptr);
        Destroy(child);
    }
}

// Extends the standing list, so the other units keep their index.
void TrainContainer::Append(RailcarType type) {
    if (const SceneObject* object = CopyTemplate(type)) AddUnit(object->Get<RailcarController>());
    UnitsChanged();
}

SceneObject* TrainContainer::CopyTemplate(RailcarType type) const {
    const auto* game = TrainGameManager::Instance();
    const auto* info = game ? game->GetRailcarInfo(type) : nullptr;
    return info && info->unitTemplate ? Copy(info->unitTemplate, Host()) : nullptr;
}

void TrainContainer::AddUnit(RailcarController* unit) {
    if (!unit) return;
    if (!railcars.empty()) {
        // The new unit isn't in the list yet, so back() is still the unit in front of it.
        unit->prevRailcar = railcars.back();
        railcars.back()->nextRailcar = unit;
    }
    railcars.push_back(unit);
    // Comes after push_back: the third unit finds a size of 3 and gets index 2.
    unit->Init(this, int(railcars.size()) - 1, useRaycast);
    if (unit->railcarType != RailcarType::notAssigned) ++railcarsTypesCount.at(size_t(unit->railcarType));
}

void TrainContainer::UnitsChanged() {
    if (auto* level = TrainLevelManager::Instance()) level->UpdateCargoPreview();
    if (auto* upgrades = TrainUpgradesManager::Instance()) upgrades->SetMainTrainEngineUpgrade();
}

// Questions about the units

RailcarController* TrainContainer::FirstUnit() const {
    return railcars.empty() ? nullptr : railcars.front().Get();
}

// The null check comes before the test, so a test may take its unit by reference.
template <class Test>
static int Count(const std::vector<Ref<RailcarController>>& units, Test test) {
    return int(std::ranges::count_if(units, [&](RailcarController* unit) { return unit && test(*unit); }));
}

// Searches front to back, so of several matches the one nearest the front wins.
template <class Test>
static RailcarController* First(const std::vector<Ref<RailcarController>>& units, Test test) {
    const auto found = std::ranges::find_if(units, [&](RailcarController* unit) { return unit && test(*unit); });
    return found == units.end() ? nullptr : found->Get();
}

// Locomotives count neither here nor as full, so both counts together give the number of wagons.
int TrainContainer::GetEmptyWagonCount() const {
    return Count(railcars, [](auto& unit) { return !unit.IsLocomotive() && !unit.railcarIsLoaded; });
}

int TrainContainer::GetFullWagonCount() const {
    return Count(railcars, [](auto& unit) { return !unit.IsLocomotive() && unit.railcarIsLoaded; });
}

int TrainContainer::GetRailcarCount(RailcarType type) const {
    return Count(railcars, [&](auto& unit) { return unit.railcarType == type; });
}

RailcarController* TrainContainer::GetRailcarWithType(RailcarType type, bool fullOrEmpty) const {
    return First(railcars, [&](auto& unit) { return unit.railcarType == type && unit.railcarIsLoaded == fullOrEmpty; });
}

int TrainContainer::GetRailcarWithTypeCount(RailcarType type, bool fullOrEmpty) const {
    return Count(railcars, [&](auto& unit) { return unit.railcarType == type && unit.railcarIsLoaded == fullOrEmpty; });
}

// Counts what the units can carry, loaded or not: a unit that lists the cargo twice adds 2.
int TrainContainer::GetRailcarWithCargoCount(CargoType cargo) const {
    int count = 0;
    for (const RailcarController* unit : railcars)
        if (unit) count += int(std::ranges::count(unit->freight.cargoTypes, cargo));
    return count;
}

int TrainContainer::GetFullRailcarWithCargoCount(CargoType cargo) const {
    return Count(railcars, [&](auto& unit) { return unit.railcarIsLoaded && unit.currentLoadedCargoType == cargo; });
}

RailcarController* TrainContainer::GetRailcarWithCargo(CargoType cargo, bool fullOrEmpty) const {
    // Here a unit can be partly full: with 3 of 10 seats taken it has both cargo to unload and
    // room to load.
    const bool countsPassengers = ServedOncePerStop();
    return First(railcars, [&](auto& unit) {
        if (fullOrEmpty) {
            const bool hasCargo = countsPassengers ? unit.busCurrentPassengers() > 0 : unit.railcarIsLoaded;
            return hasCargo && unit.currentLoadedCargoType == cargo;
        }
        const bool hasRoom =
            countsPassengers ? unit.busCurrentPassengers() < unit.BusCapacity() : !unit.railcarIsLoaded;
        return hasRoom && unit.IsCompatibleWithCargo(cargo);
    });
}

void TrainContainer::MarkFirstRailcarAsLoaded(CargoType cargo) {
    RailcarController* unit = ServedOncePerStop() ? PlayersFirstUnit() : GetRailcarWithCargo(cargo, false);
    if (unit) unit->MarkAsLoaded(cargo);
}

TrainContainer::Pose TrainContainer::GetCameraPositionAndRotation(float factor) const {
    // With 5 units and a factor of 0.6 the place is 0.6 * 4 = 2.4, which lies 0.4 of the way from
    // unit 2 to unit 3. At factor 1 the index after the last is asked for, and the overload below
    // limits it.
    const float place = Clamp01(factor) * float(int(railcars.size()) - 1);
    const int index = int(place);
    const Pose a = GetCameraPositionAndRotation(index), b = GetCameraPositionAndRotation(index + 1);
    const float share = place - float(index);
    return {Lerp(a.position, b.position, share), Blend(a.rotation, b.rotation, share)};
}

TrainContainer::Pose TrainContainer::GetCameraPositionAndRotation(int index) const {
    // Needs at least one unit, as at() throws on an empty list. An index past the end gives the
    // last unit, and so does a negative one, which turns into a huge number in the cast.
    const RailcarController& unit = *railcars.at(std::min(size_t(index), railcars.size() - 1));
    return {unit.Position(), unit.Rotation()};
}
