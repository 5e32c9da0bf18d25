/*
 * Asks the physics world about placed shapes through rays, sweeps, overlaps and penetration tests,
 * and compares the answers with distances worked out by hand. Queries are made right after placing
 * or moving things, with no frame run in between, so they have to see current poses. Triggers take
 * part unless a query is told to ignore them.
 */
#include <gtest/gtest.h>

#include "engine/physics/Physics.h"
#include "engine/render/Mesh.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {
// Keeps the order of the hits and ends each name with a space, so the expected strings also check
// sorting and need that last space.
std::string Names(const std::vector<Hit>& hits) {
    std::string names;
    for (const Hit& hit : hits) names += hit.collider->ObjectName() + " ";
    return names;
}
}  // namespace

TEST(Queries, ARaySkipsWhatItStartsInAndASweepOfAllBeginsWithIt) {
    Thing("Volume").Box(4, 4, 4).Trigger().Place();
    SceneObject* ball = Thing("Ball").At(0, 0, 10).Ball(1).Place();
    Thing("Crate").At(0, 0, 20).Box(2, 2, 2).Place();

    // The ray starts inside Volume, which is passed over. The ball's near side is at 10 - 1 = 9,
    // facing back along the ray.
    const auto hit = Physics::Ray({0, 0, 0}, Vector3::Forward);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->object, ball);
    EXPECT_NEAR(hit->distance, 9, 0.001f);
    EXPECT_NEAR(hit->normal.z, -1, 0.001f);
    EXPECT_EQ(Names(Physics::RayAll({0, 0, -5}, {0, 0, 2})), "Volume Ball Crate ");
    // The limit is in world units whatever the direction's length: from z = -5 it ends at 11, past
    // the ball's front at 9 but short of the crate's at 19. Scaled by the direction's length of 2
    // it would reach the crate.
    EXPECT_EQ(Names(Physics::RayAll({0, 0, -5}, {0, 0, 2}, 16)), "Volume Ball ");

    const Physics::Sphere probe{{0, 0, 0}, 0.5f};
    EXPECT_EQ(Physics::Sweep(probe, Vector3::Forward)->object, ball);
    const std::vector<Hit> all = Physics::SweepAll(probe, Vector3::Forward);
    EXPECT_EQ(Names(all), "Volume Ball Crate ");
    // A sweep, unlike a ray, reports what it already overlaps, at distance 0. The ball follows at
    // 9 minus the probe's radius, 8.5.
    EXPECT_EQ(all[0].distance, 0);
    EXPECT_NEAR(all[1].distance, 8.5f, 0.01f);
    // Without a direction there is no sweep at all, but a sweep of length 0 still finds the shape
    // around its start.
    EXPECT_TRUE(Physics::SweepAll(probe, {}).empty());
    EXPECT_EQ(Names(Physics::SweepAll(probe, Vector3::Forward, 0)), "Volume ");
    EXPECT_FALSE(Physics::Ray({0, 0, -5}, Vector3::Forward, 0));
    EXPECT_FALSE(Physics::Ray({0, 0, -5}, Vector3::Forward, 100, LayerMask{1u << 5}));
    EXPECT_EQ(Physics::Ray({0, 0, -5}, Vector3::Forward, 100, LayerMask::All, Triggers::Ignore)->object, ball);
}

TEST(Queries, SeeEveryPoseSetBefore) {
    SceneObject* group = Thing("Group").Place();
    SceneObject* crate = Thing("Crate", group).At(0, 0, 5).Box(1, 1, 1).Place();
    EXPECT_TRUE(Physics::Ray({0, 5, 5}, Vector3::Down));
    // A quarter turn of the parent carries the crate from (0, 0, 5) to (5, 0, 0).
    group->SetAngles({0, 90, 0});
    EXPECT_FALSE(Physics::Ray({0, 5, 5}, Vector3::Down));
    EXPECT_TRUE(Physics::Ray({5, 5, 0}, Vector3::Down));
    group->SetLocalScale({2, 1, 2});
    // Doubling the group puts the crate at x = 10 and makes it 2 wide, so it covers 9 to 11 and
    // this ray passes just inside a corner.
    EXPECT_TRUE(Physics::Ray({10.9f, 5, 0.9f}, Vector3::Down));
    crate->SetActive(false);
    EXPECT_FALSE(Physics::Ray({10, 5, 0}, Vector3::Down));
}

