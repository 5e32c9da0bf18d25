/*
 * Keeps the passengers, seat steps, doors, lights and sounds of a railcar. The seat step lives in
 * the settings store under a single key, so railcars share it, and the capacity is worked out from
 * it at each call. Whether the vehicle is loaded follows from comparing the passenger count with
 * that capacity. The sound sources are set up once by InitAudioSources, and the doors have a
 * source of their own.
 */
#include <algorithm>
#include <limits>

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Random.h"
#include "engine/render/Text3D.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/delivery/RailcarController.h"
#include "game/delivery/TrainContainer.h"
#include "game/delivery/TrainStopTrigger.h"
#include "game/delivery/TrainUpgradesManager.h"
#include "game/delivery/garbage/GarbageGameController.h"

using namespace engine;

static constexpr EditionSet GarbageTruck{Edition48};
static constexpr const char* SeatStepKey = "_cbi";

// Passengers

/// Of vehicles without steps of their own.
static int CapacityByUpgrade() {
    // Without a manager, or without a second upgrade entry, there is one seat; an entry of 3 gives
    // 4 seats.
    const auto* manager = TrainUpgradesManager::Instance();
    return (manager && manager->upgrades.size() > 1 ? manager->upgrades[1] : 0) + 1;
}

int RailcarController::BusCapacity() {
    if (busPassengersPerUpgrade.empty()) return CapacityByUpgrade();
    // The step may be that of a vehicle with more of them.
    return busPassengersPerUpgrade[size_t(Clamp(CurrentBusIndex(), 0, int(busPassengersPerUpgrade.size()) - 1))];
}

int RailcarController::BusMaxUpgradeCapacity() const {
    return busPassengersPerUpgrade.empty() ? CapacityByUpgrade() : busPassengersPerUpgrade.back();
}

void RailcarController::SetBusCurrentPassengers(int count) {
    _busCurrentPassengers = count;
    // Loaded means exactly full at the present seat step.
    railcarIsLoaded = count == BusCapacity();
}

void RailcarController::SetBusPassengers(int passengers) {
    SetBusCurrentPassengers(passengers);
    UpdateBusPassengersText();
}

void RailcarController::UpdateBusPassengersText() {
    if (busPassengersInfoText)
        busPassengersInfoText->text = std::to_string(_busCurrentPassengers) + "/" + std::to_string(BusCapacity());
}

void RailcarController::AddPassengerObject() {
    const auto isHidden = [](SceneObject* passenger) { return passenger && !passenger->IsActiveSelf(); };
    // Shows the first hidden figure; when all are visible nothing changes, though the count may go
    // on rising.
    const auto hidden = std::ranges::find_if(passengersObjects, isHidden);
    if (hidden != passengersObjects.end()) (*hidden)->SetActive(true);
}

void RailcarController::DecPassengerObject() {
    const auto isShown = [](SceneObject* passenger) { return passenger && passenger->IsActiveSelf(); };
    // Searches from the end, so figures leave in the reverse order of AddPassengerObject and the
    // shown ones stay together at the front.
    const auto shown = std::find_if(passengersObjects.rbegin(), passengersObjects.rend(), isShown);
    if (shown != passengersObjects.rend()) (*shown)->SetActive(false);
}

void RailcarController::RestorePassengerObjects(int passengersCount) {
    // Brings the figures in line with a known count: with 3 passengers the entries 0, 1 and 2 are
    // shown and the rest hidden.
    for (size_t i = 0; i < passengersObjects.size(); ++i)
        if (passengersObjects[i]) passengersObjects[i]->SetActive(int(i) < passengersCount);
}

// Seat steps

int RailcarController::CurrentBusIndex() {
    // Reads the store afresh each time, because another railcar may have changed the step; the
    // member is just the last value read.
    return _currentBusIndex = SettingsStore::GetInt(SeatStepKey);
}

void RailcarController::SetCurrentBusIndex(int index) {
    _currentBusIndex = index;
    SettingsStore::SetInt(SeatStepKey, index);
}

