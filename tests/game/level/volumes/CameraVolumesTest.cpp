/*
 * Moves a vehicle in and out of volumes by setting its position and watches which camera, or which
 * camera offset, is in use. One volume swaps the following camera for a fixed one, the other lends
 * the follower a different offset. A few frames follow each move, so that entering and leaving are
 * noticed before the check.
 */
#include <gtest/gtest.h>

#include "game/level/volumes/CameraCustomParametersOnTrigger.h"
#include "game/level/volumes/TriggerCamera.h"
#include "tests/support/CameraRig.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(Cameras, AFixedOneWatchesTheVehicleInside) {
    StartedRun run;
    CameraMove* follower = PlaceCamera(run.body);
    auto* bend = Thing("Bend").At(0, 0, 10).Box(10, 10, 4).Trigger().Place()->Add<TriggerCamera>();
    SceneObject* fixed = Thing("Fixed camera").At(30, 0, 10).Place();
    fixed->Add<Camera>();
    fixed->SetActive(false);
    bend->cameraTrans = fixed;
    RunFrames(1);
    run.body->SetPosition({0, 0, 10});
    RunFrames(2);
    EXPECT_TRUE(fixed->IsActive());
    EXPECT_FALSE(follower->Host()->IsActive());
    // The camera stands 30 to the side at the same z as the vehicle, so looking at it means facing
    // along negative x.
    EXPECT_LT(fixed->Forward().x, -0.9f);
    run.body->SetPosition({0, 0, 50});
    RunFrames(2);
    EXPECT_FALSE(fixed->IsActive());
    EXPECT_TRUE(follower->Host()->IsActive());
}

TEST(Cameras, AnotherOffsetHoldsInsideButNotForAMoment) {
    PlayEdition(Edition01);
    PlayerCar car;
    CameraMove* camera = PlaceCamera(car.body);
    const Vector3 usual = camera->deltaVector2, wide(1, 2, 3);
    auto* zone = Thing("Zone").At(0, 0, 50).Box(10, 10, 10).Place()->Add<CameraCustomParametersOnTrigger>();
    zone->newDeltaVector2 = wide;
    zone->multiplyCalls = true;
    RunFrames(1);
    // Stays inside for the given time, checks the offset there and returns the one in force two
    // frames after leaving.
    const auto offsetAfterAStay = [&](double seconds) {
        car.body->SetPosition({0, 0, 50});
        RunFor(seconds);
        EXPECT_EQ(camera->deltaVector2, wide);
        car.body->SetPosition({});
        RunFrames(2);
        return camera->deltaVector2;
    };
    // After a stay of 0.1 s the wide offset remains; a stay of 0.5 s lets the usual one return.
    EXPECT_EQ(offsetAfterAStay(0.1), wide);
    EXPECT_EQ(offsetAfterAStay(0.5), usual);
    RunFor(2.6);
    // This stay begins with the usual offset, so finding the wide one inside proves that the zone
    // has taken effect anew.
    EXPECT_EQ(offsetAfterAStay(0.5), usual) << "it works again";
}
