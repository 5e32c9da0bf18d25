/*
 * A ball is shot into a target whose one piece is a kinematic child, and the hit has to win the
 * mission, free the piece and bring the clock back to normal speed. Slow motion is switched on and
 * read before the ball exists, so the final time scale of 1 is known to be a change.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/render/Mesh.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/live_ops/LiveOpsSlowMotionTrigger.h"
#include "game/core/live_ops/LiveOpsTarget.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "tests/support/Bodies.h"
#include "tests/support/MainScene.h"

using namespace engine;

TEST(LiveOpsTarget, ShattersWinsTheMissionAndEndsTheSlowMotion) {
    MainScene{.components = R"({"type": "LiveOpsManager", "missionsParameters": [{}, {}]})"}.Open();
    GameManager::Instance()->StartGameplay();
    SceneObject* target = Thing("Target").At(0, 100, 50).Box(4, 4, 4).Trigger().Place();
    SceneObject* piece = Thing("Piece", target).Kinematic().Weightless().Place();
    auto* shape = piece->Add<MeshCollider>();
    shape->mesh = Mesh::Box();
    shape->convex = shape->isTrigger = true;
    target->Add<LiveOpsTarget>()->shatterParent = target;
    auto* slowMotion = SceneObject::Create("Slow")->Add<LiveOpsSlowMotionTrigger>();
    RunFrames(1);
    slowMotion->EnableSlowMotion();
    RunFrames(3);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.2f);

    // The ball has 4 units to fly to the target's centre: 0.2 s at speed 20, or 1 s of real time
    // while the clock runs at 0.2, so 1.5 s is enough either way.
    SceneObject* ball = Thing("Ball").At(0, 100, 46).Ball(0.5f).Dynamic(100).Weightless().Place();
    ball->Add<AffectOnKinematicRigids>();
    ball->Get<Body>()->SetVelocity({0, 0, 20});
    RunFor(1.5);
    EXPECT_TRUE(LiveOpsManager::Instance()->win);
    EXPECT_FALSE(shape->isTrigger);
    EXPECT_GT(piece->Position().z, 51);
    EXPECT_EQ(Clock::TimeScale(), 1);
}
