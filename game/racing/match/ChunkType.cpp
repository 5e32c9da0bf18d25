/*
 * Answers how fast and how high a vehicle goes on this piece of road and which vehicles suit it
 * best. Speed and height come from the first entry of vehicleParams that names the type, the best
 * vehicles from the entry with the highest speed. The choices for player and opponent are drawn at
 * the first request and kept until ClearCachedValues. Drawing them on the template before it is
 * copied gives all its copies the same answer.
 */
#include "game/racing/match/ChunkType.h"

#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkParticles.h"
#include "game/racing/match/ChunkTypeController.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

void ChunkType::OnCreate() {
    // Effects that are switched off at this moment are collected as well, since StartChunk has to
    // reach them later.
    for (auto* effect : AllBelow<ChunkParticles>(Inactive::Include)) chunkParticles.push_back(effect);
    for (const auto& object : randomEnableObjects) object->SetActive(Random::Shared().Range(0, 3) == 0);
}

// How vehicles drive here

float ChunkType::VehicleChunkParams::TargetHeight(CarTypeEnum type) const {
    // A type that isn't among the alternatives, such as carType itself, gets a place past the end
    // and so targetHeight. The same goes for alternatives without a height: with three types and
    // two heights, the third type uses targetHeight.
    const size_t place = std::ranges::find(alternativeCarTypes, type) - alternativeCarTypes.begin();
    return place < std::min(alternativeCarTypes.size(), alternativeCarHeight.size()) ? alternativeCarHeight[place]
                                                                                     : targetHeight;
}

const ChunkType::VehicleChunkParams* ChunkType::Find(CarTypeEnum type) const {
    const auto found = std::ranges::find_if(vehicleParams, [&](const auto& params) { return params.Contains(type); });
    return found == vehicleParams.end() ? nullptr : &*found;
}

float ChunkType::GetSpeedMultiplier(CarTypeEnum type) const {
    const auto* params = Find(type);
    return params ? params->speedMultiplier : 0.5f;
}

float ChunkType::GetTargetHeight(CarTypeEnum type) const {
    const auto* params = Find(type);
    return params ? params->TargetHeight(type) : 0;
}

// The best vehicles

std::vector<CarTypeEnum> ChunkType::BestCarTypes() const {
    // Among equal speeds the first entry wins: of 0.8, 1.2 and 1.2 it is the second. Its main type
    // comes first in the result and the alternatives follow in their order, which BestCarTypeTier
    // and ChooseBestCarType rely on.
    const auto best = std::ranges::max_element(vehicleParams, {}, &VehicleChunkParams::speedMultiplier);
    if (best == vehicleParams.end()) return {};
    std::vector<CarTypeEnum> types{best->carType};
    types.insert(types.end(), best->alternativeCarTypes.begin(), best->alternativeCarTypes.end());
    return types;
}

CarTypeEnum ChunkType::ChooseBestCarType() const {
    // An index into the joined list: 0 is the main type, so 2 is the second alternative.
    constexpr size_t Legendary = 2;
    std::vector<CarTypeEnum> types = BestCarTypes();
    // This and the single type are returned without asking whether the player owns them; the
    // ownership filter comes only afterwards.
    if (forceUseLegendary && types.size() > Legendary) return types[Legendary];
    if (types.size() == 1) return types.front();
    const auto* race = CarTypeController::Instance();
    std::erase_if(types, [&](CarTypeEnum type) { return !race->IsCarUnlocked(type); });
    const CarTypeEnum newest{ChunkTypeController::LastUnlockedCarValue.Value()};
    // The newest vehicle goes before the random pick. That works only while LastUnlockedCarValue
    // is still set, so the controller clears it after its search.
    if (std::ranges::count(types, newest) > 0) return newest;
    return Quorvane::PickRandom(types).value_or(CarTypeEnum(-1));
}

CarTypeEnum ChunkType::BestCarType() {
    // When no type could be chosen the value stays -1, and the next call draws again.
    if (bestCarType == CarTypeEnum(-1)) bestCarType = ChooseBestCarType();
    return bestCarType;
}

CarTypeEnum ChunkType::RandomBestCarType() {
    if (randomBestCarType == CarTypeEnum(-1))
        randomBestCarType = Quorvane::PickRandom(BestCarTypes()).value_or(CarTypeEnum(-1));
    return randomBestCarType;
}

CarTypeEnum ChunkType::BestCarTypeTier(int tierIndex) {
    const std::vector<CarTypeEnum> types = BestCarTypes();
    // Tier 0 is the main type. A tier outside the list falls back to the player's own best
    // vehicle.
    return tierIndex >= 0 && tierIndex < int(types.size()) ? types[tierIndex] : BestCarType();
}

void ChunkType::ClearCachedValues(bool useLegendary) {
    // Only remembered here; it takes effect when BestCarType draws the next time.
    forceUseLegendary = useLegendary;
    bestCarType = randomBestCarType = CarTypeEnum(-1);
}

// Effects

void ChunkType::StartChunk(CarType* carType) {
    const float speedMultiplier = GetSpeedMultiplier(carType->MyCarType());
    for (const auto& effect : chunkParticles) effect->Enable(carType, speedMultiplier, false);
    OnStartEvent.Raise();
}

void ChunkType::StopChunk() {
    for (const auto& effect : chunkParticles) effect->Disable();
    OnStopEvent.Raise();
}

void ChunkType::SetParticles(CarType* carType, float speedMultiplier) {
    for (const auto& effect : chunkParticles) effect->Enable(carType, speedMultiplier, true);
}

void ChunkType::UpdateParticles(CarType* carType) {
    for (const auto& effect : chunkParticles) effect->UpdateParticles(carType);
}

DESCRIBE(ChunkType::VehicleChunkParams) {
    FIELDS(carType, alternativeCarTypes, alternativeCarHeight, speedMultiplier, targetHeight);
}
DESCRIBE(ChunkType, Component) {
    FIELDS(dontUseAsFirst, randomEnableObjects, heightDownSpeedFactor, vehicleParams, startAnchor, endAnchor,
           OnStartEvent, OnStopEvent);
    // Copies take over what their template has drawn. Without this each copy would draw for
    // itself, and two copies of one template could want different vehicles.
    FIELD(forceUseLegendary).Copied();
    FIELD(bestCarType).Copied();
    FIELD(randomBestCarType).Copied();
}
