/*
 * Holds the coin balance and stores it together with pay that is still on its way. Earnings either
 * go straight through AddCoins, which credits, shows and stores them, or are first promised while
 * they lie in the suitcase of the result page. Chest coins wait in a counter of their own until
 * PayChest. The stored number can therefore be higher than the one on screen, and a waiting amount
 * has to leave its counter before the balance that contains it is stored.
 */
#include "game/delivery/wallet/TrainCoinsManager.h"

#include <limits>

#include "engine/core/Log.h"
#include "engine/math/Random.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/stops/TrainResultPage.h"
#include "game/delivery/stops/TrainResultPageSuitcase.h"
#include "game/delivery/wallet/CoinAnim.h"
#include "game/economy/store/CoinsStorePanel.h"

using namespace engine;

void TrainCoinsManager::OnCreate() {
    SceneSingleton::OnCreate();
    coins = SettingsStore::GetInt(COINS_KEY);
    if (addCoinsTextFieldEffect) addCoinsTextFieldEffect->SetText("");
    ShowBalance();
    if (!coinsAnimParent) return;
    for (const SceneObject* child : coinsAnimParent->Children())
        if (auto* coin = child->Get<CoinAnim>()) {
            coin->Init();
            coin->Hide();
            coinAnims.push_back(coin);
        }
}

/// A level that ends before the coins of its chests have come must not lose them: the chests stay open.
void TrainCoinsManager::OnDestroy() {
    if (unpaidChests == 0) return;
    // Credit needs the counter before it is cleared, and StoreBalance needs it cleared, or the
    // coins would be counted twice.
    Credit(ChestCoinsToCome());
    unpaidChests = 0;
    StoreBalance();
}

// The balance

void TrainCoinsManager::ShowBalance() {
    if (coinsTextField) coinsTextField->SetText(displayPrefix + std::to_string(coins));
    if (auto* upgrades = TrainUpgradesManager::Instance()) upgrades->UpdateUpgradeInactiveImages();
}

void TrainCoinsManager::StoreBalance() const {
    // With 100 coins, 30 promised and two chests at 20, it stores 170. The sum is 64 bits wide so
    // that it can't overflow before the cap.
    const int64_t all = int64_t(coins) + promised + ChestCoinsToCome();
    SettingsStore::SetInt(COINS_KEY, int(std::min<int64_t>(all, std::numeric_limits<int>::max())));
    SettingsStore::Save();
}

void TrainCoinsManager::Credit(int64_t amount) {
    coins = int(std::min<int64_t>(coins + amount, std::numeric_limits<int>::max()));
}

void TrainCoinsManager::SetCoins(int amount) {
    coins = amount;
    ShowBalance();
    StoreBalance();
}

// An amount of 0 returns before anything is shown or stored. The coins fly to the given target,
// else to the counter, else to this object.
void TrainCoinsManager::AddCoins(int amount, bool showAnim, SceneObject* targetCoinsAnimPos1) {
    if (amount == 0) return;
    const auto* game = TrainGameManager::Instance();
    if (showAnim && !(game && game->GAME_RECORDING_MODE)) {
        const SceneObject* counter = coinsTextField ? coinsTextField->Host() : Host();
        ShowCoinAnim(amount, (targetCoinsAnimPos1 ? targetCoinsAnimPos1 : counter)->Position());
    }
    Credit(amount);
    ShowBalance();
    if (addCoinsEffect) addCoinsEffect->Show();
    if (addCoinsTextFieldEffect) addCoinsTextFieldEffect->SetText("+" + displayPrefix + std::to_string(amount));
    StoreBalance();
}

// When the coins don't suffice, the balance stays as it is and only an error is logged.
void TrainCoinsManager::DecCoins(int amount) {
    if (CanAfford(amount))
        coins -= amount;
    else
        Log::Error("Not enough coins to subtract.");
    ShowBalance();
    StoreBalance();
}

// Only checks and takes nothing. The answer stays false even when the store is opened.
bool TrainCoinsManager::HasCoins(int val, bool showAnimIfFalse, bool openShopStore) {
    if (CanAfford(val)) return true;
    if (showAnimIfFalse && missingCoinsEffect) missingCoinsEffect->Show();
    if (openShopStore)
        if (auto* store = CoinsStorePanel::Instance()) store->ShowStore(showAnimIfFalse, CoinsStoreTypeEnum::Coins);
    return false;
}

// Pay for deliveries

static int UnloadReward() {
    const auto* upgrades = TrainUpgradesManager::Instance();
    return upgrades ? upgrades->GetCoinsForRailcarUnload() : 0;
}

static TrainResultPageSuitcase* Suitcase() {
    const auto* page = TrainResultPage::Instance();
    return page ? page->suitcase.Get() : nullptr;
}

void TrainCoinsManager::AddCoinsForRailcarLoad() {
    if (const auto* upgrades = TrainUpgradesManager::Instance()) AddCoins(upgrades->GetCoinsForRailcarLoad(), true);
}

