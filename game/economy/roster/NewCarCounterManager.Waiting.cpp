/*
 * Runs the wait that unlocks one normal entry after the other, measured from a stored start time,
 * so it goes on while the game is closed. InitTimer first corrects the stored index and start,
 * then unlocks an overdue entry or resumes the wait, and starts CountDown. When that ends outside
 * a run, UnlockFirstWaitingCar stores the unlock, moves the index on and restarts the clock.
 * Waiting indices are positions in normalCars, not in the roster; one equal to its size means that
 * none is left.
 */
#include "game/economy/roster/NewCarCounterManager.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/economy/result/ResultScreenLoopNotif.h"
#include "game/economy/roster/UnlockCarNotification.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TimeUtils.h"

// The timer: normal entries unlock one after the other while real time passes.

using namespace engine;

static constexpr EditionSet ShortFirstWait = ProjectTypeHelper::RagdollGroup | EditionSet{Edition17};
static constexpr const char* TimerRoutine = "TimerCor";

static bool IsMarketingBuild() {
    return DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD);
}

// The first match wins: 120 s when debugging, 240 s for the first wait of some editions, and in
// Edition09 3 hours (10800 s), then 6 (21600 s) after the first unlock. UnlockCarAfterWaiting sets
// the flags read here, so the next wait already has the new length.
int NewCarCounterManager::timeIntervalForNewCar() {
    if (DebugController::IsDebugEnabled) return 120;
    if (ProjectTypeHelper::Is(ShortFirstWait) && !IsCarUnlockedAfterWaiting()) return 240;
    if (ProjectTypeHelper::Is({Edition09})) return FirstCarIsUnlocked() ? 21600 : 10800;
    return _timeIntervalForNewCar;
}

int NewCarCounterManager::WaitingForUnlockCarID() {
    const int count = int(NormalCarParameters().size());
    // An index equal to the count is valid and means that all are done; only a larger one starts
    // again, at the first locked entry after position 0. If there is none, the stored value stays.
    if (waitingForUnlockCar.ValueInt() > count)  // the roster was longer once
        if (const int first = FindNextCarToUnlockAfterWaiting(0); first < count) SetWaitingForUnlockCarID(first);
    return waitingForUnlockCar.ValueInt();
}

// Looks only behind the given position and returns the count when nothing is locked there. With 5
// normal entries, from position 1 and with 2 already unlocked, it gives 3; from 4 it gives 5, for
// which NormalEntry returns null.
int NewCarCounterManager::FindNextCarToUnlockAfterWaiting(int currentWaitingIndex) {
    const int count = int(NormalCarParameters().size());
    int next = currentWaitingIndex + 1;
    while (next < count && IsCarUnlocked(normalCars[next])) ++next;
    return std::min(next, count);
}

/// On levels that force an entry nothing waits, unless the whole roster stays in play.
bool NewCarCounterManager::CanWaitForUnlock() const {
    if (IsMarketingBuild()) return false;
    if (useDefaultWithForcedVehicles) return true;
    auto* levels = LevelSelectController::Instance();
    return !ProjectTypeHelper::Is({Edition11}) && !(levels && levels->IsForcedVehicle());
}

const NewCarCounterManager::CarSettings* NewCarCounterManager::NormalEntry(int waitingIndex) {
    const auto& cars = NormalCarParameters();
    return waitingIndex >= 0 && waitingIndex < int(cars.size()) ? &carParameters[cars[waitingIndex]] : nullptr;
}

const NewCarCounterManager::CarSettings* NewCarCounterManager::WaitingEntry() {
    return CanWaitForUnlock() ? NormalEntry(WaitingForUnlockCarID()) : nullptr;
}

const NewCarCounterManager::CarSettings* NewCarCounterManager::NextWaitingEntry() {
    return CanWaitForUnlock() ? NormalEntry(FindNextCarToUnlockAfterWaiting(WaitingForUnlockCarID())) : nullptr;
}

bool NewCarCounterManager::LastCarIsWaitingForUnlock() {
    return !IsMarketingBuild() && int(NormalCarParameters().size()) == WaitingForUnlockCarID() + 1;
}

Sprite* NewCarCounterManager::CurrentWaitingCarSprite() {
    const CarSettings* entry = WaitingEntry();
    return entry ? entry->sprite.Get() : nullptr;
}

Sprite* NewCarCounterManager::NextWaitingCarSprite() {
    const CarSettings* entry = NextWaitingEntry();
    return entry ? entry->sprite.Get() : nullptr;
}

