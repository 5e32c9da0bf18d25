/*
 * Checks things that fall into, float on or lie in water. Water gives a wide box whose top is at
 * height 0, and most heights in the tests are measured against that. Components slow falling
 * bodies, mark splashes, push a floe, carry a raft and move a lily aside. Where a component has a
 * resting state, the tests wait long enough to see it return there.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/physics/Physics.h"
#include "game/core/picture/QualityManager.h"
#include "game/level/water/LillyAnim.h"
#include "game/level/water/SimpleIceFloe.h"
#include "game/level/water/StableFloatingRigidbody.h"
#include "game/level/water/WaterSlowDownTrigger.h"
#include "game/level/water/WaterSplashTrigger.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

/// From height 0 down.
SceneObject* Water() {
    return Thing("Water").At(0, -10, 0).Box(100, 20, 100).Trigger().Layer(Layers::Number("Water")).Place();
}

}  // namespace

// Three bodies fall alike at 20 m/s and differ in one respect each. The plain crate keeps a
// quarter of its speed and gets drag; the one on the car layer and the one without gravity are
// left alone.
TEST(WaterBody, TakesTheSpeedOfWhatFallsIn) {
    Water()->Add<WaterSlowDownTrigger>();
    const auto fall = [](float x, int layer) {
        Body* body = Thing("Crate").At(x, 1, 0).Box(1, 1, 1).Layer(layer).Dynamic().Place()->Get<Body>();
        body->SetVelocity({0, -20, 0});
        return body;
    };
    const Body *crate = fall(0, 0), *car = fall(5, VehicleLayers::CarLayerValue());
    Body* balloon = fall(10, 0);
    balloon->useGravity = false;
    RunFrames(4);
    EXPECT_NEAR(crate->Velocity().y, -5, 0.5f);
    EXPECT_FLOAT_EQ(crate->drag, 2);
    EXPECT_LT(car->Velocity().y, -19);
    EXPECT_FLOAT_EQ(balloon->Velocity().y, -20);
}

// No water is placed here, so the marker's own height decides. Height 0 already counts as wet, and
// rising to 1 clears hasPlayed so that the next dip can play again.
TEST(Splash, OncePerDipInHighQuality) {
    auto* marker = Thing("Marker").At(0, 1, 0).Place()->Add<WaterSplashTrigger>();
    const auto isWet = [&](float height) {
        marker->SetPosition({0, height, 0});
        RunFrames(1);
        return marker->hasPlayed;
    };
    QualityManager::HqEnabledStatic = false;
    EXPECT_FALSE(isWet(-1));
    QualityManager::HqEnabledStatic = true;
    EXPECT_TRUE(isWet(0));
    EXPECT_FALSE(isWet(1));
    EXPECT_TRUE(isWet(-1));
}

TEST(IceFloe, DriftsAwayFromTheShipAndRestsAgain) {
    // Lifts the top of the water to 2.1, just above the centre of the floe at height 2.
    Water()->SetPosition({0, -7.9f, 0});
    auto* floe = Thing("Floe").At(0, 2, 1).Box(1, 0.2f, 1).Dynamic().Place()->Add<SimpleIceFloe>();
    RunFrames(2);
    EXPECT_FALSE(floe->active);
    // The ship reaches to z 0.8 and the floe begins at 0.5, so they overlap, with the ship on the
    // side of smaller z. The floe therefore has to drift towards greater z.
    SceneObject* ship = Thing("Ship").At(0, 2, 0.3f).Box(1, 1, 1).Trigger().Dynamic().Place();
    RunFrames(3);
    EXPECT_TRUE(floe->active);
    Destroy(ship);
    RunFor(5.2);
    EXPECT_FALSE(floe->active);
    EXPECT_GT(floe->Position().z, 1.5f);
    // The drift is level: after coming to rest the floe is still at its first height and kinematic
    // again.
    EXPECT_FLOAT_EQ(floe->Position().y, 2);
    EXPECT_TRUE(floe->Get<Body>()->kinematic);

    // A missing collider is reported as soon as the component is added, before a frame runs.
    SceneObject::Create("Floe without a shape")->Add<SimpleIceFloe>();
    EXPECT_TRUE(Journal::Has("[DUNMIR][BŁĄD] SimpleIceFloe requires a Collider component."));
}

TEST(FloatingBody, FallsLikeOthersAndFloatsInWater) {
    SceneObject* water = Water();
    const auto place = [](float x) {
        SceneObject* raft = Thing("Raft").At(x, 3, 0).Box(2, 1, 2).Dynamic(50).Turned(0, 0, 20).Place();
        // Inactive while the component is set up, so each raft can still get its own mask or
        // offsets before it wakes.
        raft->SetActive(false);
        auto* floating = raft->Add<StableFloatingRigidbody>();
        floating->buoyancy = 2;
        floating->waterDrag = 3;
        floating->buoyancyOffsets = {{-1, 0, -1}, {1, 0, -1}, {-1, 0, 1}, {1, 0, 1}};
        return floating;
    };
    // The three differ in their settings: raft is complete, stone has no water mask, and plank has
    // no offsets. For plank it is enough that running without lift points does no harm.
    StableFloatingRigidbody *raft = place(0), *stone = place(20), *plank = place(-20);
    plank->buoyancyOffsets.clear();
    plank->waterMask = {1u << water->layer};
    plank->Host()->SetActive(true);
    raft->waterMask = {1u << water->layer};
    SceneObject* crate = Thing("Crate").At(40, 3, 0).Box(1, 1, 1).Dynamic().Place();
    raft->Host()->SetActive(true);
    stone->Host()->SetActive(true);
    RunFor(0.5);
    // After 0.5 s of fall, about 1.2 m from height 3, neither has reached the water, so the raft
    // must match a plain crate.
    EXPECT_NEAR(raft->Position().y, crate->Position().y, 0.01f);
    RunFor(10);
    // A buoyancy of 2 carries the weight with half of the raft under water. It is 1 high, so its
    // centre then lies at the surface.
    EXPECT_NEAR(raft->Position().y, 0, 0.01f) << "half under water, it is carried";
    // The raft started tilted by 20 degrees, where this value would be about 0.94, so it must have
    // righted itself.
    EXPECT_NEAR(raft->Host()->Up().y, 1, 0.02f);
    // The stone is over the same water, but with no mask it finds none and falls through.
    EXPECT_LT(stone->Position().y, -50);
}

// The passer starts right of the centre, so the lily gives way to the left. Its path grows with
// the speed, 0.125 for 1 m/s and 0.25 for 5 m/s, and a passer that stands still does not move it.
TEST(WaterLily, SlidesAsideTheFartherTheFasterThePasserIs) {
    for (const auto& [speed, way] : {std::pair(1.0f, 0.125f), {5.0f, 0.25f}, {0.0f, 0.0f}}) {
        SceneObject* lily = Thing("Lily").At(0, 0, 0).Ball(0.5f).Trigger().Place();
        auto* leaf = lily->Add<LillyAnim>();
        // Held at its farthest point for 1 s, the lily can be measured 0.3 s after the passer has
        // stopped; the 1.5 s after that cover the rest of the hold and the way back.
        leaf->holdAtMaxDuration = 1;
        SceneObject* frog = Thing("Frog").At(0.4f, 0, 0).Ball(0.1f).Kinematic().Place();
        RunFrames(1);
        for (int i = 0; i < 26; ++i) {
            frog->Move({speed * 0.02f, 0, 0});
            RunFrames(1);
        }
        RunFor(0.3);
        EXPECT_NEAR(lily->Position().x, -way, 0.002f) << speed;
        RunFor(1.5);
        EXPECT_EQ(lily->Position(), Vector3::Zero);
        Destroy(lily);
        Destroy(frog);
        RunFrames(1);
    }
}

TEST(WaterLily, BobsNearTheCameraAndForgetsAPasserThatIsGone) {
    SceneObject* eye = Thing("Eye").At(0, 0, -10).Place();
    eye->tag = "MainCamera";
    eye->Add<Camera>();
    SceneObject* lily = Thing("Lily").Ball(0.5f).Trigger().Place();
    lily->Add<LillyAnim>()->idleFrequency = 1;
    RunFor(0.3);
    EXPECT_NE(lily->Position(), Vector3::Zero);
    // At 50 away the idle motion stops and the lily is back exactly at its place. The camera stays
    // there, so bobbing cannot blur the last check either.
    eye->SetPosition({0, 0, -50});
    RunFor(0.3);
    EXPECT_EQ(lily->Position(), Vector3::Zero);

    SceneObject* frog = Thing("Frog").Ball(0.1f).Kinematic().Place();
    RunFrames(5);
    // Destroyed while it still touches the lily, which must let go of it and stay at its resting
    // place.
    Destroy(frog);
    RunFor(1);
    EXPECT_EQ(lily->Position(), Vector3::Zero);
}
