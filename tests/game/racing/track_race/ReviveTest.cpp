/*
 * Checks the offer to go on after a crash: its countdown, the outcome of the video and what a
 * revive carries into the next attempt. StartRace opens a main scene with a ReviveController,
 * starts gameplay and shows the popup directly, without a crash. ItsRevive and ReviveTime are
 * static, so they outlive the scene and are cleared when the revived run ends.
 */
#include <gtest/gtest.h>

#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/MainScene.h"

using namespace engine;

namespace {

// The settings are pasted in right after the type, so a non-empty text has to begin with a comma;
// an empty one leaves the component at its defaults.
void StartRace(const std::string& settings) {
    MainScene{.objects = R"({"name": "Revive", "components": [{"type": "ReviveController")" + settings + "}]}"}.Open();
    GameManager::Instance()->StartGameplay();
    ReviveController::Instance()->ShowReviewPopup();
}

}  // namespace

TEST(Revive, TheCountdownMayEndTheRun) {
    const struct {
        const char* settings;
        bool endsRun;
    } cases[] = {{R"(, "timerClosePopup": true)", true},
                 {"", false},
                 {R"(, "timerClosePopup": true, "timerCount": 0.5)", false}};
    for (const auto& popup : cases) {
        World::StartAfresh();
        StartRace(popup.settings);
        // The default countdown ends between 4.9 and 5.4 s. Only the first case closes the popup
        // and ends the run then; a timerCount of 0.5 does neither in that time.
        RunFor(4.9);
        EXPECT_TRUE(ReviveController::Instance()->isPopupShowed);
        EXPECT_TRUE(GameManager::inGameplay);
        RunFor(0.5);
        EXPECT_EQ(ReviveController::Instance()->isPopupShowed, !popup.endsRun) << popup.settings;
        EXPECT_EQ(GameManager::inGameplay, !popup.endsRun) << popup.settings;
    }
}

TEST(Revive, AWatchedVideoResumesTheRaceAndAFailedOneOffersAgain) {
    StartRace("");
    ReviveController* revive = ReviveController::Instance();
    revive->ButtonYES();
    EXPECT_FALSE(revive->isPopupShowed);
    revive->DoReviveFail();
    RunFor(0.1);
    EXPECT_TRUE(revive->isPopupShowed);

    ReviveController::ReviveTime = 9.25f;
    // From here on the controller is fetched again through Instance() rather than through the
    // pointer taken before the revive. The new attempt may not be revived a second time.
    revive->DoReviveSuccess();
    RunFrames(10);
    EXPECT_TRUE(ReviveController::ItsRevive);
    EXPECT_FLOAT_EQ(ReviveController::ReviveTime, 9.25f);
    EXPECT_FALSE(ReviveController::Instance()->CanUseRevive());
    EXPECT_EQ(BoardManager::Instance()->currentBoard, BoardManager::Board::playMenuRevive);
    GameManager::Instance()->StartGameplay();
    GameManager::Instance()->EndGameplay();
    EXPECT_FALSE(ReviveController::ItsRevive);
    EXPECT_EQ(ReviveController::ReviveTime, 0);
}

TEST(Revive, GoesOnOnALevelThatWasOpenForOneTry) {
    MainScene{.components = R"({"type": "TQPluginsBinding"})", .objects = R"({"name": "Revive", "components": [
        {"type": "ReviveController"}]})"}
        .Open();
    TQPluginsBinding::IsInitialized = true;
    CoinsManager::Instance()->AddTickets(1, true, false);  // stands for the video
    LevelSelectController::Instance()->TryLevelByVideo(1);
    RunFrames(5);
    GameManager::Instance()->StartGameplay();
    ReviveController::ReviveTime = 9.25f;
    ReviveController::Instance()->DoReviveSuccess();
    RunFrames(10);
    EXPECT_EQ(LevelSelectController::Instance()->CurrentSelectedLevelIndex(), 1);
    EXPECT_TRUE(LevelSelectController::Instance()->IsOneTry()) << "its result is no progress";

    // The one try covers the revived run as well. Only after that run has ended does a restart
    // fall back from level 1 to level 0.
    GameManager::Instance()->StartGameplay();
    GameManager::Instance()->EndGameplay();
    GameManager::Instance()->RestartLevel();
    RunFrames(10);
    EXPECT_EQ(LevelSelectController::Instance()->CurrentSelectedLevelIndex(), 0);
}
