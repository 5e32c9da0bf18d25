/*
 * Checks what follows when vehicle colliders touch something: contacts are passed on as events,
 * small props are squashed and later restored, and a hit slows the vehicle's spin for a while.
 * Most steps call the trigger methods or raise the events directly, so the outcome does not hang
 * on the physics; the relay test alone uses a real contact. Time is then run forward to see the
 * effects wear off.
 */
#include <gtest/gtest.h>

#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/damage/RigidEventSender.h"
#include "game/vehicles/damage/RolledObjectHelper.h"
#include "game/vehicles/damage/RollerTrigger.h"
#include "game/vehicles/damage/SlowRigidbodyRotate.h"
#include "tests/support/Edition.h"
#include "tests/support/Run.h"

using namespace engine;

namespace {

// Keeps the names in the order they arrive, so the comparison also catches swapped or repeated
// events.
struct Ear : Component {
    std::vector<std::string> heard;
    void Hear(Collider* collider) { heard.push_back(collider->ObjectName()); }
};

}  // namespace

TEST(ContactRelay, NamesBothCollidersWhileAllowed) {
    for (const bool isAllowed : {true, false}) {
        SceneObject* vehicle = Thing("Vehicle").At(0, 1, 0).Dynamic().Place();
        // The door's underside and the floor's top both lie at y 0.5, so they meet at once. One
        // contact gives two events, the foreign collider first and the vehicle's own second.
        Thing("Door", vehicle).Box(1, 1, 1);
        Thing("Floor").Box(5, 1, 5);
        auto* ear = vehicle->Add<Ear>();
        vehicle->Add<RigidEventSender>()->OnCollisionEnterEvent.Subscribe(ear, &Ear::Hear);
        RigidEventSender::AllowSendEvents = isAllowed;
        RunFor(0.5);
        EXPECT_EQ(ear->heard, isAllowed ? std::vector<std::string>({"Floor", "Door"}) : std::vector<std::string>());
        Destroy(vehicle);
    }
}

TEST(Roller, SquashesSmallPropsAfterTheJump) {
    PlayEdition(Edition01);
    RearWheelDrive* car = Vehicle().At(0, 50, 0).Place();
    car->carDamageController = SceneObject::Create("Damage", car->Host())->Add<CarDamageController>();
    auto* roller = Thing("Roller", car->Host()).Place()->Add<RollerTrigger>();
    roller->disableOnWheelDetach = {"Front left"};
    SceneObject* small = Thing("Small").At(0, 2, 0).Box(3, 2, 3).Dynamic().Place();
    SceneObject* large = Thing("Large").At(9, 2, 0).Box(5, 2, 3).Dynamic().Place();
    // The roller has no collider here, so the props' colliders are handed to it by hand.
    const auto roll = [&] {
        for (SceneObject* prop : {small, large}) roller->OnTriggerEnter(*prop->Get<Collider>());
    };
    roll();
    EXPECT_FALSE(small->Get<Body>()->kinematic);
    car->afterJump = true;
    roll();
    EXPECT_TRUE(small->Get<Body>()->kinematic);
    EXPECT_NEAR(small->WorldScale().y, 0.15f, 0.001f);
    // The centre sinks from 2 to 1.5 + 0.5 * 0.15 = 1.575, which keeps the flattened prop low
    // instead of floating at its old height.
    EXPECT_NEAR(small->Position().y, 1.5f + 0.5f * 0.15f, 0.001f);
    // The prop 5 wide is beyond the size limit and stays as it was, while the one 3 wide is
    // squashed.
    EXPECT_FALSE(large->Get<Body>()->kinematic);

    RunFor(3);
    EXPECT_FALSE(small->Get<Body>()->kinematic);
    EXPECT_FALSE(small->Get<Collider>()->isTrigger);

    // The rear wheel is not in disableOnWheelDetach, so losing it leaves the roller on.
    car->carDamageController->WheelDetachEvent.Raise("Rear left");
    EXPECT_TRUE(roller->Host()->IsActive());
    car->carDamageController->WheelDetachEvent.Raise("Front left");
    EXPECT_FALSE(roller->Host()->IsActive());

    Destroy(car->Host());
    RunFor(0.1);
    EXPECT_EQ(FindObject("[RollerTriggerObject]"), nullptr);
}

TEST(SquashedProp, StaysSoftUntilTheWholeVehicleHasLeftIt) {
    PlayEdition(Edition01);
    const auto part = [](const char* name) {
        return Thing(name).Layer(RearWheelDrive::CarLayerValue()).Box(1, 1, 1).Place()->Get<Collider>();
    };
    Collider *hull = part("Hull"), *cabin = part("Cabin");
    SceneObject* prop = Thing("Prop").At(0, 9, 0).Box(1, 1, 1).Kinematic().Place();
    auto* helper = prop->Add<RolledObjectHelper>();
    helper->Init(nullptr, prop->Get<Collider>(), prop->Get<Body>());
    for (Collider* entering : {hull, cabin}) helper->OnTriggerEnter(*entering);
    helper->OnTriggerExit(*cabin);
    // The hull is still inside, so one part leaving must not make the prop solid again.
    EXPECT_TRUE(prop->Get<Collider>()->isTrigger);
    helper->OnTriggerExit(*hull);
    EXPECT_FALSE(prop->Get<Collider>()->isTrigger);
}

TEST(SlowedSpin, LastsUntilAWhileAfterTheLastHit) {
    SceneObject* vehicle = Thing("Vehicle").Dynamic().Weightless().Place();
    Body* body = vehicle->Get<Body>();
    body->angularDrag = 10;  // held until the run begins
    SceneObject* bumper = Thing("Bumper", vehicle).Box(1, 1, 1).Place();
    bumper->Add<SlowRigidbodyRotate>();
    body->angularDrag = 0.5f;
    // The test adds no RigidEventSender itself; the slowing component has to provide one on the
    // vehicle.
    const auto hit = [&] { vehicle->Get<RigidEventSender>()->OnCollisionEnterEvent.Raise(bumper->Get<Collider>()); };
    hit();
    RunFor(1);
    hit();
    RunFor(1);
    // Two seconds after the first hit the drag is still 5, because the second hit began the wait
    // anew. It ends between 1 and 1.6 s after the last hit.
    EXPECT_FLOAT_EQ(body->angularDrag, 5);
    RunFor(0.6);
    EXPECT_FLOAT_EQ(body->angularDrag, 0.5f);

    hit();
    // The drag is put back only if nobody else has changed it meanwhile; otherwise the new value
    // of 2 would be lost.
    body->angularDrag = 2;  // fell into water
    RunFor(2);
    EXPECT_FLOAT_EQ(body->angularDrag, 2);
}
