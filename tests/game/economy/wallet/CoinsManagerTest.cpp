/*
 * Checks a wallet of coins, gems and tickets by calling it and then reading SettingsStore, the
 * change event and the Journal. Tests about amounts place a bare wallet with PlaceWallet, while
 * those that load the scene again open SmallEconomy. An amount can be held by the wallet before it
 * is saved as text, and several tests turn on that difference. The last two cover an icon that
 * follows the tickets and a pickup whose reward is seen through PointsManager.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/physics/Collider.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/ExtremeModeController.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/economy/wallet/CoinsTriggerAdd.h"
#include "game/economy/wallet/TicketIconContent.h"
#include "game/vehicles/VehicleLayers.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;
using testing::ElementsAre;
using testing::Pair;

namespace {

constexpr uint32_t Most = 4'294'967'295;

CoinsManager& PlaceWallet() {
    SceneObject::Create("Wallet")->Add<CoinsManager>();
    return *CoinsManager::Instance();
}

}  // namespace

TEST(CoinsManager, ReadsWhatOlderVersionsStored) {
    const struct {
        const char *text, *storedAfter;
        int older;
        uint32_t coins;
    } cases[] = {{nullptr, "", 0, 0},
                 {nullptr, "", 500, 500},
                 {nullptr, "4294967294", -2, 4'294'967'294},
                 {"12a", "12a", 500, 0},
                 {"4294967295", "4294967295", 500, Most}};
    // Text comes before the older number. Without text the number is read as unsigned: 500 stays
    // 500, while -2 becomes 4294967296 - 2 = 4294967294 and is written back as text. "12a" is not
    // a number, so it gives 0, stays as stored, and the older 500 does not replace it.
    for (const auto& stored : cases) {
        // Without a fresh world, the wallet would read the settings of the case before.
        World::StartAfresh();
        if (stored.text) SettingsStore::SetText("coinsValueString", stored.text);
        if (stored.older) SettingsStore::SetInt("coinsValue", stored.older);
        EXPECT_EQ(PlaceWallet().coinsValueFast(), stored.coins);
        EXPECT_EQ(SettingsStore::GetText("coinsValueString"), stored.storedAfter);
    }
}

TEST(CoinsManager, StaysWithinItsLimits) {
    CoinsManager& wallet = PlaceWallet();
    std::vector<std::pair<uint32_t, uint32_t>> changes;
    CoinsManager::CoinsChangedEvent.Subscribe([&](uint32_t before, uint32_t now) { changes.push_back({before, now}); });
    wallet.AddCoins(Most - 5, true, false);
    wallet.AddCoins(10, true, false);
    wallet.AddCoins(-7, true, false);
    // Three calls give two events: the first reaches 4294967290, the second would pass the top by
    // 5 and stops there, and the -7 changes nothing.
    EXPECT_THAT(changes, ElementsAre(Pair(0, Most - 5), Pair(Most - 5, Most)));
    wallet.AddGems(Most, true, false);
    wallet.AddGems(2, true, false);
    EXPECT_EQ(wallet.GemsValue(), Most);

    wallet.AddTickets(30, true, false);
    EXPECT_TRUE(wallet.HasTickets(30, false, false));
    // A price below zero counts as affordable, as does one equal to the amount.
    EXPECT_TRUE(wallet.HasTickets(-5, false, false));
    EXPECT_FALSE(wallet.HasTickets(31, false, false));
    // Spending 100 out of 30 has to end at 0, where unsigned arithmetic would wrap to a huge
    // amount.
    wallet.SpendTickets(100);
    EXPECT_EQ(SettingsStore::GetText("ticketsValueString"), "0");
    EXPECT_TRUE(Journal::Has("TICKETS VALUE ABOVE MIN! SET 0!"));
}

TEST(CoinsManager, KeepsUnsavedCoinsWhenTheModeChanges) {
    CoinsManager& wallet = PlaceWallet();
    wallet.AddCoins(70, false, false);
    wallet.AddGems(3, false, false);
    // The 70 was added with false as second argument, so it is held by the wallet but not yet part
    // of the saved value.
    EXPECT_EQ(wallet.CoinsValue(), 0u);

    ExtremeModeController::SetIsExtreme(true);
    // RefreshCounter tells the wallet of the new mode. Coins are kept per mode, so this one starts
    // at 0, while gems are shared and stay at 3.
    wallet.RefreshCounter(true, false);
    EXPECT_EQ(wallet.coinsValueFast(), 0u);
    EXPECT_EQ(wallet.gemsValueFast(), 3u);
    wallet.AddCoins(5, true, false);
    // The key ends in E for this mode, so saving 5 leaves the 70 of the other mode alone.
    EXPECT_EQ(SettingsStore::GetText("coinsValueStringE"), "5");

    ExtremeModeController::SetIsExtreme(false);
    wallet.RefreshCounter(false, false);
    EXPECT_EQ(wallet.coinsValueFast(), 70u);
    EXPECT_EQ(wallet.gemsValueFast(), 3u);
}

TEST(CoinsManager, UnsavedCoinsOutliveTheSceneAndTheApp) {
    SmallEconomy().Open();
    SmallEconomy::Wallet().AddCoins(500, false, false);
    SmallEconomy::Reload();
    EXPECT_EQ(SmallEconomy::Wallet().coinsValueFast(), 500u);
    SmallEconomy::Wallet().AddGems(3, false, false);
    // Pausing writes unsaved amounts, since an app may be ended while it is paused.
    SmallEconomy::Wallet().OnPause(true);
    EXPECT_EQ(SettingsStore::GetText("gemsValueString"), "3");
}

TEST(CoinsManager, TheLastCounterInSightPops) {
    Screen screen;
    const auto addCounter = [&](const char* name, bool isShown) {
        const Element panel = Element(name, screen);
        panel.Rect()->Host()->Add<GuiRectAnim>()->show = isShown;
        return std::pair(Element("Text", panel).With<UiText>(), panel.Rect()->Host()->Get<GuiRectAnim>());
    };
    const auto first = addCounter("First", true), second = addCounter("Second", true),
               third = addCounter("Third", false);
    CoinsManager* wallet = Placed<CoinsManager>(SceneObject::Create("Wallet"), [&](CoinsManager& all) {
        all.coinsTxts = {first.first, second.first, third.first};
        all.coinsTxtsAnims = {first.second, second.second, third.second};
    });
    RunFor(0.5);
    wallet->AddCoins(1234567, true, true);
    // A hidden counter gets the new text too, but the pop goes to the last one whose animation has
    // show set, here the second of three.
    EXPECT_EQ(third.first->Text(), "1,234,567");
    EXPECT_EQ(first.first->Host()->LocalScale().x, 1);
    EXPECT_GT(second.first->Host()->LocalScale().x, 1.1f);
    RunFor(0.2);
    EXPECT_EQ(second.first->Host()->LocalScale().x, 1);
}

TEST(CoinsManager, AFailedPaymentOpensTheStoreOnceFromTheThirdRunOn) {
    SmallEconomy().Open();
    SceneObject::Create("Store")->Add<CoinsStorePanel>();
    GameManager::Instance()->SetAttemptsCounter(2);
    EXPECT_FALSE(CoinsManager::AllowToOpenCoinsStore());
    GameManager::Instance()->SetAttemptsCounter(3);
    EXPECT_TRUE(CoinsManager::AllowToOpenCoinsStore());
    // The wallet is empty, so asking for 10 fails and uses up the one opening of the coins store.
    // The gems store is tracked apart, and the used opening is still remembered after a reload.
    EXPECT_FALSE(SmallEconomy::Wallet().HasCoins(10, true, true));
    EXPECT_FALSE(CoinsManager::AllowToOpenCoinsStore());
    EXPECT_TRUE(CoinsManager::AllowToOpenGemsStore());
    SmallEconomy::Reload();
    EXPECT_FALSE(CoinsManager::AllowToOpenCoinsStore());
}

TEST(TicketIconContent, ShowsATicketWhileThePlayerHasSome) {
    CoinsManager& wallet = PlaceWallet();
    SceneObject *video = SceneObject::Create("Video"), *ticket = SceneObject::Create("Ticket");
    Placed<TicketIconContent>(SceneObject::Create("Icon"), [&](TicketIconContent& icon) {
        icon.videoContents = {video};
        icon.ticketContents = {ticket};
    });
    // With no ticket the video is shown; the changes below follow the wallet's calls at once,
    // without a frame in between.
    EXPECT_TRUE(video->IsActive());
    wallet.AddTickets(1, true, false);
    EXPECT_TRUE(ticket->IsActive());
    EXPECT_FALSE(video->IsActive());
    wallet.SpendTickets(1);
    EXPECT_FALSE(ticket->IsActive());
}

TEST(CoinsTriggerAdd, IsCollectedOnceByTheVehicle) {
    GameManager::inGameplay = true;
    auto* points = SceneObject::Create("Points")->Add<PointsManager>();
    points->enabledPointsType.fill(true);
    SceneObject* shown = SceneObject::Create("Shown");
    SceneObject* object = Thing("Coins").Box(1, 1, 1).Place();
    auto* coins = Placed<CoinsTriggerAdd>(object, [&](CoinsTriggerAdd& all) {
        all.disableOnCollect = {shown};
        all.pointsToAdd = {7, 3};
    });
    // The box was placed as a solid one: the component makes it a trigger and sets the tag.
    EXPECT_TRUE(object->Get<Collider>()->isTrigger);
    EXPECT_EQ(object->tag, VehicleLayers::hitPointAddedTag);

    // The stone overlaps the coins without collecting them. It is moved away before the car comes,
    // so that the car alone can be the cause.
    SceneObject* stone = Thing("Stone").At(0, 0, 0).Box(1, 1, 1).Dynamic().Weightless().Place();
    RunFrames(3);
    EXPECT_TRUE(coins->IsEnabled());
    stone->SetPosition({50, 0, 0});
    RunFrames(3);
    Thing("Car").Layer(VehicleLayers::CarLayerValue()).Box(1, 1, 1).Dynamic().Weightless().Place();
    RunFrames(3);
    EXPECT_FALSE(coins->IsEnabled());
    EXPECT_FALSE(shown->IsActive());
    EXPECT_EQ(points->currentPoints[size_t(PointsManager::PointsType::hit)], 7) << "an empty range gives its first";
}
