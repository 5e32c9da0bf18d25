/*
 * Keeps one seat of the cabin: what stands there, the need its passenger has and the icon of his
 * mood. CabinServiceManager drives it: Bind once the seat exists, InitOnFlightStart at each leg,
 * then ShowNeedUI and SetTimeRemaining while a need runs. When a need ends, HideNeedUI comes first
 * and OnNeedResolved or OnNeedFailed after it. A tap on the bubble goes back to the manager, which
 * does the paying.
 */
#include "game/delivery/cabin/PlanePassenger.h"

#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/cabin/CabinServiceManager.h"

using namespace engine;

void PlanePassenger::Bind(int assignedId) {
    id = assignedId;
    isActivePassenger = false;
    Host()->SetActive(false);
    if (serveButton) {
        // Seat 0 can be bound more than once; a fresh event keeps one tap from calling
        // OnClickServe several times.
        serveButton->clicked = SceneEvent<>();
        serveButton->clicked.Subscribe(this, &PlanePassenger::OnClickServe);
    }
    HideNeedUI();
}

void PlanePassenger::InitOnFlightStart(SlotState slotState) {
    isActivePassenger = slotState == SlotState::ChairFull;
    Host()->SetActive(true);
    SetActive(slotObject, slotState == SlotState::SlotOnly);
    SetActive(enabledSeatObject, slotState != SlotState::SlotOnly);
    SetActive(passengerObject, isActivePassenger);
    // Drops a need left over from the leg before, without telling listeners.
    HideNeedUI();
    ResetMood();
}

void PlanePassenger::OnClickServe() {
    if (auto* service = CabinServiceManager::Instance()) service->ResolveNeed(this);
}

// The bubble

void PlanePassenger::ShowNeedUI(int needID, const std::string& needName, float duration, int reward,
                                Sprite* needSprite) {
    currentNeedID = needID;
    hasNeed = true;
    needPending = false;
    currentNeed = needName;
    totalNeedDuration = duration;
    // Comes after totalNeedDuration, by which it divides to fill the bar.
    SetTimeRemaining(duration);
    rewardForCurrentNeed = reward;
    if (currentNeedIcon) currentNeedIcon->sprite = needSprite;
    Write(needLabel, needName);
    SetActive(popupRoot, true);
    if (serveButton) serveButton->interactable = true;
}

// Keeps currentNeedID and rewardForCurrentNeed, because the manager and the mood methods read them
// after the bubble has gone.
void PlanePassenger::HideNeedUI() {
    hasNeed = needPending = false;
    currentNeed.clear();
    totalNeedDuration = 0;
    if (currentNeedTimerFill) currentNeedTimerFill->fill = 0;
    SetActive(popupRoot, false);
    if (serveButton) serveButton->interactable = false;
    Write(needLabel, "");
}

void PlanePassenger::SetTimeRemaining(float seconds) {
    timeRemaining = seconds;
    if (!currentNeedTimerFill || totalNeedDuration <= 0) return;
    // With 2 of 5 seconds left the share is 0.4, and BarColor goes 0.8 of the way from the 0
    // percent colour to the 50 percent one.
    const float share = Clamp01(seconds / totalNeedDuration);
    const Color color = BarColor(share);
    currentNeedTimerFill->fill = share;
    currentNeedTimerFill->color = color;
    currentBgColor = (color * 0.5f).WithAlpha(1);
    if (currentNeedTimerBg) currentNeedTimerBg->color = currentBgColor;
}

// Both halves give the 50 percent colour at 0.5, so the bar changes without a jump.
Color PlanePassenger::BarColor(float share) const {
    return share >= 0.5f
               ? Lerp(currentNeedTimerBarColor50percent, currentNeedTimerBarColor100percent, (share - 0.5f) * 2)
               : Lerp(currentNeedTimerBarColor0percent, currentNeedTimerBarColor50percent, share * 2);
}

// The mood

void PlanePassenger::OnNeedStarted(int needID) {
    if (!isActivePassenger) return;
    // The mood comes first, so it stays visible when this need has no reaction icon.
    UpdateMood();
    ShowReaction(emojiOnNeedStart, needID);
}

void PlanePassenger::OnNeedResolved() {
    if (!isActivePassenger) return;
    ++satisfiedNeedsCount;
    // The reaction takes the place of the mood; the mood is refreshed here only when there is no
    // icon to show.
    if (!ShowReaction(emojiOnNeedResolved, currentNeedID)) UpdateMood();
}

void PlanePassenger::OnNeedFailed() {
    if (!isActivePassenger) return;
    ++failedNeedsCount;
    if (!ShowReaction(emojiOnNeedFailed, currentNeedID)) UpdateMood();
}

void PlanePassenger::ResetMood() {
    satisfiedNeedsCount = failedNeedsCount = 0;
    UpdateMood();
}

// Clears all four lists, so a mood and a reaction are not seen together.
void PlanePassenger::HideIcons() {
    for (const Objects* icons : {&currentEmoji, &emojiOnNeedStart, &emojiOnNeedResolved, &emojiOnNeedFailed})
        for (SceneObject* icon : *icons) SetActive(icon, false);
}

void PlanePassenger::ShowMood(int index) {
    HideIcons();
    // Must precede the clamp, whose upper bound would be -1 for an empty list. With 5 icons an
    // index of 7 becomes 4.
    if (currentEmoji.empty()) return;
    currentEmojiIndex = Clamp(index, 0, int(currentEmoji.size()) - 1);
    SetActive(currentEmoji[size_t(currentEmojiIndex)], true);
}

bool PlanePassenger::ShowReaction(const Objects& icons, int needID) {
    // The lists go by need id and may be shorter than the needs table. Checking before HideIcons
    // leaves the current icon alone when false is returned.
    if (needID < 0 || needID >= int(icons.size()) || !icons[size_t(needID)]) return false;
    HideIcons();
    icons[size_t(needID)]->SetActive(true);
    return true;
}

ENUM(PlanePassenger::SlotState, SlotOnly, ChairEmpty, ChairFull);
// Only parts and settings of the scene are listed; the running need and the mood counters are not.
DESCRIBE(PlanePassenger, Component) {
    FIELDS(currentNeedIcon, currentNeedTimerFill, currentNeedTimerBg, currentNeedTimerBarColor100percent,
           currentNeedTimerBarColor50percent, currentNeedTimerBarColor0percent, defaultEmojiIndex, currentEmoji,
           emojiOnNeedStart, emojiOnNeedResolved, emojiOnNeedFailed, popupRoot, needLabel, serveButton, slotObject,
           enabledSeatObject, passengerObject);
    OPERATIONS(OnClickServe);
}
