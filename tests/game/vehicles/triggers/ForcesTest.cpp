/*
 * Checks the volumes that take hold of a vehicle: a guide that leads it along a curve, a constant
 * press, a zone that freezes rotation and a pair of linked gates. The fixture gives each test a
 * fresh car with a ConstantForce. Several of these scripts change the body's freeze flags or
 * forces for a while, so the tests look at the state during the hold and again after it.
 */
#include <gtest/gtest.h>

#include "game/vehicles/triggers/FreezeRotationTrigger.h"
#include "game/vehicles/triggers/RigidConstantForce.h"
#include "game/vehicles/triggers/RigidForcePositionAfterJump.h"
#include "game/vehicles/triggers/Teleport.h"
#include "tests/support/Boards.h"
#include "tests/support/Edition.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

class Forces : public testing::Test {
protected:
    void SetUp() override {
        PlayEdition(Edition01);
        car = PlayerCar();
        // The drive gets the force component by hand, and the press tests read the result from it.
        car->drive->constForce = car->body->Host()->Add<ConstantForce>();
    }
    // Places a guide 1 m thick across the road and runs one frame so that it is set up before a
    // test sets the car moving.
    RigidForcePositionAfterJump* PlaceGuide(float z) const {
        SceneObject* volume = Thing("Guide").At(0, 0, z).Box(10, 10, 1).Trigger().Place();
        auto* guide = volume->Add<RigidForcePositionAfterJump>();
        guide->rwd = car->drive;
        RunFrames(1);
        return guide;
    }
    // Empty until SetUp, because members are constructed before SetUp chooses the edition.
    std::optional<PlayerCar> car;
};

TEST_F(Forces, GuideLeadsAlongItsLineAndCalmsTheRise) {
    auto* guide = PlaceGuide(5);
    guide->blockRotation = true;
    car->body->frozen = Freeze::RotationY;
    car->body->SetVelocity({0, 0, 40});
    RunFor(1);  // 35 m on
    // The curve is read by the distance from the near face of the volume, which is at 5 - 0.5 =
    // 4.5. With the car at z = 40 that is 35.5.
    EXPECT_NEAR(car->body->Position().y, guide->forcePosY.Evaluate(car->body->Position().z - 4.5f), 5);
    // While it leads, the guide replaces the car's own flags. RotationY is back afterwards, so the
    // guide must have remembered it.
    EXPECT_EQ(car->body->frozen, Freeze::RotationX | Freeze::RotationZ);
    RunFor(1);
    EXPECT_EQ(car->body->frozen, Freeze::RotationY) << "only along the first half";
    car->body->SetVelocity({0, 5, 40});
    RunFor(1);
    EXPECT_LE(car->body->Velocity().y, 0);
    EXPECT_FALSE(guide->IsEnabled());
}

TEST_F(Forces, GuideLetsGoOfWhoHasStruckSomething) {
    auto* guide = PlaceGuide(5);
    car->body->SetVelocity({0, 0, 40});
    RunFor(0.5);
    ASSERT_TRUE(guide->IsEnabled());
    // A sudden stop is the sign of a collision here; no collision event is raised.
    car->body->SetVelocity({});
    RunFrames(2);
    EXPECT_FALSE(guide->IsEnabled()) << "it would hang in the air for ever";
}

TEST_F(Forces, AHitElsewhereLeavesTheVehicleAlone) {
    PlaceGuide(500)->blockRotation = true;
    car->body->frozen = Freeze::RotationZ;
    // The event is global, so a guide 500 m away that never caught the car hears it too. It must
    // not write back flags that it never saved.
    VehicleEvents::OnFirstCollisionEvent.Raise();
    EXPECT_EQ(car->body->frozen, Freeze::RotationZ);
}

TEST_F(Forces, PressesStayNumbersWithoutALength) {
    auto* guide = PlaceGuide(2);
    guide->useConstantForce = true;
    auto* press = SceneObject::Create("Road")->Add<RigidConstantForce>();
    press->rwd = car->drive;
    press->useConstantForce = true;
    // The length serves as a range to blend over. At 0 a plain division would give infinity or NaN
    // and carry it into the force and the position, so both are checked for being finite. The
    // second pass has a usable length and ends with the force pointing down.
    for (const float length : {0.0f, 25.0f}) {
        guide->maxConstLerpLength = press->maxConstLerpLength = length;
        car->body->SetVelocity({0, 5, 5});
        RunFrames(1);
        VehicleEvents::OnCarJumpEvent.Raise();
        RunFor(0.5);
        EXPECT_TRUE(std::isfinite(car->drive->constForce->force.y));
        EXPECT_TRUE(std::isfinite(car->body->Position().y));
    }
    EXPECT_LT(car->drive->constForce->force.y, 0);
}

TEST_F(Forces, RotationStaysFrozenUntilTheLastShapeHasLeft) {
    auto* volume = Thing("Volume").At(0, 0, 50).Box(4, 4, 4).Trigger().Place()->Add<FreezeRotationTrigger>();
    volume->freezeX = volume->freezeZ = true;
    // The tail reaches from 6.5 to 5.5 m behind the car's origin, and the volume from 48 to 52.
    Thing("Tail", car->body->Host()).At(0, 0, -6).Box(1, 1, 1);
    const auto frozenAt = [&](float z) {
        car->body->SetPosition({0, 0, z});
        RunFrames(2);
        return car->body->frozen;
    };
    car->body->frozen = Freeze::RotationY;
    EXPECT_EQ(frozenAt(50), Freeze::Rotation);
    EXPECT_EQ(frozenAt(52.3f), Freeze::Rotation);
    // At 55 the tail covers 48.5 to 49.5, inside the volume, although the front shape has left.
    // Releasing on the first exit would thaw the car too early.
    EXPECT_EQ(frozenAt(55), Freeze::Rotation) << "the tail is inside";
    // With every shape out, the flag from before the entry is back: RotationY alone.
    EXPECT_EQ(frozenAt(70), Freeze::RotationY);
}

TEST_F(Forces, GateTurnsTheMotionAndLetsNobodyBackAtOnce) {
    auto* in = Thing("In").At(0, 0, 10).Box(4, 4, 1).Trigger().Place()->Add<Teleport>();
    auto* out = Thing("Out").At(50, 0, 0).Turned(0, 90, 0).Box(4, 4, 1).Trigger().Place()->Add<Teleport>();
    in->ConnectedTeleport = out;
    out->ConnectedTeleport = in;
    car->body->SetVelocity({0, 0, 20});
    RunFor(0.6);
    // The exit gate is turned by 90 degrees against the entrance, so 20 m/s along z becomes 20 m/s
    // along x.
    EXPECT_EQ(car->body->Velocity(), Vector3(20, 0, 0));
    // The car arrives within the exit gate, whose own link leads back. Being beyond x = 50 shows
    // that it was not returned at once.
    EXPECT_GT(car->body->Position().x, 50);
    EXPECT_LT(AngleBetween(car->body->Rotation(), Quaternion::Euler(0, 90, 0)), 0.1f);
}

}  // namespace
