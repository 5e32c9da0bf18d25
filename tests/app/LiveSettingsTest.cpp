/*
 * Runs a packaged edition against the answers of its outside services and looks at what the player
 * sees. The price test rewrites the file of remote values between starts, as a start is what
 * brings new values into the game.
 */
#include <fstream>

#include "PackagedGame.h"
#include "engine/ui/UiText.h"
#include "engine/ui/UiTexture.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "sdk/foundation/assets/AssetPicture.h"

using namespace engine;

using LiveSettings = PackagedGame;

/// -1 when it shows none.
static int PriceOnTheEngineButton() {
    for (const UiText* text :
         CarParameterManager::Instance()->engineUpgradeButton->AllBelow<UiText>(Inactive::Include)) {
        if (text->ObjectName() != "Price") continue;
        std::string price = text->Text();
        // "1,200" has to become 1200, as the conversion would stop at the comma and give 1.
        std::erase(price, ',');
        return std::stoi(price);
    }
    return -1;
}

static std::vector<std::string> Errors(uint64_t mark) {
    std::vector<std::string> errors;
    for (const auto& entry : Journal::Since(mark, {Journal::Kind::Log}))
        if (entry.text.find("config diff") != std::string::npos) errors.push_back(entry.text);
    return errors;
}

TEST_F(LiveSettings, ASaleHoldsUntilItIsTakenAwayAndABrokenPatchChangesNothing) {
    Install("Edition01");
    const std::string values = package + "/outside/remote.json";
    Start();
    const int sale = PriceOnTheEngineButton();

    // The stream is a temporary and closes with this statement, so the file is complete before the
    // next start. Without the delivered values the price is the usual one: 1000 would have been
    // 800 in the sale.
    std::ofstream(values) << "{}";
    Start();
    const int usual = PriceOnTheEngineButton();
    EXPECT_EQ(sale, usual * 8 / 10);

    const uint64_t mark = Journal::Mark();
    // The outer JSON is valid, but the text inside it breaks off in the middle of a value, so only
    // the inner patch fails to parse.
    std::ofstream(values) << R"({"CORE_CONFIG_DIFF": "{\"MediationConfigNode\": {\"enableTestSuite\": tr"})";
    Start();
    EXPECT_EQ(PriceOnTheEngineButton(), usual);
    EXPECT_THAT(Errors(mark), testing::Contains(testing::HasSubstr("left out")));
}

TEST_F(LiveSettings, ThePictureOfTheNewsComesFromTheServer) {
    Install("Edition01");
    Start();
    BoardManager::Instance()->ShowBoard(BoardManager::Board::offlineEarnings);
    RunFor(1);
    const auto* news = FindFirst<Quorvane::Assets::AssetPicture>();
    // Stops the test here when there is no picture yet, since the next line reads through both
    // pointers.
    ASSERT_TRUE(news && news->Get<UiTexture>()->texture);
    EXPECT_EQ(news->Get<UiTexture>()->texture->Width(), 700);
}