TEST(Queries, ShapesAreFoundInCreationCallsOfObjectsThatComeBeforeThem) {
    // A local class cannot use the function's automatic variables, so the result has to be static.
    static Static<bool> found(false);
    struct Prober : Component {
        void OnCreate() override { found = Physics::Ray({0, 5, 0}, Vector3::Down).has_value(); }
    };
    SceneObject* original = Thing("Level").Place();
    // Switched off before the prober is added, so its creation call waits for the active copy.
    // There the prober sits on the parent, and the ground's shape on the child has to be known
    // already.
    original->SetActive(false);
    original->Add<Prober>();
    Thing("Ground", original).Box(10, 1, 10).Place();
    SceneObject* copy = Copy(original);
    copy->SetActive(true);
    EXPECT_TRUE(found);
}

TEST(Queries, OverlapsFindTheShapesThatTouchAProbe) {
    Thing("Volume").Box(4, 4, 4).Trigger().Place();
    SceneObject* body = Thing("Body").At(5, 0, 0).Dynamic().Place();
    Thing("Left", body).At(-1, 0, 0).Box(1, 1, 1).Place();
    Thing("Right", body).At(1, 0, 0).Box(1, 1, 1).Place();
    // The probe spans x = 1.9 to 4.1 and so reaches Volume, ending at 2, and Left, starting at
    // 3.5. With radius 0.4 it fits into the gap between them.
    EXPECT_EQ(Physics::Overlap(Physics::Sphere{{3, 0, 0}, 1.1f}).size(), 2u);
    const auto found = Physics::Overlap(Physics::Box{{6, 0, 0}, {0.3f, 0.3f, 0.3f}, Quaternion::Euler(0, 45, 0)});
    ASSERT_EQ(found.size(), 1u);
    EXPECT_EQ(found[0]->ObjectName(), "Right");
    EXPECT_FALSE(Physics::Touches(Physics::Sphere{{3, 0, 0}, 0.4f}));
    EXPECT_FALSE(Physics::Touches(Physics::Sphere{{0, 0, 0}, 1}, LayerMask::All, Triggers::Ignore));
}

TEST(Queries, PenetrationFreesOneColliderFromAnother) {
    Collider* box = Thing("Box").Box(2, 2, 2).Place()->Get<Collider>();
    Collider* ball = Thing("Ball").At(0, 1.4f, 0).Ball(0.5f).Place()->Get<Collider>();
    // The direction is the way the first collider must move to get free, so swapping the arguments
    // turns it round. The ball's lowest point is at 0.9 and the box's top at 1, hence a depth of
    // 0.1.
    const auto up = Physics::Penetration(*ball, *box), down = Physics::Penetration(*box, *ball);
    ASSERT_TRUE(up && down);
    EXPECT_NEAR(up->direction.y, 1, 0.01f);
    EXPECT_NEAR(up->distance, 0.1f, 0.01f);
    EXPECT_NEAR(down->direction.y, -1, 0.01f);
    ball->SetPosition({0, 1.6f, 0});
    EXPECT_FALSE(Physics::Penetration(*ball, *box));
}

TEST(Queries, MeshesAreHitFromBothSidesWithTheNormalOfTheirScaledFaces) {
    SceneObject* ramp = Thing("Ramp").Place();
    auto* collider = ramp->Add<MeshCollider>();
    collider->mesh =
        Mesh::Triangles(std::vector<Vector3>{{-5, 0, -5}, {-5, 1, 5}, {5, 1, 5}, {-5, 0, -5}, {5, 1, 5}, {5, 0, -5}});
    // The mesh rises 1 over a length of 10; ten times the height makes it a 45 degree slope that
    // passes y = 5 in the middle. The normal has to be that of the scaled face, with y and z
    // equally large.
    ramp->SetLocalScale({1, 10, 1});
    const auto above = Physics::Ray({0, 20, 0}, Vector3::Down), below = Physics::Ray({0, -20, 0}, Vector3::Up);
    ASSERT_TRUE(above && below);
    EXPECT_NEAR(above->point.y, 5, 0.001f);
    EXPECT_NEAR(below->point.y, 5, 0.001f);
    EXPECT_NEAR(above->normal.y, std::sqrt(0.5f), 0.001f);
    EXPECT_NEAR(above->normal.z, -std::sqrt(0.5f), 0.001f);
}
