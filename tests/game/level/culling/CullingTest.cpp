/*
 * Checks scenery that depends on how far the run has come: an object that is switched off when the
 * vehicle has passed, a belt of level parts that is fed again from its far end, and boards that
 * fade in as the vehicle approaches. The first is called directly with a vehicle position, while
 * the others advance frame by frame. The numbers for the belt rest on a speed of 100 m/s and
 * frames of 0.02 s, that is 2 m a frame.
 */
#include <gtest/gtest.h>

#include "engine/physics/Contact.h"
#include "engine/render/MeshRenderer.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/culling/DisableObjectBehindPlayer.h"
#include "game/level/culling/LevelLoop.h"
#include "game/level/culling/ShowChildsAtDistance.h"
#include "tests/support/Boards.h"
#include "tests/support/MainScene.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {

TEST(DisableObjectBehindPlayer, GoesWhenTheVehicleHasPassed) {
    struct Case {
        bool reversed;
        float vehicle;
        bool stays;
    };
    PlayEdition(Edition01);
    // The line lies at 100 + 5 = 105. Without reversal the object goes from 105 upwards, with it
    // from 105 downwards, so a vehicle exactly on the line switches it off in both cases.
    for (const Case& one : {Case{false, 104.9f, true}, {false, 105, false}, {true, 105.1f, true}, {true, 105, false}}) {
        auto* object = SceneObject::Create("Tree")->Add<DisableObjectBehindPlayer>();
        object->SetPosition({0, 0, 100});
        object->posThreshold = 5;
        object->disableObjectFrontOfPlayer = one.reversed;
        object->CheckObject({0, 0, one.vehicle});
        EXPECT_EQ(object->Host()->IsActive(), one.stays) << one.vehicle;
    }
}

class Treadmill : public testing::Test {
protected:
    void SetUp() override {
        loop->parent = SceneObject::Create("Parts");
        loop->trainParent = SceneObject::Create("Train");
        for (const float z : {0.0f, -100.0f, -200.0f}) {
            loop->parts.push_back(SceneObject::Create("Part", loop->parent));
            loop->parts.back()->SetPosition({0, 0, z});
            loop->partEnds.push_back(SceneObject::Create("End", loop->parts.back()));
            // Each end lies 100 m behind its part, which is where the next part begins; the belt
            // therefore has no gaps.
            loop->partEnds.back()->SetLocalPosition({0, 0, -100});
        }
        loop->flipPosition = 50;
    }
    LevelLoop* loop = SceneObject::Create("Loop")->Add<LevelLoop>();
};

// After 25 frames the first part stands exactly at 50 and must stay in front. Two frames later it
// is beyond the line and has moved to the back of the list, 100 m behind the part that was last,
// now parts[1]. After 77 frames, or 154 m, the second part, which began at -100, has crossed the
// line too and follows the first.
TEST_F(Treadmill, PartsComeBackBehindTheLastOne) {
    const Ref<SceneObject> first = loop->parts.front();
    RunFrames(25);  // 2 m each
    EXPECT_EQ(loop->parts.front(), first) << "at the line, not beyond";
    RunFrames(2);
    EXPECT_EQ(loop->parts.back(), first);
    EXPECT_EQ(first->Parent(), loop->parent.Get());
    EXPECT_NEAR(first->Position().z, loop->parts[1]->Position().z - 100, 0.01f);
    RunFrames(50);
    EXPECT_NEAR(loop->parts.back()->Position().z, first->Position().z - 100, 0.01f);
}

TEST_F(Treadmill, StopsWhenTheCharacterHitsTheGround) {
    loop->stopOnHit = loop->animationOnHit_v2 = true;
    loop->speedMultiplier = 2;
    RunFrames(1);
    auto* ground = SceneObject::Create("Ground")->Add<BoxCollider>();
    const auto hit = [ground] { RagdollSoundController::OnRagollHitEvent.Raise(Contact{.other = ground}); };
    // The ground has no matching tag yet, so this hit must leave the speed alone.
    hit();
    RunFrames(1);
    EXPECT_EQ(loop->speed, 100);
    ground->Host()->tag = "ground1";
    hit();
    RunFor(1.5);
    // From 100 the belt is down to 50 after 1.5 s and stands still by 3.1 s, while the train keeps
    // its own speed.
    EXPECT_NEAR(loop->speed, 50, 1);
    EXPECT_NEAR(loop->speedTrain, 100, 1);
    RunFor(1.6);
    EXPECT_EQ(loop->speed, 0);
    const float train = loop->trainParent->Position().z;
    RunFor(1);
    // The train still covers 100 m/s times the multiplier of 2, so 200 m in one second, towards
    // negative z.
    EXPECT_NEAR(loop->trainParent->Position().z, train - 200, 0.1f);
}

TEST(Reveal, ShowsAllBelowOnceTheVehicleIsNear) {
    const StartedRun run;
    SceneObject* sign = Thing("Sign").At(50, 0, 40).Place();
    std::vector<MeshRenderer*> seen;
    for (int i = 0; i < 2; ++i) {
        seen.push_back(SceneObject::Create("Board", sign)->Add<MeshRenderer>());
        // Every board gets a material of its own, as the fade is read from the colour of that
        // material.
        seen.back()->SetMaterial(Make<Material>());
    }
    auto* reveal = sign->Add<ShowChildsAtDistance>();
    reveal->showAtDistanceZ = 30;
    reveal->showSpeed = 2;
    RunFrames(5);
    EXPECT_FALSE(seen[0]->IsEnabled());
    // The gap along z is now 40 - 11 = 29, just under 30. The 50 m to the side do not count; the
    // straight distance would be about 58.
    run.body->SetPosition({0, 0, 11});
    RunFor(0.3);
    const auto alpha = [&](int board) { return seen[board]->FirstMaterial()->GetColor("_Color").a; };
    EXPECT_TRUE(seen[1]->IsEnabled());
    EXPECT_NEAR(alpha(1), 0.5f, 0.1f);
    RunFor(0.4);
    EXPECT_FLOAT_EQ(alpha(0), 1);
    // Once the boards are opaque the component switches itself off.
    EXPECT_FALSE(reveal->IsEnabled());
}

}  // namespace
