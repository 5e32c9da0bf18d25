/*
 * Follows a rewarded video from the wish to its outcome and checks that the game gets back its
 * sound, time, input and board however the video ends. Most tests share a fixture that answers the
 * remote configuration and opens the scene with the bridge; AdMediation::answers then decides
 * whether an ad loads, shows and rewards. UnlocksALevel makes the wish and tells whether it was
 * paid, and IsGameBack tells whether the game was released. The last two tests set up scenes of
 * their own, for the result page and for a bridge whose SDK has not started.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/outside/AdMediation.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiInput.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/VideoContentEnabler.h"
#include "sdk/foundation/core/Core.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/ResultPage.h"

using namespace engine;
using Bonus = TQPluginsBinding::BonusType;
using Board = BoardManager::Board;

namespace {

bool IsGameBack() {
    // A video changes all of these while it is awaited or shown, so one that is not restored is
    // enough to fail. This holds only for tests that start from the play menu with time running.
    return Audio::masterVolume == 1 && Clock::TimeScale() == 1 && !Device::facts.keepsScreenOn &&
           FindFirst<UiInput>()->acceptInput && BoardManager::Instance()->CurrentBoard() == Board::playMenu;
}

/// The player asks to unlock the second level by a video and waits.
bool UnlocksALevel(double seconds = 8) {
    auto* levels = LevelSelectController::Instance();
    levels->UnlockLevelByVideo(1, false);
    // The default of 8 seconds leaves room for a whole video, and also for the wait of about 6.5
    // seconds after which a missing one is given up.
    RunFor(seconds);
    return levels->VideoWasWatchedForLevel(1);
}

struct Video : testing::Test {
    Video() {
        // With a single ad unit, a test can use up the one loaded video and then find none ready.
        AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}, {"REWARDED_ADUNIT_IDS", "the-only-one"}});
        OpenSceneWithBridge();
    }
};

}  // namespace

TEST_F(Video, EndsInOneOutcomeAndGivesTheGameBack) {
    const struct {
        const char* name;
        AdMediation::Answers answers;
        bool pays;
        const char* event;
    } cases[] = {{"watched", {}, true, "VIDEO_AD_SUCCESS"},
                 {"closed early", {.rewards = false}, false, "VIDEO_AD_CANCELED"},
                 {"not shown", {.showError = "broken"}, false, "VIDEO_AD_FAILED"}};
    for (const auto& video : cases) {
        SCOPED_TRACE(video.name);
        AdMediation::answers = video.answers;
        // The mark keeps the outcomes of earlier cases out of the count below.
        const uint64_t mark = Journal::Mark();
        EXPECT_EQ(UnlocksALevel(), video.pays);
        EXPECT_TRUE(IsGameBack());
        int outcomes = 0;
        // Each new entry is compared with all three names, so a second outcome is noticed as well
        // as a wrong one.
        for (const auto& entry : Journal::Since(mark, {Journal::Kind::Java}))
            for (const char* outcome : {"VIDEO_AD_SUCCESS", "VIDEO_AD_CANCELED", "VIDEO_AD_FAILED"})
                if (entry.text.find(std::string("logEvent(\"") + outcome) != std::string::npos) {
                    EXPECT_STREQ(outcome, video.event);
                    ++outcomes;
                }
        EXPECT_EQ(outcomes, 1);
        // Otherwise the level unlocked in the first case would still count as watched in the next
        // two.
        SettingsStore::DeleteAll();
    }
}

TEST_F(Video, SilencesTheGameWhileItIsAwaited) {
    TQPluginsBinding::ShowVideo(Bonus::mystery_box);
    EXPECT_EQ(Audio::masterVolume, 0);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::waitForPM);
    // Sound and board change within the call, while time and input are checked only after a
    // second.
    RunFor(1);
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_FALSE(FindFirst<UiInput>()->acceptInput);
    TQPluginsBinding::ShowVideo(Bonus::coins_store);
    RunFor(7);
    EXPECT_EQ(TQPluginsBinding::RewardVideoShowCounter, 1) << "a second wish is ignored meanwhile";
    EXPECT_TRUE(IsGameBack());
}

TEST_F(Video, LeavesTimeAndScreenAsTheyWere) {
    // Time stands still and the screen is kept on before the video starts. Both must come back as
    // they were found, not at their usual values, whether the video is watched or closed early.
    Clock::SetTimeScale(0);  // a halted page
    Device::facts.keepsScreenOn = true;
    for (const bool isWatched : {true, false}) {
        AdMediation::answers.rewards = isWatched;
        UnlocksALevel();
        EXPECT_EQ(Audio::masterVolume, 1);
        EXPECT_EQ(Clock::TimeScale(), 0) << isWatched;
        EXPECT_TRUE(Device::facts.keepsScreenOn) << isWatched;
    }
}

TEST_F(Video, GivesUpWhenNoAdComes) {
    // The first ad gets a second to load before loading is made to fail.
    RunFor(1);
    AdMediation::answers.loadError = "no fill";
    UnlocksALevel();  // takes the loaded one
    // Forgets the level just unlocked, so the next wish starts from a clean store.
    SettingsStore::DeleteAll();
    const double start = Clock::RealTime();
    TQPluginsBinding::ShowVideo(Bonus::unlock_level);
    while (Audio::masterVolume == 0 && Clock::RealTime() < start + 20) RunFrames(1);
    // The wait is given up after about 6.5 seconds; the bound of 20 above keeps a wait without end
    // from hanging the test.
    EXPECT_NEAR(Clock::RealTime() - start, 6.5, 0.3);
    EXPECT_EQ(EventCount("VIDEO_AD_FAILED"), 1);
    EXPECT_TRUE(IsGameBack());
}

TEST_F(Video, IsReplacedByATicket) {
    CoinsManager::Instance()->AddTickets(2, true, false);
    // With zero seconds to wait, the level must be unlocked within the call itself, and one of the
    // two tickets is spent.
    EXPECT_TRUE(UnlocksALevel(0));
    EXPECT_EQ(CoinsManager::Instance()->TicketsValue(), 1u);
    EXPECT_EQ(TQPluginsBinding::RewardVideoShowCounter, 0);
    EXPECT_EQ(EventCount("VIDEO_AD_CLICKED"), 0);
}

TEST_F(Video, EndsAlsoWithoutTheScreenThatWantsIt) {
    // Walks the enum by number, so it relies on values without gaps; a kind placed after
    // game_revive would not be covered.
    for (int bonus = int(Bonus::none); bonus <= int(Bonus::game_revive); ++bonus) {
        CoinsManager::Instance()->AddTickets(1, true, false);
        TQPluginsBinding::ShowVideo(Bonus(bonus));  // paid
        TQPluginsBinding::IsInitialized = false;
        TQPluginsBinding::ShowVideo(Bonus(bonus));  // refused
        // The flag is static and has to be set again before the next round, whose first wish is
        // meant to be paid.
        TQPluginsBinding::IsInitialized = true;
        EXPECT_TRUE(IsGameBack()) << bonus;
    }
    // Each round adds one ticket. One is left at the end, so exactly one more was added than spent
    // and the refused wishes took none.
    EXPECT_EQ(CoinsManager::Instance()->TicketsValue(), 1u) << "nobody pays for nothing";
}

TEST_F(Video, TakesThePlaceOfItsWaitingSign) {
    auto *sign = SceneObject::Create("Sign"), *button = SceneObject::Create("Button");
    auto* enabler = SceneObject::Create("Offer")->Add<Utils::UI::VideoContentEnabler>();
    enabler->videoContents = {sign};
    enabler->hideWhenLoading = {button};
    enabler->StartCheckingVideo();
    EXPECT_TRUE(button->IsActive() && !sign->IsActive()) << "no kind of video is awaited";

    enabler->videoType = Bonus::coins_store;
    // Takes the only loaded video, so the offer finds none ready and shows its sign until the next
    // one has loaded.
    TQPluginsBinding::ShowVideo(Bonus::mystery_box);  // the loaded one
    RunFor(0.5);
    enabler->StartCheckingVideo();
    RunFor(1);
    EXPECT_TRUE(sign->IsActive() && !button->IsActive());
    RunFor(3);
    EXPECT_TRUE(button->IsActive() && !sign->IsActive());
}

TEST_F(Video, ASceneLoadMeanwhileLeavesNoSilentGame) {
    TQPluginsBinding::ShowVideo(Bonus::unlock_level);
    // The scene that made the wish is replaced before the video ends, and the end must still
    // release the new one.
    Scenes::Load("Main");
    RunFor(8);
    EXPECT_TRUE(IsGameBack());
}

TEST_F(Video, IsHeardOfAfterARestartOfTheSdk) {
    TQPluginsBinding::ShowVideo(Bonus::mystery_box);
    RunFor(1.5);
    // The new start is made in the callback, so it begins only when the shutdown is done.
    Core::Deinitialize([] { Core::Initialize(); });
    RunFor(1);
    EXPECT_TRUE(IsGameBack()) << "the one on the screen went with its unit";
    // Gives the restarted SDK time to load a video, without which the next wish could not be paid.
    RunFor(4);
    EXPECT_TRUE(UnlocksALevel());
    EXPECT_TRUE(IsGameBack());
}

TEST(ResultPageVideo, PlaysForThreeSecondsAndPays) {
    ProvideGameSettings();
    EarningRun().Open();
    SceneObject::Create("Bridge")->Add<TQPluginsBinding>();
    // The assignment inside the call gives the page and the points the same distance of 250.
    Points().AddTotalDistancePoints(Page().totalDistance = 250);
    RunFor(4);
    EarningRun::End();
    RunFor(3);
    const int reward = Page().totalVideoReward;
    EXPECT_GT(reward, 0);
    Page().ButtonVideoAd();
    // Nothing may be paid after 2.9 seconds; 0.4 more make 3.3, just past the three seconds of the
    // video.
    RunFor(2.9);
    EXPECT_EQ(CoinsManager::Instance()->CoinsValue(), 0u);
    RunFor(0.4);
    EXPECT_EQ(CoinsManager::Instance()->CoinsValue(), uint32_t(reward));
}

TEST(VideoBeforeTheSdk, FailsAtOnce) {
    MainScene().Open();
    auto* bridge = SceneObject::Create("Bridge")->Add<TQPluginsBinding>();
    auto* levels = LevelSelectController::Instance();
    levels->UnlockLevelByVideo(1, false);
    // Reports a success by hand. It must unlock nothing, because the failure has already ended the
    // wish.
    levels->UnlockLevelByVideoSuccess();
    EXPECT_FALSE(levels->VideoWasWatchedForLevel(1)) << "the level screen was told that nothing comes";
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_FALSE(TQPluginsBinding::IsVideoAvailable(Bonus::unlock_level));
    EXPECT_FALSE(bridge->CanTryShowInterstitialAd() || bridge->ShowInterstitialAd(true) || bridge->ShowBanner());
}
