/*
 * Shows a badge that leads to the fortune wheel, with a countdown to the unlock and a mark when a
 * spin is affordable. The wheel raises the start, update and end events, and the handlers here
 * change what is seen. TimerStart makes contentParent visible and stores the length of the
 * countdown, against which TimerUpdate measures its fill. The mark works apart from the countdown
 * and follows wallet changes and the closing of the popup.
 */
#include "game/economy/offers/FortuneUnlockTimer.h"

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TimeUtils.h"

using namespace engine;

void FortuneUnlockTimer::OnCreate() {
    SceneSingleton::OnCreate();
    if (!contentParent) contentParent = Host();
    auto* wheel = FortuneWheelPopup::Instance();
    // Without a usable wheel nothing is subscribed, so no event brings the badge back.
    if (!wheel || !wheel->CanInitPopup()) return contentParent->SetActive(false);
    if (wheel->canUseTimer) {
        FortuneWheelPopup::UnlockTimerStartEvent.Subscribe(this, &FortuneUnlockTimer::TimerStart);
        FortuneWheelPopup::UnlockTimerUpdateTimeEvent.Subscribe(this, &FortuneUnlockTimer::TimerUpdate);
        FortuneWheelPopup::UnlockTimerEndEvent.Subscribe(this, &FortuneUnlockTimer::TimerEnd);
        contentParent->SetActive(false);
        if (wheel->HasTimerStarted()) ShowPresentState(*wheel);
    }
    if (!notificationContent) return;
    FortuneWheelPopup::HideEvent.Subscribe(this, &FortuneUnlockTimer::RefreshNotification);
    if (notificationCheckCoins) CoinsManager::CoinsChangedEvent.Subscribe(this, &FortuneUnlockTimer::WalletChanged);
    if (notificationCheckGems) CoinsManager::GemsChangedEvent.Subscribe(this, &FortuneUnlockTimer::WalletChanged);
    RefreshNotification();
}

/// A menu that slides in creates the badge when the countdown is on its way.
void FortuneUnlockTimer::ShowPresentState(FortuneWheelPopup& wheel) {
    TimerStart(wheel.TimeToUnlock());
    // Comes second: TimerStart activates contentParent, while TimerEnd just swaps the two
    // contents.
    if (wheel.PopupWasUnlockedWhenOffline()) TimerEnd(0);
}

bool FortuneUnlockTimer::IsActive() const {
    return contentParent && contentParent->IsActive();
}

void FortuneUnlockTimer::Clicked() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    if (auto* wheel = FortuneWheelPopup::Instance()) wheel->Show();
}

void FortuneUnlockTimer::TimerStart(int seconds) {
    unlockTimeInterval = FortuneWheelPopup::Instance()->TimeIntervalForShow();  // it grew with the last spin
    // Has to follow the line above, since the fill is divided by that interval.
    TimerUpdate(seconds);
    // Rewound here so that TimerEnd can play them from the start again.
    for (const auto& anim : doneAnimations)
        if (anim) anim->SetStartPosition();
    SetAllActive({timerContent}, true);
    SetAllActive({timerDoneContent}, false);
    contentParent->SetActive(true);
}

void FortuneUnlockTimer::TimerUpdate(int seconds) {
    for (const auto& text : timerTxts)
        if (text) text->SetText(Utils::TimeUtils::GetTimeString(seconds));
    // With 600 seconds in the interval and 150 left, the fill is 1 - 0.25 = 0.75; at 0 seconds it
    // is full. The casts keep the division from being cut to whole numbers.
    for (const auto& image : timerImages)
        if (image) image->fill = 1 - float(seconds) / float(unlockTimeInterval);
}

void FortuneUnlockTimer::TimerEnd(int) {
    SetAllActive({timerContent}, false);
    SetAllActive({timerDoneContent}, true);
    for (const auto& anim : doneAnimations)
        if (anim) anim->Enable();
}

void FortuneUnlockTimer::RefreshNotification() {
    auto* wheel = FortuneWheelPopup::Instance();
    const bool canPay = wheel && ((notificationCheckCoins && wheel->CanUseForCoins()) ||
                                  (notificationCheckGems && wheel->CanUseForGems()));
    SetAllActive({notificationContent}, canPay);
}

DESCRIBE(FortuneUnlockTimer, Component) {
    FIELDS(contentParent, timerContent, timerDoneContent, doneAnimations, timerTxts, timerImages,
           notificationCheckCoins, notificationCheckGems, notificationContent);
    OPERATIONS(Clicked);
}