void TrainCoinsManager::AddCoinsForRailcarUnload(bool toSuitcase) {
    const int reward = UnloadReward();
    TrainResultPageSuitcase* suitcase = toSuitcase ? Suitcase() : nullptr;
    if (!suitcase) return AddCoins(reward, true);
    suitcase->AddCoins(reward, true);
    // The suitcase must have the reward by now: its whole content is promised, not just this
    // reward.
    Promise(suitcase->currentCoins);
    ShowCoinAnim(reward, suitcase->Position());
}

// Replaces the earlier promise rather than adding to it, so callers pass the total.
void TrainCoinsManager::Promise(int amount) {
    promised = amount;
    StoreBalance();
}

void TrainCoinsManager::PayPromised(int amount) {
    // Cleared first, or AddCoins would store the promise on top of the amount paid.
    promised = 0;
    // AddCoins ignores 0, so the dropped promise has to be stored here.
    amount == 0 ? StoreBalance() : AddCoins(amount, true);
}

void TrainCoinsManager::AddCoinsForBusPassengers(int passengersCount) {
    // The last one is paid when the unit is done.
    if (auto* suitcase = Suitcase(); suitcase && passengersCount > 1)
        suitcase->AddCoins(UnloadReward() * (passengersCount - 1), false);
}

// Covers the last passenger too: for 5 at a reward of 10 it promises 50, while
// AddCoinsForBusPassengers puts 40 into the suitcase.
void TrainCoinsManager::PromiseForPassengers(int passengersCount) {
    if (Suitcase()) Promise(UnloadReward() * passengersCount);
}

// Chests

int64_t TrainCoinsManager::ChestCoinsToCome() const {
    return int64_t(unpaidChests) * chestReward;
}

// The reward is noted and stored before the delay starts, so leaving the game in between doesn't
// lose it. A delay of 0 or less pays at once.
void TrainCoinsManager::AddChestCoins(float delay) {
    ++unpaidChests;
    chestReward = UnloadReward();
    StoreBalance();
    if (delay > 0)
        CallAfter(delay, &TrainCoinsManager::PayChest);
    else
        PayChest();
    AddOpenChest();
}

void TrainCoinsManager::PayChest() {
    // Must come before AddCoins, which stores the balance with the chests still unpaid.
    --unpaidChests;
    AddCoins(UnloadReward(), true);
}

// Both counters are up to date before UpdateChest compares them. It knows only the chests
// registered so far, so each further one refreshes the display.
void TrainCoinsManager::RegisterChest(bool open) {
    ++moneyBoxCounter;
    if (open) ++moneyBoxOpened;
    UpdateChest(open);
}

void TrainCoinsManager::AddOpenChest() {
    ++moneyBoxOpened;
    UpdateChest(true);
}

void TrainCoinsManager::UpdateChest(bool show) {
    if (show && chestIndicatorAnim) chestIndicatorAnim->Show();
    // With 2 of 3 open the text reads "2 / 3"; once all are open it gives way to the completed
    // mark.
    const bool areAllOpen = moneyBoxOpened == moneyBoxCounter;
    if (chestProgressText)
        chestProgressText->SetText(
            areAllOpen ? "" : std::to_string(moneyBoxOpened) + " / " + std::to_string(moneyBoxCounter));
    if (chestIndicatorCompleted) chestIndicatorCompleted->SetEnabled(areAllOpen);
}

// Flying coins

void TrainCoinsManager::ShowCoinAnim(int coinValue, Vector3 targetPos1) {
    if (!coinsAnimParent) return;
    constexpr int CoinsForEach = 10;
    constexpr float BurstRadius = 290;  // canvas units
    constexpr float Pause = 0.69f;      // seconds before they fly on
    const Vector3 start = coinsAnimParent->Position();
    // One coin flies for each full 10, so 35 gives 3 and less than 10 gives none. It takes the
    // first coins of the list each time, and a new burst restarts those still in flight.
    const int count = std::min(coinValue / CoinsForEach, int(coinAnims.size()));
    for (int i = 0; i < count; ++i) {
        const float angle = Random::Shared().Range(0.0f, 2 * Pi);
        // The square root spreads the coins evenly over the disc; a plain random radius would
        // crowd them in the middle. A value of 0.25 gives 145 units.
        const float radius = std::sqrt(Random::Shared().Value()) * BurstRadius;
        const Vector3 burst = start + Vector3(std::cos(angle), std::sin(angle)) * radius;
        if (coinAnims[size_t(i)]) coinAnims[size_t(i)]->Show(start, burst, Pause, targetPos1);
    }
}

DESCRIBE(TrainCoinsManager, Component) {
    FIELDS(coinsTextField, displayPrefix, addCoinsEffect, missingCoinsEffect, addCoinsTextFieldEffect,
           chestIndicatorAnim, chestIndicatorCompleted, chestProgressText, coinsAnimParent);
}
