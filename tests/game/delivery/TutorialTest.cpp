/*
 * Follows the tutorial of the train game through its steps: which one opens when, what closes it,
 * and what it pays. Steps are opened by the running game or by direct Show calls, and closed by
 * the board's button, the throttle, a purchase or the cabin popup. Finished steps are kept in the
 * settings, so a test can pretend that the game was left earlier by marking steps before it builds
 * the game. Since some steps open after a delay, many checks run the clock for a while first.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/PointerCalls.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/DeliveryEconomy.h"
#include "tests/support/MainScene.h"

using namespace engine;
using Step = TrainGameTutorial::TutorialStep;

namespace {

/// A delivery game whose tutorial has a board with a message and a button.
struct TutorialGame : DeliveryEconomy {
    TrainGameTutorial* tutorial;

    explicit TutorialGame(MultiProject::MultiProjectTypeEnum edition = Edition34) : DeliveryEconomy(edition) {
        tutorial = Placed<TrainGameTutorial>(SceneObject::Create("Tutorial"), [&](TrainGameTutorial& one) {
            one.tutorialBoardAnim = Panel("Board");
            one.tutorialMessage = Element("Message", screen).With<UiText>();
            one.tutorialButton = Element("Ok", one.tutorialBoardAnim->Host()).With<Button>();
        });
    }
    // Both parts are needed: the step alone doesn't tell whether its board is up, and the board
    // alone doesn't tell which step it shows.
    bool IsOpen(Step step) const { return tutorial->tutorialBoardAnim->show && tutorial->currentStep == step; }
    void PressButton() const { tutorial->tutorialButton->clicked.Raise(); }
};

}  // namespace

TEST(DeliveryTutorial, LeadsFromTheWelcomeToTheFirstWagon) {
    TutorialGame game;
    SceneObject* arrow = SceneObject::Create("Arrow");
    game.tutorial->tutorialObjects.resize(2);
    // The list is indexed by step, and entry 1 belongs to get100. The arrow is therefore hidden
    // during the welcome and shown in the step after it.
    game.tutorial->tutorialObjects[1].objects = {arrow};
    // 4.9 s and 5.1 s enclose the moment at which the welcome opens, five seconds after the start.
    RunFor(4.9);
    EXPECT_FALSE(game.IsOpen(Step::welcome));
    RunFor(0.2);
    EXPECT_TRUE(game.IsOpen(Step::welcome));
    EXPECT_EQ(game.tutorial->tutorialMessage->Text(), "train_tutorial_welcome");
    EXPECT_FALSE(arrow->IsActive());
    // Time is stopped when a frame runs, not by the opening itself.
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 0);

    game.PressButton();
    EXPECT_TRUE(game.IsOpen(Step::get100));
    EXPECT_TRUE(arrow->IsActive());
    EXPECT_EQ(game.tutorial->tutorialButton->Area()->Width(), 360);
    game.PressButton();
    // A double tap must not pay twice; the wallet holds 100 afterwards, not 200.
    game.PressButton();  // while the board slides out
    EXPECT_EQ(game.wallet->GetCoins(), 100);
    RunFor(0.5);
    EXPECT_FALSE(arrow->IsActive());
    EXPECT_EQ(Clock::TimeScale(), 1);

    // Below 100 on purpose, so that the top-up made by the next step can be seen.
    game.wallet->SetCoins(30);
    RunFor(4.6);
    EXPECT_TRUE(game.IsOpen(Step::buy_first_wagon));
    EXPECT_EQ(game.wallet->GetCoins(), 100) << "just enough for the wagon";
    game.wallet->SetCoins(5);  // spent while the lesson slid in
    game.upgrades->UpgradeButtonClicked(1);
    // With 5 coins the purchase can't be paid. The click fills the wallet up to 100 again, so the
    // player can't get stuck in this step.
    EXPECT_EQ(game.wallet->GetCoins(), 100);
    // There is no button to dismiss this step; buying the wagon is the way on.
    EXPECT_FALSE(game.tutorial->tutorialButton->Host()->IsActive());
}

TEST(DeliveryTutorial, ComesBackToTheFirstWagonWhenTheGameWasLeftBeforeIt) {
    // This has to come before the game is built, as if it had been saved in an earlier session.
    // The gift of get100 is skipped, and the wagon step comes at the time when the welcome would
    // have.
    TrainGameTutorial::MarkStepAsCompleted(Step::welcome);
    TutorialGame game;
    RunFor(5.1);
    EXPECT_TRUE(game.IsOpen(Step::buy_first_wagon));
}

TEST(DeliveryTutorial, DoneAndSwitchedOffStepsStayAway) {
    TutorialGame game;
    const auto* tutorial = game.tutorial;
    EXPECT_TRUE(tutorial->CanShowStep(Step::low_speed));
    TrainGameTutorial::MarkStepAsCompleted(Step::low_speed);
    EXPECT_FALSE(tutorial->CanShowStep(Step::low_speed));
    // A finished step is stored as 0. The default of 1 makes sure that a missing entry would fail
    // here.
    EXPECT_EQ(SettingsStore::GetInt("TutorialStep5", 1), 0);
    game.tutorial->ShowSpeedTutorialLevel0(0.1f);
    // The step was asked for with a delay of 0.1 s, so the test waits longer than that before it
    // trusts that nothing opens.
    RunFor(0.3);
    EXPECT_FALSE(game.IsOpen(Step::low_speed));

    // The flag holds back get250 but not bonus. It is shared by the whole program, so it is put
    // back before the next checks.
    TQPluginsBinding::isInReview = true;
    EXPECT_FALSE(tutorial->CanShowStep(Step::get250));
    EXPECT_TRUE(tutorial->CanShowStep(Step::bonus));
    TQPluginsBinding::isInReview = false;
    EXPECT_TRUE(tutorial->CanShowStep(Step::get250));
    // With the table filled with false, even a step that was never completed is refused.
    game.tutorial->tutorialStepEnabledTab.assign(25, false);
    EXPECT_FALSE(tutorial->CanShowStep(Step::get250));
}

TEST(DeliveryTutorial, BoughtUpgradeClosesItsStep) {
    TutorialGame game;
    game.tutorial->ShowSpeedTutorialLevel0();
    EXPECT_TRUE(game.IsOpen(Step::low_speed));
    game.upgrades->UpgradeButtonClicked(0);  // free in this step
    EXPECT_EQ(game.upgrades->upgrades[0], 1);
    // The purchase closes the board and marks the step as done, with no press of the board's
    // button.
    EXPECT_FALSE(game.tutorial->tutorialBoardAnim->show);
    EXPECT_FALSE(game.tutorial->CanShowStep(Step::low_speed));
}

TEST(DeliveryTutorial, NewPressOfTheThrottleClosesTheWelcomeAndNoMore) {
    TutorialGame game;
    game.game->throttleButtonAnim = game.Panel("Throttle panel");
    auto* throttle = Element("Throttle", game.game->throttleButtonAnim->Host()).Size(200, 200).With<PointerCalls>();
    game.game->throttleButtonAnim->Show();
    // The press goes through the real input at the button's place on the screen, so the finger is
    // already down when the welcome opens.
    Input::Feed(InputEvent::Press(0, UiRect::Of(throttle->Host())->ToScreen()));
    RunFor(4);
    EXPECT_TRUE(game.game->ThrottleButtonDown());
    RunFor(1.5);
    EXPECT_TRUE(game.IsOpen(Step::welcome)) << "the finger was down before";
    // The first new press closes the welcome and opens get100. The second must leave get100 alone,
    // or a player who is simply driving would skip it.
    for (int press = 0; press < 2; ++press) {
        game.game->SetThrottleButtonDown(false);
        game.game->SetThrottleButtonDown(true);
        EXPECT_TRUE(game.IsOpen(Step::get100)) << "which has a button of its own";
    }
}

TEST(DeliveryTutorial, ThrottleClosesTheStepWhereItIsItsButton) {
    TutorialGame game(Edition39);
    // Slot 1 is the custom button of get100, so in this setup the throttle is allowed to close
    // that step.
    game.tutorial->tutorialCustomCloseButton[1] = Element("Throttle", game.screen).With<Button>();
    game.tutorial->ApplyTutorialValues(Step::get100);
    game.tutorial->ShowBoard();
    game.game->SetThrottleButtonDown(true);
    EXPECT_FALSE(game.tutorial->tutorialBoardAnim->show);
    // Closing by throttle pays the same 100 coins as the board's own button.
    EXPECT_EQ(game.wallet->GetCoins(), 100);
}

TEST(DeliveryTutorial, CabinServicePopupLeadsOn) {
    // After the popup step one edition goes on with the second cabin lesson, while the other goes
    // straight to the third.
    for (const auto& [edition, next] :
         {std::pair{Edition44, Step::open_cabin_service_2}, {Edition46, Step::open_cabin_service_3}}) {
        TutorialGame game(edition);
        RunFrames(1);
        auto* service = Element("Service", game.screen).With<Button>();
        // The list has to be long enough for index 25, the slot of the popup step.
        game.tutorial->tutorialCustomCloseButton.resize(30);
        game.tutorial->tutorialCustomCloseButton[25] = service;
        game.tutorial->ShowCabinServicesTutorial();
        game.tutorial->ShowNextCabinServicesTutorial();
        EXPECT_FALSE(game.tutorial->tutorialBoardAnim->show);
        RunFor(2.1);
        EXPECT_TRUE(game.IsOpen(next));
        service->clicked.Raise();
        EXPECT_TRUE(game.IsOpen(next)) << "that button belonged to the step before";
        // Both editions run inside one test. Without clearing settings and world, the second round
        // would find steps already done and objects left from the first.
        SettingsStore::DeleteAll();
        World::Restart();
    }
}

TEST(DeliveryTutorial, CabinLessonsComeWhileTheCabinIsOpen) {
    TrainGameTutorial::MarkStepAsCompleted(Step::welcome);
    TutorialGame game(Edition44);
    auto* cabin = Placed<CabinServiceManager>(SceneObject::Create("Cabin"),
                                              [&](CabinServiceManager& one) { one.popupAnim = game.Panel("Seats"); });
    RunFrames(1);
    game.tutorial->ShowCabinServicesTutorial();  // the leg has ended since the wish
    EXPECT_FALSE(game.tutorial->tutorialBoardAnim->show);
    // The request came while the cabin was closed, so it is dropped without using up the step; it
    // can still be shown later.
    EXPECT_TRUE(game.tutorial->CanShowStep(Step::open_cabin_service_popup));

    cabin->popupAnim->Show();  // before the lesson that asks for it
    game.tutorial->ShowCabinServicesTutorial();
    // The player has already done what the lesson asks for, so it counts as finished without being
    // shown.
    EXPECT_FALSE(game.tutorial->CanShowStep(Step::open_cabin_service_popup));
    cabin->popupAnim->Hide();  // at a stop
    // The follow-up would be due after about two seconds, but the cabin has closed by then and the
    // lesson must stay away.
    RunFor(2.1);
    EXPECT_FALSE(game.tutorial->tutorialBoardAnim->show);

    cabin->popupAnim->Show();
    game.tutorial->ShowNextCabinServicesTutorial();
    RunFor(2.1);
    EXPECT_TRUE(game.IsOpen(Step::open_cabin_service_2));
    game.tutorial->CloseCabinServicesTutorial();  // a wish is served
    EXPECT_FALSE(game.tutorial->tutorialBoardAnim->show);

    // The lesson closed just before counts as done, so the next request leads to the third one.
    game.tutorial->ShowNextCabinServicesTutorial();
    RunFor(3);
    EXPECT_TRUE(game.IsOpen(Step::open_cabin_service_3));
    cabin->HideBoard(false);
    EXPECT_FALSE(game.tutorial->tutorialBoardAnim->show) << "it would hold the game";
}

TEST(DeliveryTutorial, CompletedLevelLeadsToTheNextOneOnce) {
    MainScene scene{.edition = Edition34};
    // The second and third entries share a scene but have different ids, so they can be unlocked
    // separately.
    scene.levels = R"({"sceneName": "Level01", "prefsID": 1}, {"sceneName": "Level02", "prefsID": 2},
                      {"sceneName": "Level02", "prefsID": 3})";
    scene.components =
        R"({"type": "TrainGameManager"}, {"type": "TrainGameTutorial", "tutorialBoardAnim": "#TutorialBoard"})";
    scene.objects = R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
        {"name": "TutorialBoard", "components": [{"type": "UiRect"}, {"type": "GuiRectAnim"}]}]})";
    scene.Open();
    TrainGameManager::Instance()->CurrentLevelCompleted();
    auto* tutorial = TrainGameTutorial::Instance();
    EXPECT_EQ(tutorial->currentStep, Step::next_level);
    EXPECT_TRUE(tutorial->tutorialBoardAnim->show);
    tutorial->TutorialButtonDown();
    // The second press must not move on again. The level index goes from 0 to 1, and the third
    // level stays locked.
    tutorial->TutorialButtonDown();
    RunFor(1);
    EXPECT_EQ(LevelSelectController::CurrentLevelIndex(), 1);
    EXPECT_TRUE(LevelSelectController::Instance()->IsLevelUnlocked(1));
    EXPECT_FALSE(LevelSelectController::Instance()->IsLevelUnlocked(2));
}
