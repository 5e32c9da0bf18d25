/*
 * Checks how fingers, areas and level settings steer the vehicle sideways, and how the bar on
 * screen shows it. A Finger presses and moves in pixels, time runs, and Place() tells how far to
 * the side the vehicle is. Range and speed factor live on the steering object, where areas and the
 * per-level component change them; the place and range used for a revive are static. Tests that
 * build several races call StartAfresh and then Clock::ByHand before each one.
 */
#include <gtest/gtest.h>

#include "engine/ui/Slider.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/upgrades/SimpleTutorial.h"
#include "game/racing/steering/TransformMoveCustomArea.h"
#include "game/racing/steering/TransformMoveCustomPerLevel.h"
#include "game/racing/steering/TransformMoveSliderUI.h"
#include "game/racing/track_race/ReviveController.h"
#include "tests/support/SteeredRace.h"

using namespace engine;

TEST(Steering, GoesWhereTheFingerIs) {
    SteeredRace race;
    race.Start();
    Finger finger;
    finger.At(540, 500).Down();
    float mostTurned = 0;
    // Pixel 540 is the middle, and 378 pixels to either side reach the edge of the range: 918
    // gives 5 and 162 gives -5. Pixel 1000 is 460 away and is still held at 5.
    for (const auto& [pixel, place] : {std::pair(1000, 5), {540, 0}, {918, 5}, {162, -5}}) {
        finger.MoveTo(float(pixel), 500);
        RunFor(0.5);
        mostTurned = std::max(mostTurned, race.steering->Host()->LocalAngles().y);
        RunFor(2);
        EXPECT_NEAR(race.Place(), place, 0.1f) << pixel;
    }
    EXPECT_GT(mostTurned, 1);
    finger.Up();
    RunFor(0.5);
    EXPECT_NEAR(race.Place(), -5, 0.1f);
    EXPECT_NEAR(AngleBetween(race.steering->Host()->LocalRotation(), {}), 0, 0.5f);
}

TEST(Steering, LeavesOtherFingersAlone) {
    SteeredRace race;
    auto* button = Element("Pause", race.screen).At(400, 0).Size(200, 200).With<UiImage>();
    race.Start();
    Finger finger;
    finger.On(button).Down();
    RunFor(0.5);
    finger.Up().At(1000, 1900).Down();  // at the top of the screen
    RunFor(0.5);
    finger.Up();
    RunFor(0.5);
    // The check is for an exact 0: neither the press on the button nor the one at height 1900 may
    // move the vehicle even a little.
    EXPECT_EQ(race.Place(), 0);
}

TEST(Steering, DragsLeadFartherAtSpeed) {
    const auto dragged = [](float speed) {
        World::StartAfresh();
        Clock::ByHand();
        // Without the viewport the way of the finger counts, not its place. The same 400 pixels to
        // the right give nothing at speed 0.1 and more than 0.5 at speed 1.
        SteeredRace race([](auto& steering) { steering.useViewport = false; });
        race.race.player->speedCurve = Curve::Constant(speed);
        race.Start();
        Finger().At(200, 500).Down().MoveTo(400, 500).MoveTo(600, 500).Up();
        RunFor(0.5);
        return race.Place();
    };
    EXPECT_EQ(dragged(0.1f), 0);
    EXPECT_GT(dragged(1), 0.5f);
}

TEST(Steering, OutlastsALongPause) {
    SteeredRace race;
    race.Start();
    Finger().At(1000, 500).Down();
    Clock::SetTimeScale(0);
    // A thousand frames pass without game time. Steps of zero length must not spoil the steering,
    // and the finger pressed before the pause still leads to 5.
    RunFrames(1000);
    Clock::SetTimeScale(1);
    RunFor(3);
    EXPECT_NEAR(race.Place(), 5, 0.1f);
}

TEST(SteeringArea, NarrowsTheRangeWhileTheVehicleIsInside) {
    for (const float wayBack : {0, 1}) {
        World::StartAfresh();
        Clock::ByHand();
        SteeredRace race;
        TransformMoveCustomArea* area;
        // Centred on 260 and 100 deep, the area reaches from 210 to 310, so 200 is before it, 300
        // inside and 320 behind. A way back of 1 is over by 320 too.
        Thing("Area").At(0, 0, 260).Box(20, 20, 100).With(area);
        area->exitDistanceToGetDefault = wayBack;
        race.Start();
        Finger().At(1000, 500).Down().Up();
        const auto driveTo = [&](float z) {
            while (race.steering->Position().z < z) RunFrames(1);
        };
        driveTo(200);
        EXPECT_EQ(race.steering->moveRangeMinMax, 5);
        driveTo(300);
        EXPECT_EQ(race.steering->moveRangeMinMax, 2);
        EXPECT_LE(race.Place(), 2.2f);  // also without a finger
        driveTo(320);
        EXPECT_EQ(race.steering->moveRangeMinMax, 5);
        EXPECT_FALSE(race.steering->isInCustomArea());
        area->OnTriggerEnter(*race.steering->Get<Collider>());
        RunFor(0.5);
        EXPECT_EQ(race.steering->moveRangeMinMax, 5);  // once in a run
    }
}

