/*
 * Plays the conditions under which a full-screen ad may appear and checks what it does to sound,
 * input and boards. Remote values are answered before the scene with the bridge opens; then runs
 * are played or the bridge is called directly, and time is moved on with RunFor. Results are read
 * from the journal, the logged events and static fields of TQPluginsBinding. The banner is tested
 * here too, because it depends on an earlier interstitial.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/outside/AdMediation.h"
#include "game/services/bridge/DebugController.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/foundation/core/Core.h"
#include "tests/game/services/bridge/BridgeScene.h"

using namespace engine;

namespace {

/// A run up to the moment in which the next one is prepared.
void PlayARun() {
    auto* game = GameManager::Instance();
    game->StartGameplay();
    // ASSERT_TRUE leaves only this helper: a run that did not start is reported, but the calling
    // test goes on.
    ASSERT_TRUE(GameManager::inGameplay);
    RunFor(0.5);
    game->EndGameplay();
    game->ResetGameplay();
}

/// How many ads of a format the phone was told to show.
int Shows(const std::string& format) {
    // Counts from the beginning of the journal, so the result is a running total and not the
    // number since the last call.
    int shows = 0;
    for (const auto& entry : Journal::Since(0, {Journal::Kind::Sdk}))
        shows += entry.text.starts_with("MediatedAd.Show(\"" + format + "\"");
    return shows;
}

void StartWith(Map<std::string, std::string> values) {
    values["_GAME_VERSION_ON_STORE"] = "1.0.0";
    AnswerRemoteConfig(values);
    OpenSceneWithBridge();
}

}  // namespace

TEST(Interstitial, ShowsAfterTheFreeRunsAndThenInItsInterval) {
    StartWith({{"_GAME_END_AD_TIME_INTERVAL", "10"},
               {"_GAME_END_AD_FREE_GAMES", "3"},
               {"_GAME_CROSSPROMO_DISABLED", "false"},
               {"_GAME_DEBUG", "true"}});
    // These are the three free runs; the fourth, played below, is the first that may end in an ad.
    for (int i = 0; i < 3; ++i) {
        PlayARun();
        RunFor(3);
    }
    EXPECT_EQ(Shows("Interstitial"), 0);

    PlayARun();
    const double runEnd = Clock::RealTime();
    // Stepping by single frames catches the moment of the show within the tolerance of 0.05
    // seconds. The loop also ends when the ad break board goes away without an ad.
    while (BoardManager::Instance()->CurrentBoard() == BoardManager::Board::adBreak && Shows("Interstitial") == 0)
        RunFrames(1);
    EXPECT_NEAR(Clock::RealTime() - runEnd, 1.8, 0.05) << "the ad break is announced first";
    EXPECT_EQ(Shows("Interstitial"), 1);
    EXPECT_EQ(Audio::masterVolume, 0);
    RunFor(5);  // the main scene has loaded anew behind the ad
    EXPECT_EQ(Shows("Interstitial"), 1);
    EXPECT_EQ(EventCount("INT_AD_SUCCESS"), 1);
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_TRUE(TQPluginsBinding::interstitialShownAtLeastOnce);

    // Two runs of 0.5 seconds with 2 seconds after each make 5 seconds, less than the interval of
    // 10.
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
        // Each round needs a fresh world, as the counter and the show time are static and would
        // carry over from the round before.
        World::StartAfresh();
        StartWith({{"_GAME_INTERSTITIAL_INTERVAL_DEPENDENCY", both ? "and" : "or"}});
        auto* bridge = TQPluginsBinding::Instance();
        // After the reset neither condition holds. The counter then fulfils the one on games, and
        // a show time of 0 the one on time. The three answers are false, false, true with "and",
        // but false, true, true with "or".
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
    SceneObject* shield = SceneObject::Create("Shield");
    // The shield starts inactive, so finding it active after the call proves that the bridge
    // switched it on.
    shield->SetActive(false);
    bridge->blockInputForInterstitial = shield;
    // The error is set before the call but takes effect only as time runs, which is why the
    // waiting board and the shield can be seen first.
    AdMediation::answers.showError = "broken";
    ASSERT_TRUE(bridge->ShowInterstitialAd(true));
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), BoardManager::Board::waitForPM);
    EXPECT_TRUE(shield->IsActive());
    RunFor(1);
    EXPECT_FALSE(shield->IsActive()) << "else no button would hear the player again";
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), BoardManager::Board::playMenu);
    EXPECT_EQ(EventCount("INT_AD_FAILED"), 1);
}

TEST(Interstitial, ThatEndsWithoutSuccessOrUnheardLeavesNoSilentGame) {
    StartWith({});
    ASSERT_TRUE(TQPluginsBinding::Instance()->ShowInterstitialAd(false));
    // A default result, raised by hand, counts as an end without success. The sound must be back
    // at once, before another frame runs.
    Quorvane::Advertisements::IInterstitialAdResult noSuccess;
    Core::GetService<Quorvane::Advertisements::IAdvertisementsService>()->GetInterstitialController()->Finished.Raise(
        noSuccess);
    EXPECT_EQ(Audio::masterVolume, 1);
    // The ad already under way gets time to end, and even then no success may be logged.
    RunFor(5);
    EXPECT_EQ(EventCount("INT_AD_SUCCESS"), 0);

    ASSERT_TRUE(TQPluginsBinding::Instance()->ShowInterstitialAd(false));
    // With the bridge gone nobody hears the ad end, so the silence lasts until the main scene is
    // loaded again.
    Destroy(TQPluginsBinding::Instance()->Host());
    RunFor(5);
    EXPECT_EQ(Audio::masterVolume, 0);
    Scenes::Load("Main");
    RunFor(1);
    EXPECT_EQ(Audio::masterVolume, 1);
}

TEST(Interstitial, NeverShowsInReviewOrForCaptures) {
    StartWith({});
    auto* bridge = TQPluginsBinding::Instance();
    EXPECT_FALSE(bridge->TryShowInterstitialAd(false)) << "none is due";
    EXPECT_EQ(TQPluginsBinding::interstitialIntervalShowCounter, 0);
    DebugController::SetDebugValue(DebugValueType::MARKETING_BUILD, true);
    EXPECT_FALSE(bridge->ShowInterstitialAd(true));
    // The switch is put back so that the next refusal can only come from isInReview.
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
    // Both calls report success, yet the phone is told to show the banner just once.
    EXPECT_TRUE(bridge->ShowBanner() && bridge->ShowBanner());
    EXPECT_EQ(Shows("Banner"), 1);
}
