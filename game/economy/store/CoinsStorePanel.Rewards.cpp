/*
 * Works out the rewards, pays them into the wallets, shows them and counts the offers still
 * waiting. A video is asked for through TryAddRewardVideoCoins or TryAddRewardVideoGems; the
 * VideoOffer later calls the matching success handler, which pays, shows the notification, ends
 * the offer and refreshes the dot. Coins go through Credit, which picks the wallet of the edition.
 * GetAvailableCountPerGroup supplies the numbers that RefreshNotificationDot sends to the
 * listening buttons.
 */
#include "game/economy/store/CoinsStorePanel.h"
#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/economy/store/ButtonCoinsForCP.h"
#include "game/economy/store/StoreVideoButtons.h"
#include "game/economy/wallet/CoinsManager.h"
#include "sdk/foundation/localization/Label.h"

// What the store pays, and how much of it waits.

using namespace engine;

static void WriteAll(const CoinsStorePanel::Texts& texts, int reward) {
    for (const auto& text : texts)
        if (text) text->SetText(Format("+{0:N0}", reward));
}

// Offers for a video

void CoinsStorePanel::RefreshVideoRewardValue() {
    if (!rewardVideoCapacityTexts.empty()) {
        coinsVideo.value = CoinReward::Of(1.5f, rewardVideoMinValue);
        WriteAll(rewardVideoCapacityTexts, coinsVideo.value);
    }
    if (!gemsRewardVideoCapacityTexts.empty()) {
        constexpr float coinsPerGem = 15000;
        const int gems = RoundToInt(float(CoinReward::UpgradePrice()) / coinsPerGem);
        // A price of 100000 gives 6.67, rounded to 7 gems; 20000 gives 1, which a minimum of 2
        // raises to 2.
        gemsVideo.value = std::max(gems, gemsRewardVideoMinValue);
        WriteAll(gemsRewardVideoCapacityTexts, gemsVideo.value);
    }
}

void CoinsStorePanel::TryAddRewardVideoCoins(Action onSucces, Action onFail) {
    coinsVideo.Request(std::move(onSucces), std::move(onFail));
}
void CoinsStorePanel::TryAddRewardVideoGems(Action onSucces, Action onFail) {
    gemsVideo.Request(std::move(onSucces), std::move(onFail));
}

void CoinsStorePanel::RewardVideoCoinsSucces() {
    // When TryPay refuses, the handler leaves before any payment and before End.
    if (!coinsVideo.TryPay()) return;
    if (coinsVideo.value > 0) {
        PlaySfx(SfxManager::ClipType::pickupCoin);
        AddCoins(coinsVideo.value);
        ShowRewardNotif(coinsVideo.value, true);
    }
    coinsVideo.End(true);
    // Comes after End, so that CanShow is asked about the offer once it is over.
    RefreshNotificationDot();
}

void CoinsStorePanel::RewardVideoGemsSucces() {
    if (!gemsVideo.TryPay()) return;
    if (gemsVideo.value > 0) {
        PlaySfx(SfxManager::ClipType::pickupCoin);
        // Gems have one wallet in all editions, and unlike AddCoins this leaves the game time
        // running.
        if (auto* wallet = CoinsManager::Instance()) wallet->AddGems(gemsVideo.value, true, true);
        ShowRewardNotif(gemsVideo.value, false, true);
    }
    gemsVideo.End(true);
    RefreshNotificationDot();
}

// Rewards

void CoinsStorePanel::Credit(int coins) {
    // Just one wallet is paid. A delivery edition whose wallet has no instance does not fall back
    // on the other one.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup)) {
        if (auto* wallet = TrainCoinsManager::Instance()) wallet->AddCoins(coins, true);
    } else if (auto* wallet = CoinsManager::Instance()) {
        wallet->AddCoins(coins, true, true);
    }
}

/// The delivery game stands still until its own screens let it go on.
void CoinsStorePanel::AddCoins(int value) {
    Credit(value);
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup)) Clock::SetTimeScale(0);
}

void CoinsStorePanel::AddRewardPack(const std::string&) {
    // The pack is the third amount, whatever product name is passed: 1000, 5000, 20000 pays 20000.
    if (capacities.size() < 3) return Log::Error("The currency store has no amount for this pack");
    PlaySfx(SfxManager::ClipType::pickupCoin);
    AddCoins(capacities[2]);
    ShowRewardNotif(capacities[2], true);
}

std::array<CoinsStorePanel::Notification, 3> CoinsStorePanel::Notifications() const {
    // The order coins, gems, tickets is what ShowRewardNotif picks by index; the two must change
    // together.
    return {{{notifParentToEnable, notifAnim, notifRewardTxt, notifReparentTrans},
             {gemsNotifParentToEnable, gemsNotifAnim, gemsNotifRewardTxt, gemsNotifReparentTrans},
             {ticketsNotifParentToEnable, ticketsNotifAnim, ticketsNotifRewardTxt, ticketsNotifReparentTrans}}};
}

void CoinsStorePanel::ShowRewardNotif(int reward, bool coins, bool gems, bool tickets) const {
    if (!coins && !gems && !tickets) return;
    const Notification shown = Notifications()[coins ? 0 : gems ? 1 : 2];
    // Both the animation and its text are needed; with one missing the reward is still paid, only
    // not shown.
    if (!shown.anim || !shown.text) return;
    shown.text->SetTextDirectly(Format("+{0:N0}", reward));
    shown.anim->Enable();
}

// Waiting offers

CoinsStorePanel::Counts CoinsStorePanel::GetAvailableCountPerGroup() const {
    Counts counts{};
    // Each video offer counts as 0 or 1.
    counts[CoinsOffers] = CanShowRewardVideo() && ButtonCoinsForRV::IsAvailableOnScene;
    counts[GemsOffers] = CanShowRewardVideoGems() && ButtonGemsForRV::IsAvailableOnScene;
    counts[CrossPromoOffers] = int(std::ranges::count_if(crossPromoButtons, [](const auto& button) {
        return button->ButtonVisibleState() && !button->ButtonInstalledState();
    }));
    // Summed last from the groups above: 1 for coins, 0 for gems and 2 app pages make 3.
    counts[AllOffers] = counts[CoinsOffers] + counts[GemsOffers] + counts[CrossPromoOffers];
    return counts;
}