bool RailcarController::UpgradeBus() {
    const int next = CurrentBusIndex() + 1;
    // With three steps, 2 is the last: the next would be 3, so the step goes back to 0 and the
    // result is false. A vehicle without a list has no last step.
    const bool isPastLast = !busPassengersPerUpgrade.empty() && size_t(next) >= busPassengersPerUpgrade.size();
    SetCurrentBusIndex(isPastLast ? 0 : next);
    if (!isPastLast) UpdateBusPassengersText();
    return !isPastLast;
}

int RailcarController::GetMaxBusUpgrade() const {
    // This is a number of steps, not the last index, hence the 1 taken off in IsBusUpgradeMaxed:
    // three steps are maxed at index 2.
    return busPassengersPerUpgrade.empty() ? std::numeric_limits<int>::max() : int(busPassengersPerUpgrade.size());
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
    // Without a door animation nothing below happens either, neither the sound nor the start of
    // garbage collection.
    if (!busDoorsAnim) return;
    const char* clip = open ? "Open" : "Close";
    busDoorsAnim->Play(clip);
    if (busDoorsAdditionalAnim) busDoorsAdditionalAnim->Play(clip);
    if (busDoorAudioSource && SfxManager::SfxEnabled()) {
        busDoorAudioSource->SetClip(open ? busDoorOpenClip : busDoorCloseClip);
        busDoorAudioSource->Play();
    }
    if (!open || !ProjectTypeHelper::Is(GarbageTruck)) return;
    // Opening the doors is what starts the collecting, at the stop the container holds at that
    // moment, so `tc` must be set.
    if (auto* garbage = GarbageGameController::Instance())
        garbage->StartGarbageGameMode(tc->currentTrainStopTrigger, guyCameraTargetTransform, guyRenderer);
}

void RailcarController::SetAircraftLandingGearAnim(bool show) {
    if (aircraftLandingGearAnim) aircraftLandingGearAnim->Play(show ? "Show" : "Hide");
}

void RailcarController::UpdateCarLights(CarLightsType type, bool state) {
    const bool isIndicator = type == CarLightsType::right || type == CarLightsType::left;
    SceneObject* light = type == CarLightsType::right  ? carLightsR
                         : type == CarLightsType::left ? carLightsL
                         : type == CarLightsType::stop ? carLightsStop
                                                       : carLightsReverse;
    // Leaves before the sound, so an indicator without a lamp doesn't tick.
    if (!light) return;
    const auto* game = TrainGameManager::Instance();
    // Both sides share one loop: switching either off silences it, and so does switching one on
    // while sound effects are off.
    if (isIndicator && game && game->blinkerLoopSound)
        state&& SfxManager::SfxEnabled() ? game->blinkerLoopSound->Play() : game->blinkerLoopSound->Stop();
    light->SetActive(state);
}

// Sounds

AudioSource* RailcarController::PrepareSource(Ref<AudioSource>& source, AudioClip* clip, bool loop) {
    // A source set in the scene is kept; a new one is stored in the caller's field through the
    // reference.
    if (!source) source = Host()->Add<AudioSource>();
    source->playOnActivate = false;
    source->loop = loop;
    source->SetClip(clip);
    return source;
}

void RailcarController::InitAudioSources() {
    // With sound effects off the loops are still prepared, just not started.
    const bool isOn = SfxManager::SfxEnabled();
    if (sfxLoopClip) {
        AudioSource* source = PrepareSource(mySfxLoop, sfxLoopClip, true);
        if (isOn) source->Play();
    }
    if (engineLoopClip) {
        AudioSource* source = PrepareSource(myEngineLoop, engineLoopClip, true);
        source->volume = engineVolume;
        if (isOn) source->Play();
    }
    if (stopSfxClip) PrepareSource(myStopSfx, stopSfxClip, false);
    // The horn gets no clip here, as PlayHorn hands over a random one at each press.
    if (IsLocomotive()) PrepareSource(hornAudioSource, nullptr, false);
}

void RailcarController::PlayHorn() {
    if (!hornAudioSource || hornClips.empty() || !SfxManager::SfxEnabled()) return;
    AudioClip* clip = hornClips[size_t(Random::Shared().Range(0, int(hornClips.size())))];
    hornAudioSource->PlayOnce(clip, hornClipsVolume);
}
