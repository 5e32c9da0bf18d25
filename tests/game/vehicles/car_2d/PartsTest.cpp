/*
 * Tests how parts come off the side-view car, in two ways. Part2D hangs on breakable joints that
 * give way one after another; Part2D_CPI is a trigger shape that counts hits and then turns into a
 * solid, free body. Parts also affect others: losing one can release, uncover or take along the
 * parts it lists. The fixtures extend JumpLevel and keep the finger down for their lifetime, so
 * that the car's run does not end by itself while a part is being watched.
 */
#include <gtest/gtest.h>

#include "engine/render/SpriteRenderer.h"
#include "game/vehicles/car_2d/Part2D.h"
#include "game/vehicles/car_2d/Part2D_CPI.h"
#include "tests/support/JumpLevel.h"

using namespace engine;

namespace {

/// A car held in the air with a part that hangs on two joints.
struct CarWithBumper : JumpLevel {
    Part2D* bumper;
    Part2D* lamp;  ///< released by it

    CarWithBumper() {
        // The lamp comes first because the bumper lists it among the parts to enable.
        lamp = Place("Lamp", 0);
        bumper = Place("Bumper", 2);
        bumper->partsToEnable = {lamp};
        bumper->isObligatory = bumper->enabledOnStart = true;
        bumper->brakeForce = 50;
        Input::Feed(InputEvent::Press(0, {500, 500}));  // a held car may stand still
    }
    ~CarWithBumper() { Input::Feed(InputEvent::Release(0)); }

    Part2D* Place(const char* name, int joints) const {
        SceneObject* object = Box2D(name, body->Position() + Vector2(0, 3), {1, 0.2f}, "carPart2D", car->Host());
        object->Add<SpriteRenderer>();
        auto* own = object->Add<Body2D>();
        own->mass = 2;
        // Without joints nothing would hold the part up, so it stays kinematic until the bumper
        // releases it.
        if (joints == 0) own->type = Body2D::Type::Kinematic;
        for (int i = 0; i < joints; ++i) object->Add<FixedJoint2D>()->connectedBody = body;
        // The part is added last, when its renderer, body and joints are already in place.
        return object->Add<Part2D>();
    }
};

}  // namespace

TEST(CarPart, HoldsUntilTheBoostIsOverAndIsTornOffJointByJoint) {
    CarWithBumper level;
    const auto joints = level.bumper->GetAll<FixedJoint2D>();
    const Ref<FixedJoint2D> first = joints[1], second = joints[0];  // the last one bears the load
    level.body->type = Body2D::Type::Kinematic;                     // it hangs in the air
    level.body->SetVelocity({});
    RunFor(0.3);
    // Before the jump a joint is practically unbreakable. Fly ends that phase and the joint takes
    // the part's brakeForce of 50.
    EXPECT_GT(first->breakForce, 1e30f);
    level.Fly({0, 0});
    EXPECT_EQ(first->breakForce, 50);

    // Far less than the part's own weight, so the joint breaks at once under the load.
    first->breakForce = 0.01f;
    RunFor(0.3);
    EXPECT_FALSE(first);
    EXPECT_EQ(level.bumper->Get<SpriteRenderer>()->sortingOrder, 1);
    ASSERT_TRUE(second);
    // Shortly after the first break the second joint still has its full 50. It is gone 0.4 s
    // later, though nobody touched it in between.
    EXPECT_EQ(second->breakForce, 50);
    RunFor(0.4);
    EXPECT_TRUE(level.bumper->AllJointsAreBreaked()) << "the other one was weakened and could not hold alone";
    // Losing an obligatory part ends the run with a delay: it still goes on here and is over half
    // a second later.
    EXPECT_TRUE(GameManager::inGameplay);
    RunFor(0.5);
    EXPECT_FALSE(GameManager::inGameplay) << "no run without it";
    EXPECT_EQ(level.lamp->Get<Body2D>()->type, Body2D::Type::Dynamic);

    RunFor(3);
    // The loose part fades before it goes: partly transparent but active after 3 s, switched off
    // after one more.
    EXPECT_LT(level.bumper->Get<SpriteRenderer>()->color.a, 0.9f);
    EXPECT_TRUE(level.bumper->Host()->IsActive());
    RunFor(1);
    EXPECT_FALSE(level.bumper->Host()->IsActive());
}

namespace {

/// A flying car with three panels: the bonnet holds the grille and covers the engine.
struct CarWithPanels : JumpLevel {
    Part2D_CPI *bonnet, *grille, *engineBlock;
    // Placed far away at x = -200, so that it meets the panels just when a test passes it to them
    // by hand.
    Collider2D* crate = Box2D("Crate", {-200, 0}, {1, 1})->Get<Collider2D>();

    CarWithPanels() {
        engineBlock = Place("Engine");
        grille = Place("Grille");
        bonnet = Place("Bonnet");
        // The connection is entered on both sides, so either panel can take the other along.
        grille->partConnected = {bonnet};
        bonnet->partConnected = {grille};
        bonnet->partToEnabled = {engineBlock};
        for (Part2D_CPI* part : {engineBlock, grille, bonnet}) car->allPartsCPI.emplace_back(part);
        // One frame lets the panels settle into their covered or uncovered state before a test
        // looks at them.
        RunFrames(1);
        Input::Feed(InputEvent::Press(0, {500, 500}));
    }
    ~CarWithPanels() { Input::Feed(InputEvent::Release(0)); }

