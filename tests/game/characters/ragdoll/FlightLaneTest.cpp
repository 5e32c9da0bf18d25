#include "game/characters/ragdoll/FlightLane.h"

#include <gtest/gtest.h>

#include "tests/support/MountedRider.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(FlightLane, BringsBackWhoLeavesItAndNobodyElse) {
    StartedRun run(Edition11);
    const MountedRider mounted(*run.car);
    auto* lane = SceneObject::Create("Street")->Add<FlightLane>();
    Body& flier = *mounted.body;
    flier.kinematic = false;
    flier.drag = 0;
    for (const float side : {-1.0f, 1.0f}) {
        flier.SetPosition({0, 20, 0});
        flier.SetVelocity({side * 12, 0, 20});
        RunFor(0.5);
        EXPECT_NEAR(flier.Velocity().x, side * 12, 0.1f);
        RunFor(3);
        EXPECT_LT(side * flier.Position().x, lane->halfWidth + 1.5f);
        EXPECT_NEAR(flier.Velocity().z, 20, 0.5f);
    }
}
