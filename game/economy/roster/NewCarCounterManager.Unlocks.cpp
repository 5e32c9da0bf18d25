/*
 * Grants entries outside the timer, for good or as a trial. A video request notes the entry's
 * index and passes on two handlers; the success handler takes the index back, stores the result,
 * selects the entry and raises an event. Visits to networks and apps end in UnlockCarManually,
 * which also moves the timer on if it ran for that entry. Trials live in videoTryAvailable and
 * carOnTrial, which GameStarted clears outside CarGroup2D.
 */
#include "game/economy/roster/NewCarCounterManager.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/SocialController.h"

// Entries unlocked by videos, gems and visits, and those that a video opens for one run.

using namespace engine;

using Bonus = TQPluginsBinding::BonusType;
using UI::CarSelect::CarSelectPanel;

void NewCarCounterManager::StoreUnlock(int carID) {
    MarkUnlocked(carID);
    RefreshTimerForUnlockNextWaitingCar(carID);
}

// The index has to be on the roster: at() throws std::out_of_range otherwise. The event comes
// last, so listeners find the unlock stored and the timer already moved on.
void NewCarCounterManager::UnlockCarManually(int carID, bool selectUnlockedCar) {
    StoreUnlock(carID);
    // One that is being tried is selected already: a second click would give it back.
    if (selectUnlockedCar && carID != SelectedCarID()) ChangeCar(carID, true);
    UnlockedCarEvent.Raise(CarParameters().at(carID));
}

// An index past either end takes the nearest price: with the default seven, 9 gives 4000 and -1
// gives 20. The list needs at least one price.
int NewCarCounterManager::GetUnlockGemsValue(int index) const {
    return UnlockCarByGemsValues[Clamp(index, 0, int(UnlockCarByGemsValues.size()) - 1)];
}

int NewCarCounterManager::GetVideoCountToUnlock(int vehicleID) {
    return IsOnRoster(vehicleID) && carParameters[vehicleID].ItsIAP() ? 3 : 1;
}

// The key is built from the roster index, cuvc3 for entry 3, so a count belongs to a position and
// not to a name.
static std::string VideoCountKey(int carID) {
    return "cuvc" + std::to_string(carID);
}

int NewCarCounterManager::GetWatchedVideoCount(int vehicleID) const {
    return SettingsStore::GetInt(VideoCountKey(vehicleID));
}

void NewCarCounterManager::SaveWatchedVideoCount(int vehicleID, int value) {
    SettingsStore::SetInt(VideoCountKey(vehicleID), value);
}

void NewCarCounterManager::UnlockCarByVideo(int carID) {
    unlockCarVideoID = IsCarUnlocked(carID) ? -1 : carID;
    if (unlockCarVideoID != -1)
        TQPluginsBinding::ShowVideo(Bonus::unlock_car, Handler<>(this, &NewCarCounterManager::UnlockCarByVideoSuccess),
                                    Handler<>(this, &NewCarCounterManager::CancelUnlockCarByVideo));
}

bool NewCarCounterManager::UnlockCarByVideoSuccess() {
    // Taking the index and resetting it in one step makes each request count once: a further call
    // finds -1 and changes nothing.
    const int carID = std::exchange(unlockCarVideoID, -1);
    if (carID == -1) return false;
    CarSelectPanel::ShowSliderOnID = carID;
    const CarSettings& entry = CarParameters().at(carID);
    // A special entry needs 3 videos: the first two calls save 1 and 2 and return false, the third
    // gets 2 + 1 = 3 and unlocks without saving the 3. Others need 1 and unlock at once.
    const int watched = GetWatchedVideoCount(carID) + 1;
    if (watched < GetVideoCountToUnlock(carID)) {
        SaveWatchedVideoCount(carID, watched);
        WatchedVideoCarEvent.Raise(entry, watched);
        return false;
    }
    MarkUnlocked(carID);
    EventManager::LogCarForVideoEvent(EventManager::EventType::UNLOCK_CAR_FOR_VIDEO, carID);
    RefreshTimerForUnlockNextWaitingCar(carID);
    if (carID != SelectedCarID()) ChangeCar(carID, true);
    UnlockedCarEvent.Raise(entry);
    return true;
}

