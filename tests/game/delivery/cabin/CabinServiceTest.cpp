/*
 * Takes a cabin through the legs of a journey: passengers ask for things, the player serves them
 * or lets the time run out, and the earnings go to the result page. FlightStart fills the seats,
 * needs then appear as frames run, and EndFlight closes the leg and hands over what it earned.
 * Earnings and the number of guests also live in SettingsStore, which lets a new manager take up
 * where an earlier one stopped. Other tests cover the popup that unlocks needs and the animation
 * that delays serving.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Journal.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiImage.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/cabin/CabinServiceUIFx.h"
#include "game/delivery/cabin/PlanePassenger.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/DeliveryEconomy.h"

using namespace engine;

/// A cabin in which one of two needs is unlocked. It pays 50 coins within 5 seconds.
struct Cabin : DeliveryEconomy {
    CabinServiceUIFx* effects;
    CabinServiceManager* service;

    // The purse is emptied here, so a test that buys a need has to put in the coins itself.
    Cabin() : DeliveryEconomy(Edition44) {
        TQPluginsBinding::isInReview = false;
        wallet->SetCoins(0);
        effects = Element("Effects", screen).With<CabinServiceUIFx>();
        service = Placed<CabinServiceManager>(SceneObject::Create("Cabin"), [&](CabinServiceManager& manager) {
            manager.passengerTemplate = Element("Seat", screen).With<PlanePassenger>()->Host();
            manager.gridParent = screen.canvas->Host();
            manager.popupAnim = Panel("Popup");
            // A need is known by its index in this list, which is the number the service calls
            // take. Water costs nothing and can be asked for from the start; the other two have to
            // be unlocked first.
            manager.needs = {Need("Water", 0), Need("Pillow", 300), Need("Film", 500)};
        });
    }
    CabinServiceManager::NeedInfo Need(const char* name, int price) const {
        CabinServiceManager::NeedInfo need;
        need.name = name;
        need.coinsPrice = price;
        need.unlockButton = Element("Buy", screen).Rect()->Host();
        need.unlockButtonRV = Element("Watch", screen).Rect()->Host();
        return need;
    }
    /// Waits until somebody asks for something.
    PlanePassenger* WaitForNeed() const {
        // The limit of 1000 frames ends the wait if nobody asks. Callers therefore check the
        // result before they use it, and they get just a passenger who wants need 0.
        for (int i = 0; i < 1000 && service->ActiveNeedsCount() == 0; ++i) RunFrames(1);
        return service->GetPassengerByNeedID(0);
    }
};

TEST(CabinService, PaysWhoIsServedInTime) {
    Cabin cabin;
    CabinServiceManager& service = *cabin.service;
    service.FlightStart(2, 3, 4, false);
    ASSERT_EQ(service.passengers.size(), 4u);
    EXPECT_EQ(service.passengers[3]->ObjectName(), "Passenger_03");
    // Four seats are made for two guests, so the seat at index 2 exists but has no active
    // passenger.
    EXPECT_FALSE(service.passengers[2]->isActivePassenger);

    PlanePassenger* thirsty = cabin.WaitForNeed();
    ASSERT_TRUE(thirsty);
    EXPECT_EQ(thirsty->currentNeed, "Water");
    service.OnClick_ServePassenger(thirsty->id);
    EXPECT_EQ(service.bonusEarnings(), 50);
    EXPECT_EQ(service.ActiveNeedsCount(), 0);

    PlanePassenger* waiting = cabin.WaitForNeed();
    ASSERT_TRUE(waiting);
    // Puts the next wish far off. Otherwise another one could start during the 5.1 seconds and the
    // count of active needs would not be back at 0.
    service.timeToNextNeed = 100;
    RunFor(5.1);
    EXPECT_EQ(waiting->failedNeedsCount, 1);
    EXPECT_EQ(service.ActiveNeedsCount(), 0);
    // Just the first guest was served in time, so the leg brings 50 and the missed need adds
    // nothing.
    EXPECT_EQ(service.EndFlight(), 50);

    // A new leg starts its own sum at 0, while the 50 of the last one stays ready for the result
    // page. This leg has no guests, so ending it replaces the 50 with 0.
    service.FlightStart(0, 3, 4, true);
    EXPECT_EQ(service.bonusEarnings(), 0);
    EXPECT_EQ(service.GetBonusEarningsToAddOnResultPage(), 50) << "of the leg before";
    service.EndFlight();
    EXPECT_EQ(service.GetBonusEarningsToAddOnResultPage(), 0) << "nothing is paid twice";
}

TEST(CabinService, EarningsOfALegAreKeptWhenTheGameEnds) {
    Cabin cabin;
    cabin.service->FlightStart(2, 3, 4, true);
    PlanePassenger* thirsty = cabin.WaitForNeed();
    ASSERT_TRUE(thirsty);
    cabin.service->OnClick_ServePassenger(thirsty->id);
    // Plays the part of the next run of the game. EndFlight was not called, so the 50 must have
    // been kept as soon as the guest was served.
    auto* later = SceneObject::Create("Later")->Add<CabinServiceManager>();
    later->BringBackEarnings();
    EXPECT_EQ(later->bonusEarnings(), 50);
}

TEST(CabinService, GuestsHaveWishesAgainWhenTheGameComesBack) {
    // Has to be stored before the cabin is made, since the guest is brought back at the start
    // without a call to FlightStart.
    SettingsStore::SetInt("passengersOnBoard_0_0", 1);
    Cabin cabin;
    RunFrames(2);
    EXPECT_EQ(cabin.service->PassengerCount(), 1);
    EXPECT_TRUE(cabin.WaitForNeed());
}

TEST(CabinService, EarningsComeBackWhenTheLastGuestHasJustGotOff) {
    // With nobody on board there is no leg to go on with, so the stored 100 goes to the result
    // page instead of being lost.
    SettingsStore::SetInt("passengersOnBoard_0_0", 0);
    SettingsStore::SetInt("CabinService_Earnings", 100);
    const Cabin cabin;
    RunFrames(2);
    EXPECT_EQ(cabin.service->GetBonusEarningsToAddOnResultPage(), 100);
}

TEST(CabinService, BellDoesNothingBehindTheOptions) {
    Cabin cabin;
    using Board = BoardManager::Board;
    const Boards boards({Board::playMenu, Board::settings});
    boards.manager->ShowBoard(Board::settings);
    cabin.service->ShowBoard();
    EXPECT_FALSE(cabin.service->popupAnim->show);
    boards.manager->ShowBoard(Board::playMenu);
    // The same call opens the popup now, which shows that the board in front was what held it
    // back.
    cabin.service->ShowBoard();
    EXPECT_TRUE(cabin.service->popupAnim->show);
}

TEST(CabinService, SeatsComeBackAfterAVehicleWithoutAny) {
    Cabin cabin;
    cabin.service->FlightStart(1, 2, 2, true);
    // A vehicle with no seats: the count drops to 0 and the template must stay hidden, yet it must
    // still be usable for the next leg.
    cabin.service->FlightStart(5, -1, 0, true);
    RunFrames(2);
    EXPECT_EQ(cabin.service->PassengerCount(), 0);
    EXPECT_FALSE(cabin.service->passengerTemplate->IsActive());
    // Nine guests are asked for, but the limit of 3 holds. Of the 50 seats, 24 are made.
    cabin.service->FlightStart(9, 3, 50, true);
    EXPECT_EQ(cabin.service->PassengerCount(), 3);
    EXPECT_EQ(cabin.service->passengers.size(), 24u);
}

TEST(CabinService, UnlocksForCoinsOrAVideo) {
    Cabin cabin;
    CabinServiceManager& service = *cabin.service;
    service.ShowBoard();
    EXPECT_TRUE(cabin.game->cruiseControllOn);
    EXPECT_TRUE(service.IsNeedForRV(1));
    EXPECT_FALSE(service.IsNeedForRV(2)) << "one offer at a time";

    // A finished video counts just when a need was chosen for it before.
    service.RVSuccess();
    EXPECT_FALSE(service.IsNeedUnlocked(1)) << "nobody asked for a video";
    // The purse holds 0 coins and need 1 is on offer for a video, so this call chooses it without
    // paying and RVSuccess then unlocks it.
    service.BuyNeedByCoins(1);
    service.RVSuccess();
    EXPECT_TRUE(service.IsNeedUnlocked(1));
    EXPECT_EQ(SettingsStore::GetInt("CabinService_NeedUnlocked_1"), 1);

    service.HideBoard(true);
    service.ShowBoard();
    EXPECT_FALSE(service.IsNeedForRV(2)) << "no further offer for ten minutes";
    service.BuyNeedByCoins(2);
    EXPECT_FALSE(service.IsNeedUnlocked(2));
    EXPECT_FALSE(cabin.game->cruiseControllOn) << "too dear: the popup makes room for the store";
    // 600 coins cover the price of 500 and leave 100.
    cabin.wallet->SetCoins(600);
    service.BuyNeedByCoins(2);
    EXPECT_TRUE(service.IsNeedUnlocked(2));
    EXPECT_EQ(cabin.wallet->GetCoins(), 100);
}

TEST(CabinService, IconFliesBeforeTheNeedIsServed) {
    Cabin cabin;
    CabinServiceUIFx& effects = *cabin.effects;
    effects.flyingNeedIconTemplate = Element("Icon", cabin.screen).With<UiImage>();
    effects.rewardTextTemplate = Element("Reward", cabin.screen).With<UiText>();
    effects.moneyTarget = Element("Drawer", cabin.screen).Rect();
    effects.moneyTotalText = Element("Total", cabin.screen).With<UiText>();
    auto* icon = Element("Button", cabin.screen).With<UiImage>();

    cabin.service->FlightStart(1, 1, 1, true);
    PlanePassenger* passenger = cabin.WaitForNeed();
    ASSERT_TRUE(passenger);
    const float left = passenger->TimeRemaining();
    effects.PlayServeNeedAnimation(0, icon);
    // The guest's time stands still while the icon is on its way, so a need tapped in time can't
    // run out before the icon lands.
    RunFor(0.3);
    EXPECT_EQ(passenger->TimeRemaining(), left);
    // The guest is already being served, so a second tap finds nobody and writes the journal line,
    // which says that no passenger has this need.
    effects.PlayServeNeedAnimation(0, icon);
    EXPECT_TRUE(Journal::Has("Brak pasażera z tą potrzebą"));
    cabin.service->EndFlight();
    RunFor(0.4);
    EXPECT_EQ(cabin.service->bonusEarnings(), 50) << "it was served before the leg ended";
    EXPECT_EQ(effects.moneyTotalText->Text(), "$50");
    // The total already shows $50, but the step moves on later: it is still 0 after 0.7 seconds
    // and 1 after 1.4.
    EXPECT_EQ(effects.moneyStepsIndex, 0);
    RunFor(0.7);
    EXPECT_EQ(effects.moneyStepsIndex, 1);
}
