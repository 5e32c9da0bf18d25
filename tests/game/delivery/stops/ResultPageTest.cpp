/*
 * Follows the earnings of a stop from the suitcase to the wallet. BeforeShowBoard puts the sum
 * into storage and brings up the page after a delay; ButtonGet pays it once, RVSuccess pays a
 * multiple, and closing the page lets clock and train go on. The game clock stands still while the
 * page is open, so what moves on it must not depend on scaled time. The last test opens a scene
 * described in JSON, with the bridge, to see where an ad break falls.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/delivery/stops/TrainResultPage.h"
#include "game/delivery/stops/TrainResultPageSuitcase.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/DeliveryEconomy.h"
#include "tests/support/DeliveryStop.h"

using namespace engine;
using CargoType = TrainGameManager::CargoType;

namespace {
/// A result page with its suitcase, in front of a stop that has unloaded four units.
struct UnloadedStop : DeliveryEconomy {
    TrainResultPage* page;
    TrainResultPageSuitcase* suitcase;
    TrainStopTrigger* stop = AddStop(50, CargoType::coal, false);

    UnloadedStop() {
        // It starts at -500 and its place is at 300, so a test can tell whether it really
        // travelled there.
        suitcase = Element("Suitcase", screen).At(0, -500).With<TrainResultPageSuitcase>();
        suitcase->Host()->Add<GuiImageAnim>();
        suitcase->targetSuitcaseTrans = Element("Place", screen).At(0, 300).Rect()->Host();
        for (int i = 0; i < 3; ++i) suitcase->cashStates.push_back(Element("Note", *this).With<GuiImageAnim>());
        page = Placed<TrainResultPage>(SceneObject::Create("Result"), [&](auto& result) {
            result.resultPageBoardAnim = Panel("Page");
            result.getButtonObjectAnim = Panel("Get");
            result.multiplierButtonObjectAnim = Panel("Video");
            result.getButtonValueText = {Element("Earnings", screen).template With<UiText>()};
            result.multiplierButtonValueText = Element("More", screen).template With<UiText>();
            result.suitcase = suitcase;
        });
        // Lets the new components start before the suitcase is shown and filled.
        RunFrames(2);
        suitcase->Show();
        upgrades->upgrades[2] = 1;
        // These earnings gather in the suitcase: the wallet still holds 0 until a button on the
        // page pays them out.
        for (int i = 0; i < 4; ++i) wallet->AddCoinsForRailcarUnload(true);
    }
    // Lets the fixture itself be passed as a parent, as for the notes above; they land on its
    // screen.
    operator SceneObject*() const { return screen; }
};
}  // namespace

TEST(DeliveryResult, OffersTheVideoFirstAndPaysOnce) {
    UnloadedStop scene;
    EXPECT_EQ(scene.wallet->GetCoins(), 0);
    for (const GuiImageAnim* note : scene.suitcase->cashStates) EXPECT_TRUE(note->show);
    scene.page->BeforeShowBoard(scene.stop);
    EXPECT_EQ(scene.page->getButtonValueText[0]->Text(), "$828");
    const auto stored = [] { return SettingsStore::GetInt(TrainCoinsManager::COINS_KEY); };
    EXPECT_EQ(stored(), 828);  // for who leaves the game here
    // Three times the plain offer: 3 * 828 = 2484.
    EXPECT_EQ(scene.page->multiplierButtonValueText->Text(), "$2484");
    // The call stores the money at once, but the page itself appears later, within the next 1.6 s.
    EXPECT_FALSE(scene.page->resultPageBoardAnim->show);
    RunFor(1.6);
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_TRUE(scene.page->resultPageBoardAnim->show);
    EXPECT_FALSE(scene.page->getButtonObjectAnim->show);
    // The time scale is 0 here, yet the plain button has to appear and the suitcase has to reach
    // its place.
    RunFor(2);
    EXPECT_TRUE(scene.page->getButtonObjectAnim->show);
    EXPECT_NEAR(Distance(scene.suitcase->Position(), scene.suitcase->targetSuitcaseTrans->Position()), 0, 1e-3);

    scene.page->ButtonGet();
    scene.page->ButtonGet();  // while the page slides out
    // A second payment would make this 1656.
    EXPECT_EQ(scene.wallet->GetCoins(), 828);
    // The amount stored early and the amount paid are the same money, so storage must not grow by
    // another 828.
    EXPECT_EQ(stored(), 828);
    RunFrames(2);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_FALSE(scene.page->resultPageBoardAnim->show);
    EXPECT_EQ(scene.train->trainLoadState, TrainContainer::TrainLoadState::driving);
}

TEST(DeliveryResult, VideoMultipliesTheEarnings) {
    UnloadedStop scene;
    scene.page->ShowBoard(scene.stop);
    RunFor(1.6);
    scene.page->ButtonMultiplier();  // nobody can show one here
    // A video that cannot be shown must cost the player nothing: both buttons stay and no money
    // moves.
    EXPECT_TRUE(scene.page->getButtonObjectAnim->show);
    EXPECT_TRUE(scene.page->multiplierButtonObjectAnim->show);
    EXPECT_EQ(scene.wallet->GetCoins(), 0);
    // Stands in for a video watched to its end; the page pays 3 * 828 and slides out.
    scene.page->RVSuccess();
    EXPECT_EQ(scene.wallet->GetCoins(), 2484);
    EXPECT_FALSE(scene.page->resultPageBoardAnim->show);
}

TEST(DeliveryResult, AdBreakComesBeforeThePageOrBehindThePlainButton) {
    using Placement = TrainGameManager::TrainGameInterstitialPlacement;
    // Answered before the scene opens, so that the bridge finds these values when it starts.
    AnswerRemoteConfig(
        {{"_GAME_VERSION_ON_STORE", "1.0.0"}, {"_GAME_END_AD_FREE_GAMES", "0"}, {"_GAME_END_AD_TIME_INTERVAL", "0"}});
    MainScene main{.edition = Edition34};
    // A "#" refers to an object by its name in the canvas below, so the names in both texts have
    // to match.
    main.components = R"({"type": "TrainGameManager", "adBreakBlocker": "#Blocker"}, {"type": "TrainCoinsManager"},
        {"type": "TrainResultPage", "resultPageBoardAnim": "#Page", "getButtonObjectAnim": "#Get",
         "continueButtonObjectAnim": "#Continue", "suitcase": "#Suitcase"})";
    main.objects = R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
        {"name": "Blocker", "components": [{"type": "UiRect"}, {"type": "GuiRectAnim"}]},
        {"name": "Page", "components": [{"type": "UiRect"}, {"type": "GuiRectAnim"}]},
        {"name": "Get", "components": [{"type": "UiRect"}, {"type": "GuiRectAnim"}]},
        {"name": "Continue", "components": [{"type": "UiRect"}, {"type": "GuiRectAnim"}]},
        {"name": "Suitcase", "components": [{"type": "UiRect"}, {"type": "TrainResultPageSuitcase"}]}]})";
    OpenSceneWithBridge(3, main);
    auto* game = TrainGameManager::Instance();
    auto* page = TrainResultPage::Instance();
    auto* stop = AddStop(50, CargoType::coal, false);

    // The order of the two rounds matters. The first leaves 100 in the wallet, and the second
    // builds on it: 100 there and 100 in the suitcase make the 200 expected in storage.
    for (const Placement placement : {Placement::beforeResultPage, Placement::interstitialOnSkipRV}) {
        game->interstitialPlacement = placement;
        page->suitcase->currentCoins = 100;
        TQPluginsBinding::Instance()->ForceInterstitialOnNextShow(true);
        const bool isBefore = placement == Placement::beforeResultPage;
        page->BeforeShowBoard(stop);
        EXPECT_EQ(SettingsStore::GetInt(TrainCoinsManager::COINS_KEY), isBefore ? 100 : 200) << "if the game ends here";
        RunFor(1.6);
        // With the first placement the ad break is already running at this moment; with the second
        // it waits for the plain button, so nothing covers the screen.
        EXPECT_EQ(game->adBreakBlocker->show, isBefore);
        RunFor(8);
        EXPECT_FALSE(game->adBreakBlocker->show);
        EXPECT_TRUE(page->resultPageBoardAnim->show);
        page->ButtonGet();
        // In the first round the button pays at once. In the second it starts the ad break
        // instead, and the new 100 is not in the wallet yet.
        EXPECT_EQ(TrainCoinsManager::Instance()->GetCoins(), 100) << "by the first page only";
        RunFor(8);
    }
    // After the break behind the button the page stays and offers to continue; the money is still
    // to be paid.
    EXPECT_TRUE(page->continueButtonObjectAnim->show);
    EXPECT_FALSE(game->adBreakBlocker->show);
    EXPECT_EQ(Clock::TimeScale(), 0) << "the page is still open";
    // Another ad is made ready on purpose, to show that the next press pays and closes without it.
    TQPluginsBinding::Instance()->ForceInterstitialOnNextShow(true);
    page->ButtonGet();
    EXPECT_EQ(TrainCoinsManager::Instance()->GetCoins(), 200) << "without a second ad";
    RunFrames(2);
    EXPECT_EQ(Clock::TimeScale(), 1);
}
