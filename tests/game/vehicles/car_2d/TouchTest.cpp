/*
 * Covers what a touch does apart from driving: turning the flying car in the selectable touch
 * modes, and ending a tutorial that halts the clock. Presses are fed straight into Input by
 * horizontal position, since the side of the screen can decide the direction. The touch modes are
 * static and the time scale is global, so both carry over from one step of a test to the next.
 */
#include <gtest/gtest.h>

#include "game/vehicles/car_2d/CarTouchTypes.h"
#include "game/vehicles/car_2d/MiniTouchTutorial.h"
#include "tests/support/JumpLevel.h"

using namespace engine;

static void PressAt(float x) {
    Input::Feed(InputEvent::Press(0, {x, 500}));
}
static void LiftFinger() {
    Input::Feed(InputEvent::Release(0));
}

TEST(TouchTypes, TurnTheFlyingCar) {
    constexpr float Left = 100, Right = 900;
    // With both directions on, the right side mirrors the left with a negative spin. With them
    // off, the spin is positive on either side and just its size differs, 5 or 2.
    const struct {
        bool bothDirections, once;
        float x, spin;  ///< after four steps
    } cases[] = {{false, true, Left, 5}, {false, true, Right, 2}, {false, false, Left, 5}, {false, false, Right, 2},
                 {true, true, Left, 5},  {true, true, Right, -5}, {true, false, Left, 2},  {true, false, Right, -2}};
    JumpLevel level;
    level.Fly({30, 0});
    level.TakeWheelsOff();
    auto* types = SceneObject::Create("Types")->Add<CarTouchTypes>();
    PressAt(Left);
    RunFrames(2);
    LiftFinger();
    RunFrames(2);
    for (const auto& mode : cases) {
        // The modes can only be toggled, so each is compared with the wanted value first; an
        // unneeded call would switch it away.
        if (CarTouchTypes::IsBothDirections != mode.bothDirections) types->SwitchTouchBoth(false);
        if (CarTouchTypes::IsTouchOnce != mode.once) types->SwitchTouchOnceLoop();
        // Marks the car as being in the air; with the flag set, as at the end of this test, a
        // touch adds no spin.
        level.car->airTimeReset = false;
        level.body->SetSpin(0);
        PressAt(mode.x);
        RunFrames(4);
        LiftFinger();
        RunFrames(2);
        EXPECT_NEAR(level.body->Spin(), mode.spin, 0.01f) << mode.bothDirections << mode.once << mode.x;
    }
    level.car->airTimeReset = true;
    level.body->SetSpin(0);
    PressAt(Left);
    RunFrames(3);
    EXPECT_EQ(level.body->Spin(), 0) << "not on the ground";
    LiftFinger();
}

TEST(TouchTutorial, StopsTheTimeUntilTheScreenIsTouched) {
    JumpLevel level({0, 20});
    level.car->SetMyVelocity({20, 0});
    SceneObject *zone = Box2D("Zone", {10, 20}, {2, 40}), *hint = SceneObject::Create("Hint");
    zone->Get<Collider2D>()->isTrigger = true;
    const auto place = [&](int attempts) {
        // The fields are set while the component is being placed, because it decides by the number
        // of attempts whether to stay enabled.
        return Placed<MiniTouchTutorial>(zone, [&](MiniTouchTutorial& tutorial) {
            tutorial.tutorialContent = hint;
            tutorial.showUntilGameAttempts = attempts;
        });
    };
    MiniTouchTutorial* late = place(1);
    EXPECT_FALSE(late->IsEnabled()) << "a run was started before";
    place(2);
    // An unusual time scale shows that the touch restores the earlier value instead of simply
    // setting 1.
    Clock::SetTimeScale(0.7f);
    // At a speed of 20 the car enters the zone, which begins at x = 9, well within the 2 s.
    RunFor(2);
    EXPECT_TRUE(hint->IsActive());
    EXPECT_EQ(Clock::TimeScale(), 0);
    PressAt(500);
    RunFrames(2);
    EXPECT_FALSE(hint->IsActive());
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.7f);
    LiftFinger();

    // Shown by a direct call this time, without waiting for the car to reach the zone. Stopping
    // the gameplay has to hide the hint and let time run again.
    place(2)->TryShowTutorial();
    GameManager::Instance()->OnGameplayStop.Raise();
    EXPECT_FALSE(hint->IsActive()) << "not on the result page";
    EXPECT_EQ(Clock::TimeScale(), 1);
}
