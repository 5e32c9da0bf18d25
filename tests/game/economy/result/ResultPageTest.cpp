/*
 * Plays short runs up to the result page and checks what it shows, which sums reach the wallet and
 * what is left after the app dies. EarningRun opens the scene, Points collects during the run, and
 * EarningRun::End opens the page, which fixes the base sum and the video sum. A button then pays
 * one or both of them and usually loads the main scene anew, so expected sums are read from the
 * page before the press. The settings store carries coins and open claims over World::Restart, and
 * the tests restart twice where a claim could be paid twice.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/racing/track_race/PlaceListIndicator.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/triggers/FinishTrigger.h"
#include "tests/support/ResultPage.h"
#include "tests/support/TrackRace.h"

using namespace engine;

namespace {

uint32_t Coins() {
    return SmallEconomy::Wallet().CoinsValue();
}

/// One turn forward in the air.
void FlipOnce() {
    Body* body = SceneObject::Create("Tumbler")->Add<Body>();
    body->useGravity = false;
    body->angularDrag = 0;
    body->SetSpin({2 * Pi, 0, 0});
    Points().ChangeTargetTrans(body);
    Points().StartCheckingPoints();
    // At one turn a second, 0.9 s makes 324 degrees, which already counts as the flip. The spin is
    // then taken away so that no second one begins.
    RunFor(0.9);
    body->SetSpin({});
}

/// The result page has opened after a run of 250 m.
void PlayShortRun() {
    // The point counter and the page keep their distances apart, so both have to be told about the
    // 250 m.
    Points().AddTotalDistancePoints(250);
    Page().totalDistance = 250;
    RunFor(4);
    EarningRun::End();
}

/// They replace the next videos.
void HaveTickets(int count) {
    SceneObject::Create("Bridge")->Add<TQPluginsBinding>()->SetEnabled(false);
    TQPluginsBinding::IsInitialized = true;
    SmallEconomy::Wallet().AddTickets(count, true, false);
}

}  // namespace

TEST(ResultPage, ARunPaysToTheCoinAndBuysAnUpgrade) {
    EarningRun().Open();
    Points().AddJumpSpeedPoints(60);
    FlipOnce();
    Points().AddDistancePoints(80);
    Points().AddTotalDistancePoints(250);
    Page().totalDistance = 250;
    // Twelve seconds let the queued point notifications run out before the run ends.
    RunFor(12);
    EXPECT_FALSE(Points().pointsNotificationCorutineRunning);
    EarningRun::End();
    // The bonus is a tenth of the reward here: 57 on 570, and the button offers the 627 of both
    // together.
    EXPECT_EQ(Page().totalReward, 570);
    EXPECT_EQ(Page().totalBonus, 57);
    EXPECT_FALSE(Page().finishedLevel);
    EXPECT_EQ(Page().buttons.getButtonTxt[0]->Text(), "627");
    Page().SetTotalDistance(260);
    EXPECT_EQ(Page().totalDistance, 250) << "the rider still slides on";
    EXPECT_EQ(Page().sums.highscoreTxt->Text(), "NEW HIGHSCORE!");
    EXPECT_EQ(Page().totalVideoReward, 627 * Page().currentVideoMultiplier);
    EXPECT_EQ(Coins(), 0u) << "nothing is paid before a button";

    RunFor(3);
    EXPECT_TRUE(Page().buttons.getButtonAnim->show);
    EXPECT_EQ(Page().sums.rewardTxt->Text(), "570");
    // The second press comes before the reload and must find nothing left to pay, otherwise the
    // wallet would hold 1254.
    Page().ButtonGet();
    Page().ButtonGet();
    RunFrames(10);
    EXPECT_EQ(Coins(), 627u);
    EXPECT_EQ(SettingsStore::GetText("coinsValueString"), "627");
    EXPECT_EQ(SettingsStore::GetInt("bestScore"), 250);
    EXPECT_EQ(Page().totalReward, 0) << "the main scene was loaded anew";

    CarParameterManager& upgrades = SmallEconomy::Upgrades();
    // The upgrade takes 100 of the 627 coins, which leaves 527, and the next step costs 150.
    EXPECT_EQ(upgrades.GetCurrentMinUpgradePrice(), 100);
    upgrades.EngineUpgradeButtonAction();
    EXPECT_EQ(Coins(), 527u);
    EXPECT_EQ(SettingsStore::GetInt("engineUpgradeIndex"), 1);
    EXPECT_EQ(upgrades.GetPrice(1), 150);
}

// The press stops the needle and fixes the video sum, but the video itself follows only after a
// pause, so the player sees where the needle stands. Without a video the needle has to run again
// and nothing is paid; with one the base is paid times the slot.
TEST(ResultPage, TheSlotUnderTheNeedleIsPaidForTheVideoAndSurvivesAKill) {
    EarningRun{.hasNeedle = true}.Open();
    PlayShortRun();
    const int base = Page().BaseTotal();
    RunFor(2);
    MultiplierIndicator& needle = *Page().video.multiplierIndicator;
    // Index 3 is the slot with 5, as the slots count up from 2. The 1 set further down stands for
    // 3 in the same way.
    needle.powerMultiplierIndex = 3;
    Page().ButtonVideoAd();
    EXPECT_FALSE(needle.IsEnabled()) << "it is seen standing first";
    EXPECT_EQ(Page().totalVideoReward, 5 * base);
    RunFor(1.3);
    EXPECT_TRUE(needle.IsEnabled()) << "there was no video";
    EXPECT_EQ(Coins(), 0u);

    // Two tickets and two quick presses show that the second press is ignored while the first is
    // under way: one ticket must be left.
    HaveTickets(2);
    needle.powerMultiplierIndex = 1;
    for (int press = 0; press < 2; ++press) Page().ButtonVideoAd();
    RunFor(1.3);
    EXPECT_EQ(SmallEconomy::Wallet().TicketsValue(), 1u);
    // The reward has been granted by the ticket already. A repeated callback must leave the coins
    // at three times the base.
    Page().AddVideoReward();
    EXPECT_EQ(Coins(), uint32_t(3 * base));
    EXPECT_TRUE(Page().buttons.continueButtonAnim->show);
    EXPECT_FALSE(Page().buttons.getButtonAnim->show);

    SettingsStore::Kill();
    World::Restart();
    SmallEconomy().Open();
    EXPECT_EQ(Coins(), uint32_t(3 * base));
}

// An open page is a promise: its base sum is owed even if no button was pressed. A watched video
// takes the place of the base sum in that debt, while the gems are owed once in either case.
TEST(ResultPage, WhatItShowsIsPaidOnceWhereverTheAppDies) {
    const struct {
        const char* name;
        void (*use)();
        int base, video;  ///< how often each sum is paid
    } cases[] = {
        {"the open page", [] {}, 1, 0},
        {"Get", [] { Page().ButtonGet(); }, 1, 0},
        {"Get and the next menu", [] { Page().ButtonGet(), RunFrames(10); }, 1, 0},
        {"a watched video", [] { Page().AddVideoReward(); }, 0, 1},
        {"another reload", [] { GameManager::Instance()->RestartLevel(), RunFrames(10); }, 1, 0},
    };
    for (const auto& death : cases) {
        World::StartAfresh();
        EarningRun().Open();
        PlayShortRun();
        RunFor(1);
        // Read before the action, since two of the cases reload the scene and the new page starts
        // at zero.
        const int paid = death.base * Page().BaseTotal() + death.video * Page().totalVideoReward;
        const int gems = Page().totalGemsReward;
        death.use();
        SettingsStore::Kill();
        // The first start settles the debt, and the second shows that it was struck off when it
        // was paid.
        for (int start = 0; start < 2; ++start) {
            World::Restart();
            SmallEconomy().Open();
            EXPECT_EQ(Coins(), uint32_t(paid)) << death.name;
            EXPECT_EQ(SmallEconomy::Wallet().GemsValue(), uint32_t(gems)) << death.name;
        }
    }
}

// One second after the end the delay of two still hides the collect button. If the video is
// refused at once, that button has to come early, or the player would be left with a video button
// that does nothing.
TEST(ResultPage, AVideoRefusedAtOnceLeavesAWayOut) {
    EarningRun().Open();
    Page().buttons.COLLECT_BUTTON_DELAY_DEFAULT = 2;
    PlayShortRun();
    RunFor(1);
    EXPECT_TRUE(Page().IsVideoButtonShown());
    EXPECT_FALSE(Page().buttons.getButtonAnim->show);
    Page().ButtonVideoAd();
    EXPECT_TRUE(Page().IsVideoButtonShown());
    EXPECT_TRUE(Page().buttons.getButtonAnim->show);
    EXPECT_FALSE(Page().buttons.continueButtonAnim->show);
}

TEST(ResultPage, ListsARowForEachRacer) {
    for (const int count : {1, 3}) {
        World::StartAfresh();
        EarningRun().Open();
        Page().standings.useOpponentIndicatorController = true;
        SceneObject* list = SceneObject::Create("Places");
        // The template row is itself a child of the list. The child count therefore also shows
        // that it isn't left over as an extra row: one child for one racer, three for three.
        Page().standings.placeListIndicator = SceneObject::Create("Row", list)->Add<PlaceListIndicator>();
        std::vector<Ref<BaseAnimController>> racers;
        for (int i = 0; i < count; ++i) racers.push_back(SceneObject::Create("Racer")->Add<BaseAnimController>());
        OpponentIndicatorController::PlyersOrderList = racers;
        PlayShortRun();
        RunFor(2);
        EXPECT_EQ(list->ChildCount(), count);
        // The list must not hold up the page: the collect button still appears with a single racer
        // as well as with three.
        EXPECT_TRUE(Page().buttons.getButtonAnim->show);
    }
}

// Get and next level pay the base sum, Continue pays nothing. A free video pays the video sum
// instead of the base, and next level after it adds nothing; after an ordinary video, Get and next
// level still pay the base on top.
TEST(ResultPage, EachWayOutPaysEachSumOnce) {
    const struct {
        const char* name;
        void (*press)();
        int base, video;  ///< how often each sum is paid
    } cases[] = {
        {"Get", [] { Page().ButtonGet(), Page().ButtonGet(); }, 1, 0},
        {"Continue", [] { Page().ButtonContinue(); }, 0, 0},
        {"next level", [] { Page().ButtonNextLevel(); }, 1, 0},
        {"next level for free", [] { Page().itsFreeRewardVideo = true, Page().ButtonNextLevel(); }, 0, 1},
        {"free video", [] { Page().itsFreeRewardVideo = true, Page().ButtonVideoAd(); }, 0, 1},
        {"Get after a video", [] { Page().AddVideoReward(), Page().ButtonGet(); }, 1, 1},
        {"Continue after a video", [] { Page().AddVideoReward(), Page().ButtonContinue(); }, 0, 1},
        {"next level after a video", [] { Page().AddVideoReward(), Page().ButtonNextLevel(); }, 1, 1},
        {"next level after a free video",
         [] { Page().itsFreeRewardVideo = true, Page().AddVideoReward(), Page().ButtonNextLevel(); }, 0, 1},
    };
    // Each way out is played twice, lost and then won: i 4 and 5 both take the third row, with win
    // false and true. Nine rows make 18 runs.
    for (int i = 0; i < 2 * int(std::size(cases)); ++i) {
        const auto& button = cases[i / 2];
        SCOPED_TRACE(i % 2 ? "won" : "lost");
        World::StartAfresh();
        EarningRun().Open();
        GameManager::win = i % 2;
        PlayShortRun();
        const int paid = button.base * Page().BaseTotal() + button.video * Page().totalVideoReward;
        // Gems go along with each sum that is paid, so Get after a video brings them twice and
        // Continue alone brings none.
        const int gems = (button.base + button.video) * Page().totalGemsReward;
        button.press();
        RunFrames(10);
        EXPECT_EQ(Coins(), uint32_t(paid)) << button.name;
        EXPECT_EQ(SmallEconomy::Wallet().GemsValue(), uint32_t(gems)) << button.name;
        EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), BoardManager::Board::playMenu) << button.name;
    }
}

// The air-time streak is still open when the run ends. Its points have to be closed into the
// reward before the page works out its sums; added later, they would make the payment differ from
// the number on the button.
TEST(ResultPage, AStreakThatStillRunsIsInTheShownSum) {
    EarningRun().Open();
    Points().SetEnabled(true);
    Points().StartAddAirTimePoints();
    RunFor(3);
    EarningRun::End();
    const int shown = Page().BaseTotal();
    EXPECT_GE(Page().totalReward, 110);
    EXPECT_EQ(Page().totalVideoReward, shown * Page().currentVideoMultiplier);
    RunFor(1);
    Page().ButtonGet();
    EXPECT_EQ(Coins(), uint32_t(shown));
}

// Once the page is open its sum is frozen. Points that arrive afterwards may change neither what
// is shown nor what Get pays.
TEST(ResultPage, WhatHappensBehindItChangesNothing) {
    EarningRun().Open();
    EarningRun::End();
    const int shown = Page().BaseTotal();
    Points().AddDistancePoints(250);  // the vehicle flew through the goal and lands now
    RunFor(3);
    EXPECT_EQ(Page().BaseTotal(), shown);
    Page().ButtonGet();
    EXPECT_EQ(Coins(), uint32_t(shown));
}

TEST(ResultPage, AFinishedRunUnlocksAndLeadsToTheNextLevel) {
    EarningRun().Open();
    GameManager::win = true;
    PlayShortRun();
    EXPECT_TRUE(Page().finishedLevel);
    EXPECT_TRUE(Page().firstTimeLevelUnlocked);
    // Opening the won page unlocks the next level at once, but the current index stays 0 until the
    // button is pressed.
    EXPECT_TRUE(LevelSelectController::Instance()->IsLevelUnlocked(1));
    RunFor(3);
    EXPECT_TRUE(Page().nextLevel.nextLevelButtonAnim->show);
    EXPECT_EQ(LevelSelectController::CurrentLevelIndex(), 0);
    Page().ButtonNextLevel();
    RunFrames(10);
    EXPECT_EQ(LevelSelectController::CurrentLevelIndex(), 1);
}

// A won page that is never answered moves the player on at the next start, just as the button
// would. The second start must stay at level 1 and not advance once more.
TEST(ResultPage, WhoLeavesAWonPageGoesOnWithTheNextLevel) {
    EarningRun().Open();
    GameManager::win = true;
    PlayShortRun();
    RunFor(1);
    SettingsStore::Kill();
    for (int start = 0; start < 2; ++start) {
        World::Restart();
        SmallEconomy().Open();
        EXPECT_EQ(LevelSelectController::CurrentLevelIndex(), 1);
        EXPECT_EQ(GameManager::Instance()->AttemptsPerLevel(), 0) << "a new level, as after the button";
    }
}

// The finish lies at z 100. A crashed car at 60 has 40 left, whereas for a run that was given up
// the way is counted from the start: -20 plus 50 m is 30, which leaves 70. On a race track the
// straight line to the finish doesn't decide, hence the 675.
TEST(ResultPage, ALostRunNamesTheMetresLeft) {
    const struct {
        bool isGivenUp, isOnTrack;
        const char* left;
    } cases[] = {{false, false, "40"}, {true, false, "70"}, {true, true, "675"}};
    for (const auto& run : cases) {
        World::StartAfresh();
        EarningRun().Open();
        if (run.isOnTrack) TrackRace();
        SceneObject::Create("Finish")->Add<FinishTrigger>()->Host()->SetPosition({0, 0, 100});
        Page().wayBar.distanceLeftTxt = SceneObject::Create("Left")->Add<UiText>();
        Page().SetTotalDistance(50);
        GameManager::skipWasUsed = run.isGivenUp;
        SmallEconomy::Roster().CarScript()->startHopPos = {0, 0, -20};
        SmallEconomy::Roster().CarScript()->Host()->SetPosition({0, 0, 60});
        EarningRun::End();
        EXPECT_EQ(Page().wayBar.distanceLeftTxt->Text(), run.left);
        EXPECT_EQ(Page().outcome.titleTxt->Text(), "TRY AGAIN");
    }
}

// After a video the page offers Continue on a lost run and next level on a won one. Restarting the
// app must pay the same as the button that was on offer, so only the won run gets the base sum
// besides the video sum.
TEST(ResultPage, WhatStandsOnItsButtonsAfterAVideoIsNotLostWithTheApp) {
    for (const bool isWon : {false, true}) {
        World::StartAfresh();
        EarningRun().Open();
        GameManager::win = isWon;
        PlayShortRun();
        RunFor(3);
        Page().AddVideoReward();
        const int paid = Page().totalVideoReward + (isWon ? Page().BaseTotal() : 0);
        RunFor(1);
        World::Restart();
        SmallEconomy().Open();
        EXPECT_EQ(Coins(), uint32_t(paid)) << (isWon ? "NEXT LEVEL pays" : "CONTINUE pays nothing");
    }
}

TEST(ResultPage, OnlyAFreshPressSkipsTheCountUp) {
    EarningRun().Open();
    // A count-up of 100 s to a large sum can't end by itself within the test, so the full number
    // can only come from a skip.
    Page().sums.showAnimations = true;
    Page().sums.bonusAnimDuration = 100;
    Page().totalReward = 100'000;
    // This finger is down before the page opens, as when the player was still steering. Neither
    // holding it nor lifting it may skip the count; only the next press does.
    Input::Feed(InputEvent::Press(0, {5, 5}));
    RunFrames(1);
    EarningRun::End();
    RunFor(2.5);
    const std::string counting = Page().sums.bonusTxt->Text();
    EXPECT_NE(counting, ToText(Page().totalBonus, "N0"));
    Input::Feed(InputEvent::Release(0));
    RunFrames(2);
    EXPECT_NE(Page().sums.bonusTxt->Text(), ToText(Page().totalBonus, "N0"));
    Input::Feed(InputEvent::Press(0, {5, 5}));
    RunFrames(2);
    EXPECT_EQ(Page().sums.bonusTxt->Text(), ToText(Page().totalBonus, "N0"));
}
