/*
 * Checks how the driving camera follows a vehicle. The camera glides towards an anchor object, and
 * each preset decides what that anchor hangs on: the unit, its body or the level. The tests switch
 * presets, force another place and target, turn and zoom with fingers, and rebuild the vehicle
 * under the camera. Distances are compared after several seconds where the camera glides, and at
 * once where it has to jump.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiText.h"
#include "game/delivery/driving/TrainCamera.h"
#include "tests/support/DeliveryTrain.h"
#include "tests/support/Screen.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;

namespace {
/// A camera with three presets: on the train and free to move, on its body, on the level.
struct Filmed : DeliveryTrain {
    TrainContainer* train = Add({RailcarType::locomotive});
    TrainCamera* camera = SceneObject::Create("Camera")->Add<TrainCamera>();

    Filmed() {
        game->mainTrain = train;
        // The train is switched off so that it stays a fixed point for the distances measured
        // below.
        train->SetEnabled(false);
        camera->mainCamera = camera->Host()->Add<Camera>();
        camera->cameraIndexTxt = SceneObject::Create("Number")->Add<UiText>();
        camera->levelParentTrans = SceneObject::Create("Level");
        camera->cameraSettings.resize(3);
        camera->cameraSettings[0].setPatentToTrain = camera->cameraSettings[0].allowMove = true;
        camera->cameraSettings[0].initLocalPosition = {0, 5, -10};
        camera->cameraSettings[1].setPatentToTrain = camera->cameraSettings[1].setPatentToMeshTransform = true;
        camera->InitCameraAfterLevelLoad();
        RunFrames(1);
    }
};
}  // namespace

TEST(DeliveryCamera, ButtonGoesThroughThePresets) {
    Filmed scene;
    SceneObject* anchor = scene.camera->cameraTargetIntermediaryTransform;
    RailcarController& unit = *scene.train->railcars[0];
    EXPECT_EQ(anchor->Parent(), unit.Host());
    scene.camera->SwitchCamera();
    EXPECT_TRUE(unit.chassis.railwayMeshTransform == anchor->Parent());
    // The third preset sets neither parent flag, so the anchor goes to the level.
    scene.camera->SwitchCamera();
    EXPECT_TRUE(scene.camera->levelParentTrans == anchor->Parent());
    // The label counts from one: index 2 shows "3", and the next press wraps round to index 0,
    // shown as "1".
    EXPECT_EQ(scene.camera->cameraIndexTxt->Text(), "3");
    scene.camera->SwitchCamera();
    EXPECT_EQ(scene.camera->cameraIndexTxt->Text(), "1");
}

TEST(DeliveryCamera, GlidesBehindTheVehicleAndToAStopsView) {
    Filmed scene;
    const Vector3 train = scene.train->railcars[0]->Position();
    scene.camera->cameraSettings[0].lookAtTarget = true;
    RunFor(5);
    EXPECT_NEAR(Distance(scene.camera->Position(), train + Vector3(0, 5, -10)), 0, 0.05);
    // The camera stands at (0, 5, -10) from the train, so looking at it means the opposite
    // direction, (0, -5, 10).
    EXPECT_LT(AngleBetween(scene.camera->Host()->Forward(), Vector3(0, -5, 10)), 1);

    auto* place = SceneObject::Create("Place");
    // The place lies 20 to the right of the train, so from there the train is to the left.
    place->SetPosition(train + Vector3(20, 0, 0));
    scene.camera->UseForceIntermediaryTransform(place);
    scene.camera->UseForcesLookAtTransform(scene.train->railcars[0]->Host());
    RunFor(5);
    EXPECT_NEAR(Distance(scene.camera->Position(), place->Position()), 0, 0.05);
    EXPECT_LT(AngleBetween(scene.camera->Host()->Forward(), Vector3::Left), 1);
}

TEST(DeliveryCamera, OneFingerTurnsAndTwoZoom) {
    Filmed scene;
    RunFor(5);
    const Quaternion before = scene.camera->Rotation();
    Finger first(0), second(1);
    first.At(500, 500).Down().MoveTo(540, 500);
    EXPECT_NEAR(AngleBetween(before, scene.camera->Rotation()), 1.5f, 0.01f) << "not the 4 degrees of 40 pixels";

    // The fingers are 60 pixels apart here and 160 after the next move. These 100 pixels narrow
    // the view by 8 degrees.
    second.At(600, 500).Down();
    const float view = scene.camera->mainCamera->fieldOfView;
    second.MoveTo(700, 500);
    EXPECT_NEAR(scene.camera->mainCamera->fieldOfView, view - 8, 0.01f);
    // Another 800 pixels would take off 64 degrees and go below zero, so the view stops at 20. It
    // returns to 60 once both fingers are up.
    second.MoveTo(1500, 500);
    EXPECT_EQ(scene.camera->mainCamera->fieldOfView, 20);
    first.Up();
    second.Up();
    RunFor(10);
    EXPECT_EQ(scene.camera->mainCamera->fieldOfView, 60);
}

TEST(DeliveryCamera, StartsBehindAVehicleThatComesAfterTheLevel) {
    Filmed scene;
    scene.AddToCatalogue(RailcarType::locomotive);
    scene.train->DestroyTrain();
    // The list is empty now, so the camera has no unit to start behind and must wait for one.
    scene.train->railcars.clear();
    // Far away, so the check can't pass by chance. No frames run after CreateTrain, which means
    // the camera has to be placed at once and not glide.
    scene.camera->SetPosition({500, 0, 0});
    scene.camera->InitCameraAfterLevelLoad();
    scene.train->CreateTrain({RailcarType::locomotive});
    const SceneObject* unit = scene.train->railcars[0]->Host();
    EXPECT_NEAR(Distance(scene.camera->Position(), unit->PointToWorld(scene.camera->initPositionDelta)), 0, 1e-3);
}

TEST(DeliveryCamera, AnchorOutlivesARebuiltVehicle) {
    Filmed scene;
    scene.AddToCatalogue(RailcarType::locomotive);
    // The anchor hangs on a unit that is destroyed here. It has to leave that unit in time and
    // then hang on the new one, or the camera would lose its target.
    scene.train->DestroyTrain();
    scene.train->CreateTrain({RailcarType::locomotive});
    RunFrames(2);
    ASSERT_TRUE(scene.camera->cameraTargetIntermediaryTransform);
    EXPECT_EQ(scene.camera->cameraTargetIntermediaryTransform->Parent(), scene.train->railcars[0]->Host());
}
