#include <gtest/gtest.h>

#include "engine/physics/Contact.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/level/culling/DisableObjectBehindPlayer.h"
#include "game/level/culling/LevelBasedActivator.h"
#include "game/level/culling/LevelLoop.h"
#include "tests/support/Boards.h"
#include "tests/support/MainScene.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

struct Dressing {
    LevelBasedActivator* activator = SceneObject::Create("Dressing")->Add<LevelBasedActivator>();
    SceneObject* child = SceneObject::Create("Child", activator->Host());
    SceneObject* sign = SceneObject::Create("Sign");

    Dressing() {
        activator->levelNames = {"Desert", "  "};
        activator->targets = {sign, nullptr};
    }
    bool ShownOn(const std::string& level) const {
        LevelSelectController::LevelLoadedEvent.Raise(level, true, {});
        EXPECT_EQ(child->IsActiveSelf(), sign->IsActiveSelf());
        return sign->IsActiveSelf();
    }
};

TEST(LevelBasedActivator, FollowsTheLoadedLevel) {
    const Dressing dressing;
    EXPECT_TRUE(dressing.ShownOn("dESERT"));
    EXPECT_FALSE(dressing.ShownOn("Desert2"));
    EXPECT_FALSE(dressing.ShownOn("  ")) << "blank names never match";

    dressing.activator->mode = LevelBasedActivator::Mode::DeactivateOnListedLevels;
    EXPECT_FALSE(dressing.ShownOn("desert"));
    EXPECT_TRUE(dressing.ShownOn("City"));
    LevelSelectController::LevelLoadedEvent.Raise("Desert", false, {});
    EXPECT_TRUE(dressing.sign->IsActiveSelf()) << "that level did not come";
    dressing.activator->SetEnabled(false);
    EXPECT_TRUE(dressing.ShownOn("Desert"));
}

TEST(LevelBasedActivator, KnowsALevelThatCameBeforeIt) {
    MainScene().Open();
    const Dressing dressing;
    dressing.activator->levelNames = {"Level02"};
    RunFrames(1);
    EXPECT_FALSE(dressing.sign->IsActiveSelf());
}

TEST(DisableObjectBehindPlayer, GoesWhenTheVehicleHasPassed) {
    struct Case {
        bool reversed;
        float vehicle;
        bool stays;
    };
    PlayEdition(Edition01);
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
            loop->partEnds.back()->SetLocalPosition({0, 0, -100});
        }
        loop->flipPosition = 50;
    }
    LevelLoop* loop = SceneObject::Create("Loop")->Add<LevelLoop>();
};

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
    hit();
    RunFrames(1);
    EXPECT_EQ(loop->speed, 100);
    ground->Host()->tag = "ground1";
    hit();
    RunFor(1.5);
    EXPECT_NEAR(loop->speed, 50, 1);
    EXPECT_NEAR(loop->speedTrain, 100, 1);
    RunFor(1.6);
    EXPECT_EQ(loop->speed, 0);
    const float train = loop->trainParent->Position().z;
    RunFor(1);
    EXPECT_NEAR(loop->trainParent->Position().z, train - 200, 0.1f);
}

}  // namespace
