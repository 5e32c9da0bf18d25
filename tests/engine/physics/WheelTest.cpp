/*
 * Drives cars over ramps, slopes, flat ground and loose boxes and checks that they stay upright,
 * come to full rest and move steadily. A test places the scenery, then the car, sets its speed or
 * its drive and brake, and samples it frame by frame where a brief jolt matters. Several checks
 * ask for exact equality, so resting cars must not creep and repeated runs must not drift apart.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/physics/Contact.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

struct ContactCounter : Component {
    int contacts = 0;
    void OnContactEnter(const Contact&) override { ++contacts; }
};

float Speed(const PlacedCar& car) {
    return car.body->Velocity().Length();
}

/// Up a ramp at full speed, 15 m down to the landing area, then braking until the car stands.
struct Stunt {
    // The extremes start at values that the first sample can replace: 1 is a car standing
    // perfectly level. The resting speed starts at 1 so that an unset value could not pass for a
    // standstill.
    float speedAtRamp = 0, highest = 0, leastUpright = 1, restingSpeed = 1;
    Vector3 end;
    Quaternion endRotation;
};

Stunt PlayStunt() {
    // The top of the approach is at y = 15 and that of the landing at 0. The ramp's surface meets
    // the approach's end at z = 100 nearly flush, at about 14.9.
    Thing("Approach").At(0, 14.5f, 50).Box(20, 1, 100).Place();
    Thing("Ramp").At(0, 16.5f, 107.8f).Turned(-15, 0, 0).Box(20, 1, 20).Place();
    Thing("Landing").At(0, -5, 350).Box(400, 10, 400).Place();
    const PlacedCar car = Car().At(0, 15.6f, 10).Place();
    // Lets the suspension settle before the car is sent off.
    RunFor(1);

    Stunt stunt;
    car.body->SetVelocity({0, 0, 25});
    car.Drive(600);
    while (car.body->Position().z < 98) RunFrames(1);
    stunt.speedAtRamp = Speed(car);
    car.Drive(0);
    // The distance condition keeps the loop going until the landing area is reached, and the count
    // ends it if the car never stops; the speed left over then fails the test.
    for (int i = 0; i < 1000 && (car.body->Position().z < 150 || Speed(car) > 0); ++i) {
        RunFrames(1);
        stunt.highest = std::fmax(stunt.highest, car.body->Position().y);
        stunt.leastUpright = std::fmin(stunt.leastUpright, car.object->Up().y);
        // The ramp ends near z = 117.5 and the landing begins at 150, so a grounded wheel beyond
        // 125 has landed. Braking therefore cannot start on the ramp.
        if (car.wheels[2]->IsGrounded() && car.body->Position().z > 125) car.Brake(3000);
    }
    stunt.restingSpeed = Speed(car);
    stunt.end = car.object->Position();
    stunt.endRotation = car.object->Rotation();
    return stunt;
}

}  // namespace

TEST(Wheels, ACarJumpsLandsUprightAndBrakesToRestTheSameWayEachTime) {
    const Stunt first = PlayStunt();
    EXPECT_GT(first.speedAtRamp, 25);
    EXPECT_GT(first.highest, 18);
    EXPECT_GT(first.leastUpright, 0.5f);
    EXPECT_EQ(first.restingSpeed, 0);

    // The second run has to start from the same state; things left from the first would stand in
    // its way.
    World::Restart();
    const Stunt second = PlayStunt();
    // Compares bytes, which is stricter than comparing floats: even 0 and -0 would count as
    // different.
    EXPECT_EQ(std::memcmp(&first, &second, sizeof first), 0);
}

TEST(Wheels, ACarLandsFrom15MetresAt30MetresPerSecondWithoutTurningOver) {
    Ground();
    const PlacedCar car = Car().At(0, 15.5f, -200).Place();
    car.body->SetVelocity({0, 0, 30});
    float leastUpright = 1;
    for (int i = 0; i < 300; ++i) {
        RunFrames(1);
        leastUpright = std::fmin(leastUpright, car.object->Up().y);
    }
    // Up().y is the cosine of the tilt, so 0.9 allows about 26 degrees.
    EXPECT_GT(leastUpright, 0.9f);
    EXPECT_GT(car.body->Velocity().z, 20);
    car.Brake(3000);
    RunFor(10);
    EXPECT_EQ(Speed(car), 0);
}

TEST(Wheels, ABrakedCarStandsStillOnASideSlopeWithoutContactCalls) {
    Thing("Slope").Turned(0, 0, 11).Box(40, 1, 40).Place();
    const PlacedCar car = Car().At(0, 1.2f, 0).Turned(0, 0, 11).Place();
    auto* counter = car.object->Add<ContactCounter>();
    car.Brake(1000);
    RunFor(4);
    const Vector3 place = car.body->Position();
    RunFor(4);
    EXPECT_EQ(Speed(car), 0);
    // Exactly 0 on purpose: a car that slides by the smallest amount in four seconds fails. The
    // wheels carry it without contact calls to its components.
    EXPECT_EQ(Distance(car.body->Position(), place), 0);
    EXPECT_EQ(counter->contacts, 0);
}

TEST(Wheels, SuspensionStaysSteadyOnAHugeGround) {
    Ground(1000);
    const PlacedCar car = Car().At(3, 1, -400).Place();
    car.body->SetVelocity({0, 0, 20});
    car.Drive(60);
    RunFor(3);
    const float height = car.body->Position().y;
    for (int i = 0; i < 1000; ++i) {
        RunFrames(1);
        ASSERT_NEAR(car.body->Position().y, height, 0.001f);
    }
    // Having started at -400, the car has rolled more than 400 m, so the steady height was
    // measured on the move.
    EXPECT_GT(car.body->Position().z, 0);
}

TEST(Wheels, TurningTheShapesIntoTriggersChangesNothingForTheCar) {
    Ground();
    const PlacedCar car = Car().At(0, 0.48f, 0).Place();
    RunFor(2);
    const float carried = car.wheels[0]->CarriedMass(), height = car.body->Position().y;
    // Sets the spin back to zero after reading it, so that both measurements start alike and
    // differ only if the body's inertia does.
    const auto spinAfterTorque = [&] {
        car.body->AddTorque({0, 1000, 0}, ForceMode::Impulse);
        RunFrames(1);
        const float spin = car.body->Spin().y;
        car.body->SetSpin({});
        return spin;
    };
    const float before = spinAfterTorque();
    // Mass distribution and wheel load must not be worked out anew without the shapes that have
    // become triggers.
    for (Collider* collider : car.object->AllBelow<Collider>()) collider->isTrigger = true;
    EXPECT_NEAR(spinAfterTorque(), before, 1e-4f);
    RunFor(1);
    EXPECT_FLOAT_EQ(car.wheels[0]->CarriedMass(), carried);
    EXPECT_NEAR(car.body->Position().y, height, 1e-4f);
}

TEST(Wheels, LightThingsUnderTheWheelsThrowNobodyOff) {
    Ground();
    Thing("Barrier").At(9.5f, 0.6f, 0).Box(1, 1.2f, 100).Place();
    // Stacks three layers of 3 by 3 slices with gaps of 4 cm. Slice 14, for example, is in column
    // 2, row 1, layer 1, which gives x = 7.48, y = 2.01, z = 2.24.
    for (int i = 0; i < 27; ++i)
        Thing("Slice")
            .At(3 + float(i % 3) * 2.24f, 0.67f + float(i / 9) * 1.34f, float(i / 3 % 3) * 2.24f)
            .Box(2.2f, 1.3f, 2.2f)
            .Dynamic(2)
            .Place();
    const PlacedCar car = Car().At(4.2f, 4.6f, -16).Place();
    car.body->SetVelocity({0, -4, 32});
    for (int i = 0; i < 200; ++i) {
        RunFrames(1);
        // The car starts at about 32.2, so hitting the light slices may add little to its speed.
        ASSERT_LT(Speed(car), 36);
        const Vector3 place = car.body->Position();
        // Each frame covers a twentieth of the way to x = 9, where the barrier's near side is:
        // from 4.2 the first step leads to 4.44.
        if (place.z < 30) car.body->MoveTo({Lerp(place.x, 9, 0.05f), place.y, place.z});  // steered into the barrier
    }
}
