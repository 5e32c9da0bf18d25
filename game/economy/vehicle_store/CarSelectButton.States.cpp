/*
 * Draws a store card for its lock state and carries out its buttons. The panel passes the lock
 * flags to SetButtonState, which marks the selection, lets DrawUsable compare with the state last
 * drawn, and then switches the content blocks. The remembered state also decides whether a click
 * may select the vehicle. The purchase methods check the price and the wallet before they spend
 * and unlock.
 */
#include "game/economy/vehicle_store/CarSelectButton.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/economy/vehicle_store/CarValueBar.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/match/CarTypeController.h"
#include "game/services/promotion/DisplayAppController.h"

// How a card looks while its entry is locked, open or selected, and what its buttons do.

using namespace engine;

namespace UI::CarSelect {

// Needs the Init that takes roster settings, because entry is read without a check.
void CarSelectButton::SetButtonState(bool isUnlocked, bool isUnlockedTemporary, bool canUnlockCarByVideo) {
    if (entry->ItsIAP()) {
        const bool isOffered = entry->ItsSocial() ? entry->IsSocialAvailable() : entry->IsCrossPromoAvailable();
        // A special entry whose offer has ended stays visible if its unlock was stored, so the
        // player keeps what was earned.
        const bool isShown = isOffered || NewCarCounterManager::IsUnlockStored(index);
        Host()->SetActive(isShown);
        if (!isShown) return;
    }
    // Comes before the early return below, since the selection can change while the usable state
    // stays the same.
    MarkSelection();
    if (isUnlocked) HideTimerObject();  // its clock may have been stopped early
    if (!DrawUsable(isUnlocked || isUnlockedTemporary, isUnlocked)) return;

    const bool isNormal = !entry->ItsIAP() && !IsForGems();
    // DrawUsable has just dimmed the picture of a locked card; special and gem cards get the full
    // colour back even while locked.
    if (!isNormal && carImage) carImage->color = unlockColor;
    if (IsForGems()) RefreshGemsPrice();
    SetAllActive({lockedGemsContent}, IsForGems() && !isUnlocked);
    SetAllActive({lockedSocialContent}, entry->ItsSocial() && !isUnlocked);
    SetAllActive({lockedCrossPromoContent}, entry->ItsCrossPromo() && !isUnlocked);
    SetAllActive({unlockedContent}, isUnlocked);
    // A normal card open only for a try shows neither the locked nor the unlocked block, just
    // temporaryUnlockedContent. A locked one that a video can open shows lockedContent and
    // temporaryLockedContent together.
    const bool isTried = isNormal && !isUnlocked && isUnlockedTemporary;
    SetAllActive({lockedContent}, !isUnlocked && !isTried);
    SetAllActive({temporaryLockedContent}, isNormal && !isUnlocked && !isTried && canUnlockCarByVideo);
    SetAllActive({temporaryUnlockedContent}, isTried);
    for (const auto& bar : valueBars)
        if (bar) bar->RefreshState(!isNormal || isUnlocked, !isNormal);
}

// Used for match race cards, which have no entry, so nothing here may read it. They have no
// temporary state either, hence the same flag twice.
void CarSelectButton::SetButtonState(bool isUnlocked) {
    MarkSelection();
    if (!DrawUsable(isUnlocked, isUnlocked)) return;
    SetAllActive({lockedGemsContent, lockedSocialContent, lockedCrossPromoContent, temporaryLockedContent,
                  temporaryUnlockedContent},
                 false);
    SetAllActive({unlockedContent}, isUnlocked);
    SetAllActive({lockedContent}, !isUnlocked);
}

void CarSelectButton::MarkSelection() const {
    if (selectedObjects.empty() && unselectedObjects.empty()) return;
    const bool isSelected = NewCarCounterManager::Instance()->SelectedCarID() == index;
    SetAllActive(selectedObjects, isSelected);
    SetAllActive(unselectedObjects, !isSelected);
}

bool CarSelectButton::DrawUsable(bool isUsable, bool isUnlocked) {
    // Compares usability alone. The value starts at -1, so the first call draws whatever the flag
    // is.
    if (buttonStateValue == int(isUsable)) return false;
    buttonStateValue = int(isUsable);
    const Color& color = isUsable ? unlockColor : lockedColor;
    for (UiImage* image : {carImage.Get(), carImageTall.Get()})
        if (image) image->color = color;
    RefreshVideoCount();
    SetAllActive(lockedObjects, !isUnlocked);
    SetAllActive(unlockedObjects, isUnlocked);
    return true;
}

void CarSelectButton::RefreshVideoCount() {
    auto* roster = NewCarCounterManager::Instance();
    if (videoCountTxt && roster) RefreshVideoCount(roster->GetWatchedVideoCount(index));
}

// Takes the count from the caller, so a watched-video event can pass its own number; 2 watched of
// 5 reads "2/5".
void CarSelectButton::RefreshVideoCount(int value) {
    auto* roster = NewCarCounterManager::Instance();
    if (videoCountTxt && roster)
        videoCountTxt->SetText(Format(VideoCountTextFormat, value, roster->GetVideoCountToUnlock(index)));
}

void CarSelectButton::ShowTimerObject(int time) {
    if (!timerObject) return;
    // The text is written before the object appears, so an old time is not seen.
    RefeshTimerCount(time);
    timerObject->SetActive(true);
    SetAllActive({whenTimerDisabledObject}, false);
}

void CarSelectButton::RefeshTimerCount(int time) {
    if (timerTxt) timerTxt->SetText(GameManager::GetTimeString(time));
}

// The argument is ignored; it lets the timer events and Init share this method.
void CarSelectButton::HideTimerObject(int) {
    SetAllActive({timerObject}, false);
    SetAllActive({whenTimerDisabledObject}, true);
}

void CarSelectButton::ButtonClicked() {
    const bool hasSound = buttonClip != SfxManager::ClipType::flag;
    // A card that was never drawn still holds -1 and is refused like a locked one.
    if (buttonStateValue != 1) {
        if (hasSound) PlaySfx(SfxManager::ClipType::buttonInactive);
        return;
    }
    // The result tells whether the roster accepted the change; a refusal plays the inactive sound
    // and skips the panel refresh.
    const bool isSelected = NewCarCounterManager::Instance()->ChangeCar(index, true);
    SfxManager* sounds = SfxManager::Instance();
    if (hasSound && !isSelected)
        PlaySfx(SfxManager::ClipType::buttonInactive);
    else if (hasSound && sounds)
        sounds->PlaySound(buttonClip, 1, Random::Shared().Range(buttonClipPitchMinMax.x, buttonClipPitchMinMax.y));
    CarSelectPanel* panel = CarSelectPanel::Instance();
    if (isSelected && refreshContentAfterClick && panel) panel->RefreshButtons();
    ButtonClickedEvent.Raise();
}

void CarSelectButton::TryCarByVideo() {
    NewCarCounterManager::Instance()->TryCarByVideo(index);
}

void CarSelectButton::BuyCarByVideo() {
    // The match race unlocks by vehicle type, the other editions by roster index.
    if (ProjectTypeHelper::Is({Edition10}))
        CarTypeController::Instance()->UnlockCarByVideo(carType);
    else
        NewCarCounterManager::Instance()->UnlockCarByVideo(index);
}

void CarSelectButton::BuyCarByCoins() {
    if (!ProjectTypeHelper::Is({Edition10})) return;
    CoinsManager* wallet = CoinsManager::Instance();
    // The price is -1 until the match race Init sets it, so a card without a price is refused
    // before the wallet is asked.
    if (coinsPrice < 1 || !wallet->HasCoins(coinsPrice, true, true))
        return PlaySfx(SfxManager::ClipType::buttonInactive);
    wallet->SpendCoins(coinsPrice);
    CarTypeController::Instance()->UnlockCar(carType);
    PlaySfx(SfxManager::ClipType::upgrade);
}

void CarSelectButton::BuyCarByGems() {
    auto* roster = NewCarCounterManager::Instance();
    CoinsManager* wallet = CoinsManager::Instance();
    // The price is looked up by the position among gem entries, but the unlock uses the roster
    // index. For roster entry 7 that is the second gem card, the price is asked for 1 and the
    // unlock is for 7.
    const int price = roster->GetUnlockGemsValue(displayIndex);
    if (price <= 0 || !wallet->HasGems(price, true, true)) return PlaySfx(SfxManager::ClipType::buttonInactive);
    wallet->SpendGems(price);
    roster->UnlockCarManually(index, true);
    PlaySfx(SfxManager::ClipType::upgrade);
}

void CarSelectButton::BuyCarByCrossPromo() {
    // Match race cards have no entry, so it is tested first.
    if (entry && entry->ItsCrossPromo())
        DisplayAppController::DisplayAppPage(entry->crossPromoType, "character_unlock");
}

}  // namespace UI::CarSelect
