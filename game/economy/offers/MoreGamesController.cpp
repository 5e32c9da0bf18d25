/*
 * Pays coins for two things: a video, and the first visit to the store page of each app in
 * crossPromoOrder. The video runs through VideoOffer, which calls back into RewardVideoCoinsSucces
 * or RewardVideoCoinsFail. For an app, OpenCrossPromo remembers the visit and opens the page, the
 * display events lead to UnlockCrossPromo or its failing twin, and both finish in EndVisit. The
 * order of apps is filled only once the plugins are ready, and until then no app counts as queued.
 */
#include "game/economy/offers/MoreGamesController.h"

#include <algorithm>

#include "game/core/audio/PlaySfx.h"
#include "game/economy/offers/CoinReward.h"
#include "game/economy/offers/PaidVisits.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"

using namespace engine;
using enum DisplayAppEnumType;

static void AddCoins(int coins) {
    // Without a wallet the coins are dropped silently.
    if (auto* wallet = CoinsManager::Instance()) wallet->AddCoins(coins, true, true);
}

void MoreGamesController::OnStart() {
    video.value = CoinReward::Of(1.5f, rewardVideoMinValue);
    crossPromoRewardValue = CoinReward::Of(1.5f, crossPromoRewardMinValue);
    if (TQPluginsBinding::IsReady())
        InitCrossPromoButtons();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &MoreGamesController::InitCrossPromoButtons);
}

// The video

void MoreGamesController::TryAddRewardVideoCoins(Action OnSucces, Action OnFail) {
    video.Request(std::move(OnSucces), std::move(OnFail));
}

void MoreGamesController::RewardVideoCoinsSucces() {
    // Nothing is paid or ended unless the offer agrees to pay.
    if (!video.TryPay()) return;
    if (video.value > 0) {
        PlaySfx(SfxManager::ClipType::pickupCoin);
        AddCoins(video.value);
    }
    // Ends as a success even when the value was not above 0 and no coins were added.
    video.End(true);
}

// The apps

bool MoreGamesController::CanUseCrossPromo() {
    return !TQPluginsBinding::IsInReview() && DisplayAppController::IsCrossPromoEnabled();
}

void MoreGamesController::InitCrossPromoButtons() {
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &MoreGamesController::InitCrossPromoButtons);
    if (!CanUseCrossPromo()) {
        // With an empty order IsCrossPromoInQueue is false for each app, so OpenCrossPromo does
        // nothing.
        crossPromoOrder.clear();
        return CrossPromoInitedEvent.Raise(nullptr, -1);
    }
    remoteCrossPromoOrder.Refresh(crossPromoOrder, true);
    if (!crossPromoOrder.empty()) {
        DisplayAppController::AppDisplayedEvent.Subscribe(this, &MoreGamesController::UnlockCrossPromo);
        DisplayAppController::AppFailDisplayedEvent.Subscribe(this, &MoreGamesController::UnlockCrossPromoFail);
    }
    // When no unpaid app is left, the entry is null but the value is still the reward, so the
    // entry is what tells listeners whether there is an app to show.
    CrossPromoInitedEvent.Raise(GetFirstLockedCrossPromoSettingsInfo(), crossPromoRewardValue);
}

DisplayAppEnumType MoreGamesController::GetFirstLockedCrossPromoType() const {
    return PaidVisits::FirstMissing(crossPromoOrder);
}

DisplayAppEntry MoreGamesController::GetFirstLockedCrossPromoSettingsInfo() const {
    const DisplayAppEnumType app = GetFirstLockedCrossPromoType();
    return app == NONE ? nullptr : DisplayAppCrossPromoConfig::Instance()->GetAppSettingsInfo(app);
}

bool MoreGamesController::IsCrossPromoUnlocked(DisplayAppEnumType app) const {
    return app != NONE && !crossPromoOrder.empty() && PaidVisits::Has(app);
}

bool MoreGamesController::IsCrossPromoInQueue(DisplayAppEnumType app) const {
    return app != NONE && std::ranges::count(crossPromoOrder, app) > 0;
}

void MoreGamesController::OpenCrossPromo(DisplayAppEnumType app, bool canAddCoins, Action OnSucces, Action OnFail) {
    // Neither action is called for an app outside the queue, NONE included.
    if (!IsCrossPromoInQueue(app)) return;
    crossPromoSuccesAction = std::move(OnSucces);
    crossPromoFailAction = std::move(OnFail);
    openingAppType = app;
    openingAppCanAddCoins = canAddCoins;
    DisplayAppController::DisplayAppPage(app, "more_games");
}

void MoreGamesController::UnlockCrossPromo(DisplayAppEnumType app) {
    // A page displayed while no visit is open has openingAppType at NONE and pays nothing. A visit
    // to an app that has paid before is not new and so ends with the fail action.
    const bool isNew = app != NONE && openingAppType != NONE && !IsCrossPromoUnlocked(app);
    // Recorded even if the visit was opened without coins; such a visit still ends as a success.
    if (isNew) PaidVisits::Add(app);
    if (isNew && openingAppCanAddCoins && crossPromoRewardValue > 0) {
        CallAfter(0.016, &MoreGamesController::CrossPromoCoinsSound);
        AddCoins(crossPromoRewardValue);
    }
    EndVisit(isNew);
}

void MoreGamesController::UnlockCrossPromoFail(DisplayAppEnumType) {
    EndVisit(false);
}

/// Both actions are forgotten first: one may begin the next visit.
void MoreGamesController::EndVisit(bool isPaid) {
    // Back at NONE, a further display event cannot pay until OpenCrossPromo sets the type again.
    openingAppType = NONE;
    openingAppCanAddCoins = false;
    const Action action = isPaid ? crossPromoSuccesAction : crossPromoFailAction;
    crossPromoSuccesAction = crossPromoFailAction = {};
    if (action) action();
}

void MoreGamesController::CrossPromoCoinsSound() {
    PlaySfx(SfxManager::ClipType::pickupCoin);
}

DESCRIBE(MoreGamesController, Component) {
    FIELDS(rewardVideoMinValue, crossPromoRewardMinValue, EDITOR_remoteCrossPromoOrder);
}
