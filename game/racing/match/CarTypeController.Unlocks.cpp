/*
 * Decides which vehicles the player owns and unlocks new ones, through a video or through progress
 * from victories. Ownership is worked out from settings, defaults and prices at each question. The
 * ways to unlock shown here meet in UnlockCar, which stores the result before it tells the
 * listeners. A video request is remembered in unlockCarVideoID until its success or cancel handler
 * clears it.
 */
#include "game/racing/match/CarTypeController.h"
#include "engine/core/Enums.h"
#include "engine/storage/SettingsStore.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/ChunkPicker.h"
#include "game/racing/match/ChunkTypeController.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/EventManager.h"

using namespace engine;
using UI::CarSelect::CarSelectPanel;

// Tank has number 4, so its key is "cu4". Renumbering the types would hand stored vehicles to
// other types.
static std::string UnlockKey(CarTypeEnum carType) {
    return CarTypeController::CarUnlockedPrefsName + std::to_string(int(carType));
}

// The pointer leads into carParams, so it holds only while that list isn't resized.
const CarTypeParams* CarTypeController::FindParams(CarTypeEnum carType) const {
    const auto found = std::ranges::find(carParams, carType, &CarTypeParams::carType);
    return found == carParams.end() ? nullptr : &*found;
}

int CarTypeController::GetCoinsPrice(CarTypeEnum carType) const {
    const CarTypeParams* params = FindParams(carType);
    return params ? params->coinsPrice : -1;
}

Sprite* CarTypeController::GetSprite(CarTypeEnum carType) const {
    const CarTypeParams* params = FindParams(carType);
    return params ? params->sprite.Get() : nullptr;
}

// One reason is enough. A type without parameters has the price -1 and therefore counts as owned.
// The isUnlocked flag of the parameters plays no part.
bool CarTypeController::IsCarUnlocked(CarTypeEnum carType) const {
    return DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD) ||
           std::ranges::count(defaultUnlockedCars, carType) > 0 || GetCoinsPrice(carType) < 1 ||
           SettingsStore::GetInt(UnlockKey(carType)) == 1;
}

bool CarTypeController::IsAnyCarUnlocked(const std::vector<CarTypeEnum>& carTypes) const {
    return std::ranges::any_of(carTypes, [&](CarTypeEnum type) { return IsCarUnlocked(type); });
}

int CarTypeController::UnlockedLevelsCount() const {
    return int(std::ranges::count_if(carParams, [&](const auto& params) { return IsCarUnlocked(params.carType); }));
}

// The order of the vehicles in the scene decides which one comes next.
CarType* CarTypeController::FirstLockedCar() const {
    for (const auto& car : cars)
        if (!IsCarUnlocked(car->carType)) return car;
    return nullptr;
}

Sprite* CarTypeController::GetNextCarSprite() const {
    const CarType* next = FirstLockedCar();
    return next ? GetSprite(next->carType) : nullptr;
}

void CarTypeController::UnlockCar(CarTypeEnum carType) {
    // Stored before the event, so a listener that asks IsCarUnlocked already gets true.
    SettingsStore::SetInt(UnlockKey(carType), 1);
    ChunkTypeController::LastUnlockedCarValue = int(carType);
    ChunkPicker::ForceShowPickerAnimation = true;
    const auto params = std::ranges::find(carParams, carType, &CarTypeParams::carType);
    if (params != carParams.end()) params->isUnlocked = true;
    CarUnlockedEvent.Raise(carType);
}

void CarTypeController::UnlockFirstLockedCar() {
    const CarType* next = FirstLockedCar();
    if (!next) return;
    UnlockCar(next->carType);
    CarSelectPanel::ShowSliderOnID = int(next->carType);
}

// For a video

void CarTypeController::UnlockCarByVideo(CarTypeEnum carType) {
    // For an owned type the number stays -1 and no video is shown.
    unlockCarVideoID = IsCarUnlocked(carType) ? -1 : int(carType);
    if (unlockCarVideoID != -1)
        TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::unlock_car,
                                    Handler<>(this, &CarTypeController::UnlockCarByVideoSuccess),
                                    Handler<>(this, &CarTypeController::CancelUnlockCarByVideo));
}

void CarTypeController::UnlockCarByVideoSuccess() {
    if (unlockCarVideoID == -1) return;
    // Taken and cleared in one step, so a second success call stops at the check above.
    const CarTypeEnum carType{std::exchange(unlockCarVideoID, -1)};
    UnlockCar(carType);
    CarSelectPanel::ShowSliderOnID = int(carType);
    EventManager::LogCarForVideoEvent(EventManager::EventType::UNLOCK_CAR_FOR_VIDEO, CurrentLevel(), NameOf(carType));
}

void CarTypeController::CancelUnlockCarByVideo() {
    unlockCarVideoID = -1;
}

// For victories

float CarTypeController::AddLevelProgress_0_1(int level) {
    if (level < 1) return 1;
    // Levels 1 and 2 add a half each, levels 3 to 6 a quarter each, so either group, won once
    // through, makes up a full 1. Level 0 does so alone.
    return level < 3 ? 0.5f : level < 7 ? 0.25f : 0.1f;
}

void CarTypeController::SetCurrentProgress_0_1(float now) {
    // What goes beyond 1 is dropped: 1.2 unlocks a vehicle and stores 0, not 0.2.
    if (now >= 1) {
        now = 0;
        UnlockFirstLockedCar();
        EventManager::LogGameplayEvent(EventManager::EventType::UNLOCKED_NEW_LEVEL);
    }
    progress.SetFloat(now);
}