    Part2D_CPI* Place(const char* name) const {
        SceneObject* object = SceneObject::Create(name, car->Host());
        object->SetLocalPosition({1, 2});
        object->layer = Layers::Number("carPart2D");
        auto* shape = object->Add<PolygonCollider2D>();
        shape->points = {{0, 0}, {1, 0}, {1, 0.3f}, {0, 0.3f}};
        shape->isTrigger = true;
        object->Add<Body2D>()->type = Body2D::Type::Kinematic;
        // Equal bounds leave the random number of hits no choice but 3.
        return Placed<Part2D_CPI>(object, [](Part2D_CPI& part) { part.detachMinMaxRandom = {3, 3}; });
    }
    static bool HasShape(const Part2D_CPI* part) { return part->Get<PolygonCollider2D>()->IsEnabled(); }
};

}  // namespace

TEST(CarPanel, ComesOffWhenItsHitsAreSpent) {
    CarWithPanels level;
    // The engine lies under the bonnet, so its shape is off and it cannot be hit.
    EXPECT_FALSE(level.HasShape(level.engineBlock));
    level.bonnet->OnTriggerEnter2D(*level.crate);
    EXPECT_EQ(level.bonnet->detachCount, 3) << "before the jump nothing counts";
    level.Fly({20, 0});
    // Clears the special case of the first collision, which could tear a panel off at once; from
    // here hits are counted.
    Part2D_CPI::itsFirstCollision = false;

    const Ref<Collider2D> own = level.car->Get<Collider2D>();
    // Neither the car's own collider nor a thing with this tag may use up a hit.
    level.bonnet->OnTriggerEnter2D(*own);
    level.crate->Host()->tag = "DontDestroyCar";
    level.bonnet->OnTriggerEnter2D(*level.crate);
    EXPECT_EQ(level.bonnet->detachCount, 3);
    level.crate->Host()->tag = "";
    for (int hits = 0; hits < 3; ++hits) {
        EXPECT_FALSE(level.bonnet->IsDetached());
        // Two hits at the same moment count as one, and after 1.1 s the next one counts again.
        // Counted singly, they would use up the 3 in the second round and the check above would
        // fail.
        level.bonnet->OnTriggerEnter2D(*level.crate);
        level.bonnet->OnTriggerEnter2D(*level.crate);
        RunFor(1.1);
    }
    // The grille was never struck; it comes off as the bonnet's connected part. Both leave the
    // car's hierarchy and become solid, dynamic bodies.
    for (Part2D_CPI* part : {level.bonnet, level.grille}) {
        EXPECT_TRUE(part->IsDetached());
        EXPECT_FALSE(part->CanDetach());
        EXPECT_EQ(part->Host()->Parent(), nullptr);
        EXPECT_FALSE(part->Get<Collider2D>()->isTrigger);
        EXPECT_EQ(part->Get<Body2D>()->type, Body2D::Type::Dynamic);
    }
    // The engine is still covered 1.1 s after the last hit and can be detached by 1.7 s, so the
    // collision that took the bonnet does not take it too.
    EXPECT_FALSE(level.HasShape(level.engineBlock));
    RunFor(0.6);
    EXPECT_TRUE(level.engineBlock->CanDetach()) << "uncovered a while later";
}

TEST(CarPanel, OneThatFliesOffFromUnderAnotherIsSolid) {
    CarWithPanels level;
    // The engine is freed while the bonnet still covers it and its shape is off. It must have its
    // shape back, whatever the bonnet does afterwards.
    level.engineBlock->EnableRigid(true, false);
    level.bonnet->EnableRigid(true, false);
    EXPECT_TRUE(level.HasShape(level.engineBlock));
}

TEST(CarPanel, TheFirstThingInTheWayTearsOneOff) {
    CarWithPanels level;
    level.Fly({20, 0});
    // The sign stands 8 ahead, less than half a second away at a speed of 20. This is the first
    // collision, so one contact is enough instead of three. The covered engine stays on.
    Box2D("Sign", level.body->Position() + Vector2(8, 2), {0.5f, 0.5f});
    RunFor(1);
    EXPECT_TRUE(level.bonnet->IsDetached());
    EXPECT_FALSE(level.engineBlock->IsDetached());
}

TEST(CarPanel, FliesBackWhenItIsLostInTheAir) {
    CarWithPanels level;
    level.Fly({20, 0});
    level.body->SetSpin(10);
    level.grille->EnableRigid(true, true);
    const Body2D* loose = level.grille->Get<Body2D>();
    RunFrames(1);
    // Freed at a car speed of 20, the panel goes backwards at 6 to 13. It also spins at about
    // three times the car's 10 or more.
    EXPECT_LT(loose->Velocity().x, -6);
    EXPECT_GT(loose->Velocity().x, -13);
    EXPECT_GT(loose->Spin(), 29);
}
