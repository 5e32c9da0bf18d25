/*
 * Tests two advert placements, a video square and a button for more games, against fake ads that
 * count clicks and showings. The fixture answers the remote configuration and opens the scene,
 * Place adds a placement that is allowed on the play menu, and OfferAd supplies the fake before or
 * after that. Go then switches boards, and IsSeen reads whether the placement wants its panel
 * shown.
 */
#include <gtest/gtest.h>

#include "game/economy/offers/CrosspromoController.h"
#include "game/economy/offers/MoreGamesCrossPromo.h"
#include "sdk/foundation/core/Core.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/Boards.h"
#include "tests/support/OfferedAd.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;
using Board = BoardManager::Board;
using namespace Quorvane::CrossPromo;

namespace {

// Stands in for a video: Show keeps the handler and reports at once that the ad is up, and Hide
// calls that handler as an ad that ends by itself would. Hide therefore needs an earlier Show.
struct Square : EmbeddedSquare {
    int clicks = 0;
    HideHandler tellGone;

    Square() : EmbeddedSquare("", true, nullptr) {}
    void Show(RenderTexture*, SceneObject*, HideHandler handler) override {
        tellGone = handler;
        Shown.Raise();
    }
    void Click() override { ++clicks; }
    void Hide() override { tellGone(*this); }
};

struct Page : MoreGames {
    int showings = 0;

    void Show() override { ++showings; }
    void Click() override {}
    void Hide() override { Hidden.Raise(); }
};

class Placements : public testing::Test {
protected:
    Placements() {
        AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}, {"more_games_button_enable", "1"}});
        OpenSceneWithBridge(3);
        GameManager::Instance()->SetAttemptsCounter(1);
    }
    // The member pointer names the list of boards that the component type has, so one helper
    // serves both placements.
    template <class T>
    static T* Place(CrossPromoPlacement::Boards T::*boards) {
        const Screen screen;
        auto* placement = Placed<T>(Element("Placement", screen), [&](T& all) {
            all.contentAnim = Element("Panel", screen).With<GuiRectAnim>();
            all.contentAnim->hideImmediatelyAtCreation = true;
            all.*boards = {Board::playMenu};
            if constexpr (std::is_same_v<T, CrosspromoController>)
                all.rawImage = Element("Video", screen).With<UiTexture>();
        });
        RunFrames(3);
        return placement;
    }
    static bool IsSeen(const CrossPromoPlacement* placement) { return placement->contentAnim->show; }
    static void Go(Board board) { BoardManager::Instance()->ShowBoard(board); }
};

}  // namespace

TEST_F(Placements, SquareWaitsForAnAdOnItsBoards) {
    auto* square = Place(&CrosspromoController::boardsWithCrosspromoVideo);
    auto ad = std::make_shared<Square>();
    EXPECT_FALSE(IsSeen(square));
    OfferAd(AdUnit::EmbeddedSquare, ad);
    // With game time stopped the square must still appear, so its wait has to run on real time.
    Clock::SetTimeScale(0);  // as on some result pages
    RunFor(0.6);
    Clock::SetTimeScale(1);
    EXPECT_TRUE(IsSeen(square));
    square->ClickedOnXpig();
    EXPECT_EQ(ad->clicks, 1);
    Go(Board::levelSelect);
    EXPECT_FALSE(IsSeen(square));
    // A click while the panel is hidden must not reach the ad, so the count stays at 1.
    square->ClickedOnXpig();
    EXPECT_EQ(ad->clicks, 1);
    RunFor(1);
    EXPECT_FALSE(IsSeen(square));
    Go(Board::playMenu);
    // The same ad is used again at once, without the wait that came before its first showing.
    EXPECT_TRUE(IsSeen(square));
    ad->Hide();
    EXPECT_FALSE(IsSeen(square)) << "there is no further video";
}

TEST_F(Placements, ShowOnlyWhereAllowed) {
    auto* square = Place(&CrosspromoController::boardsWithCrosspromoVideo);
    OfferAd(AdUnit::EmbeddedSquare, std::make_shared<Square>());
    square->hideInFirstAttemptPerLevel = true;
    auto& game = *GameManager::Instance();
    // Each step keeps the state left by those before it. The square returns in the step "online"
    // because the step "offline" also dropped the remote values that had switched it off.
    const struct {
        const char* name;
        std::function<void()> set;
        bool isSeen;
    } steps[] = {
        {"first run of the level", [&] { game.SetAttemptsPerLevel(0); }, false},
        {"second run", [&] { game.SetAttemptsPerLevel(1); }, true},
        {"switched off remotely",
         [] {
             ProvideRemoteValues({{"_GAME_DISABLE_XPIG_CROSSPROMO", "true"}});
         },
         false},
        {"offline", [] { Utils::RemoteValue::remoteConfig = nullptr, Device::facts.network = Network::None; }, false},
        {"online", [&] { Device::facts.network = Network::Local; }, true},
        {"in review", [&] { TQPluginsBinding::isInReview = true; }, false},
    };
    for (const auto& step : steps) {
        step.set();
        // Showing the board again makes the placement decide anew.
        Go(Board::playMenu);
        EXPECT_EQ(IsSeen(square), step.isSeen) << step.name;
    }
}

TEST_F(Placements, MoreGamesOpensOnePageAtATime) {
    auto page = std::make_shared<Page>();
    OfferAd(AdUnit::MoreGames, page);
    auto* button = Place(&MoreGamesCrossPromo::boardsWithMoreGames);
    EXPECT_TRUE(IsSeen(button));
    button->ClickedOnMoreGames();
    button->ClickedOnMoreGames();
    EXPECT_EQ(page->showings, 1);
    // Closing the page starts a short lock against clicks, which must have run out after 0.3
    // seconds even while game time stands still.
    page->Hide();
    button->ClickedOnMoreGames();
    EXPECT_EQ(page->showings, 1) << "the tap that closed the page";
    Clock::SetTimeScale(0);  // as under a tip about the wagons
    RunFor(0.3);
    button->ClickedOnMoreGames();
    EXPECT_EQ(page->showings, 2);
}
