/*
 * Looks after the passengers, seat steps, doors, lights and sounds of a unit. The count on board
 * lives in memory and is compared with a capacity that follows from the seat step, which is read
 * from the settings store whenever it is needed. Text, passenger figures and stored count are
 * updated by separate calls, so whoever changes the count must see to the others. Door sounds need
 * the source that PrepareBus makes during Init, just as the horn needs the one from
 * InitAudioSources.
 */
#include <algorithm>
#include <limits>

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Random.h"
#include "engine/render/Text3D.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

// One key for all vehicles, so the stored step may not fit the table of the present one.
static constexpr const char* SeatStepKey = "_cbi";

// Passengers

/// Of vehicles without steps of their own.
static int CapacityByUpgrade() {
    // An upgrade level of 3 gives 4 seats; without a manager or a second entry there is one.
    const auto* manager = TrainUpgradesManager::Instance();
    return (manager && manager->upgrades.size() > 1 ? manager->upgrades[1] : 0) + 1;
}

// With steps of 4, 8 and 12 seats, a stored step of 5 counts as the last one and gives 12.
int RailcarController::BusCapacity() {
    if (seats.busPassengersPerUpgrade.empty()) return CapacityByUpgrade();
    // The step may be that of a vehicle with more of them.
    return seats
        .busPassengersPerUpgrade[size_t(Clamp(CurrentBusIndex(), 0, int(seats.busPassengersPerUpgrade.size()) - 1))];
}

int RailcarController::BusMaxUpgradeCapacity() const {
    return seats.busPassengersPerUpgrade.empty() ? CapacityByUpgrade() : seats.busPassengersPerUpgrade.back();
}

void RailcarController::SetBusCurrentPassengers(int count) {
    _busCurrentPassengers = count;
    // Compares with the capacity at this moment; a later change of the seat step alone leaves the
    // flag as it is.
    railcarIsLoaded = count == BusCapacity();
}

void RailcarController::SetBusPassengers(int passengers) {
    SetBusCurrentPassengers(passengers);
    UpdateBusPassengersText();
}

/// In this level and pass.
static std::string OnBoardKey() {
    const auto* game = TrainGameManager::Instance();
    // Level index 4 with loop index 1 gives passengersOnBoard_4_1, so each pass has a count of its
    // own.
    return "passengersOnBoard_" + std::to_string(game ? game->currentLevelIndex() : 0) + "_" +
           std::to_string(game ? game->currentLoopLevelIndex() : 0);
}

void RailcarController::StorePassengers() const {
    SettingsStore::SetInt(OnBoardKey(), _busCurrentPassengers);
}

// Only reads the number; the count in memory, the text and the figures stay as they are.
int RailcarController::StoredPassengers() {
    return SettingsStore::GetInt(OnBoardKey());
}

void RailcarController::UpdateBusPassengersText() {
    if (seats.busPassengersInfoText)
        seats.busPassengersInfoText->text = std::to_string(_busCurrentPassengers) + "/" + std::to_string(BusCapacity());
}

// Shows the first hidden figure and does nothing once all are shown, so there may be more
// passengers than figures.
void RailcarController::AddPassengerObject() {
    const auto isHidden = [](SceneObject* passenger) { return passenger && !passenger->IsActiveSelf(); };
    const auto hidden = std::ranges::find_if(seats.passengersObjects, isHidden);
    if (hidden != seats.passengersObjects.end()) (*hidden)->SetActive(true);
}

// Searches from the back, so the figure shown last by AddPassengerObject is the first to go.
void RailcarController::DecPassengerObject() {
    const auto isShown = [](SceneObject* passenger) { return passenger && passenger->IsActiveSelf(); };
    const auto shown = std::find_if(seats.passengersObjects.rbegin(), seats.passengersObjects.rend(), isShown);
    if (shown != seats.passengersObjects.rend()) (*shown)->SetActive(false);
}

// Empty slots count as well: for 3 passengers and nothing in slot 1, the figures in slots 0 and 2
// appear.
void RailcarController::RestorePassengerObjects(int passengersCount) {
    for (size_t i = 0; i < seats.passengersObjects.size(); ++i)
        if (seats.passengersObjects[i]) seats.passengersObjects[i]->SetActive(int(i) < passengersCount);
}

// Seat steps

int RailcarController::CurrentBusIndex() {
    return _currentBusIndex = SettingsStore::GetInt(SeatStepKey);
}

void RailcarController::SetCurrentBusIndex(int index) {
    _currentBusIndex = index;
    SettingsStore::SetInt(SeatStepKey, index);
}

