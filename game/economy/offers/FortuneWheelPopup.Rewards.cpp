/*
 * Decides what a slot pays and hands it out once per draw. Owe stores the drawn prize as a debt
 * before the wheel turns; PayOnce clears the debt and gives the prize, and PayOwed does so for a
 * debt left by an earlier wheel. rewardID names the drawn slot and is negative when nothing is
 * pending, while wasPaid and wasClaimReward keep payment and presentation apart. Payment may come
 * early, when the app pauses, and a later claim then skips it.
 */
#include <array>

#include "engine/math/Random.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/economy/offers/CoinReward.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TimeUtils.h"
#include "game/vehicles/car_2d/Car2DParameters.h"

// What the slots pay.

using namespace engine;

int FortuneWheelPopup::RoundRewardValue(int reward) {
    return CoinReward::Round(reward);
}

FortuneWheelPopup::Prize FortuneWheelPopup::PrizeOf(int slot) const {
    using enum Reward;
    if (ProjectTypeHelper::Is({Edition00})) {
        auto& random = Random::Shared();
        const float multiplier = GameManager::CoinsMultiplier();
        switch (slot) {
            case 0:
                return {Boost, 1};
            case 1:
                return {OfflineEarnings, 1};
            case 2:
                return {Engine, 1};
            case 3:
                // Drawn anew on each call, so the amount to pay is the one kept in the slot. With
                // a multiplier of 2 and 1000 drawn it is (2 + 1) * 1000 = 3000.
                return {Coins, RoundToInt((multiplier + 1) * float(random.Inclusive(500, 1500)))};
            case 4:
                return {Nothing, 1};
            case 5:
                return {Coins, RoundToInt(multiplier * float(random.Inclusive(4000, 6000)))};
            default:
                return {};
        }
    }
    // Coins in prices of the next upgrade.
    static constexpr std::array<Prize, 10> prizes{{{Coins, 1},
                                                   {Gems, 5},
                                                   {Coins, 2},
                                                   {Gems, 30},
                                                   {Tickets, 1},
                                                   {Engine, 1},
                                                   {Coins, 3},
                                                   {Gems, 15},
                                                   {Tickets, 3},
                                                   {Boost, 1}}};
    if (slot >= int(prizes.size())) return {};
    if (prizes[slot].kind == Boost && ProjectTypeHelper::Is({Edition08}))
        return {OfflineEarnings, 1};  // no boost there
    const Prize& prize = prizes[slot];
    // The value of a coin entry is a number of prices and becomes an amount here, with
    // minCoinsReward passed along; slot 6 asks for 3 prices. Gems, tickets and upgrades keep their
    // value, so slot 3 pays 30 gems.
    return prize.kind == Coins ? Prize{Coins, CoinReward::Of(float(prize.value), minCoinsReward)} : prize;
}

int FortuneWheelPopup::RewardValue() const {
    // -1 stands for no drawn slot; AddReward turns that into an empty prize.
    return rewardID >= 0 && rewardID < int(slots.size()) ? slots[rewardID].prize.value : -1;
}

/// One level of a track of the 3D vehicles, or of the 2D cars where there are those.
static void Upgrade(void (CarParameterManager::*change)(int), void (Car2DParameters::*change2D)(bool)) {
    if (auto* upgrades = CarParameterManager::Instance())
        (upgrades->*change)(1);
    else if (auto* upgrades2D = Car2DParameters::Instance())
        (upgrades2D->*change2D)(true);
}

void FortuneWheelPopup::AddReward() {
    const Prize won = RewardValue() == -1 ? Prize() : slots[rewardID].prize;
    rewardID = -1;
    Give(won);
}

