/*
 * Keeps the wait between variants as a stored start time, not as a remainder, so it goes on while
 * no countdown routine runs. The routine reports the seconds left to listeners and marks the end;
 * a rewarded video ends the wait early. The stored value also carries the two states without a
 * wait, both negative, which IsCountingDown relies on.
 */
#include "game/core/live_ops/LiveOpsTimer.h"

#include "engine/storage/SettingsStore.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/bridge/TimeUtils.h"

using namespace engine;

static constexpr int NeverStarted = -2, Ended = -1;
static const char* const TimerKey = "LiveOpsTimer";

int LiveOpsTimer::TimeStart() {
    return SettingsStore::GetInt(TimerKey, NeverStarted);
}
void LiveOpsTimer::SetTimeStart(int seconds) {
    SettingsStore::SetInt(TimerKey, seconds);
}

int LiveOpsTimer::TimeIntervalForNextLiveOps() const {
    const bool is2D = LiveOpsManager::ItsLiveOpsType(LiveOpsEnumType::Slingshot2D);
    const std::vector<int>& intervals = is2D ? _timeIntervalForNextLiveOps2D : _timeIntervalForNextLiveOps;
    if (intervals.empty()) return 0;
    LiveOpsManager* missions = LiveOpsManager::Instance();
    const int variant = missions ? missions->variantIndex() : 0;
    // Variant 1 takes the first interval, 300 s by default, and variant 0 is clamped to it too.
    // Variant 9 is clamped to the last: 21600 s in 3D, 1800 s in 2D.
    const int seconds = intervals[Clamp(variant - 1, 0, int(intervals.size()) - 1)];
    // Debug turns minutes into seconds: 300 becomes 5. Intervals below 60 become 0.
    return DebugController::IsDebugEnabled ? seconds / 60 : seconds;
}

int LiveOpsTimer::TimeToUnlock() const {
    return Utils::TimeUtils::GetSecondsLeft(TimeStart(), TimeIntervalForNextLiveOps());
}

std::string LiveOpsTimer::TimeToUnlockString() const {
    return GameManager::GetTimeString(TimeToUnlock());
}

bool LiveOpsTimer::LiveOpsUnlocked() const {
    return TimeStart() == NeverStarted || TimeToUnlock() <= 0;
}

void LiveOpsTimer::OnStart() {
    StartTimer();
}

void LiveOpsTimer::SetUpLiveOpsTimer(bool startTimer) {
    SetTimeStart(GameManager::GetNowSeconds());
    // Without startTimer the start is just stored, and a later StartTimer, such as the one in
    // OnStart, picks it up.
    if (startTimer) StartTimer();
}

void LiveOpsTimer::StartTimer() {
    // Two countdowns at once would raise each event twice.
    StopRoutine(countDown);
    countDown = StartRoutine(CountDown());
}

void LiveOpsTimer::CancelLiveOpsTimer() {
    StopRoutine(countDown);
    SetTimeStart(Ended);
}

Routine LiveOpsTimer::CountDown() {
    if (!IsCountingDown()) co_return;
    const int start = TimeStart(), interval = TimeIntervalForNextLiveOps();
    int left = 1;
    while (left >= 1) {
        // Gameplay ends the routine but leaves the stored start alone, so the wait can be resumed.
        if (GameManager::inGameplay) co_return;
        left = Utils::TimeUtils::GetSecondsLeft(start, interval);
        UnlockedLiveOpsTimeUpdateEvent.Raise(left);
        UnlockedLiveOpsTimeStringUpdateEvent.Raise(GameManager::GetTimeString(left));
        co_await RealSeconds(1);
    }
    SetTimeStart(Ended);
    // Tested again, since gameplay may have begun during the last second's pause.
    if (!GameManager::inGameplay) UnlockedLiveOpsEvent.Raise();
}

void LiveOpsTimer::EnableLiveOps() {
    GameManager::Instance()->ButtonLiveOps();
}

void LiveOpsTimer::OfferUnlockForVideo() {
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::live_ops_unlocked,
                                Handler<>(this, &LiveOpsTimer::UnlockLiveOpsForVideo));
}

void LiveOpsTimer::UnlockLiveOpsForVideo() {
    // The wait is ended before listeners hear of it, so the countdown cannot raise the same event
    // later.
    CancelLiveOpsTimer();
    UnlockedLiveOpsEvent.Raise();
    GameManager::Instance()->ButtonLiveOps();
}

DESCRIBE(LiveOpsTimer, Component) {
    FIELDS(_timeIntervalForNextLiveOps, _timeIntervalForNextLiveOps2D);
    OPERATIONS(EnableLiveOps);
}
