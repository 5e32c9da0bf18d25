/*
 * Keeps track of which needs are unlocked and lets the player unlock them with coins or by
 * watching a video. isUnlockedRuntime holds the state, and StoreUnlock keeps it, the buttons and
 * the stored settings in step. InitNeedsUnlockState loads it and picks at most one need to offer
 * for a video. BuyNeedByCoins then either refuses, starts the video or pays; a video ends in
 * RVSuccess, which finds its need through RVneedID.
 */
#include "game/delivery/cabin/CabinServiceManager.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

static constexpr double SecondsBetweenVideoOffers = 600;

// A level id below 1 means no barrier, and without a LevelSelectController nothing is blocked.
// With 3, level indices 0 to 2 are blocked and 3 is open.
bool CabinServiceManager::NeedInfo::IsBlocked() const {
    return blockedBeforeLevelId >= 1 && LevelSelectController::Instance() &&
           LevelSelectController::CurrentLevelIndex() < blockedBeforeLevelId;
}

// The key holds the position in needs, so reordering that list would hand stored unlocks to other
// needs.
static std::string UnlockKey(int needID) {
    return CabinServiceManager::PREF_KEY_NEED_UNLOCK_PREFIX + std::to_string(needID);
}

void CabinServiceManager::InitNeedsUnlockState() {
    auto* wallet = TrainCoinsManager::Instance();
    bool canOffer = canShowRV && !TQPluginsBinding::IsInReview();
    for (int i = 0; i < int(needs.size()); ++i) {
        NeedInfo& need = needs[size_t(i)];
        // Until something is stored, a need with a price below 1 counts as unlocked.
        need.isUnlockedRuntime = SettingsStore::GetInt(UnlockKey(i), need.coinsPrice < 1) == 1;
        const bool isTooDear = !wallet || !wallet->HasCoins(need.coinsPrice, false, false);
        // The first locked need the player can't afford gets the offer. With 100 coins and prices
        // of 50, 200 and 300, that is the second; the third keeps its coin button.
        const bool isOffered = canOffer && !need.isUnlockedRuntime && isTooDear && need.unlockButtonRV;
        if (isOffered) canOffer = false;  // one at a time
        UpdateButtons(need, isOffered);
    }
}

void CabinServiceManager::UpdateButtons(const NeedInfo& need, bool isOfferedForVideo) {
    const bool canUnlock = !need.isUnlockedRuntime && !need.IsBlocked();
    SetActive(need.needButton, need.isUnlockedRuntime);
    SetActive(need.unlockButtonRV, canUnlock && isOfferedForVideo);
    SetActive(need.unlockButton, canUnlock && !isOfferedForVideo);
    SetActive(need.blockedContent, need.IsBlocked());
}

int CabinServiceManager::UnlockedNeedsCount() const {
    return int(std::ranges::count(needs, true, &NeedInfo::isUnlockedRuntime));
}

// The offer is remembered nowhere but in the button's own active state, so switching that button
// also changes how BuyNeedByCoins proceeds.
bool CabinServiceManager::IsNeedForRV(int needID) const {
    if (!IsNeed(needID)) return false;
    const SceneObject* button = needs[size_t(needID)].unlockButtonRV;
    return button && button->IsActiveSelf();
}

// False also when the state is already the wanted one, so that callers don't log or reward the
// same change twice.
bool CabinServiceManager::StoreUnlock(int needID, bool isUnlocked) {
    if (!IsNeed(needID) || needs[size_t(needID)].isUnlockedRuntime == isUnlocked) return false;
    needs[size_t(needID)].isUnlockedRuntime = isUnlocked;
    UpdateButtons(needs[size_t(needID)], false);
    SettingsStore::SetInt(UnlockKey(needID), isUnlocked);
    SettingsStore::Save();
    return true;
}

bool CabinServiceManager::UnlockNeed(int needID) {
    if (!StoreUnlock(needID, true)) return false;
    if (auto* achievements = MobileGameServicesManager::Instance()) {
        // The count already includes the need just stored. Free needs count too: if two are open
        // from the start, the first one bought is the third.
        if (UnlockedNeedsCount() == 3) achievements->UnlockCustomAchievement("first_service_unlocked");
        if (UnlockedNeedsCount() == int(needs.size())) achievements->UnlockCustomAchievement("all_services_unlocked");
    }
    Log::Info(Format("[CabinServiceManager] Odblokowano potrzebę: {0} (ID {1})", needs[size_t(needID)].name, needID));
    return true;
}

bool CabinServiceManager::LockNeed(int needID) {
    if (!StoreUnlock(needID, false)) return false;
    Log::Info(Format("[CabinServiceManager] Zablokowano potrzebę: {0} (ID {1})", needs[size_t(needID)].name, needID));
    return true;
}

void CabinServiceManager::BuyNeedByCoins(int needID) {
    // A video still running from an earlier click then finds -1 in RVSuccess and unlocks nothing.
    RVneedID = -1;
    if (!IsNeed(needID)) {
        Log::Warning("[CabinServiceManager] BuyNeedByCoins: niepoprawne needID: " + std::to_string(needID));
        return PlaySfx(SfxManager::ClipType::buttonInactive);
    }
    const NeedInfo& need = needs[size_t(needID)];
    if (need.IsBlocked()) {
        Log::Info(Format("[CabinServiceManager] Potrzeba {0} (ID {1}) jest zablokowana do poziomu {2}.", need.name,
                         needID, need.blockedBeforeLevelId));
        PlaySfx(SfxManager::ClipType::buttonInactive);
    } else if (need.isUnlockedRuntime) {
        Log::Info(Format("[CabinServiceManager] Potrzeba {0} (ID {1}) jest już odblokowana.", need.name, needID));
        PlaySfx(SfxManager::ClipType::buttonInactive);
    } else if (IsNeedForRV(needID)) {
        Log::Info(Format("[CabinServiceManager] Potrzeba {0} (ID {1}) odblokowywana za obejrzenie reklamy.", need.name,
                         needID));
        RVneedID = needID;
        PlaySfx(SfxManager::ClipType::buttonDown);
        TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::chunk_picker,
                                    Handler<>(this, &CabinServiceManager::RVSuccess));
    } else {
        PlaySfx(PayForNeed(needID) ? SfxManager::ClipType::upgrade : SfxManager::ClipType::buttonInactive);
    }
}

// The caller must have checked the id and that the need is still locked, because the coins are
// taken before UnlockNeed could refuse. Too few coins close the board and open the store.
bool CabinServiceManager::PayForNeed(int needID) {
    auto* wallet = TrainCoinsManager::Instance();
    const int price = needs[size_t(needID)].coinsPrice;
    if (!wallet || price <= 0) return false;
    if (!wallet->HasCoins(price, true, false)) {
        HideBoard(false);
        if (auto* store = CoinsStorePanel::Instance()) store->ShowStore(CoinsStoreTypeEnum::Coins);
        return false;
    }
    wallet->DecCoins(price);
    return UnlockNeed(needID);
}

void CabinServiceManager::RVSuccess() {
    if (RVneedID < 0) return;
    // After a rewarded video canShowRV stays off for ten minutes. Another success within that time
    // doesn't start the timer again.
    if (canShowRV) {
        canShowRV = false;
        CallAfter(SecondsBetweenVideoOffers, &CabinServiceManager::ResetCanShowRV);
    }
    UnlockNeed(RVneedID);
    PlaySfx(SfxManager::ClipType::upgrade);
    RVneedID = -1;
}