void FortuneWheelPopup::Give(const Prize& prize) const {
    auto* wallet = CoinsManager::Instance();
    const auto add = [&](void (CoinsManager::*addTo)(int, bool, bool)) {
        if (wallet) (wallet->*addTo)(prize.value, true, true);
        PlaySfx(SfxManager::ClipType::pickupCoin);
    };
    switch (prize.kind) {
        case Reward::Coins:
            return add(&CoinsManager::AddCoins);
        case Reward::Gems:
            return add(&CoinsManager::AddGems);
        case Reward::Tickets:
            return add(&CoinsManager::AddTickets);
        case Reward::Engine:
            return Upgrade(&CarParameterManager::ChangeEngineVal, &Car2DParameters::ChangeEngineUpgradeButtonVal);
        case Reward::Boost:
            return Upgrade(&CarParameterManager::ChangeTiresVal, &Car2DParameters::ChangeBoostUpgradeButtonVal);
        case Reward::OfflineEarnings:
            return Upgrade(&CarParameterManager::ChangeOfflineEarningVal,
                           &Car2DParameters::ChangeOfflineUpgradeButtonVal);
        case Reward::Skin:
            // The value is an index into the roster, as Spin stores it for a new skin.
            return NewCarCounterManager::Instance()->UnlockCarManually(prize.value, false);
        case Reward::Nothing:
            return;
    }
}

// What was drawn belongs to the player, however the game ends: the next wheel gives what this one still owes.

static constexpr const char *OwedKindKey = "wheelOwesKind", *OwedValueKey = "wheelOwesValue";

void FortuneWheelPopup::Owe(const Prize& prize) {
    // Kept as two integers in the settings, so the debt outlives this wheel; Owe({}) clears it.
    SettingsStore::SetInt(OwedKindKey, int(prize.kind));
    SettingsStore::SetInt(OwedValueKey, prize.value);
}

void FortuneWheelPopup::PayOwed() {
    const Prize owed{Reward(SettingsStore::GetInt(OwedKindKey)), SettingsStore::GetInt(OwedValueKey)};
    if (owed.kind == Reward::Nothing || !wasPaid) return;  // this wheel may turn already
    // Cleared before Give, so a second call finds no debt.
    Owe({});
    Give(owed);
    if (canUseTimer) SetPopupTimeStart(Utils::TimeUtils::GetNowSeconds());
}

void FortuneWheelPopup::ButtonClaimReward() {
    // Stops a second press, and also the delayed call from PresentSkin when the reward was claimed
    // meanwhile.
    if (wasClaimReward) return;
    Claim();
    if (IsShowed) Show();
}

void FortuneWheelPopup::PayOnce() {
    if (std::exchange(wasPaid, true)) return;
    Owe({});
    // AddReward resets rewardID, but a spin paid during a pause still has to stop at this slot and
    // show it, so the index is put back below.
    const int won = rewardID;
    if (HasSkins())
        GiveSkin();
    else
        AddReward();
    rewardID = won;
}

/// The phone may close the game while it is away: what was drawn belongs to the player.
void FortuneWheelPopup::OnPause(bool paused) {
    if (!paused || rewardID < 0) return;
    PayOnce();
    if (canUseTimer) SetPopupTimeStart(Utils::TimeUtils::GetNowSeconds());
}

/// Every claim brings the next free spin later, whatever the last one cost.
void FortuneWheelPopup::Claim() {
    // False when FinishSpin cuts a spin short before ShowResult: the claimAnims were not enabled
    // then, so EnableRewers is skipped below.
    const bool wasPresented = !std::exchange(wasClaimReward, true);
    PayOnce();
    // Comes after PayOnce, which needs the slot. From here FinishSpin and OnPause find nothing
    // pending.
    rewardID = -1;
    if (HasSkins() && claimAnimDownButtonsBlocker) claimAnimDownButtonsBlocker->Hide();
    SetAllActive({rewardInsteadOfSkinUnlock, rewardNewSkinUnlock}, false);
    if (canUseTimer) {
        SetPopupTimeStart(Utils::TimeUtils::GetNowSeconds());
        StartTimer();
    }
    for (const auto& anim : claimAnims)
        if (anim && wasPresented) anim->EnableRewers();
}
