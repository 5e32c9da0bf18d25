/*
 * Checks that a list of angles tilts a chain of nested ramp pieces, hides the undrawn ones and
 * moves the take-off trigger behind the last piece shown.
 */
#include <gtest/gtest.h>

#include "game/vehicles/drawn_ramp/DrawedRampController.h"

using namespace engine;

TEST(DrawnRamp, TiltsItsPiecesAndMovesTheTakeOffBehindThem) {
    SceneObject* first = SceneObject::Create("Ramp");
    SceneObject* part = first;
    for (int i = 1; i < 3; ++i) {
        part = SceneObject::Create("Ramp", part);
        part->SetLocalPosition({0, 0, 10});
    }
    SceneObject* takeOff = SceneObject::Create("TakeOff");
    takeOff->SetLocalScale({1, 1, 2});
    auto* ramp = first->Add<DrawedRampController>();
    ramp->partsCount = 3;
    ramp->jumpTriggerTrans = takeOff;

    // The second piece tilts to 360 - 30 = 330. Undrawn hides the third, and 45 has no piece left.
    ramp->InitRamp({0, 30, DrawedRampController::Undrawn, 45});
    EXPECT_TRUE(first->Child(0)->IsActiveSelf());
    EXPECT_FALSE(part->IsActiveSelf());
    EXPECT_NEAR(first->Child(0)->Angles().x, 330, 0.01f);
    // The last shown piece is at 10; half of the trigger's depth of 2 and a further 5 are added.
    EXPECT_NEAR(takeOff->Position().z, 10 + 1 + 5, 0.01f);
}