// With three steps, index 2 leads to 3, which is past the last: the step returns to 0 and the
// result is false. Without a table no step is the last.
bool RailcarController::UpgradeBus() {
    const int next = CurrentBusIndex() + 1;
    const bool isPastLast =
        !seats.busPassengersPerUpgrade.empty() && size_t(next) >= seats.busPassengersPerUpgrade.size();
    SetCurrentBusIndex(isPastLast ? 0 : next);
    if (!isPastLast) UpdateBusPassengersText();
    return !isPastLast;
}

// A number of steps, not an index: with three of them it is 3, while the last index is 2. The huge
// value for an empty table keeps IsBusUpgradeMaxed false for any ordinary step.
int RailcarController::GetMaxBusUpgrade() const {
    return seats.busPassengersPerUpgrade.empty() ? std::numeric_limits<int>::max()
                                                 : int(seats.busPassengersPerUpgrade.size());
}

bool RailcarController::IsBusUpgradeMaxed() {
    return CurrentBusIndex() >= GetMaxBusUpgrade() - 1;
}

void RailcarController::SetCurrentUpgrade(int upgrade) {
    SetCurrentBusIndex(upgrade);
    UpdateBusPassengersText();
}

// Doors, landing gear, lights

void RailcarController::EnableBusDoorsAnim(bool open) {
    if (!doors.busDoorsAnim) return;
    const char* clip = open ? "Open" : "Close";
    doors.busDoorsAnim->Play(clip);
    if (doors.busDoorsAdditionalAnim) doors.busDoorsAdditionalAnim->Play(clip);
    // The source exists only if PrepareBus found a clip; otherwise the doors move in silence.
    if (busDoorAudioSource && SfxManager::SfxEnabled()) {
        busDoorAudioSource->SetClip(open ? doors.busDoorOpenClip : doors.busDoorCloseClip);
        busDoorAudioSource->Play();
    }
    if (!open || !ProjectTypeHelper::Is(GarbageTruckEdition)) return;
    if (auto* garbage = GarbageGameController::Instance())
        garbage->StartGarbageGameMode(tc->currentTrainStopTrigger, doors.guyCameraTargetTransform, doors.guyRenderer);
}

void RailcarController::SetAircraftLandingGearAnim(bool show) {
    if (plane.aircraftLandingGearAnim) plane.aircraftLandingGearAnim->Play(show ? "Show" : "Hide");
}

bool RailcarController::IsIndicatorOn() const {
    return (carLights.right && carLights.right->IsActiveSelf()) || (carLights.left && carLights.left->IsActiveSelf());
}

void RailcarController::UpdateCarLights(CarLightsType type, bool state) {
    const bool isIndicator = type == CarLightsType::right || type == CarLightsType::left;
    SceneObject* light = type == CarLightsType::right  ? carLights.right
                         : type == CarLightsType::left ? carLights.left
                         : type == CarLightsType::stop ? carLights.stop
                                                       : carLights.reverse;
    if (!light) return;
    const auto* game = TrainGameManager::Instance();
    // Both sides share one loop, so switching either of them off stops it. With effects turned
    // off, switching on stops it too.
    if (isIndicator && game && game->blinkerLoopSound)
        state&& SfxManager::SfxEnabled() ? game->blinkerLoopSound->Play() : game->blinkerLoopSound->Stop();
    light->SetActive(state);
}

// Sounds

AudioSource* RailcarController::PrepareSource(Ref<AudioSource>& source, AudioClip* clip, bool loop) {
    // A source that is already set is kept. Play on activation is turned off, so that the setting
    // for effects decides whether a sound starts.
    if (!source) source = Host()->Add<AudioSource>();
    source->playOnActivate = false;
    source->loop = loop;
    source->SetClip(clip);
    return source;
}

void RailcarController::InitAudioSources() {
    const bool isOn = SfxManager::SfxEnabled();
    if (sounds.sfxLoopClip) {
        AudioSource* source = PrepareSource(sounds.mySfxLoop, sounds.sfxLoopClip, true);
        if (isOn) source->Play();
    }
    if (sounds.engineLoopClip) {
        AudioSource* source = PrepareSource(sounds.myEngineLoop, sounds.engineLoopClip, true);
        source->volume = sounds.engineVolume;
        if (isOn) source->Play();
    }
    // Only made ready here, not played. The horn gets no clip, because PlayHorn picks one for each
    // call.
    if (sounds.stopSfxClip) PrepareSource(sounds.myStopSfx, sounds.stopSfxClip, false);
    if (IsLocomotive()) PrepareSource(sounds.hornAudioSource, nullptr, false);
}

void RailcarController::PlayHorn() {
    if (!sounds.hornAudioSource || sounds.hornClips.empty() || !SfxManager::SfxEnabled()) return;
    AudioClip* clip = sounds.hornClips[size_t(Random::Shared().Range(0, int(sounds.hornClips.size())))];
    sounds.hornAudioSource->PlayOnce(clip, sounds.hornClipsVolume);
}
