#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

/// The wait before the next live-ops variant opens; a rewarded video skips it.
class LiveOpsTimer : public Utils::SceneSingleton<LiveOpsTimer> {
public:
    static inline engine::Static<engine::Event<>> UnlockedLiveOpsEvent;
    /// Each second while counting down: seconds left, and the same as text.
    static inline engine::Static<engine::Event<int>> UnlockedLiveOpsTimeUpdateEvent;
    static inline engine::Static<engine::Event<const std::string&>> UnlockedLiveOpsTimeStringUpdateEvent;

    /// Seconds after each completed variant; the last one also holds for all later ones.
    std::vector<int> _timeIntervalForNextLiveOps{300, 900, 1800, 3600, 10800, 21600};
    std::vector<int> _timeIntervalForNextLiveOps2D{300, 900, 1800};

    int TimeIntervalForNextLiveOps() const;
    /// Seconds since 1970 UTC; -2 = no wait ever began, -1 = it is over.
    static int TimeStart();
    static void SetTimeStart(int seconds);
    int TimeToUnlock() const;
    std::string TimeToUnlockString() const;
    bool LiveOpsUnlocked() const;
    static bool IsCountingDown() { return TimeStart() > 0; }

    void SetUpLiveOpsTimer(bool startTimer);
    void StartTimer();
    void CancelLiveOpsTimer();
    void EnableLiveOps();
    /// Asks for the video.
    void OfferUnlockForVideo();
    void UnlockLiveOpsForVideo();

    void OnStart() override;

private:
    engine::Routine CountDown();
    engine::RoutineHandle countDown;
};
