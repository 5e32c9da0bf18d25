/*
 * Checks the purse of the delivery game in a small scene: its balance, its text, the amount stored
 * under "train_coins", the coin icons that fly and the chests that pay into it. A chest pays
 * through the wallet after a delay, so the tests run the clock between opening it and reading the
 * balance. The scrambling of stored names is checked on its own.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/delivery/CoinAnim.h"
#include "game/delivery/EncryptionUtility.h"
#include "game/delivery/TrainChest.h"
#include "tests/support/DeliveryEconomy.h"

using namespace engine;

TEST(DeliveryKeyNames, ScrambledNamesReadBack) {
    for (const std::string name : {"", "a", "Upgrade0", "Upgrade1", "lastUsedDate", "zażółć gęślą jaźń, długa nazwa"}) {
        const std::string stored = EncryptionUtility::EncryptString(name);
        EXPECT_EQ(EncryptionUtility::DecryptString(stored), name);
        // Four characters stand for each group of three bytes, a part group included: the 8 bytes
        // of "Upgrade0" give (8 + 2) / 3 * 4 = 12.
        EXPECT_EQ(stored.size(), (name.size() + 2) / 3 * 4);
    }
    EXPECT_NE(EncryptionUtility::EncryptString("Upgrade0"), EncryptionUtility::EncryptString("Upgrade1"));
}

TEST(DeliveryWallet, KeepsItsBalance) {
    DeliveryEconomy scene;
    scene.wallet->AddCoins(150);
    EXPECT_EQ(scene.wallet->coinsTextField->Text(), "$150");
    // 200 is more than the 150 there are, so the whole deduction is refused instead of stopping at
    // zero.
    scene.wallet->DecCoins(200);
    EXPECT_EQ(scene.wallet->GetCoins(), 150);
    scene.wallet->DecCoins(50);
    EXPECT_EQ(SettingsStore::GetInt("train_coins"), 100);
    // 100 is already in the purse, so a plain sum would overflow; the balance stops at the largest
    // int.
    scene.wallet->AddCoins(2147483647);
    EXPECT_EQ(scene.wallet->GetCoins(), 2147483647);
}

TEST(DeliveryWallet, OneCoinFliesForEachTen) {
    DeliveryEconomy scene;
    auto* wallet = Placed<TrainCoinsManager>(SceneObject::Create("Other"), [&](auto& purse) {
        purse.coinsAnimParent = Element("Coins", scene.screen).Rect()->Host();
        for (int i = 0; i < 3; ++i) Element("Coin", purse.coinsAnimParent).With<CoinAnim>();
    });
    const auto flying = [&](int amount) {
        // Icons of the call before are hidden first, so the count covers one payment. 500 coins
        // would need 50 icons, but there are three.
        for (CoinAnim* coin : wallet->coinAnims) coin->Hide();
        wallet->AddCoins(amount, true);
        int count = 0;
        for (const CoinAnim* coin : wallet->coinAnims) count += coin->image->IsEnabled();
        return count;
    };
    EXPECT_EQ(flying(9), 0);
    EXPECT_EQ(flying(10), 1);
    EXPECT_EQ(flying(500), 3);
    scene.game->GAME_RECORDING_MODE = true;
    EXPECT_EQ(flying(500), 0);
}

TEST(DeliveryWallet, ChestPaysOnceAndASecondLater) {
    DeliveryEconomy scene;
    auto* chest = SceneObject::Create("Box")->Add<TrainChest>();
    RunFrames(2);
    chest->OpenChest();
    chest->OpenChest();
    EXPECT_EQ(scene.wallet->moneyBoxOpened, 1);
    EXPECT_EQ(scene.wallet->GetCoins(), 0);
    RunFor(1.1);
    EXPECT_EQ(scene.wallet->GetCoins(), 180);
    EXPECT_EQ(SettingsStore::GetInt("ch_Box_0_0"), 1);

    // The same name gives the same stored key, so this chest finds itself opened: it hides and
    // counts, but pays nothing.
    auto* again = SceneObject::Create("Box")->Add<TrainChest>();
    RunFrames(2);
    EXPECT_FALSE(again->Host()->IsActive());
    EXPECT_EQ(scene.wallet->moneyBoxOpened, 2);
}

TEST(DeliveryWallet, ChestOpenedAtTheEndOfTheLevelStillPays) {
    DeliveryEconomy scene;
    auto* chest = SceneObject::Create("Box")->Add<TrainChest>();
    RunFrames(2);
    chest->OpenChest();
    // The payment is still pending when the wallet goes, and must reach the store all the same.
    Destroy(scene.wallet->Host());
    RunFrames(2);
    EXPECT_EQ(SettingsStore::GetInt("train_coins"), 180);
}
