/*
 * Checks components that link a scene object to physics or to the vehicle's position. The body
 * sync tests move a kinematic paddle by hand, one step per frame, and read the speed of what it
 * pushes. The reveal and trigger tests take the vehicle from a StartedRun and set its position
 * directly, then look at the children of the sign or the line.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/level/props/RigidbodyTransformSync.h"
#include "game/level/props/ShowChildsAtDistance.h"
#include "game/level/volumes/ShowParticleOnTrigger.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(BodySync, AnObjectThatIsMovedPushesWhatItMeets) {
    SceneObject* paddle = Thing("Paddle").Box(1, 1, 1).Kinematic().Place();
    auto* sync = paddle->Add<RigidbodyTransformSync>();
    Body* ball = Thing("Ball").At(0, 0, 1.2f).Ball(0.5f).Dynamic().Weightless().Place()->Get<Body>();
    for (int i = 0; i < 25; ++i) {
        // A step of 0.1 m in a frame of 0.02 s is the 5 m/s named below, and 25 steps make 2.5 m.
        // The ball's near side is 0.2 m from the paddle, so they meet early on.
        paddle->Move({0, 0, 0.1f});
        RunFrames(1);
    }
    EXPECT_NEAR(paddle->Position().z, 2.5f, 0.001f);
    EXPECT_GT(ball->Velocity().z, 3) << "the paddle has 5 m/s";
    ball->SetVelocity({});
    paddle->SetPosition({0, 0, ball->Position().z - 1.5f});
    // ForceSync takes over the new place without turning the distance into speed. The paddle stops
    // 0.5 m short of the ball, so only a false push could move it.
    sync->ForceSync();
    RunFrames(2);
    EXPECT_EQ(ball->Velocity(), Vector3::Zero) << "a jump";
}

TEST(BodySync, FollowsInItsOwnTime) {
    using Mode = RigidbodyTransformSync::SyncMode;
    // The 15 frames last 0.3 s. Following in every step gives 15 pushes, in every third step 15 /
    // 3 = 5, and the timed mode gives 3.
    for (const auto& [mode, pushes] :
         {std::pair(Mode::EveryFixedUpdate, 15), {Mode::EveryNFixedSteps, 5}, {Mode::EveryXSeconds, 3}}) {
        // Wherever it has gone meanwhile, it pushes a wall of feathers only in the steps in which it follows.
        SceneObject* paddle = Thing("Paddle").Box(1, 1, 1).Kinematic().Place();
        auto* sync = paddle->Add<RigidbodyTransformSync>();
        sync->syncMode = mode;
        sync->fixedStepInterval = 3;
        int count = 0;
        for (int i = 0; i < 15; ++i) {
            // Each step gets a fresh feather with a gap of 0.05 m, less than the step of 0.1 m, so
            // a paddle that follows must hit it. The used one is switched off to clear the way.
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
            feather->Host()->SetActive(false);
        }
        EXPECT_EQ(count, pushes) << int(mode);
        Destroy(paddle);
        RunFrames(1);
    }
}

TEST(Reveal, ShowsAllBelowOnceTheVehicleIsNear) {
    const StartedRun run;
    // Being 50 m off to the side doesn't matter, as only the distance along z counts. With the
    // vehicle at 11 that is 40 - 11 = 29, just under the limit of 30.
    SceneObject* sign = Thing("Sign").At(50, 0, 40).Place();
    std::vector<MeshRenderer*> seen;
    for (int i = 0; i < 2; ++i) {
        seen.push_back(SceneObject::Create("Board", sign)->Add<MeshRenderer>());
        seen.back()->SetMaterial(Make<Material>());
    }
    auto* reveal = sign->Add<ShowChildsAtDistance>();
    reveal->showAtDistanceZ = 30;
    // At 2 per second the fade takes 0.5 s, so it is about half done after 0.3 s and finished
    // after 0.7 s, when the component switches itself off.
    reveal->showSpeed = 2;
    RunFrames(5);
    EXPECT_FALSE(seen[0]->IsEnabled());
    run.body->SetPosition({0, 0, 11});
    RunFor(0.3);
    const auto alpha = [&](int board) { return seen[board]->FirstMaterial()->GetColor("_Color").a; };
    EXPECT_TRUE(seen[1]->IsEnabled());
    EXPECT_NEAR(alpha(1), 0.5f, 0.1f);
    RunFor(0.4);
    EXPECT_FLOAT_EQ(alpha(0), 1);
    EXPECT_FALSE(reveal->IsEnabled());
}

TEST(TriggerParticles, ShowWhereTheVehicleCrossesButNotTwiceAtOnce) {
    const StartedRun run;
    auto* line = Thing("Line").At(0, 1, 10).Box(20, 20, 1).Trigger().Place()->Add<ShowParticleOnTrigger>();
    line->particlePrefab = SceneObject::Create("Dust");
    line->scaleFactor = 2;
    // Goes into the line and back out in four frames, then returns the total number of children,
    // not just the new ones. The second crossing follows at once and adds none, while the one a
    // second later does.
    const auto cross = [&] {
        run.body->SetPosition({3, 0, 10});
        RunFrames(2);
        run.body->SetPosition({});
        RunFrames(2);
        return line->Host()->ChildCount();
    };
    RunFrames(1);
    EXPECT_EQ(cross(), 1);
    EXPECT_EQ(cross(), 1);
    RunFor(1);
    EXPECT_EQ(cross(), 2);
    // The x comes from the vehicle, while the height is the line's 1 and not the vehicle's 0.
    EXPECT_EQ(line->Host()->Child(0)->Position(), Vector3(3, 1, 10));
    EXPECT_EQ(line->Host()->Child(0)->LocalScale(), Vector3(2, 2, 2));
}
