/*
 * Runs a spin from the button to the presented prize. Coins, gems, a video or an elapsed countdown
 * lead to StartSpin, which settles a pending draw and starts the Spin routine. That routine draws
 * the slot and records the prize as owed before the wheel moves, so the motion merely leads to a
 * result already fixed. SpeedUp, the loop in Spin and Brake share speed and angle and move the
 * wheel through Turn, while DegreesToGo tells how far the drawn slot still is. ShowResult then
 * opens the claim, which pays and clears rewardID.
 */
#include "game/economy/offers/FortuneWheelPopup.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

// The ways to a spin, and the spin itself: up to full speed, on until the wheel is before its last stretch, and down
// along that to the slot that was drawn.

using namespace engine;
using EventType = EventManager::EventType;
using ClipType = SfxManager::ClipType;

static constexpr const char* SpinName = "Spin";

// Buttons

bool FortuneWheelPopup::CanUseForCoins() const {
    auto* wallet = CoinsManager::Instance();
    return wallet && wallet->HasCoins(coinsSpinCost, false, false);
}

bool FortuneWheelPopup::CanUseForGems() const {
    auto* wallet = CoinsManager::Instance();
    return wallet && wallet->HasGems(gemsSpinCost, false, false);
}

void FortuneWheelPopup::ButtonGo() {
    PlaySfx(ClipType::buttonDown);
    if (!CanSpin()) return;
    HideAll(spinButtonAnims);
    const bool offersVideo = !videoEnableContent.empty() && videoEnableContent.front()->IsActive();
    // Free when the countdown has run out and no video is on offer; otherwise this button plays
    // the video too.
    if (offersVideo || !PopupWasUnlockedWhenOffline()) return ShowVideo();
    EventManager::LogButtonEvent(EventType::FORTUNE_WHEEL);
    StartSpin();
}

void FortuneWheelPopup::ButtonGoByCoins() {
    PlaySfx(ClipType::buttonDown);
    auto* wallet = CoinsManager::Instance();
    if (!CanSpin() || !wallet || !wallet->HasCoins(coinsSpinCost, true, true)) return;
    HideAll(spinButtonAnims);
    EventManager::LogButtonEvent(EventType::FORTUNE_WHEEL_COINS);
    wallet->SpendCoins(coinsSpinCost);
    StartSpin();
}

void FortuneWheelPopup::ButtonGoByGems() {
    PlaySfx(ClipType::buttonDown);
    auto* wallet = CoinsManager::Instance();
    if (!CanSpin() || !wallet || !wallet->HasGems(gemsSpinCost, true, true)) return;
    HideAll(spinButtonAnims);
    EventManager::LogButtonEvent(EventType::FORTUNE_WHEEL_GEMS);
    wallet->SpendGems(gemsSpinCost);
    StartSpin();
}

void FortuneWheelPopup::ButtonGoByVideo() {
    PlaySfx(ClipType::buttonDown);
    if (!CanSpin()) return;
    HideAll(spinButtonAnims);
    waitingForVideoEvent = true;
    if (claimAnimDownButtonsBlocker) claimAnimDownButtonsBlocker->Show();
    ShowVideo();
}

void FortuneWheelPopup::ShowVideo() {
    EventManager::LogButtonEvent(EventType::FORTUNE_WHEEL_VIDEO);
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::fortune_Wheel,
                                Handler<>(this, &FortuneWheelPopup::VideoSucces),
                                Handler<>(this, &FortuneWheelPopup::VideoFail));
}

void FortuneWheelPopup::VideoSucces() {
    waitingForVideoEvent = false;
    EventManager::LogButtonEvent(EventType::FORTUNE_WHEEL_VIDEO_SUCCESS);
    StartSpin(!HasSkins());
}

void FortuneWheelPopup::VideoFail() {
    waitingForVideoEvent = false;
    EventManager::LogButtonEvent(EventType::FORTUNE_WHEEL_VIDEO_FAIL);
    Show();
    CallAfter(0.035, &FortuneWheelPopup::RaiseShowEvents);
}

void FortuneWheelPopup::StartSpin(bool tellsAgain) {
    // Settles a draw still pending, before Spin overwrites rewardID and the debt.
    FinishSpin();
    if (claimAnimDownButtonsBlocker) claimAnimDownButtonsBlocker->Show();
    StartRoutine(Spin(), SpinName);
    if (tellsAgain) CallAfter(0.035, &FortuneWheelPopup::RaiseShowEvents);
}

