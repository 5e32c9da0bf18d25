/*
 * Checks the page after a live-ops mission: what a win or a loss pays, what the video adds, which
 * texts and objects appear and where the button leads. FinishMission builds the page, plays one
 * mission to its end and gives the page time to fill in. The tests then read the totals and press
 * the buttons. Coins are compared with a balance taken after the page is up, so just the buttons'
 * own payments count.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiText.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/live_ops/LiveOpsResultScreenController.h"
#include "game/economy/wallet/CoinsManager.h"
#include "tests/support/MainScene.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

LiveOpsResultScreenController& Page() {
    return *LiveOpsResultScreenController::Instance();
}
int Coins() {
    return int(CoinsManager::Instance()->coinsValueFast());
}

/// Wins or loses a mission worth 100 coins and waits for the result page.
void FinishMission(MultiProject::MultiProjectTypeEnum edition, bool isWon) {
    // One panel stands in for the buttons and texts that no test looks at. Title, Next, Done and
    // Banner have objects of their own because they are checked. Banner starts inactive, so
    // finding it later proves that the page switched it on.
    const char* const page = R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
        {"name": "Panel", "rect": {}, "components": [{"type": "GuiRectAnim"}, {"type": "UiText"}]},
        {"name": "Page", "components": [{"type": "LiveOpsResultScreenController", "getButtonAnim": "#Panel",
            "videoButtonAnim": "#Panel", "videoAdRewardAnim": "#Panel", "continueButtonAnim": "#Panel",
            "boardAnim": "#Panel", "congratulationsText": "#Title", "videoRewardTxt": "#Panel",
            "videoMultiplierTxt": "#Panel", "nextRewardTxt": "#Next", "earnedVideoRewardTxt": "#Panel",
            "nextRewardObject": "#Next", "allMissionsDoneObject": "#Done", "winBanner": "#Banner"}]},
        {"name": "Banner", "active": false, "rect": {}, "components": [{"type": "GuiRectAnim"}]},
        {"name": "Title", "rect": {}, "components": [{"type": "UiText"}]},
        {"name": "Next", "rect": {}, "components": [{"type": "UiText"}]}, {"name": "Done"}]})";
    MainScene{.edition = edition,
              .components = R"({"type": "CarParameterManager"}, {"type": "LiveOpsManager", "missionsParameters": [
                  {"rewardValue": 100}, {"rewardValue": 150}]})",
              .objects = page}
        .Open();
    // The missions are set up by hand, since this helper does not enter through the live-ops
    // button. It has to happen before the run, which is played against the current mission.
    LiveOpsManager::Instance()->InitMissions(false);
    GameManager::Instance()->StartGameplay();
    if (isWon)
        LiveOpsManager::Instance()->LiveOpsSuccess();
    else
        GameManager::Instance()->EndGameplay();
    BoardManager::Instance()->ShowBoard(Board::liveOps_resultPage);
    // The totals and texts are read after this wait, when the page has had time to build up.
    RunFor(2);
}

}  // namespace

TEST(LiveOpsResult, PaysTheRewardOnce) {
    FinishMission(Edition01, true);
    EXPECT_EQ(Page().totalReward, 100);
    EXPECT_EQ(Page().totalVideoReward, 6 * Page().totalGetReward);
    // A second mission is still to come, so its reward is shown and not the notice that the
    // missions are done.
    EXPECT_TRUE(FindObject("Next"));
    EXPECT_FALSE(FindObject("Done"));
    EXPECT_TRUE(FindObject("Banner")) << "a win is cheered";

    const int before = Coins();
    Page().AddVideoReward();
    EXPECT_EQ(Coins(), before + Page().totalVideoReward);
    Page().ButtonGet();
    // The video payment replaces the normal one: the button pressed afterwards adds nothing.
    EXPECT_EQ(Coins(), before + Page().totalVideoReward);
}

TEST(LiveOpsResult, ALostMissionConsolesWithAThirdAndANewTitle) {
    std::string lastTitle;
    // Repeated because the title and the multiplier can differ from page to page; the multiplier
    // is therefore checked as a range.
    for (int i = 0; i < 5; ++i) {
        FinishMission(Edition08, false);
        // A third of 100 is 33.3, paid as whole coins.
        EXPECT_EQ(Page().totalReward, 33);
        EXPECT_FALSE(FindObject("Banner"));
        EXPECT_GE(Page().currentVideoMultiplier, 4);
        EXPECT_LE(Page().currentVideoMultiplier, 6);
        // On the first pass lastTitle is still empty, so the check asks just for some title; from
        // then on it has to differ from the page before.
        EXPECT_NE(Page().congratulationsText->Text(), lastTitle);
        lastTitle = Page().congratulationsText->Text();
    }
}

TEST(LiveOpsResult, AfterTheLastMissionTheNormalGameGoesOn) {
    // Index 1 is the last of the two missions, worth 150.
    SettingsStore::SetInt("lomi", 1);
    FinishMission(Edition01, true);
    EXPECT_EQ(Page().totalReward, 150);
    EXPECT_TRUE(FindObject("Done"));
    EXPECT_FALSE(FindObject("Next"));
    // Set by hand because the mission was not entered through the menu. Otherwise the check below
    // could pass without the button clearing the flag.
    GameManager::liveOps = true;
    Page().ButtonGet();
    EXPECT_FALSE(GameManager::liveOps);
}