int NewCarCounterManager::GetSecondsToNextCarUnlock() {
    return Utils::TimeUtils::GetSecondsLeft(NewCarTimeStart(), timeIntervalForNewCar());
}

void NewCarCounterManager::InitTimer() {
    RestartTimerForForcedVehiclesOnce();
    SkipUnlockedWaitingEntries();
    if (NewCarTimeStart() == 0) {
        SetNewCarTimeStart(GameManager::GetNowSeconds());
    } else if (AnyCarIsWaitingForUnlock() && CarWasUnlockedWhenOffline()) {
        // However long the player was away, one entry is unlocked: after 100000 s with a wait of
        // 43200 s, the surplus is dropped and a full wait begins.
        SetNewCarTimeStart(GameManager::GetNowSeconds());
        UnlockCarAfterWaiting(false, false, true);
    }
    if (AnyCarIsWaitingForUnlock())
        StartTimer();
    else
        ShowTimer(false);
    // A run had begun before it could be told.
    if (!notification.IsRunning() && IsOnRoster(carToAnnounce.ValueInt()))
        ShowUnlockedCarNotification(carToAnnounce.ValueInt(), true);
}

/// Players from before the timer ran on such levels start with a full wait.
void NewCarCounterManager::RestartTimerForForcedVehiclesOnce() {
    StoredValue isDone("FixForForcedVehicles", 0);
    auto* levels = LevelSelectController::Instance();
    if (!useDefaultWithForcedVehicles || !levels || !levels->IsForcedVehicle() || isDone.ValueBool()) return;
    // Set before progress is looked at, so a player who has none yet gets no restart later, once
    // there are coins.
    isDone.SetBool(true);
    CoinsManager* wallet = CoinsManager::Instance();
    const auto* upgrades = CarParameterManager::Instance();
    if ((wallet && wallet->CoinsValue() != 0) || LevelSelectController::CurrentLevelIndex() > 0 ||
        (upgrades && upgrades->AnyUpgradesWasClicked()))
        SetNewCarTimeStart(0);
}

/// The waiting entry may have been unlocked on a level on which nothing waits.
void NewCarCounterManager::SkipUnlockedWaitingEntries() {
    const int waiting = WaitingForUnlockCarID();
    // In a marketing build every entry counts as unlocked, and going on would store that nothing
    // is left to wait for.
    if (waiting >= int(NormalCarParameters().size()) || !IsCarUnlocked(normalCars[waiting]) || IsMarketingBuild())
        return;
    SetWaitingForUnlockCarID(FindNextCarToUnlockAfterWaiting(waiting));
    SetNewCarTimeStart(GameManager::GetNowSeconds());
}

void NewCarCounterManager::ShowTimer(bool on) const {
    if (timerObject) timerObject->SetActive(on);
    if (noTimerObject) noTimerObject->SetActive(!on);
}

void NewCarCounterManager::StartTimer() {
    if (!timerObject) return;
    ShowTimer(true);
    StartRoutine(CountDown(), TimerRoutine);
}

// The unlock has to be the last step, since it stops this routine by its name and RestartTimer may
// start a new one.
Routine NewCarCounterManager::CountDown() {
    const CarSettings* entry = WaitingEntry();
    if (!entry) co_return;
    if (unlockingCarIcon) unlockingCarIcon->sprite = entry->sprite;
    // The time left is worked out from this start and not by counting seconds, so those skipped on
    // the gamePlay board are made up at the next update. A new start time takes effect only when
    // the routine is started again.
    const int start = NewCarTimeStart();
    int left = 0;
    TimerStartEvent.Raise(*entry, Utils::TimeUtils::GetSecondsLeft(start, timeIntervalForNewCar()));
    do {
        const BoardManager* boards = BoardManager::Instance();
        if (!boards || boards->CurrentBoard() != BoardManager::Board::gamePlay) {
            left = Utils::TimeUtils::GetSecondsLeft(start, timeIntervalForNewCar());
            if (timerTxt) timerTxt->SetText(GameManager::GetTimeString(left));
            TimerStartEvent.Raise(*entry, left);
        }
        co_await RealSeconds(1);
    } while (left >= 1);
    TimerEndEvent.Raise(*entry, left);
    // After a run the next scene does it.
    if (!GameManager::inGameplay && !GameManager::wasInGameplay) UnlockFirstWaitingCar(false);
}

