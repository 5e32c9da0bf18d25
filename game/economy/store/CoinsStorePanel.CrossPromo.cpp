/*
 * Pays coins once for each app whose page was opened from this panel and really came up.
 * InitCrossPromoButtons makes one button per app in `crossPromoOrder`, and
 * RefreshCrossPromoButtons decides which of them are in sight. OpenCrossPromo notes the app and
 * asks for its page; the display event then leads to UnlockCrossPromo, which records the visit in
 * PaidVisits and credits the reward. PaidVisits is the shared record of what has paid, and its
 * event brings the buttons up to date through VisitPaid.
 */
#include "game/economy/store/CoinsStorePanel.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/offers/PaidVisits.h"
#include "game/economy/store/ButtonCoinsForCP.h"
#include "game/economy/store/StoreTabs.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"

// Coins for visiting the store pages of the maker's other apps.

using namespace engine;
using enum DisplayAppEnumType;

bool CoinsStorePanel::CanUseCrossPromo() const {
    return crossPromoOriginButton && !TQPluginsBinding::IsInReview() && DisplayAppController::IsCrossPromoEnabled();
}

// Called straight from OnStart when the plugins are ready, otherwise by their event. Leaving the
// event first keeps a second raise from making another set of buttons.
void CoinsStorePanel::InitCrossPromoButtons() {
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &CoinsStorePanel::InitCrossPromoButtons);
    if (!CanUseCrossPromo()) {
        // With an empty order IsCrossPromoInQueue is false for every app, so OpenCrossPromo does
        // nothing.
        crossPromoOrder.clear();
        RefreshVideoRewardValue();
        return RefreshNotificationDot();
    }
    remoteCrossPromoOrder.Refresh(crossPromoOrder, true);
    if (!crossPromoOrder.empty()) CreateCrossPromoButtons();
    RefreshCrossPromoRewardValue();
    RefreshCrossPromoButtons();
}

void CoinsStorePanel::CreateCrossPromoButtons() {
    DisplayAppController::AppDisplayedEvent.Subscribe(this, &CoinsStorePanel::UnlockCrossPromo);
    DisplayAppController::AppFailDisplayedEvent.Subscribe(this, &CoinsStorePanel::UnlockCrossPromoFail);
    PaidVisits::AddedEvent.Subscribe(this, &CoinsStorePanel::VisitPaid);
    for (DisplayAppEnumType app : crossPromoOrder) {
        ButtonCoinsForCP* button = crossPromoOriginButton;
        // The first app takes the original button, each later one a copy beside it: three apps
        // give the original and two copies.
        if (!crossPromoButtons.empty()) button = Copy(button, button->Host()->Parent());
        button->Init(app);
        crossPromoButtons.push_back(button);
    }
}

void CoinsStorePanel::RefreshCrossPromoRewardValue() {
    if (crossPromoTitleGP && crossPromoTitleIOS) {
        crossPromoTitleGP->SetActive(true);
        crossPromoTitleIOS->SetActive(false);
    }
    crossPromoRewardValue = CoinReward::Of(1.5f, crossPromoRewardMinValue);
    // One value serves all buttons and is the one UnlockCrossPromo pays, so what they show and
    // what is credited agree.
    for (const auto& button : crossPromoButtons) button->UpdateRewardValue(crossPromoRewardValue);
}

/// A few that wait come first, their icons moving one after the other. What has paid stays in sight.
void CoinsStorePanel::RefreshCrossPromoButtons() {
    const int firstPlace = StoreTabs::IsInstanceExists() ? 1 : 4;  // behind what the scene has there
    int waiting = 0;
    for (const auto& button : crossPromoButtons) {
        const bool isPaid = IsCrossPromoUnlocked(button->AppType());
        // With a limit of 2 and A paid, B, C and D unpaid: A stays visible, B and C get the first
        // two places with icon shares 0 and 0.1, and D is hidden.
        const bool isOffered = !isPaid && waiting < maxCrossPromoOnScreen;
        button->SetButtonInstallState(isPaid);
        if (isPaid) button->SetIconAnimDeltaPercentage(false, 0);
        if (isOffered) {
            button->SetIconAnimDeltaPercentage(true, 0.1f * float(waiting % 10));
            button->Host()->SetIndex(firstPlace + waiting++);
        }
        button->SetButtonVisibleState(isPaid || isOffered);
    }
    RefreshVideoRewardValue();
    // Has to follow the loop, because the count reads the visible and installed states set there.
    RefreshNotificationDot();
}

void CoinsStorePanel::OpenCrossPromo(DisplayAppEnumType app) {
    if (!IsCrossPromoInQueue(app)) return;
    // Noted before the page is asked for, so that a display event raised during the call would
    // already find it.
    openingAppType = app;
    DisplayAppController::DisplayAppPage(app, "coins_store");
}

void CoinsStorePanel::UnlockCrossPromo(DisplayAppEnumType app) {
    // A tap on another offer may have followed before the page came up: what counts is the page that was visited.
    const bool wasOpenedHere = app != NONE && std::exchange(openingAppType, NONE) != NONE;
    // The exchange above has used up the tap, so a second display event without a new tap pays
    // nothing.
    if (!wasOpenedHere || IsCrossPromoUnlocked(app)) return;
    // Recorded even when the reward is not above zero; the visit then counts as paid without
    // coins.
    PaidVisits::Add(app);
    if (crossPromoRewardValue > 0) {
        CrossPromoCoinsSound();
        // Credit and not AddCoins: this reward must not stop the game time of the delivery
        // edition.
        Credit(crossPromoRewardValue);
        ShowRewardNotif(crossPromoRewardValue, true);
    }
}

/// Here or on the page with more games.
void CoinsStorePanel::VisitPaid(DisplayAppEnumType app) {
    // Changes only the look of the paid button. The next waiting offer gets its place when
    // RefreshCrossPromoButtons runs.
    for (const auto& button : crossPromoButtons) {
        if (button->AppType() != app) continue;
        button->SetButtonInstallState(true);
        button->SetIconAnimDeltaPercentage(false, 0);
    }
    RefreshNotificationDot();
}

void CoinsStorePanel::CrossPromoCoinsSound() {
    PlaySfx(SfxManager::ClipType::pickupCoin);
}

bool CoinsStorePanel::IsCrossPromoUnlocked(DisplayAppEnumType app) const {
    // While the order is empty no app counts as unlocked, even one with a recorded visit.
    return app != NONE && !crossPromoOrder.empty() && PaidVisits::Has(app);
}

bool CoinsStorePanel::IsCrossPromoInQueue(DisplayAppEnumType app) const {
    return app != NONE && std::ranges::count(crossPromoOrder, app) > 0;
}

DisplayAppEnumType CoinsStorePanel::GetFirstLockedCrossPromoType() const {
    return PaidVisits::FirstMissing(crossPromoOrder);
}

DisplayAppEntry CoinsStorePanel::GetFirstLockedCrossPromoSettingsInfo() const {
    const DisplayAppEnumType app = GetFirstLockedCrossPromoType();
    return app == NONE ? nullptr : DisplayAppCrossPromoConfig::Instance()->GetAppSettingsInfo(app);
}
