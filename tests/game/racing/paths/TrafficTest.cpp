/*
 * Checks vehicles that circulate on a loop of road and single cars that drive until something
 * stops them. TrafficOn makes a straight road along z and one template vehicle, from which Traffic
 * fills its list; the tests then read the places of those vehicles as time runs. PushedCar makes a
 * car with a constant push, which waits for the start of gameplay and reacts to what it hits.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/core/Journal.h"
#include "engine/render/MeshRenderer.h"
#include "game/racing/paths/Traffic.h"
#include "game/racing/paths/TrafficCar.h"
#include "tests/support/Boards.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/SilentGame.h"

using namespace engine;

/// A straight loop of that length with vehicles of 4 m.
static Traffic* TrafficOn(float length, int vehicles, bool atRandom = false) {
    SceneObject* markers = SceneObject::Create("Markers");
    for (float z : {0.0f, 0.5f, 1.0f}) SceneObject::Create("Marker", markers)->SetPosition({0, 0, z * length});
    auto* vehicle = SceneObject::Create("Vehicle")->Add<TrafficVehicle>();
    vehicle->Host()->SetLocalScale({2, 2, 4});
    vehicle->Host()->Add<MeshRenderer>()->mesh = Mesh::Box();
    return Placed<Traffic>(SceneObject::Create("Traffic"), [&](Traffic& traffic) {
        traffic.wayPointsParent = markers;
        traffic.carTemplates = {vehicle};
        traffic.maxVehicles = vehicles;
        traffic.repositioningOnStart = atRandom;
    });
}

TEST(Traffic, GoesRoundAtAnEvenSpeed) {
    const Traffic* traffic = TrafficOn(100, 4);
    ASSERT_EQ(traffic->vehicles.size(), 4u);
    const TrafficVehicle& second = *traffic->vehicles[1];
    // Four vehicles share 100 m, so they stand 25 m apart and the second begins at 25.
    EXPECT_NEAR(second.Position().z, 25, 0.5f);
    // 25 frames of 0.04 s make one second, so 25 m/s takes the vehicle from 25 to 50.
    RunFrames(25, 0.04);
    EXPECT_NEAR(second.Position().z, 50, 0.5f) << "25 m/s at any frame rate";
    EXPECT_EQ(second.Host()->Forward(), Vector3::Forward);
    RunFor(3);
    // Three more seconds add 75 m: 50 + 75 = 125, which on a loop of 100 m is 25 again.
    EXPECT_NEAR(second.Position().z, 25, 1);
}

TEST(Traffic, KeepsApartWhereThereIsRoom) {
    // Compares each pair and skips a vehicle with itself, whose distance of 0 would hide the real
    // gap.
    const auto closest = [](const Traffic& traffic) {
        float gap = 1000;
        for (const auto& one : traffic.vehicles)
            for (const auto& other : traffic.vehicles)
                if (one != other) gap = std::min(gap, Distance(one->Position(), other->Position()));
        return gap;
    };
    EXPECT_GE(closest(*TrafficOn(200, 5, true)), 7.5f);
    // Five vehicles on 15 m can't all be 7.5 m apart, so the search for free places has to end
    // without success instead of going on forever.
    EXPECT_LT(closest(*TrafficOn(15, 5, true)), 7.5f) << "gives up on a short loop";
}

TEST(Traffic, BearsLostVehiclesAndARoadWithoutLength) {
    Traffic* traffic = TrafficOn(200, 5);
    Destroy(traffic->vehicles[1]->Host());
    RunFrames(1);
    // The list had a vehicle destroyed a frame ago, and the others must still get places of their
    // own.
    traffic->Repositioning();
    RunFrames(5);
    EXPECT_NE(traffic->vehicles[2]->Position(), traffic->vehicles[3]->Position());

    // No marker or a single one gives a road of length 0. A division by that length would make
    // places infinite or not a number, which isfinite would reveal.
    for (const int markers : {0, 1}) {
        SceneObject* road = SceneObject::Create("Road");
        for (int i = 0; i < markers; ++i) SceneObject::Create("Marker", road)->SetPosition({0, 0, 7});
        traffic->wayPointsParent = road;
        traffic->CreateTraffic();
        traffic->Repositioning();
        RunFrames(5);
        for (const auto& vehicle : traffic->vehicles) EXPECT_TRUE(std::isfinite(vehicle->Position().z));
    }
    EXPECT_FALSE(Journal::Has("missing object"));
}

/// A car that is pushed along z at once.
static TrafficCar* PushedCar(const Vector3& place) {
    SceneObject* root = Thing("Car").At(place.x, place.y, place.z).Box(2, 2, 2).Dynamic(800).Weightless().Place();
    root->Get<Body>()->frozen = Freeze::Rotation;
    return Placed<TrafficCar>(root, [](TrafficCar& car) {
        // Start and end are equal, so the push does not depend on which of them counts.
        car.worldAccelerationStartValue = car.worldAccelerationEndValue = {0, 0, 100};
    });
}

TEST(TrafficCar, DrivesDuringTheRunUntilItHitsTraffic) {
    const GameManager* game = SilentGame();
    const TrafficCar* car = PushedCar({});
    Thing("Bush").At(0, 0, 6).Box(4, 4, 1).Place();
    // The bush stands in front and has no trigger, so it holds the car up without ending its
    // drive. Once it is gone, the car reaches the obstacle, which has one.
    Thing("Obstacle").At(0, 0, 12).Box(4, 4, 1).Place()->Add<TrafficCollisionTrigger>();
    RunFor(1);
    EXPECT_EQ(car->Position(), Vector3::Zero);
    game->OnGameplayStart.Raise();
    RunFor(3);
    EXPECT_TRUE(car->isActive) << "others don't stop it";
    FindObject("Bush")->SetActive(false);
    RunFor(3);
    EXPECT_FALSE(car->isActive);
    // The hit also lifts the lock on rotation that PushedCar set, so the body can tumble.
    EXPECT_EQ(car->Get<Body>()->frozen, Freeze::None);
}

TEST(TrafficCar, IsStoppedByThePlayer) {
    const GameManager* game = SilentGame();
    const TrafficCar* car = PushedCar({});
    const PlayerCar player({0, 0, 5});
    game->OnGameplayStart.Raise();
    RunFor(3);
    EXPECT_TRUE(car->collisionDetected);
}
