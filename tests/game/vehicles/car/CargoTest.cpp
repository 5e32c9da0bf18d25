/*
 * Checks when carried things part from their vehicle: cargo groups at the jump or when the nose
 * tips, and a trailer some time after the jump. The load is parented to the vehicle, the matching
 * event is raised by hand, and the parent pointers, bodies and speeds show what happened. Where a
 * delay matters, one check falls just before it and one after.
 */
#include <gmock/gmock.h>

#include "game/vehicles/car/DetachTrailer.h"
#include "game/vehicles/car/EnableAllColliders.h"
#include "tests/support/Edition.h"
#include "tests/support/Run.h"

using namespace engine;

TEST(Cargo, FliesOnWithTheVehicleAndStaysKnownWhileItLives) {
    PlayEdition(Edition01);
    RearWheelDrive* car = Vehicle().At(0, 50, 0).Place();
    const auto load = [&](const char* name) {
        SceneObject* group = SceneObject::Create(name, car->Host());
        Thing("Barrel", group).At(0, 3, 0).Box(1, 1, 1).Dynamic();
        group->Add<EnableAllColliders>();
        return group;
    };
    SceneObject *first = load("First"), *second = load("Second");
    const Collider* barrel = first->Child(0)->Get<Collider>();
    // The lookup below is static and shared by the groups, so removing one group must not drop the
    // colliders of the other.
    Destroy(second);
    RunFrames(1);
    EXPECT_TRUE(EnableAllColliders::IsContainsCollider(barrel));

    car->rigid->drag = 0;
    car->rigid->frozen = Freeze::None;
    car->rigid->SetVelocity({0, 0, 20});
    RearWheelDrive::AdditionalEvents::OnCarJumpEvent.Raise();
    EXPECT_EQ(first->Parent(), nullptr);
    EXPECT_FALSE(first->Child(0)->Get<Body>()->kinematic);
    EXPECT_THAT(first->Child(0)->Get<Body>()->Velocity().z, testing::AllOf(testing::Ge(16), testing::Le(24)));
}

TEST(Cargo, ComesLooseWhenTheNoseTipsAndFallsApartAfterTheJump) {
    PlayEdition(Edition01);
    RearWheelDrive* car = Vehicle().At(0, 50, 0).Place();
    SceneObject* group = SceneObject::Create("Cargo", car->Host());
    group->SetActive(false);
    SceneObject* stack = Thing("Stack", group).At(0, 3, 0).Dynamic().Place();
    SceneObject* log = Thing("Log", stack).Box(1, 1, 1).Place();
    group->Add<EnableAllColliders>()->parentWithCustomKinematicsAfterJump = {stack};
    group->SetActive(true);
    car->Host()->SetAngles({300, 0, 0});
    // Tipping alone isn't enough: the group is still attached after this frame and comes loose
    // only once the parameters event has been raised.
    RunFrames(1);
    EXPECT_EQ(group->Parent(), car->Host());
    RearWheelDrive::AdditionalEvents::OnParametersSetEvent.Raise();
    RunFrames(1);
    EXPECT_EQ(group->Parent(), nullptr);

    RearWheelDrive::AdditionalEvents::OnCarJumpEvent.Raise();
    // The stack must hold at 1.4 seconds after the jump and be apart at 1.52, which pins the delay
    // between the two.
    RunFor(1.4);
    EXPECT_EQ(log->Parent(), stack);
    const float speed = stack->Get<Body>()->Velocity().y;
    RunFor(0.12);
    ASSERT_EQ(log->Parent(), nullptr);
    EXPECT_FLOAT_EQ(log->Get<Body>()->mass, 50);
    EXPECT_NEAR(log->Get<Body>()->Velocity().y, speed * 1.1f, 2);
    EXPECT_EQ(stack->Get<Body>(), nullptr);
}

TEST(Trailer, ComesOffAMomentAfterTheJump) {
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        // Seconds after the jump: still attached at the first, off by the second.
        double holds, isOff;
    } cases[] = {{Edition01, 0.95, 1.05}, {Edition16, 1.45, 2.55}};
    for (const auto& one : cases) {
        World::StartAfresh();
        Clock::ByHand();
        PlayEdition(one.edition);
        SceneObject* truck = SceneObject::Create("Truck");
        SceneObject* trailer = Thing("Trailer", truck).Box(2, 2, 6).Kinematic().Place();
        trailer->Add<DetachTrailer>();
        JumpTrigger::OnJumpEvent.Raise();
        RunFor(one.holds);
        EXPECT_EQ(trailer->Parent(), truck);
        RunFor(one.isOff - one.holds);
        EXPECT_EQ(trailer->Parent(), nullptr);
    }
}
