/*
 * Exercises the side-view car from the first touch to the end of its run. JumpLevel supplies the
 * scene with a car and its body; Fly takes the car straight to the state after its jump, and
 * TakeWheelsOff leaves the body alone so that speeds and spins can be predicted. Input, gameplay
 * state and the game-over events are global, which is why tests press and release the finger and
 * clear their subscriptions. Steps matter as much as seconds, because many checks look at the car
 * one or two frames after a change.
 */
#include <gtest/gtest.h>

#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/triggers/FinishTrigger.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "tests/support/JumpLevel.h"

using namespace engine;

namespace {

void Hold() {
    Input::Feed(InputEvent::Press(0, {500, 500}));
}
void LetGo() {
    Input::Feed(InputEvent::Release(0));
}
template <class Condition>
bool RunUntil(double seconds, Condition condition) {
    // Looks at the condition before each frame, so nothing runs if it holds already. Time is
    // counted in steps of 0.02 s; the final call tells success from a timeout.
    for (double time = 0; time < seconds && !condition(); time += 0.02) RunFrames(1);
    return condition();
}
bool IsOver() {
    return !GameManager::inGameplay;
}

}  // namespace

TEST(JumpingCar, IsDrivenOffTheRampFliesAndRollsToAStop) {
    // The ramp's top is at 10 + 20 / 2 = 20, so the car starts just above it. The ramp ends at x =
    // 60 and the jump trigger stands right behind that edge, at 62.
    JumpLevel level({0, 21.5f});
    Box2D("Ramp", {20, 10}, {80, 20}, "ground2D")->tag = CarController::RampTag;
    Box2D("Ground", {1000, -5}, {2000, 10}, "ground2D");
    SceneObject* end = Box2D("RampEnd", {62, 25}, {1, 20});
    end->Get<BoxCollider2D>()->isTrigger = true;
    end->Add<JumpTrigger>();
    RunFor(1);
    EXPECT_NEAR(level.car->MyPosition().x, 0, 0.5f) << "it waits for a touch";

    Hold();
    ASSERT_TRUE(RunUntil(20, [&] { return level.car->AfterJump(); }));
    EXPECT_TRUE(JumpTrigger::isAfterTriggered);
    // The motor still turns at full drive while the finger is down; negative is forwards.
    EXPECT_LT(level.car->frontwheel->GetMotor().speed, -500);
    ASSERT_TRUE(RunUntil(10, [&] { return !level.car->itsFirstHit; }));
    EXPECT_TRUE(level.car->IsOnGround());
    LetGo();
    // Drag slows the released car, so that it comes to rest well within the 60 s allowed.
    level.body->drag = 0.5f;
    ASSERT_TRUE(RunUntil(60, IsOver));
    EXPECT_GT(level.car->currentDistance, 20);
    EXPECT_EQ(ResultScreenManager::Instance()->totalDistance, level.car->currentDistance);
    EXPECT_FALSE(level.car->frontwheel->IsEnabled()) << "short of the finish the wheels come off";
}

TEST(JumpingCar, IsBoostedAtTheEndOfTheBoostTime) {
    // Without a factor the speed of 20 is unchanged. A strong short boost lifts it to 26, while a
    // weak long one first drops to 17.5 and merely regains 20.
    const struct {
        float factor, time, slowest, fastest;
    } cases[] = {{0, 0.5f, 20, 20}, {0.5f, 0.5f, 20, 26}, {0.2f, 1, 17.5f, 20}};
    for (const auto& boost : cases) {
        JumpLevel level;
        // Without gravity and wheels, the boost is the one thing left that changes the upward
        // speed.
        level.body->gravityScale = 0;
        level.car->boostFactor = boost.factor;
        level.car->boostTime = boost.time;
        level.TakeWheelsOff();
        level.body->SetVelocity({0, 20});
        float slowest = 20;
        level.car->Jump();
        while (!level.car->AfterJumpDelay()) {
            RunFrames(1);
            slowest = std::min(slowest, level.body->Velocity().y);
        }
        EXPECT_NEAR(slowest, boost.slowest, 0.6f) << boost.factor;
        EXPECT_NEAR(level.body->Velocity().y, boost.fastest, 0.6f) << boost.factor;
    }
}

