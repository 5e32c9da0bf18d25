/*
 * Checks colliders by themselves and as the shapes of bodies: bounds, nearest points, convex
 * meshes, rolling over mesh seams and bouncing. The first tests ask a placed shape directly; the
 * later ones let bodies fall or roll for a set time and watch their height and speed.
 */
#include <gtest/gtest.h>

#include "engine/math/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/Mesh.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(Colliders, TellTheirBoundsAndNearestPoint) {
    // The turn lays the side of 6 along x, so the box reaches from 7 to 13 there. A point inside
    // is its own nearest point.
    Collider* box = Thing("Box").At(10, 0, 0).Turned(0, 90, 0).Box(2, 2, 6).Place()->Get<Collider>();
    EXPECT_NEAR(box->WorldBounds().extents.x, 3, 0.001f);
    EXPECT_NEAR(box->WorldBounds().extents.z, 1, 0.001f);
    EXPECT_EQ(box->Nearest({0, 0, 0}), Vector3(7, 0, 0));
    EXPECT_EQ(box->Nearest({9, 0.5f, 0}), Vector3(9, 0.5f, 0));

    SceneObject* capsuleObject = Thing("Capsule").Place();
    auto* capsule = capsuleObject->Add<CapsuleCollider>();
    EXPECT_NEAR(capsule->WorldBounds().extents.y, 1, 0.001f);
    EXPECT_NEAR(Distance(capsule->Nearest({5, 0, 0}), {0.5f, 0, 0}), 0, 0.001f);
    EXPECT_NEAR(Distance(capsule->Nearest({0, 5, 0}), {0, 1, 0}), 0, 0.001f);
}

TEST(Colliders, AMeshTurnsConvexOnlyWhenItSpansAVolume) {
    auto* flat = Thing("Flat").Place()->Add<MeshCollider>();
    flat->mesh = Mesh::Plane();
    // A plane has no volume, so the attempt fails and must leave the flag unset.
    EXPECT_FALSE(flat->TryMakeConvex());
    EXPECT_FALSE(flat->convex);
    flat->mesh = Mesh::Box();
    EXPECT_TRUE(flat->TryMakeConvex());
}

TEST(Colliders, AMeshOnAFreeBodyIsSolidAndRestsOnItsHull) {
    Ground();
    SceneObject* crate = Thing("Crate").At(0, 2, 0).Place();
    crate->Add<MeshCollider>()->mesh = Mesh::Box();
    crate->Add<Body>();
    RunFor(3);
    EXPECT_NEAR(crate->Position().y, 0.5f, 0.02f);
    for (int i = 0; i < 100; ++i) {
        // A radius of 0.49 keeps the start inside the crate. Adding up to a direction on the unit
        // sphere keeps it from pointing down, so the ray cannot find the ground and any hit would
        // be the crate's own hull.
        const Vector3 inside = crate->PointToWorld(Random::Shared().InSphere() * 0.49f);
        EXPECT_FALSE(Physics::Ray(inside, Random::Shared().OnSphere() + Vector3::Up));
    }
}

TEST(Colliders, ABallRollsSmoothlyOverTheSeamsOfAMesh) {
    SceneObject* strip = Thing("Strip").Place();
    strip->Add<MeshCollider>()->mesh = Mesh::HeightStrip(std::vector<float>(60, 0.0f), 10, 1);
    SceneObject* ball = Thing("Ball").At(0, 0.5f, 2).Ball(0.5f).Dynamic().Place();
    ball->Get<Body>()->angularDrag = 0;
    // Rolling without slipping at 15 with a radius of 0.5 needs a spin of 30, so the limit has to
    // lie above that. A bump at a seam would then show in the height or as lost speed.
    ball->Get<Body>()->maxSpin = 50;
    ball->Get<Body>()->SetVelocity({0, 0, 15});
    ball->Get<Body>()->SetSpin({30, 0, 0});
    for (int i = 0; i < 100; ++i) {
        RunFrames(1);
        ASSERT_NEAR(ball->Position().y, 0.5f, 0.02f);
    }
    EXPECT_NEAR(ball->Get<Body>()->Velocity().z, 15, 0.5f);
}

TEST(Colliders, BounceAndSlideByTheMeanOfTheirMaterials) {
    auto* rubber = Make<PhysicsMaterial>();
    rubber->bounciness = 1;
    Ground()->Get<Collider>()->material = rubber;
    SceneObject* ball = Thing("Ball").At(0, 5.5f, 0).Ball(0.5f).Dynamic().Place();
    float highest = 0;
    bool hasHit = false;
    for (int i = 0; i < 150; ++i) {
        RunFrames(1);
        // The highest point counts only after the first upward movement, otherwise the starting
        // height of 5.5 would win.
        hasHit = hasHit || ball->Get<Body>()->Velocity().y > 0;
        if (hasHit) highest = std::fmax(highest, ball->Position().y);
    }
    // Half of the speed comes back, so a quarter of the height.
    EXPECT_NEAR(highest, 0.5f + 5 / 4.0f, 0.25f);
}
