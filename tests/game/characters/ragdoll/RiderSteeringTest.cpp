#include "game/characters/ragdoll/RiderSteering.h"

#include <gtest/gtest.h>

#include "tests/support/Screen.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(RiderSteering, FollowsAFingerThatIsDrawnAndNotOneThatOnlyHolds) {
    StartedRun run(Edition25);
    auto* steering = SceneObject::Create("Steering")->Add<RiderSteering>();
    const auto place = [&] { return run.body->Position().x; };
    run.body->SetPosition({1, 0, 0});
    run.body->SetVelocity({0, 0, 20});
    Finger finger;
    finger.At(540, 900).Down();
    RunFor(0.5);
    EXPECT_NEAR(place(), 1, 0.01f);
    finger.MoveTo(0, 900);
    RunFor(1);
    EXPECT_NEAR(place(), -steering->range, 0.2f);
    EXPECT_NEAR(run.body->Velocity().z, 20, 0.5f);
}
