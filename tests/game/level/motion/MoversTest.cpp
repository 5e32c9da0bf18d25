/*
 * Checks two components that shift objects with time: one travels on at a set speed, depending on
 * the state of the run, and one goes back and forth between two points. A default frame lasts 0.02
 * s, so 50 of them make the second that the table speaks of.
 */
#include <gtest/gtest.h>

#include "game/core/flow/GameManager.h"
#include "game/level/motion/MoveObject.h"
#include "game/level/motion/ObstacleMove.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(Movers, MoveWithTheRun) {
    const struct {
        const char* name;
        std::function<void(MoveObject&)> set;
        float idle, inRun;  ///< metres in a second before the run and in one of it
    } cases[] = {
        {"only in runs", [](MoveObject& mover) { mover.moveOnlyInGameplay = true; }, 0, 2},
        {"always", [](MoveObject& mover) { mover.forceDontWaitingForGameplay = true; }, 2, 2},
        {"once idle, idle for good", [](MoveObject&) {}, 0.04f, 0},
        {"when called", [](MoveObject& mover) { mover.moveOnPlay = true; }, 0, 0},
    };
    for (const auto& way : cases) {
        GameManager::inGameplay = false;
        auto* mover = SceneObject::Create("Mover")->Add<MoveObject>();
        mover->speed = 2;
        // Gives the direction alone: despite its length of 5, a speed of 2 still makes 2 m in a
        // second.
        mover->moveVector = {0, 0, 5};
        way.set(*mover);
        RunFrames(50);
        EXPECT_NEAR(mover->Position().z, way.idle, 0.001f) << way.name;
        // The mover without a flag has gone 0.04 m by now, one frame at 2 m/s, and must stay there
        // although the run starts.
        GameManager::inGameplay = true;
        RunFrames(50);
        EXPECT_NEAR(mover->Position().z, way.idle + way.inRun, 0.001f) << way.name;
    }
}

TEST(Movers, ObstacleRestsAtEachEnd) {
    auto* obstacle = SceneObject::Create("Obstacle")->Add<ObstacleMove>();
    obstacle->endPosTrans = SceneObject::Create("End");
    obstacle->endPosTrans->SetPosition({4, 0, 0});
    obstacle->curve = Curve::Linear(0, 0, 1, 1);
    obstacle->intervalTime = 0.5f;
    const auto positionAfter = [obstacle](double seconds) {
        RunFor(seconds);
        return obstacle->Position().x;
    };
    // A sweep takes 1 s and a rest 0.5 s: at 0.5 s it is half way, at 1.25 s it rests at the end,
    // and at 2 s it is half way back.
    EXPECT_NEAR(positionAfter(0.5), 2, 0.1f);
    EXPECT_NEAR(positionAfter(0.75), 4, 0.1f);
    EXPECT_NEAR(positionAfter(0.75), 2, 0.15f);
}
