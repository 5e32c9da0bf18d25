/*
 * Lets a barrel rise from under water and checks the height at which it comes to rest. PlaceWater
 * and PlaceFloat set the scene, the water first, and long runs give the drag time to calm the
 * barrel. The resting height must be 0.25 below the surface in one water, where two overlap and
 * after a move to another.
 */
#include <gtest/gtest.h>

#include "engine/physics/Physics.h"
#include "game/level/water/Buoyancy.h"
#include "game/level/water/WaterBody.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

void PlaceWater(float z, float surface) {
    // The box is 20 high and its centre lies 10 below the given surface, so its top is the
    // surface. It reaches 10 to either side of z.
    SceneObject* water = Thing("Water").At(0, surface - 10, z).Box(20, 20, 20).Trigger().Place();
    water->tag = "Water";
    water->Add<WaterBody>();
}

Body* PlaceFloat() {
    SceneObject* object = Thing("Barrel").At(0, -2, 0).Box(1, 1, 1).Dynamic(50).Place();
    object->Get<Body>()->drag = 2;
    object->Add<Buoyancy>();
    // A round value set here, so that the outcome does not hang on the gravity in force before.
    Physics::gravity = Vector3(0, -10, 0);
    return object->Get<Body>();
}

TEST(BuoyancyInWater, HoldsItsBodyAtTheSurface) {
    PlaceWater(0, 0);
    Body* barrel = PlaceFloat();
    RunFor(10);
    EXPECT_NEAR(barrel->Position().y, -0.25f, 0.1f);  // where a quarter more lift carries its weight
    EXPECT_TRUE(barrel->Get<Buoyancy>()->IsFloating());
}

TEST(BuoyancyInWater, LiftsWhereTwoWatersOverlap) {
    PlaceWater(0, 0);
    // This water covers z -5 to 15 and the first one -10 to 10, so the barrel at 0 is in both.
    // Were the lift counted twice, it would rest higher.
    PlaceWater(5, 0);
    Body* barrel = PlaceFloat();
    RunFor(10);
    EXPECT_NEAR(barrel->Position().y, -0.25f, 0.1f);
}

TEST(BuoyancyInWater, TakesTheSurfaceOfTheNextWater) {
    PlaceWater(0, 0);
    PlaceWater(20, 3);
    Body* barrel = PlaceFloat();
    RunFor(5);
    // Put down 3 below the second surface, so it has to rise to 3 - 0.25 = 2.75 and not stay at
    // the level of the first water.
    barrel->SetPosition({0, 0, 20});
    RunFor(10);
    EXPECT_NEAR(barrel->Position().y, 2.75f, 0.1f);
}

}  // namespace
