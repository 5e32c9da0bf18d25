/*
 * Covers the coins paid for visiting promoted apps and for watching a video. OpenMoreGames
 * supplies the app list and the remote order, then opens a scene with the controller and the panel
 * that offers the next app. The tests raise the displayed and failed events themselves, so a visit
 * ends at the moment they choose, and they read the result from the wallet, the callbacks or the
 * panel's texts.
 */
#include <gtest/gtest.h>

#include "engine/outside/AdMediation.h"
#include "engine/ui/UiText.h"
#include "game/economy/offers/CoinReward.h"
#include "game/economy/offers/MoreGamesController.h"
#include "game/economy/offers/MoreGamesOffer.h"
#include "game/economy/offers/PaidVisits.h"
#include "game/services/promotion/DisplayAppController.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/PromotedApps.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;
using enum DisplayAppEnumType;

namespace {

/// A scene that promotes apps unless remote configuration says no.
MoreGamesController& OpenMoreGames(const std::string& isDisabled = "false") {
    ProvidePromotedApps({"PromoApp03", "PromoApp04", "PromoApp05", "PromoApp06"});
    // The order has empty ends, PromoApp05 twice, names in other cases, NONE and an unknown name,
    // and reading it must cope with them. What remains is 05, 03 and 04, and 06 follows though it
    // isn't listed.
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"},
                        {"_GAME_CROSSPROMO_DISABLED", isDisabled},
                        {"_GAME_CROSSPROMO_ORDER", ";PromoApp05;PromoApp03;promoapp04;PROMOAPP05;NONE;Chess;"}});
    SmallEconomy economy;
    economy.objects = R"({"name": "MoreGames", "components": [{"type": "MoreGamesController"}]},
        {"name": "Offers", "components": [{"type": "MoreGamesOffer", "gameContent": "#Next game", "gameName": "#Next game",
            "gamePay": "#Next pay", "videoContent": "#Next video"}]},
        {"name": "Next game", "components": [{"type": "UiText"}]}, {"name": "Next pay", "components": [{"type": "UiText"}]},
        {"name": "Next video"})";
    OpenSceneWithBridge(3, economy.Scene());
    return *MoreGamesController::Instance();
}

}  // namespace

TEST(MoreGames, EachAppPaysItsFirstVisit) {
    MoreGamesController& games = OpenMoreGames();
    EXPECT_TRUE(Journal::Has("[ZENTOR] [MoreGamesController] Cross Promo order: "));
    EXPECT_FALSE(games.IsCrossPromoInQueue(PromoApp00)) << "the running app";
    EXPECT_FALSE(games.IsCrossPromoInQueue(PromoApp03)) << "it unlocks a vehicle";
    EXPECT_TRUE(games.IsCrossPromoInQueue(PromoApp06)) << "not in the remote order";

    std::string outcomes;
    // Starts a visit, ends it with success or failure and returns the coins held afterwards.
    const auto visit = [&](DisplayAppEnumType app, bool isReal) {
        games.OpenCrossPromo(
            app, true, [&] { outcomes += 'y'; }, [&] { outcomes += 'n'; });
        (isReal ? DisplayAppController::AppDisplayedEvent : DisplayAppController::AppFailDisplayedEvent).Raise(app);
        return SmallEconomy::Wallet().CoinsValue();
    };
    EXPECT_EQ(games.GetFirstLockedCrossPromoType(), PromoApp05);
    // A failed visit pays nothing and leaves the app first in line.
    EXPECT_EQ(visit(PromoApp05, false), 0u);
    EXPECT_EQ(visit(PromoApp05, true), 500u);
    EXPECT_EQ(games.GetFirstLockedCrossPromoType(), PromoApp04);
    // A repeated visit pays nothing and calls the failure callback although the app was displayed;
    // it is the second n in "nyny" below.
    EXPECT_EQ(visit(PromoApp05, true), 500u);
    EXPECT_EQ(visit(PromoApp04, true), 1000u);
    EXPECT_EQ(outcomes, "nyny");
}

TEST(MoreGames, NothingIsPromotedWhenSwitchedOff) {
    std::vector<int> rewards;
    // Subscribed before the scene opens, because the event comes while it starts. An app would
    // record 0, so a single -1 means one event without an app.
    MoreGamesController::CrossPromoInitedEvent.Subscribe(
        [&](DisplayAppEntry app, int reward) { rewards.push_back(app ? 0 : reward); });
    EXPECT_FALSE(OpenMoreGames("true").IsCrossPromoInQueue(PromoApp05));
    EXPECT_EQ(rewards, std::vector{-1});
}

TEST(MoreGames, OneVideoPaysInEachScene) {
    MoreGamesController& games = OpenMoreGames();
    int outcomes = 0;
    const auto count = [&] { ++outcomes; };
    // The video grants nothing, so the offer has to stay open for another try.
    AdMediation::answers.rewards = false;
    games.TryAddRewardVideoCoins({}, count);
    RunFor(8);
    EXPECT_TRUE(games.CanShowRewardVideo());
    SmallEconomy::Wallet().AddTickets(1, true, false);
    // With a ticket in hand the coins come at once, without waiting for a video.
    games.TryAddRewardVideoCoins(count, {});
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 500u);
    EXPECT_FALSE(games.CanShowRewardVideo());
    // A further success call finds the offer used up and pays nothing.
    games.RewardVideoCoinsSucces();
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 500u);
    EXPECT_EQ(outcomes, 2);
}

TEST(MoreGames, WhatHasBeenTakenIsNotOfferedAgain) {
    OpenMoreGames();
    RunFrames(1);
    auto* offers = FindObject("Offers")->Get<MoreGamesOffer>();
    const auto offered = [] {
        // An object that is switched off isn't found, so null means that the offer is hidden.
        const SceneObject *game = FindObject("Next game"), *video = FindObject("Next video");
        return (game ? game->Get<UiText>()->Text() : "-") + (video ? " and a video" : "");
    };
    EXPECT_EQ(offered(), "PromoApp05 and a video");
    EXPECT_EQ(FindObject("Next pay")->Get<UiText>()->Text(), "+500");
    // Marking the visit as paid from outside updates the panel at once, with no frame in between.
    PaidVisits::Add(PromoApp05);
    EXPECT_EQ(offered(), "PromoApp04 and a video") << "the store has paid for the first";
    for (const DisplayAppEnumType app : {PromoApp04, PromoApp06}) {
        offers->Visit();
        DisplayAppController::AppDisplayedEvent.Raise(app);
    }
    // The two visits took PromoApp04 and then PromoApp06, so no app is left.
    EXPECT_EQ(offered(), "- and a video");
    SmallEconomy::Wallet().AddTickets(1, true, false);
    offers->WatchVideo();
    EXPECT_EQ(offered(), "-");
}

TEST(MoreGames, RewardsAreRound) {
    SmallEconomy().Open();
    // The reward is 1.5 times the price, rounded down, but at least 500: 1234 gives 1851 and so
    // 1800, 7777 gives 11665.5 and so 11000, and 100 gives 150, which is raised to 500.
    for (const auto& [price, reward] : {std::pair(100.0f, 500), {1234.0f, 1800}, {6000.0f, 9000}, {7777.0f, 11000}}) {
        SmallEconomy::Upgrades().priceCurve = Curve::Constant(price);
        EXPECT_EQ(CoinReward::Of(1.5f, 500), reward) << price;
    }
}
