/*
 * Runs the gameplay cameras through simulated frames and checks where they end up, how fast they
 * follow and which of them owns the picture. Two fixtures prepare the scene: one has a weightless
 * body with the camera that follows it, the other adds an economy scene, a rider and a second
 * camera object that plays an opening. A test sets fields or raises an event, lets frames or
 * seconds pass, and then compares the camera with the body it follows. The volume test calls the
 * trigger methods directly and needs no frames.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/cameras/CameraController.h"
#include "game/vehicles/cameras/CameraMoveSimple.h"
#include "game/vehicles/cameras/CameraPOV.h"
#include "game/vehicles/cameras/CameraParameters.h"
#include "game/vehicles/cameras/CameraRotationTrigger.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"
#include "tests/support/Bodies.h"
#include "tests/support/CameraRig.h"
#include "tests/support/Edition.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

// Gives a test a body and the camera placed for it. The edition is chosen first, and the body has
// to exist before PlaceCamera, which takes it as its argument.
class LevelCameras : public testing::Test {
protected:
    void SetUp() override {
        PlayEdition(Edition01);
        body = Thing("Player").Dynamic().Weightless().Place()->Get<Body>();
        camera = PlaceCamera(body);
    }
    Body* body;
    CameraMove* camera;
};

// The body and camera are shared by both passes. After the first pass the lerp speed stands at 1,
// so the 0.1 expected right after the event also shows that a later intro starts from the slow
// value again.
TEST_F(LevelCameras, IntroLeadsOverToAQuickerCamera) {
    for (const float duration : {1.0f, 0.0f}) {
        auto* level = Placed<CameraParameters>(SceneObject::Create("Level"), [&](CameraParameters& level) {
            level.changeCameraLerpOnJump = true;
            level.changeCameraLerpDurationOnJump = duration;
            level.changeCameraDeltaVector1OnJump = true;
        });
        RunFrames(1);
        EXPECT_EQ(CameraMove::AutoRotationSpeed, 1000);
        AnimationBeginningGame::OnAnimationEnded.Raise();
        EXPECT_EQ(camera->CameraLerpSpeed, 0.1f);
        RunFor(duration / 2);
        // Half way through a duration of 1 the speed is 0.1 + (1 - 0.1) * 0.5 = 0.55. With a
        // duration of 0 the RunFor above covers no time, so the value set by the event is still
        // 0.1.
        EXPECT_NEAR(camera->CameraLerpSpeed, duration > 0 ? 0.55f : 0.1f, 0.03f);
        // This brings the total to 1.5 seconds for the long change and 1 second for the immediate
        // one, so both are past their end.
        RunFor(1);
        EXPECT_EQ(camera->CameraLerpSpeed, 1);
        EXPECT_EQ(camera->deltaVector1, level->deltaVector1OnJump);
        // The level's parameters go before the next pass creates its own, so two sets never
        // compete for the camera.
        Destroy(level);
        RunFrames(1);
    }
}

// The volume has to keep its rotation until the last collider of the vehicle has left. Front and
// rear are separate colliders under one vehicle, so a single exit must not restore the camera.
TEST_F(LevelCameras, VolumeTurnsTheCameraWhileAnyPartOfTheVehicleIsInside) {
    auto* volume = Thing("Volume").Box(1, 1, 1).Trigger().Place()->Add<CameraRotationTrigger>();
    volume->flyingAndLandingTargetRotationEuler = {-30, 0, 0};
    SceneObject* vehicle = SceneObject::Create("Vehicle");
    // The vehicle stays inactive for the whole test. It serves as the common owner of the two
    // colliders, and the enter and exit calls are made by hand.
    vehicle->SetActive(false);
    vehicle->Add<RearWheelDrive>();
    Collider& front = *Thing("Front", vehicle).Ball(1).Place()->Get<Collider>();
    Collider& rear = *Thing("Rear", vehicle).Ball(1).Place()->Get<Collider>();
    const Vector3 own = camera->flyingAndLandingTargetRotationEuler;

    volume->OnTriggerEnter(front);
    volume->OnTriggerEnter(rear);
    // Two entries and one exit leave the rear inside, so the camera must still have the volume's
    // -30.
    volume->OnTriggerExit(front);
    EXPECT_EQ(camera->flyingAndLandingTargetRotationEuler, Vector3(-30, 0, 0));
    volume->OnTriggerExit(rear);
    EXPECT_EQ(camera->flyingAndLandingTargetRotationEuler, own);

    // A value written by someone else during the stay wins: the exit may restore the old rotation
    // only while the camera still holds the one the volume gave it.
    volume->OnTriggerEnter(front);
    camera->flyingAndLandingTargetRotationEuler = {1, 2, 3};
    volume->OnTriggerExit(front);
    EXPECT_EQ(camera->flyingAndLandingTargetRotationEuler, Vector3(1, 2, 3)) << "somebody else's stays";
}

// Here the hip is both the rider's main body and the target of the gameplay camera, so both
// cameras refer to the same point at z 50. The CameraPOV itself is added by each test, because its
// fields differ from case to case.
class PointOfView : public testing::Test {
protected:
    void SetUp() override {
        SmallEconomy().Open();
        hip = Thing("Hip").At(0, 0, 50).Dynamic().Weightless().Place()->Get<Body>();
        auto* rider = SceneObject::Create("Rider")->Add<RagdollController>();
        rider->ragdollMainRigid = hip;
        SmallEconomy::Roster().CarScript()->ragdollController = rider;
        camera = PlaceCamera(hip);
        object = SceneObject::Create("Point of view");
        object->Add<Camera>();
    }
    Body* hip;
    CameraMove* camera;
    SceneObject* object;
};

// Level index 1 is in the list of first attempts, so the opening plays. Once it is over the view
// stays near the hip and keeps the picture until the finish state hands it back.
TEST_F(PointOfView, TakesThePictureForTheRunOnly) {
    auto* view = Placed<CameraPOV>(object, [](CameraPOV& view) {
        view.playAnimFromSceneTargetToPlayer = true;
        // The list names fewer levels than there are.
        view.playAnimFromSceneTargetToPlayerOnFirstAttemptAtLevelIndex = {1};
    });
    LevelSelectController::Instance()->SetCurrentLevel(1);
    // Five seconds are enough for the move to end. The flag is then cleared, the gameplay camera
    // is still off, and the view rests at the hip plus startCameraDelta1.
    RunFor(5);
    EXPECT_FALSE(view->playAnimFromSceneTargetToPlayer);
    EXPECT_FALSE(camera->cam->IsEnabled());
    EXPECT_NEAR(Distance(object->Position(), hip->Position() + view->startCameraDelta1), 0, 0.1f);
    camera->SetState(CameraMove::State::finish);
    RunFrames(1);
    EXPECT_TRUE(camera->cam->IsEnabled());
    EXPECT_FALSE(object->IsActive());
}

// Covers a late vehicle and an early end. The opening must wait for IsCarLoaded, and destroying
// the view in the middle of it must return both the camera and the canvas it had switched off.
TEST_F(PointOfView, ComesFromTheGoalOnceTheVehicleIsThereAndLeavesWithItsLevel) {
    Thing("Goal").At(0, 0, 250).Place()->Add<SceneTarget>();
    SmallEconomy::Roster().IsCarLoaded = false;
    auto* menu = SceneObject::Create("Menu")->Add<Canvas>();
    Placed<CameraPOV>(object, [menu](CameraPOV& view) {
        view.playAnimFromSceneTargetToPlayer = true;
        view.playAnimFromSceneTargetToPlayerCanvasToDisabled = {menu};
    });
    // While the vehicle is missing, frames pass and the gameplay camera keeps the picture.
    RunFrames(2);
    EXPECT_TRUE(camera->cam->IsEnabled());
    SmallEconomy::Roster().IsCarLoaded = true;
    RunFrames(2);
    EXPECT_FALSE(camera->cam->IsEnabled());
    // The goal is at z 250 and the hip at z 50, so a z above 200 two frames after loading shows
    // that the move begins at the goal's end.
    EXPECT_GT(object->Position().z, 200);
    EXPECT_FALSE(menu->IsEnabled());
    Destroy(object);
    RunFrames(1);
    EXPECT_TRUE(camera->cam->IsEnabled());
    EXPECT_TRUE(menu->IsEnabled());
}

// With disableObjectOnInput one press ends the opening. The checks before the press matter,
// because they prove that there was something to give back.
TEST_F(PointOfView, TouchDuringTheOpeningGivesPictureAndLayersBack) {
    auto* menu = SceneObject::Create("Menu")->Add<Canvas>();
    Placed<CameraPOV>(object, [menu](CameraPOV& view) {
        view.playAnimFromSceneTargetToPlayer = true;
        view.playAnimFromSceneTargetToPlayerCanvasToDisabled = {menu};
        view.disableObjectOnInput = true;
    });
    RunFrames(3);
    EXPECT_FALSE(menu->IsEnabled());
    EXPECT_FALSE(camera->cam->IsEnabled());
    Input::Feed(InputEvent::Press(0, {500, 500}));
    // The press is fed from outside, and the view has one frame in which to react to it.
    RunFrames(1);
    EXPECT_FALSE(object->IsActive());
    EXPECT_TRUE(menu->IsEnabled());
    EXPECT_TRUE(camera->cam->IsEnabled());
}

// Both camera scripts sit on one rig. The simple one moves it and the other ends up disabled, yet
// the disabled one still keeps the state that selects which offset is used.
TEST(SimpleCamera, TakesOverAndFollowsFromTheOffsetOfThePhase) {
    SmallEconomy().Open();
    RearWheelDrive* vehicle = SmallEconomy::Roster().CarScript();
    // A kinematic vehicle isn't moved by forces, so the distances below are measured against a
    // resting target.
    vehicle->rigid->kinematic = true;
    SceneObject* rig = SceneObject::Create("Camera rig");
    SceneObject::Create("Camera", rig)->Add<Camera>();
    Placed<CameraMoveSimple>(rig, [](CameraMoveSimple& simple) {
        simple.startParameters.cameraDelta = {0, 5, -10};
        simple.jumpParameters.cameraDelta = {0, 8, -20};
    });
    auto* phases = rig->Add<CameraMove>();
    RunFrames(1);
    // The event is raised by hand after a first frame, and the rig then gets five seconds to
    // settle at the start offset.
    GameManager::Instance()->OnGameInited.Raise();
    RunFor(5);
    EXPECT_FALSE(phases->IsEnabled());
    EXPECT_EQ(phases->cameraState, CameraMove::State::start) << "it has started all the same";
    EXPECT_NEAR(Distance(rig->Position(), vehicle->Position() + Vector3(0, 5, -10)), 0, 0.1f);
    phases->SetState(CameraMove::State::jump);
    RunFor(5);
    EXPECT_NEAR(Distance(rig->Position(), vehicle->Position() + Vector3(0, 8, -20)), 0, 0.1f);
    // From an offset of (0, 8, -20) the way back to the vehicle is (0, -8, 20), so this checks
    // that the rig looks at it as well as standing in the right place.
    EXPECT_NEAR(AngleBetween(rig->Forward(), Vector3(0, -8, 20)), 0, 0.5f);
}

// The camera settles 4 above and 4 behind its target. During the event it must ignore the target's
// jump to z 20, and afterwards it must close the gap to z 20 - 4 = 16.
TEST_F(LevelCameras, BallCameraHoldsStillForAnEventAndCatchesUp) {
    auto* ball = SceneObject::Create("Ball Camera")->Add<CameraController>();
    ball->target = body->Host();
    ball->usePos = ball->useRot = true;
    RunFor(2);
    EXPECT_NEAR(Distance(ball->Position(), {0, 4, -4}), 0, 0.05f);
    ball->ShowEventMode(1, 1);
    body->SetPosition({0, 0, 20});
    // Stops just short of the 1 second passed to ShowEventMode, so the camera should still be at
    // its old z of -4.
    RunFor(0.9);
    EXPECT_NEAR(ball->Position().z, -4, 0.05f);
    RunFor(5);
    EXPECT_NEAR(ball->Position().z, 16, 0.05f);
}

}  // namespace
