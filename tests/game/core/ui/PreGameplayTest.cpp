/*
 * Checks the row of buttons offered before a run, the dial that sets the power, the list of boards
 * with a banner and the switch for the extreme mode. Row builds a screen, a disabled GameManager
 * that only supplies the number of runs, and a board with three buttons. Picks arrive through a
 * static event and are kept in order. The unlocked state and the last button live in the settings
 * store, so a test can set them up before the board exists or change them between two picks.
 */
#include <gmock/gmock.h>

#include "engine/storage/SettingsStore.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BannerController.h"
#include "game/core/ui/ExtremeModeController.h"
#include "game/core/ui/PowerIndicator.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/Boards.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;
using Board = BoardManager::Board;
using testing::ElementsAre;

namespace {

/// Three buttons, the last one locked; runs don't start.
struct Row : Screen {
    PreGameplayBoard* board;
    std::vector<int> picked;

    // The run counter is set before the board is created, so the board finds it from the start.
    // Zero means that the coming run is the player's first.
    explicit Row(int runsBefore) {
        Placed<GameManager>(SceneObject::Create("Game"), [](GameManager& game) {
            game.SetEnabled(false);
        })->SetAttemptsCounter(runsBefore);
        Element root = Element("Row", *this).Full();
        board = Placed<PreGameplayBoard>(root, [&](PreGameplayBoard& all) {
            all.startLevelOnButtonDown = false;
            for (int i = 0; i < 3; ++i) {
                Element button = Element("Button", root).At(float(i) * 200, 0).Size(150, 150);
                all.preGameplayButtonsGuiAnims.push_back(button.With<GuiRectAnim>());
                all.preGameplayButtonObjects.push_back(static_cast<SceneObject*>(button));
                // The list runs parallel to the buttons, so those without a badge need a null
                // entry to keep the indices matched. The badge on the third one marks it as
                // locked.
                all.adBadges.push_back(i == 2 ? SceneObject::Create("Badge", button) : nullptr);
            }
        });
        // The event is static and the lambda holds this, so a Row has to stay where it was built
        // for as long as the event can be raised.
        PreGameplayBoard::OnButtonDownEvent.Subscribe([this](int button) { picked.push_back(button); });
    }
};

}  // namespace

TEST(PreGameplayBoard, AButtonGivesThePowerAndIsRemembered) {
    TQPluginsBinding::isInReview = false;
    Row row(1);
    row.board->buttonActionOnRV = true;
    row.board->StartPreGameplay();
    EXPECT_TRUE(row.board->preGameplayButtonObjects[1]->IsActive());
    row.board->PreButtonAction(1);
    EXPECT_FLOAT_EQ(PowerIndicator::power, 1.075f);
    EXPECT_EQ(PreGameplayBoard::LastButtonIndex(), 1);

    row.board->PreButtonAction(2);  // asks for a video
    EXPECT_THAT(row.picked, ElementsAre(1));
    EXPECT_FALSE(row.board->IsButtonUnlocked(2));
    // Finishes the pick that was waiting for the video: button 2 becomes unlocked, 1 is stored
    // under its key, and only now does the event come for it.
    row.board->UnlockedButtonCompleted();
    EXPECT_TRUE(row.board->IsButtonUnlocked(2));
    EXPECT_EQ(SettingsStore::GetInt("h2l0"), 1);
    EXPECT_THAT(row.picked, ElementsAre(1, 2));
}

TEST(PreGameplayBoard, LiesReadyAsThePlayerLeftIt) {
    // Each entry holds the remembered button, whether the last one is unlocked, and the button
    // expected. A remembered button 2 that is locked falls back to 0. The first entry spells out
    // the tuple type, which lets the others be plain braces.
    for (const auto& [last, isUnlocked, picked] : {std::tuple(1, false, 1), {2, false, 0}, {2, true, 2}}) {
        World::Restart();
        TQPluginsBinding::isInReview = false;
        PreGameplayBoard::SetLastButtonIndex(last);
        // Written after the restart and before the Row, so that the board starts from these
        // settings.
        SettingsStore::SetInt("h2l0", isUnlocked);
        Row row(1);
        row.board->PickAgain();
        EXPECT_THAT(row.picked, ElementsAre(picked)) << last << isUnlocked;
    }
}

TEST(PreGameplayBoard, ALockedButtonLeavesTheOldOnePicked) {
    TQPluginsBinding::isInReview = false;
    SettingsStore::SetInt("h2l0", 1);
    Row row(1);
    row.board->PickAgain();
    row.board->PreButtonAction(1);
    SettingsStore::SetInt("h2l0", 0);  // as on another level
    row.board->PickAgain();
    row.board->PreButtonAction(2);  // the video is refused
    row.board->PickAgain();
    // In order: the first PickAgain gives 0, the press gives 1, and PickAgain repeats 1 after the
    // lock is back. The press on 2 raises nothing and doesn't replace the remembered button, so
    // the last PickAgain gives 1 once more.
    EXPECT_THAT(row.picked, ElementsAre(0, 1, 1, 1));
}

