#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/outside/AdMediation.h"
#include "game/services/bridge/DebugController.h"
#include "tests/game/services/bridge/BridgeScene.h"

using namespace engine;

namespace {

/// A run up to the moment in which the next one is prepared.
void PlayARun() {
    auto* game = GameManager::Instance();
    game->StartGameplay();
    ASSERT_TRUE(GameManager::inGameplay);
    RunFor(0.5);
    game->EndGameplay();
    game->ResetGameplay();
}

void StartWith(Map<std::string, std::string> values) {
    values["_GAME_VERSION_ON_STORE"] = "1.0.0";
    AnswerRemoteConfig(values);
    OpenSceneWithBridge();
}

}  // namespace

TEST(Interstitial, ShowsAfterTheSecondRunAndThenInItsInterval) {
    StartWith({{"_GAME_END_AD_TIME_INTERVAL", "10"}, {"_GAME_END_AD_FREE_GAMES", "1"}});
    PlayARun();
    RunFor(3);
    EXPECT_EQ(EventCount("INT_AD_SHOW"), 0) << "the first one is free";

    PlayARun();
    RunFor(1.7);
    EXPECT_TRUE(GameManager::IsTryingShowAdBreakWithInterstitial);
    EXPECT_EQ(EventCount("INT_AD_SHOW"), 0) << "the ad break is announced first";
    RunFor(0.5);
    EXPECT_EQ(EventCount("INT_AD_SHOW"), 1);
    EXPECT_EQ(Audio::masterVolume, 0);
    RunFor(4);  // the main scene has loaded anew behind the ad
    EXPECT_EQ(EventCount("INT_AD_SUCCESS"), 1);
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_TRUE(TQPluginsBinding::interstitialShownAtLeastOnce);

    for (int i = 0; i < 2; ++i) {
        PlayARun();
        RunFor(2);
    }
    EXPECT_EQ(EventCount("INT_AD_SHOW"), 1) << "too early for another";
    RunFor(10);
    PlayARun();
    RunFor(6);
    EXPECT_EQ(EventCount("INT_AD_SUCCESS"), 2);
}

TEST(Interstitial, NeedsGamesAndTimeOrOneOfThem) {
    for (const bool both : {true, false}) {
        World::StartAfresh();
        StartWith({{"_GAME_INTERSTITIAL_INTERVAL_DEPENDENCY", both ? "and" : "or"}});
        auto* bridge = TQPluginsBinding::Instance();
        bridge->ResetInterstitial(true, true);
        EXPECT_FALSE(bridge->CanShowInterstitial(false));
        TQPluginsBinding::IncrementInterstitialShowCounter();
        EXPECT_EQ(bridge->CanShowInterstitial(false), !both);
        TQPluginsBinding::interstitialIntervalShowTime = 0;
        EXPECT_TRUE(bridge->CanShowInterstitial(false));
    }
}

TEST(Interstitial, ThatEndsBadlyLeavesNoSilentGame) {
    StartWith({{"_GAME_INTERSTITIAL_WAITING_SCREEN", "true"}});
    auto* bridge = TQPluginsBinding::Instance();
    AdMediation::answers.showError = "broken";
    ASSERT_TRUE(bridge->ShowInterstitialAd(true));
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), BoardManager::Board::waitForPM);
    RunFor(1);
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), BoardManager::Board::playMenu);
    EXPECT_EQ(EventCount("INT_AD_FAILED"), 1);
}

TEST(Interstitial, NeverShowsInReviewOrForCaptures) {
    StartWith({});
    auto* bridge = TQPluginsBinding::Instance();
    EXPECT_FALSE(bridge->TryShowInterstitialAd(false)) << "none is due";
    EXPECT_EQ(TQPluginsBinding::interstitialIntervalShowCounter, 0);
    DebugController::SetDebugValue(DebugValueType::MARKETING_BUILD, true);
    EXPECT_FALSE(bridge->ShowInterstitialAd(true));
    DebugController::SetDebugValue(DebugValueType::MARKETING_BUILD, false);
    TQPluginsBinding::isInReview = true;
    EXPECT_FALSE(bridge->ShowInterstitialAd(true));
}

TEST(Banner, WaitsForTheFirstInterstitial) {
    StartWith({});
    auto* bridge = TQPluginsBinding::Instance();
    EXPECT_FALSE(bridge->ShowBanner());
    bridge->ShowInterstitialAd(false);
    RunFor(5);
    const uint64_t mark = Journal::Mark();
    EXPECT_TRUE(bridge->ShowBanner() && bridge->ShowBanner());
    int shows = 0;
    for (const auto& entry : Journal::Since(mark, {Journal::Kind::Sdk}))
        shows += entry.text.find("MediatedAd.Show") != std::string::npos;
    EXPECT_EQ(shows, 1);
}