TEST(JumpingCar, KeepsItsSpeedUntilTheBoostIsOver) {
    JumpLevel level;
    level.car->SetMyVelocity({12, 0});
    RunFrames(2);
    // Thrown back before the jump, the car has its speed of 12 again one frame later. After the
    // jump the same push is left as it is.
    level.car->SetMyVelocity({-5, 3});
    RunFrames(1);
    EXPECT_NEAR(level.car->MyVelocity().x, 12, 0.1f);
    level.Fly({12, 0});
    level.car->SetMyVelocity({-5, 0});
    RunFrames(1);
    EXPECT_NEAR(level.car->MyVelocity().x, -5, 0.1f);
}

TEST(JumpingCar, EndsTheRunWhenItRestsOrLiesOnItsRoof) {
    // The pairs enclose the limits. A released car ends its run at a speed of 1.2 but not at 1.3,
    // and one on its roof at 3.4 but not at 3.6. Holding the screen prevents the first kind of
    // end, not the second. An angle of 100 degrees does not count as the roof.
    const struct {
        const char* name;
        float speed, angle;
        bool isHeld, isSuspended, ends;
    } cases[] = {{"at rest", 1.2f, 0, false, false, true},
                 {"slow", 1.3f, 0, false, false, false},
                 {"held", 0, 0, true, false, false},
                 {"rest suspended", 0, 0, false, true, false},
                 {"on its roof", 3.4f, 170, true, false, true},
                 {"sliding on its roof", 3.6f, 170, true, false, false},
                 {"on its side", 2, 100, true, false, false},
                 {"roof suspended", 2, 170, true, true, false}};
    for (const auto& end : cases) {
        JumpLevel level({0, 2.5f});
        Box2D("Ground", {0, -5}, {2000, 10}, "ground2D");
        // A held car may stand still, so the finger stays down while speed and angle are being set
        // and is lifted last.
        Hold();
        level.Fly({20, 0});
        // With these flags set the run goes on, and an event is raised in place of the end.
        CarController::IgnoreGameOverVelocity = CarController::IgnoreGameOverUpsideDown = end.isSuspended;
        int warnings = 0;
        CarController::TriggeredGameOverVelocityEvent.Subscribe([&] { ++warnings; });
        CarController::TriggeredGameOverUpsideDownEvent.Subscribe([&] { ++warnings; });
        level.TakeWheelsOff();
        level.body->SetAngle(end.angle);
        level.body->SetSpin(0);
        level.body->SetVelocity({end.speed, 0});
        if (!end.isHeld) LetGo();
        RunFrames(2);
        EXPECT_EQ(IsOver(), end.ends) << end.name;
        EXPECT_EQ(warnings > 0, end.isSuspended) << end.name;
        // The events are static and the subscribers refer to the local counter, so they must be
        // gone before this round ends.
        CarController::TriggeredGameOverVelocityEvent.Clear();
        CarController::TriggeredGameOverUpsideDownEvent.Clear();
        LetGo();
    }
}

TEST(JumpingCar, IsGivenUp) {
    {
        JumpLevel level;
        // The reference turns false when the car is destroyed, which shows that the level was
        // loaded anew.
        const Ref<CarController> car = level.car;
        car->TryGameOver();
        RunFrames(10);
        EXPECT_FALSE(car) << "before the jump the level begins anew";
    }
    JumpLevel level;
    level.Fly({30, 0});
    level.car->TryGameOver();
    EXPECT_TRUE(IsOver());
    for (const auto& joint : level.car->wheelJoints2D) {
        EXPECT_FALSE(joint->IsEnabled());
        EXPECT_LT(joint->connectedBody->Velocity().y, -1) << "thrown down";
    }
}