TEST(SteeringArea, AWayOutEndsAWayInThatStillRuns) {
    SteeredRace race;
    TransformMoveCustomArea* area;
    Thing("Area").At(0, 0, 260).Box(20, 20, 100).With(area);
    // A way in of 500 is longer than the area's 100, so the range is still narrowing when the
    // vehicle leaves. The way out must end that, or it would pull the range down again.
    area->distanceToGetTarget = 500;
    area->exitDistanceToGetDefault = 0;
    race.Start();
    while (race.steering->Position().z < 320) RunFrames(1);
    EXPECT_EQ(race.steering->moveRangeMinMax, 5);
    EXPECT_FALSE(race.steering->isInCustomArea());
}

TEST(SteeringPerLevel, SetsTheRangeOfTheVehicle) {
    const SteeredRace race;
    // The factor is set after Add, so the component has to read it later, by the end of the first
    // frame.
    SceneObject::Create("Level")->Add<TransformMoveCustomPerLevel>()->moveSpeedFactor = 2;
    RunFrames(1);
    EXPECT_EQ(race.steering->moveRangeMinMax, 9);
    EXPECT_EQ(race.steering->levelMoveSpeedFactor, 2);
    EXPECT_EQ(ReviveController::RevivePlayerMaxX, 9);
}

TEST(SteeringBar, ShowsTheSteeringAndExplainsIt) {
    using Board = BoardManager::Board;
    const Boards boards({Board::playMenu, Board::playMenuRevive, Board::settings, Board::gamePlay});
    auto* slider = Element("Slider", boards).Size(1000, 50).With<Slider>();
    auto* panel = Element("Panel", boards).With<GuiRectAnim>();
    auto* hand = Element("Hand", boards).With<AnimatedObject>();
    auto* bar = Placed<TransformMoveSliderUI>(Element("Bar", boards), [&](auto& ui) {
        ui.slider = slider;
        ui.hideGuiAnims = {panel};
        ui.tutorialAnims = {hand};
        ui.middleObject = SceneObject::Create("Wheel");
    });
    RunFrames(1);
    // The slider takes the second value. The third turns the wheel: 0.25 of a full circle is 90
    // degrees.
    TransformMoveOnInput::OnTargetAndCurrentAndRotateFactorsEvent.Raise(1, 0.5f, 0.25f);
    EXPECT_EQ(slider->Value(), 0.5f);
    EXPECT_NEAR(bar->middleObject->LocalAngles().z, 90, 0.01f);

    ReviveController::RevivePlayerX = 2;
    ReviveController::RevivePlayerMaxX = 5;
    boards.manager->ShowBoard(Board::playMenuRevive);
    boards.manager->ShowBoard(Board::playMenuRevive);
    EXPECT_FLOAT_EQ(hand->PositionCurveMultiplier(), 1 / 16.0f);
    // The place of the revive is shown as a share of its range: 2 / 5 = 0.4.
    EXPECT_FLOAT_EQ(slider->Value(), 0.4f);
    EXPECT_TRUE(panel->show);
    boards.manager->ShowBoard(Board::settings);
    EXPECT_FALSE(panel->show);

    // A tutorial step holds the bar back: playMenu leaves the panel hidden until HideTutorialEvent
    // shows it, without another change of board.
    SimpleTutorial::ShowSecondTutorialSteepEvent.Raise(0);
    boards.manager->ShowBoard(Board::playMenu);
    EXPECT_FALSE(panel->show);
    SimpleTutorial::HideTutorialEvent.Raise();
    EXPECT_TRUE(panel->show);
    EXPECT_TRUE(hand->isAnimating);
    bar->Hide();
    boards.manager->ShowBoard(Board::gamePlay);
    boards.manager->ShowBoard(Board::settings);  // no longer followed
    EXPECT_TRUE(panel->show);
    EXPECT_FALSE(hand->isAnimating);
}
