/*
 * Plays a match race from the start to the reward in a scene read from text, so that the
 * components find each other through named references. Small helpers write the JSON for vehicles,
 * roads and panels. The test opens the scene, starts the game, pushes the player's vehicle to the
 * finish and collects the coins. It then checks the wallet, the level and the new vehicle on the
 * instances in place after that.
 */
#include <gtest/gtest.h>

#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/MatchRaceResultScreen.h"
#include "tests/support/MainScene.h"

using namespace engine;

static std::string Vehicle(const std::string& type) {
    return R"({"name": ")" + type + R"(", "components": [{"type": "CarType", "carType": ")" + type + "\"}]}";
}

// The type goes into the names of both anchors, so that each #Start and #End reference finds the
// anchor of its own road among the three. The end lies 40 m from the start.
static std::string Road(const std::string& type) {
    return R"({"name": "RoadOf)" + type + R"(", "components": [{"type": "ChunkType", "startAnchor": "#Start)" + type +
           R"(", "endAnchor": "#End)" + type + R"(", "vehicleParams": [{"carType": ")" + type +
           R"(", "speedMultiplier": 1}]}], "children": [{"name": "Start)" + type + R"("}, {"name": "End)" + type +
           R"(", "at": [40, 0, 0]}]})";
}

// One element carries an animation, a text and an image, so page fields of different types can all
// refer to it, as three of them do with #Next.
static std::string Panel(const std::string& name) {
    return R"({"name": ")" + name +
           R"(", "rect": {}, "components": [{"type": "GuiRectAnim"}, {"type": "UiText"}, {"type": "UiImage"}]})";
}

TEST(MatchRace, LeadsFromTheMenuToTheNextLevel) {
    MainScene scene{.edition = Edition10};
    scene.objects = R"({"name": "Cars", "components": [{"type": "CarTypeController", "carParams": [
            {"carType": "Mustang"}, {"carType": "Jeep"}, {"carType": "Tank", "coinsPrice": 900}]}], "children": [)" +
                    Vehicle("Mustang") + ", " + Vehicle("Jeep") + ", " + Vehicle("Tank") + R"(]},
        {"name": "Road", "components": [{"type": "ChunkTypeController", "finishChunk": "#Finish"}], "children": [)" +
                    Road("Mustang") + ", " + Road("Jeep") + ", " + Road("Tank") + R"(]},
        {"name": "Finish", "components": [{"type": "ChunkFinish", "platforms": ["#Platform"]}],
            "children": [{"name": "Platform", "at": [14, 0, 0]}]},
        {"name": "Coins", "components": [{"type": "CoinsPerfect", "coinsContent": "#Coins"}]},
        {"name": "Needle", "components": [{"type": "MultiplierIndicator"}]},
        {"name": "Page", "components": [{"type": "MatchRaceResultScreen", "multiplierIndicator": "#Needle",
            "unlockImageButton": "#Next", "unlockImageText": "#Next", "unlockImageAnim": "#Next",
            "rewardMultiplierTxt": "#Video", "coinsVideoRewardTxt": "#Video", "coinsVideoMultiplierTxt": "#Video",
            "coinsEarnedVideoRewardTxt": "#Video", "coinsVideoButtonAnim": "#Video", "coinsVideoAdRewardAnim": "#Paid",
            "getButtonAnim": "#Get", "getButtonTxts": ["#Get"], "continueButtonAnim": "#Continue"}]},
        {"name": "Canvas", "components": [{"type": "Canvas"}], "children": [)" +
                    Panel("Next") + ", " + Panel("Video") + ", " + Panel("Paid") + ", " + Panel("Get") + ", " +
                    Panel("Continue") + "]}";
    scene.Open();
    GameManager::Instance()->StartGameplay();
    auto* race = CarTypeController::Instance();
    ASSERT_TRUE(race->IsGame);
    while (race->IsGame) {
        // Another 20 m each second, half a road, on top of the vehicle's own driving is meant to
        // win the race; the assertion after the loop makes sure that it did.
        race->CurrentCar->SetWorldPosition(race->CurrentCar->WorldPosition() + Vector3(20, 0, 0));  // a shortcut
        RunFor(1);
    }
    ASSERT_TRUE(race->ItsVictory);
    RunFor(12);
    auto* page = MatchRaceResultScreen::Instance();
    ASSERT_TRUE(page->getButtonAnim->show);
    // Read before the press, which leads on to the next level. For the same reason the controller
    // is fetched anew afterwards and not used through `race`.
    const int earned = page->coinsTotal;
    EXPECT_GE(earned, 500);
    page->ButtonGet();
    RunFrames(10);
    EXPECT_EQ(CoinsManager::Instance()->CoinsValue(), uint32_t(earned));
    EXPECT_EQ(CarTypeController::Instance()->CurrentLevel(), 1);
    EXPECT_TRUE(CarTypeController::Instance()->IsCarUnlocked(CarTypeEnum::Tank));
    EXPECT_EQ(CarTypeController::Instance()->CurrentCarType, CarTypeEnum::Tank) << "its road comes first";
}
