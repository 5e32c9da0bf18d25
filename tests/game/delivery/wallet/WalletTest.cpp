/*
 * Checks how coins are earned, stored and shown, from the scrambling of setting names to the
 * flight of a single coin. Most tests build a DeliveryEconomy, whose wallet keeps the balance in
 * memory and writes it to the SettingsStore key train_coins. The two can differ for a while: an
 * opened chest is stored at once but reaches the wallet a second later, so tests compare both
 * sides. Settings that the scene reads at its start must be written before it is built.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/wallet/CoinAnim.h"
#include "game/delivery/wallet/EncryptionUtility.h"
#include "game/delivery/wallet/TrainChest.h"
#include "tests/support/DeliveryEconomy.h"
#include "tests/support/DeliveryStop.h"

using namespace engine;
using CargoType = TrainGameManager::CargoType;

TEST(DeliveryKeyNames, ScrambledNamesReadBack) {
    for (const std::string name : {"", "a", "Upgrade0", "Upgrade1", "lastUsedDate", "zażółć gęślą jaźń, długa nazwa"}) {
        const std::string stored = EncryptionUtility::EncryptString(name);
        EXPECT_EQ(EncryptionUtility::DecryptString(stored), name);
        // Every started group of three bytes becomes four characters: 8 bytes give (8 + 2) / 3 = 3
        // groups and so 12 characters. The size counts bytes, so the accented letters of the last
        // name count double.
        EXPECT_EQ(stored.size(), (name.size() + 2) / 3 * 4);
    }
    // The two names differ in their last character alone. If they came out alike, the two settings
    // would overwrite each other.
    EXPECT_NE(EncryptionUtility::EncryptString("Upgrade0"), EncryptionUtility::EncryptString("Upgrade1"));
}

TEST(DeliveryWallet, KeepsItsBalance) {
    DeliveryEconomy scene;
    scene.wallet->AddCoins(150);
    EXPECT_EQ(scene.wallet->coinsTextField->Text(), "$150");
    // A price above the balance is refused as a whole: the 150 coins stay, and the balance neither
    // stops at 0 nor goes below it.
    scene.wallet->DecCoins(200);
    EXPECT_EQ(scene.wallet->GetCoins(), 150);
    scene.wallet->DecCoins(50);
    EXPECT_EQ(SettingsStore::GetInt("train_coins"), 100);
    // 100 more than the largest int would overflow, so the balance has to stop at that limit.
    scene.wallet->AddCoins(2147483647);
    EXPECT_EQ(scene.wallet->GetCoins(), 2147483647);
}

TEST(DeliveryWallet, OneCoinFliesForEachTen) {
    DeliveryEconomy scene;
    // The test doesn't fill coinAnims: the wallet gathers the three coins from under
    // coinsAnimParent by itself.
    auto* wallet = Placed<TrainCoinsManager>(SceneObject::Create("Other"), [&](auto& purse) {
        purse.coinsAnimParent = Element("Coins", scene.screen).Rect()->Host();
        for (int i = 0; i < 3; ++i) Element("Coin", purse.coinsAnimParent).With<CoinAnim>();
    });
    const auto flying = [&](int amount) {
        // Coins still in the air from the call before would be counted again.
        for (CoinAnim* coin : wallet->coinAnims) coin->Hide();
        wallet->AddCoins(amount, true);
        int count = 0;
        for (const CoinAnim* coin : wallet->coinAnims) count += coin->image->IsEnabled();
        return count;
    };
    EXPECT_EQ(flying(9), 0);
    EXPECT_EQ(flying(10), 1);
    // 500 would be worth 50 coins, but there are three to fly, and the shortage must do no harm.
    EXPECT_EQ(flying(500), 3);
    scene.game->GAME_RECORDING_MODE = true;
    EXPECT_EQ(flying(500), 0);
}

TEST(DeliveryWallet, EachLoadedWagonPays) {
    // Has to come before the scene is built, which makes its train from this text.
    SettingsStore::SetText("trainString", "3;5;5");  // two hoppers behind the locomotive
    DeliveryEconomy scene;
    scene.train->useRaycast = true;
    AddStop(1600, CargoType::coal, true);
    RunFor(60);
    EXPECT_EQ(scene.train->GetFullWagonCount(), 2);
    // The pay is reckoned per wagon and not per stop, so two hoppers filled at one stop bring it
    // twice.
    EXPECT_EQ(scene.wallet->GetCoins(), 2 * scene.upgrades->GetCoinsForRailcarLoad());
}

TEST(DeliveryWallet, ChestPaysOnceAndASecondLater) {
    DeliveryEconomy scene;
    auto* chest = SceneObject::Create("Box")->Add<TrainChest>();
    RunFrames(2);
    chest->OpenChest();
    // The second call must do nothing: the count stays at 1 and the reward at 180.
    chest->OpenChest();
    EXPECT_EQ(scene.wallet->moneyBoxOpened, 1);
    EXPECT_EQ(scene.wallet->GetCoins(), 0);
    EXPECT_EQ(SettingsStore::GetInt("train_coins"), 180) << "the game may be killed before they come";
    RunFor(1.1);
    EXPECT_EQ(scene.wallet->GetCoins(), 180);
    // Still 180 and not 360: the late arrival in the wallet must not be stored as a second
    // payment.
    EXPECT_EQ(SettingsStore::GetInt("train_coins"), 180);
    EXPECT_EQ(SettingsStore::GetInt("ch_Box_0_0"), 1);

    // A box of the same name finds the stored mark of the first and hides itself. It still raises
    // moneyBoxOpened, so boxes opened earlier are part of that count.
    auto* again = SceneObject::Create("Box")->Add<TrainChest>();
    RunFrames(2);
    EXPECT_FALSE(again->Host()->IsActive());
    EXPECT_EQ(scene.wallet->moneyBoxOpened, 2);
}

TEST(DeliveryWallet, ChestOpenedAtTheEndOfTheLevelStillPays) {
    constexpr int Most = 2147483647;
    // The second pair tests the limit: 2147483547 + 180 would pass the largest int by 80, so the
    // balance ends at that int.
    for (const auto& [before, after] : {std::pair{0, 180}, {Most - 100, Most}}) {
        DeliveryEconomy scene;
        scene.wallet->SetCoins(before);
        // The name is part of the key that marks a box as opened, so each case uses its own.
        auto* chest = SceneObject::Create("Box of " + std::to_string(before))->Add<TrainChest>();
        RunFrames(2);
        chest->OpenChest();
        // The wallet goes before the second is over, while the coins are still on their way. They
        // must be neither lost nor paid twice.
        Destroy(scene.wallet->Host());
        RunFrames(2);
        EXPECT_EQ(SettingsStore::GetInt("train_coins"), after);
        World::Restart();
    }
}

TEST(DeliveryCoins, CoinFliesOutAndVanishesAtItsGoal) {
    Screen screen;
    auto* coin = Element("Coin", screen).Size(20, 20).With<UiImage>()->Host()->Add<CoinAnim>();
    coin->Init();
    coin->Hide();
    coin->Show({0, 0, 0}, {0, 100, 0}, 0.5f, {300, 100, 0});
    // 0.45 s is 90% of the first leg. An even speed would have reached y = 90, outside the
    // tolerance, so the coin must slow down towards the turning point.
    RunFor(0.45);
    EXPECT_NEAR(coin->Position().y, 100, 5);
    EXPECT_TRUE(coin->image->IsEnabled());
    coin->Show({0, 0, 0}, {0, 100, 0}, 0.5f, {300, 100, 0});  // taken again before it has arrived
    // The end of the first flight must not hide a coin that has started again.
    RunFor(0.6);
    EXPECT_TRUE(coin->image->IsEnabled());
    RunFor(2);
    EXPECT_FALSE(coin->image->IsEnabled());
    EXPECT_NEAR(coin->Position().x, 300, 6);
}