bool NewCarCounterManager::CanTryCarByVideo(int carID) {
    return !IsCarUnlocked(carID) && !IsCarUnlockedTemporary(carID);
}

void NewCarCounterManager::TryCarByVideo(int carID) {
    tryCarVideoID = CanTryCarByVideo(carID) ? carID : -1;
    if (tryCarVideoID != -1)
        TQPluginsBinding::ShowVideo(Bonus::try_car, Handler<>(this, &NewCarCounterManager::TryCarByVideoSuccess),
                                    Handler<>(this, &NewCarCounterManager::CancelTryCarByVideo));
}

void NewCarCounterManager::TryCarByVideoSuccess() {
    const int carID = std::exchange(tryCarVideoID, -1);
    if (carID == -1) return;
    // OnCreate must have sized the flags, or at() throws. The flag lets CanStaySelected keep the
    // locked entry, while ChangeCar notes the previous unlocked one to fall back on after the
    // trial.
    videoTryAvailable.at(carID) = true;
    // Cars seen from the side can be tried until the game is closed.
    if (!ProjectTypeHelper::Is(ProjectTypeHelper::CarGroup2D)) carOnTrial.SetInt(carID);
    ChangeCar(carID, true);
    EventManager::LogCarForVideoEvent(EventManager::EventType::TRY_CAR_FOR_VIDEO, carID);
    UnlockedTemporaryCarEvent.Raise(CarParameters()[carID]);
}

// The range check also covers calls made before OnCreate has sized the flags.
bool NewCarCounterManager::IsCarUnlockedTemporary(int carID) const {
    return carID >= 0 && carID < int(videoTryAvailable.size()) && videoTryAvailable[carID];
}

void NewCarCounterManager::GameStarted() {
    if (ProjectTypeHelper::Is(ProjectTypeHelper::CarGroup2D) || !IsCarUnlockedTemporary(SelectedCarID())) return;
    // Both the flag and the stored index are cleared: with the index left, OnCreate would open the
    // trial again after a restart.
    videoTryAvailable[SelectedCarID()] = false;
    carOnTrial.SetInt(-1);
}

void NewCarCounterManager::UnlockCarBySocial(SocialTypeEnum socialType) {
    if (socialType != SocialTypeEnum::NONE)
        UnlockByVisit(std::ranges::find(CarParameters(), socialType, &CarSettings::socialType));
}

void NewCarCounterManager::UnlockCarByCrossPromo(DisplayAppEnumType crossPromoType) {
    if (crossPromoType != DisplayAppEnumType::NONE)
        UnlockByVisit(std::ranges::find(CarParameters(), crossPromoType, &CarSettings::crossPromoType));
}

void NewCarCounterManager::UnlockByVisit(Entries::iterator entry) {
    const int carID = int(entry - carParameters.begin());
    if (entry == carParameters.end() || IsCarUnlocked(carID)) return;
    CarSelectPanel::ShowSliderOnID = carID;
    UnlockCarManually(carID, true);
    using Board = BoardManager::Board;
    BoardManager* boards = BoardManager::Instance();
    if (boards && boards->CurrentBoard() == Board::carSelect)
        boards->ShowBoard(GameManager::liveOps ? Board::liveOps_playMenu : Board::playMenu);
}

template <class Test>
int NewCarCounterManager::CountLocked(Test test) {
    int count = 0;
    for (int i = 0; i < int(CarParameters().size()); ++i) count += test(carParameters[i]) && !IsCarUnlocked(i);
    return count;
}

int NewCarCounterManager::CrossPromoToUnlockCount() {
    return CountLocked([](const CarSettings& entry) { return entry.CanUseCrossPromo(); });
}

int NewCarCounterManager::SocialToUnlockCount() {
    return CountLocked([](const CarSettings& entry) { return entry.IsSocialAvailable(); });
}

// A special entry with the gem flag is not counted, just as InitCarParametersList files it under
// the special ones.
int NewCarCounterManager::GemsToUnlockCount() {
    return CountLocked([](const CarSettings& entry) { return !entry.ItsIAP() && entry.isUnlockedByGems; });
}