TEST(PreGameplayBoard, HidesOnlyControlsWhosePlaceItTook) {
    const Boards boards({Board::playMenu});
    boards.manager->ShowBoard(Board::playMenu);
    Row row(1);
    // A failed video must not hide the menu's controls while the board itself hasn't been started.
    // StartPreGameplay is what takes their place.
    row.board->UnlockedButtonFailedOrCanceled();
    EXPECT_TRUE(boards[Board::playMenu]->IsControlsShown());
    row.board->StartPreGameplay();
    EXPECT_FALSE(boards[Board::playMenu]->IsControlsShown());
}

TEST(PreGameplayBoard, ASecondTapOnThePickedButtonStartsTheRun) {
    Row row(1);
    row.board->actionOnButtonDownIfSelected = true;
    row.board->StartPreGameplay();
    // Reads the flag afresh at each call, as it changes between the checks.
    const auto isWaiting = [&] { return row.board->isShown; };
    row.board->PreButtonActionDown(1);
    // A full tap, down and then action, only picks the button. With the button picked, the next
    // down alone starts the run and sends the buttons' panels away.
    row.board->PreButtonAction(1);
    EXPECT_TRUE(isWaiting());
    row.board->PreButtonActionDown(1);
    EXPECT_FALSE(isWaiting());
    EXPECT_FALSE(row.board->preGameplayButtonsGuiAnims[0]->show);
}

TEST(PreGameplayBoard, TheFirstRunOffersOneButton) {
    Row row(0);
    // Works together with the zero runs of the Row: the first button grows to one and a half times
    // its size and the others are switched off.
    row.board->hardcodedCenterFirstItemOnFirstAttempt = true;
    SceneObject* first = row.board->preGameplayButtonObjects[0];
    row.board->StartPreGameplay();
    EXPECT_EQ(first->LocalScale(), Vector3::One * 1.5f);
    EXPECT_FALSE(row.board->preGameplayButtonObjects[1]->IsActive());
}

TEST(PowerIndicator, APerfectHitNeedNotBeExact) {
    auto* indicator = SceneObject::Create("Dial")->Add<PowerIndicator>();
    // The angle is 80 times t, so the rows below stand for 80, 40, 2.4 and 0. An angle of 2.4
    // still gives the full power of 1, and the far end gives 0.5.
    indicator->angleCurve = Curve::Linear(0, 0, 1, 80);
    for (const auto& [t, power] : {std::pair(1.0f, 0.5f), {0.5f, 0.76f}, {0.03f, 1.0f}, {0.0f, 1.0f}}) {
        indicator->t = t;
        indicator->CalculatePower();
        EXPECT_NEAR(PowerIndicator::power, power, 0.001) << t;
    }
}

TEST(BannerController, TakesTheBoardsFromAfarOnlyWhenAllAreNumbers) {
    const struct {
        const char* boards;
        // One entry that isn't a number spoils the whole text, even the empty one after a closing
        // semicolon. The controller then keeps its own list, which holds playMenu but not
        // resultPage.
        bool isResultPageListed;
    } cases[] = {{"0;2", true}, {"0;2;", false}, {"0;two", false}, {"", false}};
    for (const auto& [boards, isListed] : cases) {
        World::Restart();
        ProvideRemoteValues({{"_GAME_BANNER_BOARDS_CONFIG", boards}});
        auto* banner = Placed<BannerController>(SceneObject::Create("Banner"), [](BannerController& controller) {
            controller.boardsWithBanner = {Board::playMenu};
        });
        RunFrames(1);
        // Holds in each case, whichever list is in use, so only resultPage tells whether the
        // remote text was taken.
        EXPECT_TRUE(banner->IsBoardWithBanner(Board::playMenu));
        EXPECT_EQ(banner->IsBoardWithBanner(Board::resultPage), isListed) << boards;
    }
}

TEST(ExtremeMode, EndsWithoutANextLevel) {
    // Stored before the controller is created, so that it starts in extreme mode and has to leave
    // it by itself when there is no next level.
    SettingsStore::SetInt("ExtremeMode", 1);
    auto* mode = SceneObject::Create("Mode")->Add<ExtremeModeController>();
    int changes = 0;
    mode->OnModeChange.Subscribe([&] { ++changes; });
    RunFrames(1);
    EXPECT_FALSE(ExtremeModeController::IsExtreme());
    // The default of 7 tells a stored 0 from a missing value: a deleted key would give 7 here.
    EXPECT_EQ(SettingsStore::GetInt("ExtremeMode", 7), 0);
    EXPECT_EQ(changes, 1);
}

TEST(ExtremeMode, ItsHandleCrossesInAQuarterOfASecond) {
    auto* mode = SceneObject::Create("Mode")->Add<ExtremeModeController>();
    mode->handleTrans = SceneObject::Create("Handle");
    mode->handleOnPos = {100, 0, 0};
    RunFrames(1);
    mode->SwitchMode();
    RunFor(0.14);
    // At an even pace 48 of 100 is 0.12 s out of 0.25, slightly behind the 0.14 s that have run.
    // The second wait brings the total to 0.26 s, just past the end, where the place must be
    // exact.
    EXPECT_NEAR(mode->handleTrans->LocalPosition().x, 48, 1);
    RunFor(0.12);
    EXPECT_EQ(mode->handleTrans->LocalPosition().x, 100);
}