TEST(JumpingCar, StaysAtTheFinishWhenItIsPutThere) {
    JumpLevel level;
    SceneObject* finish = SceneObject::Create("Finish");
    finish->SetPosition({300, 40, 0});
    finish->Add<FinishTrigger>();
    level.car->SetMyVelocity({20, 0});
    RunFrames(2);
    level.car->TeleportAtTheEnd();
    RunFor(1);
    // The exact position a second later proves that neither the earlier speed of 20 nor gravity
    // moves the car any more.
    EXPECT_EQ(level.body->Position(), Vector2(300, 40));
    EXPECT_TRUE(IsOver());
}

TEST(JumpingCar, EarnsCoinsInTheAir) {
    JumpLevel level;
    Hold();
    level.Fly({30, 0});
    // A reference, so that each check below reads the current total.
    const int& reward = ResultScreenManager::Instance()->totalReward;
    RunFor(0.9);
    EXPECT_EQ(reward, 0);
    RunFor(0.1);
    // The first payment of 6 falls between 0.9 and 1 s in the air, and one of 7 follows within the
    // next 0.2 s.
    EXPECT_EQ(reward, 6);
    RunFor(0.2);
    EXPECT_EQ(reward, 6 + 7);
    level.car->airTimeReset = true;  // it has touched something
    RunFor(1.1);
    // The contact starts the wait afresh: nothing is paid for 1.1 s, then 6 again rather than a
    // further increase.
    EXPECT_EQ(reward, 6 + 7);
    RunFor(0.2);
    EXPECT_EQ(reward, 6 + 7 + 6) << "the next flight begins as low";
    Clock::SetTimeScale(0);
    RunFor(5);
    EXPECT_EQ(reward, 6 + 7 + 6) << "a halted game pays nothing";
    LetGo();
}

TEST(JumpingCar, TurnsAlikeOnASlowDevice) {
    const auto spinAfter = [&](int frames, double frame) {
        World::StartAfresh();
        JumpLevel level({0, 500});
        level.Fly({20, 0});
        level.TakeWheelsOff();
        level.car->angularVelocitySpeed = 5;
        // The limit is far out of reach, so the result shows the growth of the spin alone. Both
        // calls cover 0.2 s, as 12 steps of 1/60 or 6 of 1/30.
        level.car->angularVelocityLimit = 1000;
        level.body->SetSpin(0);
        Hold();
        while (frames--) Loop::Step(frame);
        return level.body->Spin();
    };
    const float fast = spinAfter(12, 1.0 / 60);
    EXPECT_GT(fast, 30);
    EXPECT_NEAR(spinAfter(6, 1.0 / 30), fast, 6);
}

TEST(JumpingCar, KnowsWhatItsWheelsTouch) {
    for (const bool hasTrackers : {true, false}) {
        JumpLevel level({0, 1.5f}, hasTrackers);
        SceneObject* ground = Box2D("Ground", {0, -5}, {2000, 10}, "ground2D");
        RunFor(1);
        // All wheels must report the ground here and none may do so below, with trackers and
        // without them.
        EXPECT_TRUE(level.car->AllWheelsTouchingSomething());
        ground->SetActive(false);
        RunFrames(3);
        EXPECT_FALSE(level.car->AnyWheelsTouchingSomething());
    }
}

TEST(JumpingCar, MovesAsAWhole) {
    // Without a car the static calls are still allowed: the position reads as zero and setting a
    // speed has no effect.
    EXPECT_EQ(CarController::Position(), Vector3());
    CarController::SetVelocity({1, 1});
    JumpLevel level;
    level.Fly({10, 0});
    const Vector2 wheel = level.car->frontwheel->connectedBody->Position() - level.body->Position();
    CarController::SetPosition({100, 80});
    CarController::SetVelocity({20, 0});
    RunFrames(1);
    // One step of 0.02 s at a speed of 20 adds 0.4 to the 100 it was put at. The wheels must come
    // along, so their offset from the body is compared with the one before.
    EXPECT_NEAR(CarController::Position().x, 100.4f, 0.05f);
    EXPECT_LT(Distance(level.car->frontwheel->connectedBody->Position() - level.body->Position(), wheel), 0.05f);
    CarController::AddForce({5000, 0}, ForceMode::Force);
    RunFrames(1);
    EXPECT_GT(CarController::Velocity().x, 21);
}