// With unlockNext, the entry after the waiting one is unlocked and the waiting index stays.
// Waiting at 1 with 2 and 3 locked, 2 is unlocked now; when 1 is done, the search skips 2 and the
// index goes to 3.
void NewCarCounterManager::UnlockCarAfterWaiting(bool unlockNext, bool forceSelect, bool showUseButton) {
    const CarSettings* entry = unlockNext ? NextWaitingEntry() : WaitingEntry();
    if (!entry) return;
    const int carID = CarParametersID(*entry);
    // A forced selection skips the notification. Otherwise the entry is selected below only if no
    // popup leaves the choice to the player and neither a special entry nor a trial is in use.
    const bool playerChooses = !forceSelect && ShowUnlockedCarNotification(carID, showUseButton);
    UI::CarSelect::CarSelectPanel::ShowSliderOnID = carID;
    MarkUnlocked(carID);
    SetFirstCarIsUnlocked(true);
    if (!unlockNext) SetWaitingForUnlockCarID(FindNextCarToUnlockAfterWaiting(WaitingForUnlockCarID()));
    isCarUnlockedAfterWaiting.SetInt(5);
    const bool canReplace = !SelectedCarSettings().ItsIAP() && !IsCarUnlockedTemporary(SelectedCarID());
    if (forceSelect || (!playerChooses && selectCarAfterUnlocked && canReplace)) ChangeCar(carID, false);
    UnlockedCarEvent.Raise(*entry);
}

void NewCarCounterManager::UnlockFirstWaitingCar(bool selectUnlockedCar) {
    StopRoutine(TimerRoutine);
    UnlockCarAfterWaiting(false, selectUnlockedCar, true);
    RestartTimer();
}

void NewCarCounterManager::UnlockNextFirstWaitingCar(bool selectUnlockedCar) {
    UnlockCarAfterWaiting(true, selectUnlockedCar, true);
}

void NewCarCounterManager::RefreshTimerForUnlockNextWaitingCar(int currentUnlockedVehicleID) {
    // Unlocking another entry than the waiting one leaves the clock alone. On levels where nothing
    // waits this is null, and SkipUnlockedWaitingEntries catches up in a later InitTimer.
    const CarSettings* waiting = WaitingEntry();
    if (!waiting || CarParametersID(*waiting) != currentUnlockedVehicleID) return;
    StopRoutine(TimerRoutine);
    SetWaitingForUnlockCarID(FindNextCarToUnlockAfterWaiting(WaitingForUnlockCarID()));
    RestartTimer();
}

void NewCarCounterManager::RestartTimer() {
    if (!AnyCarIsWaitingForUnlock()) return ShowTimer(false);
    SetNewCarTimeStart(GameManager::GetNowSeconds());
    StartTimer();
}

// One announcement is pending at a time; a newer one replaces it. The index of a normal entry is
// stored, so InitTimer can announce it in a later scene if this one ends first.
bool NewCarCounterManager::ShowUnlockedCarNotification(int carID, bool showUseButton) {
    StopRoutine(notification);
    if (!carParameters[carID].ItsIAP()) carToAnnounce.SetInt(carID);
    notification = StartRoutine(ShowUnlockedCarNotificationCor(carID, showUseButton));
    const auto* panel = UnlockCarNotification::Instance();
    return panel && panel->CanUseAsPopup();
}

void NewCarCounterManager::EndAnnouncement(int carID) {
    if (carToAnnounce.ValueInt() == carID) {
        StopRoutine(notification);
        carToAnnounce.SetInt(-1);
    }
    auto* panel = UnlockCarNotification::Instance();
    if (panel && panel->currentUnlockedCarID == carID) panel->HideNotification();
}

Routine NewCarCounterManager::ShowUnlockedCarNotificationCor(int carID, bool showUseButton) {
    const CarSettings& entry = carParameters[carID];
    if (entry.ItsIAP()) co_return;
    const auto isBusy = [] {  // asked late: the roster is there before the tutorial
        return MysteryBoxPanel::IsShowed || ResultScreenLoopNotif::IsShowed || GameTutorial::IsAnyTutorialEnabled ||
               BoardManager::Instance()->CurrentBoard() != BoardManager::Board::playMenu;
    };
    co_await Seconds(0.5);
    do {
        co_await NextFrame();
    } while (isBusy());
    // Cleared only right before showing: until here, leaving the scene keeps the announcement for
    // the next one. From now on EndAnnouncement hides the panel but no longer stops this routine,
    // so the badge still appears.
    carToAnnounce.SetInt(-1);
    if (auto* panel = UnlockCarNotification::Instance()) panel->ShowNotification(3, carID, entry.sprite, showUseButton);
    co_await Seconds(1);
    if (newCarBadge) newCarBadge->SetActive(true);
}
