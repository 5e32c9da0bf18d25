/*
 * Keeps the clock of the free spin: a stored start time and an interval chosen by the spin count
 * give the seconds left. StartTimer runs CountDown, which reports those seconds through the static
 * events. Each tick reads the stored values again, so a new start time or spin count shows at the
 * next one.
 */
#include <algorithm>
#include <array>

#include "engine/storage/SettingsStore.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/services/bridge/TimeUtils.h"

// The free spin, which comes back after a while.

using namespace engine;
using Board = BoardManager::Board;
using Utils::TimeUtils;

static constexpr const char* StartKey = "WheelFortuneTimeStart";
static constexpr const char* RoutineName = "CountDown";
static constexpr std::array _timeIntervalSeconds{30, 180, 21600, 43200, 86400};  ///< by spins so far

int FortuneWheelPopup::PopupTimeStart() const {
    // The first read starts the clock by storing the present time.
    if (!SettingsStore::Has(StartKey)) SettingsStore::SetInt(StartKey, TimeUtils::GetNowSeconds());
    return SettingsStore::GetInt(StartKey);
}

void FortuneWheelPopup::SetPopupTimeStart(int seconds) {
    SettingsStore::SetInt(StartKey, seconds);
}

int FortuneWheelPopup::TimeIntervalForShow() {
    // No spins give 30 seconds, two give 21600, and from four on it stays at 86400.
    return _timeIntervalSeconds[std::clamp(SpinCounter(), 0, int(_timeIntervalSeconds.size()) - 1)];
}

int FortuneWheelPopup::TimeToUnlock() {
    return TimeUtils::GetSecondsLeft(PopupTimeStart(), TimeIntervalForShow());
}

void FortuneWheelPopup::StartTimer() {
    if (!canUseTimer) return;
    hasTimerStarted = true;
    StopTimer();
    StartRoutine(CountDown(), RoutineName);
}

void FortuneWheelPopup::StopTimer() {
    if (canUseTimer) StopRoutine(RoutineName);
}

Routine FortuneWheelPopup::CountDown() {
    const auto isOn = [](Board board) {
        const auto* boards = BoardManager::Instance();
        return boards && boards->CurrentBoardIs(board);
    };
    int remaining = TimeToUnlock();
    UnlockTimerStartEvent.Raise(remaining);
    while (remaining >= 1) {
        // Leaves without an end event; counting resumes only through another StartTimer.
        if (isOn(Board::gamePlay)) co_return;
        remaining = TimeToUnlock();
        UnlockTimerUpdateTimeEvent.Raise(remaining);
        co_await RealSeconds(1);
    }
    if (!isOn(Board::gamePlay) && !isOn(Board::resultPage)) UnlockTimerEndEvent.Raise(0);
}
