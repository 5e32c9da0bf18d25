/*
 * Checks what settles at the start of a run: the camera angles, a gate that waits for a touch and
 * the vehicle's starting place. The order of events is the subject. Camera settings replace one
 * another in turn, the gate stands still until input comes, and the vehicle has to return to its
 * first parent when the level unloads.
 */
#include <gtest/gtest.h>

#include "game/core/levels/LevelSelectController.h"
#include "game/level/volumes/SetMoveCameraParametersPerLevel.h"
#include "game/level/volumes/SetRotation.h"
#include "game/level/volumes/StartingPlayerLocation.h"
#include "tests/support/CameraRig.h"
#include "tests/support/SmallEconomy.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(RunStart, LevelsCameraComesAfterThatOfTheVehicle) {
    SmallEconomy().Open();
    CameraMove* camera = PlaceCamera(nullptr);
    const auto place = [](const Vector3& angles) {
        auto* setting = SceneObject::Create("Camera setting")->Add<SetMoveCameraParametersPerLevel>();
        setting->flyingAndLandingTargetRotationEuler = angles;
        return setting;
    };
    const Vector3 atOnce(1, 0, 0), ofVehicle(2, 0, 0), ofLevel(3, 0, 0), ofLevelForCar(4, 0, 0);
    place(atOnce);
    place(ofVehicle)->itsFromVehicle = true;
    auto* level = place(ofLevel);
    level->useAfterVehicle = true;
    // Vehicle names are compared with their case. If "cara" matched CarA, the first entry would
    // win with its empty settings; instead the second entry applies, and its angles also go before
    // the level's general ones.
    level->customPerVehicles = {{{"cara"}, {}}, {{"CarB", "CarA"}, ofLevelForCar}};
    RunFrames(1);
    EXPECT_EQ(camera->flyingAndLandingTargetRotationEuler, atOnce);
    GameManager::Instance()->StartGameplay();
    // No frame has run since the start, so the vehicle's setting is in force first; the level's
    // follows within two frames.
    EXPECT_EQ(camera->flyingAndLandingTargetRotationEuler, ofVehicle);
    RunFrames(2);
    EXPECT_EQ(camera->flyingAndLandingTargetRotationEuler, ofLevelForCar);
    Destroy(level->Host());
    RunFrames(1);
    EXPECT_EQ(camera->flyingAndLandingTargetRotationEuler, ofVehicle) << "the next level has its own";
}

TEST(RunStart, GateTurnsFromTheFirstTouchOn) {
    Screen screen;
    auto* gate = SceneObject::Create("Gate")->Add<SetRotation>();
    gate->targetLocalRotationEuler = {0, 90, 0};
    gate->speed = 45;
    gate->enableOnInput = true;
    RunFor(1);
    EXPECT_EQ(gate->Rotation(), Quaternion::Identity);
    Finger().At(100, 100).Down().Up();
    RunFor(0.9);
    // 0.9 s at 45 degrees a second make 40.5, within the tolerance. The full 90 take 2 s, so the
    // gate is done after the next 1.5 s and has switched itself off.
    EXPECT_NEAR(gate->Host()->Angles().y, 42, 4);
    RunFor(1.5);
    EXPECT_NEAR(gate->Host()->Angles().y, 90, 0.001f);
    EXPECT_FALSE(gate->IsEnabled());
}

TEST(StartingPlace, LendsTheVehicleToTheLevel) {
    StartedRun run;
    SceneObject* home = run.car->Host()->Parent();
    auto* start = Thing("Start").At(0, 30, -80).Place()->Add<StartingPlayerLocation>();
    LevelSelectController::LevelLoadedEvent.Raise("Level01", true, {});
    // Announced twice on purpose: the parent remembered for the way back must still be the first
    // one, which home holds.
    LevelSelectController::LevelLoadedEvent.Raise("Level01", true, {});
    EXPECT_EQ(run.car->Position(), Vector3(0, 30, -80));
    LevelSelectController::LevelUnloadingEvent.Raise("Level01");
    EXPECT_EQ(run.car->Host()->Parent(), home);
    // The vehicle has been given back by now, so destroying the starting place must not take it
    // along.
    Destroy(start->Host());
    RunFrames(1);
    EXPECT_TRUE(run.car->Host()->IsActive());
}