void FortuneWheelPopup::FinishSpin() {
    if (rewardID < 0) return;
    // Stopped before Claim sets rewardID to -1, since the routine would go on to index the slots
    // with it. The loop sound is stopped here because the routine no longer gets to do it.
    StopRoutine(SpinName);
    SfxManager* sounds = dontPlayLoopSound ? nullptr : SfxManager::Instance();
    if (sounds) sounds->StopSound(ClipType::resultPageTick);
    Claim();
}

// The spin

Routine FortuneWheelPopup::Spin() {
    SetFirstTimeShowed(true);
    StopTimer();
    // Raised before the draw, as DrawSlot leaves out the gems when the count is 1.
    SetSpinCounter(SpinCounter() + 1);
    rewardID = HasSkins() ? DrawSkinSlot() : DrawSlot();
    if (rewardID < 0) {
        StartTimer();
        Show();
        co_return;
    }
    // From here until PayOnce the prize is unpaid, and the debt written below lets a later wheel
    // pay it if the game closes during the spin.
    wasPaid = false;
    if (HasSkins()) {
        duplicatedRewardValue = CoinsInsteadOfSkin();
        isNewSkin = !NewCarCounterManager::Instance()->IsCarUnlocked(slots[rewardID].skin);
        Owe(isNewSkin ? Prize{Reward::Skin, slots[rewardID].skin} : Prize{Reward::Coins, duplicatedRewardValue});
    } else {
        Owe(slots[rewardID].prize);
    }
    auto& random = Random::Shared();
    const int slowDownSlots = HasSkins()                           ? random.Inclusive(2, 3)
                              : ProjectTypeHelper::Is({Edition00}) ? 2
                                                                   : random.Inclusive(6, 8);
    // With six slots of 60 degrees and 8 drawn, the cap gives 5 * 60 = 300 degrees. Uncapped it
    // would be 480, and as DegreesToGo stays below 360, the loop below would not end.
    const float window = slotAngle * float(HasSkins() ? slowDownSlots : std::min(slowDownSlots, int(slots.size()) - 1));
    const float rampTime = HasSkins() ? 0.75f : 1;
    const float wholeTime = rampTime + (HasSkins() ? random.Range(1.33f, 1.66f) : random.Range(1.0f, 2.5f));

    SfxManager* sounds = dontPlayLoopSound ? nullptr : SfxManager::Instance();
    if (sounds) sounds->PlaySoundLoop(ClipType::resultPageTick, 1, 0);
    OnRotateEvents.OnStartRotate.Raise();
    co_await SpeedUp(rampTime, wholeTime);
    // If the slot is already inside the window, the wheel first runs past it at full speed, so
    // that Brake has the whole stretch ahead.
    while (DegreesToGo() <= window) {
        Turn(speed * Clock::FrameTime());
        co_await NextFrame();
    }
    OnRotateEvents.OnSlowDownRotate.Raise();
    co_await Brake(window);
    if (sounds) sounds->StopSound(ClipType::resultPageTick);
    OnRotateEvents.OnStopRotate.Raise();
    ShowResult();
    if (HasSkins()) co_await PresentSkin();
}

int FortuneWheelPopup::DrawSlot() {
    auto* wallet = CoinsManager::Instance();
    const bool withGems = SpinCounter() != 1;
    const bool withTickets = TQPluginsBinding::RewardVideoShowCounter >= 2 && (!wallet || wallet->TicketsValue() <= 5);
    // A slot listed twice in indexToRandom is twice as likely: {0, 0, 2} gives slot 0 two times in
    // three. Indices outside the wheel are passed over.
    std::vector<int> choices;
    for (int slot : indexToRandom) {
        const bool isLeftOut = (!withGems && std::ranges::count(indexWithGems, slot)) ||
                               (!withTickets && std::ranges::count(indexWithTickets, slot));
        if (!isLeftOut && slot >= 0 && slot < int(slots.size())) choices.push_back(slot);
    }
    if (!choices.empty()) return choices[Random::Shared().Range(0, int(choices.size()))];
    Log::Error("[FortuneWheelPopup] indexToRandom needs a slot without gems and tickets.");
    return 0;
}

