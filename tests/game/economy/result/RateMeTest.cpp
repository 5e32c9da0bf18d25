/*
 * Checks when the game asks the player for a rating, and that the request gives way to an open
 * fortune wheel. The controller answers from the attempts counter or from a win that forced the
 * question. A forced question passes through GameManager::PrepareRateMeOrInterstitial and opens
 * only after the main scene has been loaded again, so the tests load it and let some frames run.
 */
#include <gmock/gmock.h>

#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/result/RateMeController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/MainScene.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

// The settings are spliced into the JSON behind ENABLE_RATE_ME, so a text that isn't empty has to
// begin with a comma.
RateMeController& OpenRateMe(const std::string& settings) {
    TQPluginsBinding::isInReview = false;
    MainScene{.components = R"({"type": "RateMeController", "ENABLE_RATE_ME": true)" + settings + "}"}.Open();
    return *RateMeController::Instance();
}

}  // namespace

TEST(RateMe, AsksAfterSoManyRuns) {
    // By default the first question comes at run 10 and then after each 15 more: 25, 40. A first
    // attempt of -1 turns it off, an interval of -1 or 0 leaves the single question at 10, and
    // with SHOW_ONLY_ON_WIN the counter alone never asks.
    const struct {
        const char* settings;
        std::vector<int> runs;
    } cases[] = {{"", {10, 25, 40}},
                 {R"(, "FIRST_RATE_ME_POPUP_ATTEMPT": -1)", {}},
                 {R"(, "RATE_ME_POPUP_ATTEMPT_INTERVAL": -1)", {10}},
                 {R"(, "RATE_ME_POPUP_ATTEMPT_INTERVAL": 0)", {10}},
                 {R"(, "SHOW_ONLY_ON_WIN": true)", {}}};
    for (const auto& rule : cases) {
        World::StartAfresh();
        const RateMeController& rateMe = OpenRateMe(rule.settings);
        std::vector<int> asked;
        for (int run = 0; run <= 40; ++run) {
            GameManager::Instance()->SetAttemptsCounter(run);
            if (rateMe.CanShowRateMe()) asked.push_back(run);
        }
        EXPECT_EQ(asked, rule.runs) << rule.settings;
    }
}

TEST(RateMe, AWinAsksInTheNextSceneUntilThePlayerRatesOrCloses) {
    for (const auto answer : {&RateMeController::ButtonRateUs, &RateMeController::ButtonClose}) {
        World::StartAfresh();
        OpenRateMe(R"(, "SHOW_ONLY_ON_WIN": true)").TryForceRateMeOnNextAttempt();
        GameManager::Instance()->PrepareRateMeOrInterstitial();
        Scenes::Load("Main");
        RunFrames(20);
        // Loading the scene replaced the controller, so it has to be fetched again.
        RateMeController& rateMe = *RateMeController::Instance();
        EXPECT_EQ(BoardManager::Instance()->currentBoard, Board::rateMe);
        (rateMe.*answer)();
        EXPECT_EQ(BoardManager::Instance()->currentBoard, Board::playMenu);
        EXPECT_EQ(GameManager::PopupType(), GameManager::PopupTypeEnum::None);
        // Either answer is final: even another win no longer brings the question back.
        rateMe.TryForceRateMeOnNextAttempt();
        EXPECT_FALSE(rateMe.CanShowRateMe());
    }
}

TEST(RateMe, AWheelThatIsOpenComesFirst) {
    OpenRateMe(R"(, "SHOW_ONLY_ON_WIN": true)").TryForceRateMeOnNextAttempt();
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    // The request is prepared once, before the loop. The load with the open wheel must not use it
    // up, because the second load still has to show it.
    for (const bool isWheelOpen : {true, false}) {
        Scenes::Load("Main");
        FortuneWheelPopup::IsShowed = isWheelOpen;
        RunFrames(20);
        EXPECT_EQ(BoardManager::Instance()->currentBoard == Board::rateMe, !isWheelOpen);
    }
}
