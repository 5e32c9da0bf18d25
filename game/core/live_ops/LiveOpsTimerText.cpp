/*
 * Switches a piece of UI between its normal content and a running wait. The state is read from
 * LiveOpsTimer at creation, and afterwards the timer's events update the text and bring the normal
 * content back. The button methods pass the request on to the timer and do nothing without one.
 */
#include "game/core/live_ops/LiveOpsTimerText.h"

#include "engine/ui/UiText.h"
#include "game/core/live_ops/LiveOpsTimer.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

void LiveOpsTimerText::OnCreate() {
    const LiveOpsTimer* timer = LiveOpsTimer::Instance();
    // With no timer or no wait left there is nothing to follow, so the events are not subscribed
    // to.
    if (!timer || timer->LiveOpsUnlocked()) return UnlockLiveOps();
    LockLiveOps("");
    LiveOpsTimer::UnlockedLiveOpsTimeStringUpdateEvent.Subscribe(this, &LiveOpsTimerText::UpdateTime);
    LiveOpsTimer::UnlockedLiveOpsEvent.Subscribe(this, &LiveOpsTimerText::UnlockLiveOps);
}

void LiveOpsTimerText::UnlockLiveOps() {
    SetAllActive(timerContent, false);
    SetAllActive(normalContent, true);
}

void LiveOpsTimerText::LockLiveOps(const std::string&) {
    SetAllActive(timerContent, true);
    SetAllActive(normalContent, false);
    // Writes the time at once, as the next update may be up to a second away.
    if (const LiveOpsTimer* timer = LiveOpsTimer::Instance()) UpdateTime(timer->TimeToUnlockString());
}

void LiveOpsTimerText::UpdateTime(const std::string& timeString) {
    if (timerText) timerText->SetText(timeString);
}

void LiveOpsTimerText::EnableLiveOps() {
    if (LiveOpsTimer* timer = LiveOpsTimer::Instance()) timer->EnableLiveOps();
}

void LiveOpsTimerText::TryUnlockForVideo() {
    if (LiveOpsTimer* timer = LiveOpsTimer::Instance()) timer->OfferUnlockForVideo();
}

DESCRIBE(LiveOpsTimerText, Component) {
    FIELDS(timerText, timerContent, normalContent);
    OPERATIONS(EnableLiveOps, TryUnlockForVideo);
}
