/*
 * Checks where the camera rig comes to rest and how it gets there. The place aimed at is the
 * target's position plus `targetDelta`, which a shown board replaces if `boardParams` has an entry
 * for it. The rig glides towards that place, so the tests wait before they read it.
 */
#include <gtest/gtest.h>

#include "game/racing/match/CameraFollow.h"
#include "tests/support/Boards.h"

using namespace engine;
using Board = BoardManager::Board;

/// A rig that films a target at the origin from (0, 0, -10).
struct Filming {
    Boards boards{Board::playMenu, Board::gamePlay, Board::resultPage};
    SceneObject* target = SceneObject::Create("Target");
    CameraFollow* rig = Placed<CameraFollow>(SceneObject::Create("Rig"), [&](CameraFollow& camera) {
        camera.target = target;
        camera.targetDelta = {0, 0, -10};
        camera.limitsMinMax_X = {0, 4};
        camera.boardParams = {{Board::gamePlay, {2, 0, -10}, -1, {true, false, false}}};
    });
};

TEST(CameraFollow, GlidesToWhereTheBoardWantsIt) {
    const Filming scene;
    RunFor(1);
    EXPECT_LT(Distance(scene.rig->Position(), {0, 0, -10}), 0.01f);
    scene.boards.manager->ShowBoard(Board::gamePlay);
    RunFrames(5);
    EXPECT_GT(scene.rig->Position().x, 0.1f);
    EXPECT_LT(scene.rig->Position().x, 1);
    EXPECT_EQ(scene.rig->targetDeltaSpeed, 4);
    RunFor(3);
    EXPECT_NEAR(scene.rig->Position().x, 2, 0.01f);
    scene.boards.manager->ShowBoard(Board::resultPage);
    EXPECT_EQ(scene.rig->targetDelta.x, 2) << "nothing is said about this board";
}

TEST(CameraFollow, IsHeldByLimitsOnceInside) {
    const Filming scene;
    // With the board's delta of 2 the rig aims at -18, outside the limits of 0 to 4, and isn't
    // pulled in. Target 0 brings it inside, to 2; from then on target 30 asks for 32 and is held
    // at 4.
    scene.target->SetPosition({-20, 0, 0});
    RunFor(1);
    scene.boards.manager->ShowBoard(Board::gamePlay);
    RunFor(3);
    EXPECT_NEAR(scene.rig->Position().x, -18, 0.01f) << "no jump from outside";
    scene.target->SetPosition({0, 0, 0});
    RunFor(1);
    scene.target->SetPosition({30, 0, 0});
    RunFor(1);
    EXPECT_EQ(scene.rig->Position().x, 4);
    scene.rig->SetTarget(nullptr);
    scene.target->SetPosition({1, 0, 0});
    RunFor(1);
    EXPECT_EQ(scene.rig->Position().x, 4);
}
