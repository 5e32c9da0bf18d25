/*
 * Checks that a kinematic body follows its object when the object is moved directly, and passes
 * the speed of that motion on to what it meets. One test compares a steady move with a forced
 * jump, the other counts in how many steps the body follows in each mode.
 */
#include <gtest/gtest.h>

#include "game/level/props/RigidbodyTransformSync.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(BodySync, AnObjectThatIsMovedPushesWhatItMeets) {
    SceneObject* paddle = Thing("Paddle").Box(1, 1, 1).Kinematic().Place();
    auto* sync = paddle->Add<RigidbodyTransformSync>();
    Body* ball = Thing("Ball").At(0, 0, 1.2f).Ball(0.5f).Dynamic().Weightless().Place()->Get<Body>();
    for (int i = 0; i < 25; ++i) {
        // 0.1 m in a frame of 0.02 s makes 5 m/s, and 25 frames make 2.5 m.
        paddle->Move({0, 0, 0.1f});
        RunFrames(1);
    }
    EXPECT_NEAR(paddle->Position().z, 2.5f, 0.001f);
    EXPECT_GT(ball->Velocity().z, 3) << "the paddle has 5 m/s";
    ball->SetVelocity({});
    paddle->SetPosition({0, 0, ball->Position().z - 1.5f});
    // Takes the new place over as a jump, so the long way there does not become a speed that would
    // hit the ball.
    sync->ForceSync();
    RunFrames(2);
    EXPECT_EQ(ball->Velocity(), Vector3::Zero) << "a jump";
}

TEST(BodySync, FollowsInItsOwnTime) {
    using Mode = RigidbodyTransformSync::SyncMode;
    // Of 15 steps, following in every third makes 15 / 3 = 5 pushes; the mode by seconds, at its
    // default interval, makes 3 in the 0.3 s.
    for (const auto& [mode, pushes] :
         {std::pair(Mode::EveryFixedUpdate, 15), {Mode::EveryNFixedSteps, 5}, {Mode::EveryXSeconds, 3}}) {
        // Wherever it has gone meanwhile, it pushes a wall of feathers only in the steps in which it follows.
        SceneObject* paddle = Thing("Paddle").Box(1, 1, 1).Kinematic().Place();
        auto* sync = paddle->Add<RigidbodyTransformSync>();
        sync->syncMode = mode;
        sync->fixedStepInterval = 3;
        int count = 0;
        for (int i = 0; i < 15; ++i) {
            Body* feather = Thing("Feather")
                                .At(0, 0, paddle->Position().z + 1.05f)
                                .Box(1, 1, 1)
                                .Dynamic()
                                .Weightless()
                                .Place()
                                ->Get<Body>();
            paddle->Move({0, 0, 0.1f});
            RunFrames(1);
            count += feather->Velocity().z > 3;
            // Out of the way, so that the next feather is pushed by the paddle and not by this
            // one.
            feather->Host()->SetActive(false);
        }
        EXPECT_EQ(count, pushes) << int(mode);
        Destroy(paddle);
        RunFrames(1);
    }
}