Routine FortuneWheelPopup::SpeedUp(float rampTime, float wholeTime) {
    speed = 0;
    for (float time = 0; time < wholeTime;) {
        time += Clock::FrameTime();
        const bool isRamp = time < rampTime + 0.05f;
        // Closes a share of the gap that is left: halfway up the ramp, 200 of 600 becomes 200 +
        // 0.5 * 400 = 400.
        if (isRamp) speed += Clamp01(time / rampTime) * (rotateSpeed - speed);
        Turn(speed * Clock::FrameTime());
        if (isRamp) TuneLoopSound((time + 0.2f) / rampTime);
        co_await NextFrame();
    }
}

/// The speed falls with the way that is left, to a twentieth. A long frame must not carry the wheel past its slot:
/// it would go round once more.
Routine FortuneWheelPopup::Brake(float window) {
    for (bool isThere = false; !isThere;) {
        const float left = DegreesToGo();
        const bool isBraking = left <= window;
        const float progress = isBraking ? 1 - left / window : 0;
        // With a window of 120 degrees and 30 left, progress is 0.75; a rotateSpeed of 400 then
        // falls to 400 - 0.75 * 380 = 115.
        if (isBraking) speed = Lerp(rotateSpeed, 0.05f * rotateSpeed, progress);
        const float step = speed * Clock::FrameTime();
        // The speed test ends the braking with about a hundredth of the window to go, some 1.3 of
        // 120 degrees; the step test ends it when this frame would reach the slot.
        isThere = speed <= 0.06f * rotateSpeed || (isBraking && step >= left);
        Turn(isBraking ? std::min(step, left) : step);
        TuneLoopSound(1 - 0.5f * progress);
        co_await NextFrame();
    }
}

float FortuneWheelPopup::DegreesToGo() const {
    // Repeat keeps the result from 0 to below 360, so a slot just passed counts as nearly a full
    // turn away. Slot 1 at 60 degrees with the wheel at 300: 60 - 300 = -240, which becomes 120.
    return Repeat(slotAngle * float(rewardID) - angle, 360);
}

void FortuneWheelPopup::Turn(float degrees) {
    angle = Repeat(angle + degrees, 360);
    Vector3 angles = rotateObject->LocalAngles();
    angles.z = angle;
    rotateObject->SetLocalAngles(angles);
    if (slotsAlwaysUp)
        for (const Slot& slot : slots) slot.object->SetRotation({});
    if (rotateObject2) rotateObject2->SetLocalRotation(rotateObject->LocalRotation());
}

void FortuneWheelPopup::TuneLoopSound(float volume) const {
    SfxManager* sounds = dontPlayLoopSound ? nullptr : SfxManager::Instance();
    if (!sounds) return;
    sounds->SetSoundPitch(ClipType::resultPageTick, GetWheelPitch(speed));
    sounds->SetSoundVolume(ClipType::resultPageTick, volume);
}

void FortuneWheelPopup::OnUpdate() {
    if (!indicator) return;
    // Rounding puts the change midway between slots: at 60 degrees a slot, it ticks between 29 and
    // 31.
    const int sector = RoundToInt(angle / slotAngle);
    if (std::exchange(currentSector, sector) != sector) Tick();
}

void FortuneWheelPopup::Tick() {
    // Switched off first so that a tick during the last one starts the animation again.
    indicator->Disable(true);
    indicator->Enable();
    for (const auto& light : lights)
        if (light) light->SetActive(!light->IsActiveSelf());
    if (tickSource && SfxManager::SfxEnabled()) tickSource->Play();
}

void FortuneWheelPopup::ShowResult() {
    // Opens the claim, as ButtonClaimReward returns at once while this is true. rewardID still
    // names the slot here even if a pause has already paid the prize.
    wasClaimReward = false;
    if (slots[rewardID].anim) slots[rewardID].anim->Enable();
    for (const auto& text : claimRewardTexts)
        if (text) text->SetText("+" + ToText(RewardValue(), "N0"));
    for (int i = 0; i < int(claimRewardObjects.size()); ++i) claimRewardObjects[i]->SetActive(i == rewardID);
    for (const auto& anim : claimAnims)
        if (anim) anim->Enable();
    PlaySfx(ClipType::pointsShow);
}
