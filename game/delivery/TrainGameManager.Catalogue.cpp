/*
 * Answers which railcars and cargo exist, how they look and are called, and which kind of railcar
 * carries which cargo. Lookups search the two lists from the front, so of duplicate types the
 * first one counts. The way from cargo to railcar goes through a table that MapCargoToUnits builds
 * from the unit templates; OnCreate does so before it handles a loaded level.
 */
#include <algorithm>

#include "engine/core/Log.h"
#include "engine/render/Sprite.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

Sprite* TrainGameManager::RailcarInfo::GetSprite(bool forceOrdinarySprite) const {
    return isPremiumRailcar && !forceOrdinarySprite ? premiumSprite : sprite;
}

std::string TrainGameManager::RailcarInfo::GetName() const {
    // An entry without a key of its own is looked up by the name of its type.
    return Utils::Localizations::LocalizeString::GetLocalizeOrReplaceKey(nameKey.empty() ? NameOf(type) : nameKey);
}

const TrainGameManager::RailcarInfo* TrainGameManager::GetRailcarInfo(RailcarType type) const {
    const auto found = std::ranges::find(RAILCARS_USED_IN_THIS_GAME, type, &RailcarInfo::type);
    // Points into the list itself, so it holds while the list isn't changed. GetRailcarIndex
    // relies on this when it subtracts the start of the list: the third entry gives 2.
    return found == RAILCARS_USED_IN_THIS_GAME.end() ? nullptr : &*found;
}

int TrainGameManager::GetRailcarIndex(RailcarType type) const {
    if (const RailcarInfo* info = GetRailcarInfo(type)) return int(info - RAILCARS_USED_IN_THIS_GAME.data());
    Log::Error("Railcar of type " + NameOf(type) + " not found.");
    return -1;
}

const TrainGameManager::CargoInfo* TrainGameManager::GetCargoInfo(CargoType type) const {
    const auto found = std::ranges::find(CARGO_USED_IN_THIS_GAME, type, &CargoInfo::type);
    if (found != CARGO_USED_IN_THIS_GAME.end()) return &*found;
    Log::Error("Cargo of type " + NameOf(type) + " not found.");
    return nullptr;
}

Sprite* TrainGameManager::GetCargoSprite(CargoType type) const {
    const CargoInfo* info = GetCargoInfo(type);
    return info ? info->sprite.Get() : nullptr;
}

std::string TrainGameManager::GetRailcarName(int index) const {
    // The cast turns a negative index into a huge one, so -1 from GetRailcarIndex also ends in an
    // empty name.
    return size_t(index) < RAILCARS_USED_IN_THIS_GAME.size() ? RAILCARS_USED_IN_THIS_GAME[index].GetName() : "";
}

TrainGameManager::RailcarType TrainGameManager::GetRailcarType(CargoType cargo) const {
    return size_t(cargo) < cargoToRailcarType.size() ? cargoToRailcarType[size_t(cargo)] : RailcarType::notAssigned;
}

bool TrainGameManager::IsRailcarUnlocked(int index) const {
    if (size_t(index) >= RAILCARS_USED_IN_THIS_GAME.size()) return false;
    // unlockAtLevel counts from 0: a value of 3 opens the railcar at index 3, which the start
    // panel shows as level 4. Once the loop count is above 0 the level no longer matters.
    return currentLoopLevelIndex() > 0 || currentLevelIndex() >= RAILCARS_USED_IN_THIS_GAME[index].unlockAtLevel;
}

int TrainGameManager::currentLevelIndex() const {
    return LevelSelectController::CurrentLevelIndex();
}

int TrainGameManager::currentLoopLevelIndex() const {
    auto* levels = LevelSelectController::Instance();
    return levels ? levels->TotalLoopCount() : 0;
}

void TrainGameManager::MapCargoToUnits() {
    cargoToRailcarType.assign(size_t(CargoType::_LENGTH), RailcarType::notAssigned);
    for (const RailcarInfo& info : RAILCARS_USED_IN_THIS_GAME) {
        const auto* unit = info.unitTemplate ? info.unitTemplate->Get<RailcarController>() : nullptr;
        if (!unit) continue;
        // If two units carry the same cargo, the later entry wins: with a hopper before a gondola
        // and coal in both, coal maps to the gondola.
        for (const CargoType cargo : unit->freight.cargoTypes)
            if (size_t(cargo) < cargoToRailcarType.size()) cargoToRailcarType[size_t(cargo)] = unit->railcarType;
    }
}

ENUM(TrainGameManager::RailcarType, notAssigned, gold_express, ghost_train, hand_car, locomotive, flatcar, hopper,
     autorack, tank_car, passenger_car, gondola, cattle_car, container_car, milk_tank_car, refrigerated, concretemix,
     longCargo, animalCage, curtainSider, heavyCargo, truck_kraz, truck_euro, truck_tesla, truck_8x8, water_tank_car,
     bus_upgrade_1, bus_upgrade_2, bus_upgrade_3, bus_upgrade_4, bus_upgrade_5, bus_upgrade_6, bus_upgrade_7,
     bus_upgrade_8, bus_upgrade_9, bus_upgrade_10, bus_upgrade_11, bus_premiumBus1, bus_premiumBus2, bus_premiumBus3,
     bus_premiumBus4, aircraft_premium_B2, aircraft_premium_NASA, aircraft_premium_UFO, _LENGTH);
// _LENGTH gives the size of the table from cargo to railcar; a cargo numbered at or above it would
// get no railcar.
ENUM(TrainGameManager::CargoType, none, coal, sand, wood, car, fuel, passengers, pipes, gold, container, milk, cow, hay,
     crate, tank, wrecked_cars, cement, food_pallet, pig, frozen, wind_power_plant, water, snow_scooter, _LENGTH);
DESCRIBE(TrainGameManager::RailcarInfo) {
    FIELDS(unitTemplate, type, sprite, premiumSprite, isPremiumRailcar, unlockAtLevel, hideInButtons, nameKey);
}
DESCRIBE(TrainGameManager::CargoInfo) {
    FIELDS(type, sprite, workerSprite);
}
