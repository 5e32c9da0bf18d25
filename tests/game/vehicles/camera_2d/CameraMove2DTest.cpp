/*
 * Runs the side-view camera through its states: following a car, coming back to the sling, holding
 * a close-up and panning by a bar. Some tests use a bare rig with a weightless body, others a
 * whole jump or slingshot level, where cars and missions decide which state comes next. Time is
 * advanced explicitly, so the bounds on positions are also bounds on how fast the camera moves.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/ui/ScrollBar.h"
#include "game/core/live_ops/LiveOpsSceneManager.h"
#include "game/vehicles/camera_2d/CameraScrollbar.h"
#include "tests/support/JumpLevel.h"
#include "tests/support/SlingshotLevel.h"

using namespace engine;
using State = CameraMove2D::State;

namespace {

// Without gravity the body keeps its velocity, so the camera has a steady target for as long as
// the test runs.
Body2D* Flying(Vector2 velocity) {
    auto* body = SceneObject::Create("Car")->Add<Body2D>();
    body->gravityScale = 0;
    body->SetVelocity(velocity);
    return body;
}

// The rig's own object moves along the track, while its first child stands back from it. The
// distance appears there as a negative z: -60 where CameraDistanceZ() gives 60.
Vector3 EyeOf(const CameraMove2D& camera) {
    return camera.Host()->Child(0)->Position();
}

}  // namespace

TEST(Camera2D, SetsOffGentlyThenLooksAheadOfTheCar) {
    CameraMove2D* camera = CameraRig2D();
    camera->camDistanceSensitivity = 0.05f;
    Body2D* car = Flying({20, 0});
    camera->targetRigid = car;
    camera->SetState(State::follow);
    RunFrames(5);
    EXPECT_LT(camera->Position().x, 0.2f);
    RunFor(12);
    EXPECT_GT(camera->Position().x, car->Position().x);
    EXPECT_LT(camera->Position().x, car->Position().x + 8);
    EXPECT_NEAR(EyeOf(*camera).z, -60, 0.5f);  // fast: far away
    EXPECT_NEAR(camera->CameraDistanceZ(), 60, 0.5f);
}

TEST(Camera2D, ANewLevelStartsWithTheCarInThePicture) {
    const JumpLevel level;
    CameraMove2D* camera = CameraRig2D();
    level.car->SetMyPosition({10, 47});
    // Two frames are far too few to glide there, so the camera must jump to the car.
    RunFrames(2);
    EXPECT_NEAR(camera->Position().x, 10, 0.5f);
    EXPECT_NEAR(camera->Position().y, 47, 0.5f);
}

TEST(Camera2D, OfCrossedBoundsTheLowerOneWins) {
    CameraMove2D* camera = CameraRig2D();
    camera->minBounds0 = {10, -2};
    camera->minBounds1 = {30, 2};
    camera->maxBounds = {5, 8};
    // Half way between the two lower bounds lies (20, 0). On x the lower bound 20 is above the
    // upper bound 5 and wins, so 7 becomes 20. On y the bounds are in order and 20 is cut to 8.
    const Vector2 clamped = camera->ClampCameraPos({7, 20});  // half way out
    EXPECT_NEAR(clamped.x, 20, 1e-4f);
    EXPECT_NEAR(clamped.y, 8, 1e-4f);
    camera->cameraDistance1.z = 0;
    EXPECT_EQ(camera->ClampCameraPos({7, 20}), clamped) << "no way out: the last share stays";
}

TEST(Camera2D, ComesFromTheEndOfTheLevelToTheSling) {
    const SlingshotLevel level(1);
    auto* scene = Placed<LiveOpsSceneManager>(SceneObject::Create("Scene"), [](LiveOpsSceneManager& manager) {
        manager.variantParent = SceneObject::Create("Variants");
    });
    scene->currentCameraMaxX = 100;
    level.camera->SetState(State::slingshotSceneStart);
    EXPECT_EQ(level.camera->Position(), Vector3(100, 10));
    RunFor(1);
    // That is 33.6 in the first second. At this pace the 88 from 100 to the sling at 12 take about
    // 2.6 s, so the state has changed by the check at 4 s.
    EXPECT_NEAR(level.camera->Position().x, 100 - 24 * 1.4f, 3);  // the mode runs faster than time
    RunFor(3);
    EXPECT_EQ(level.camera->state, State::slingshot);
    RunFor(3);
    EXPECT_NEAR(level.camera->Position().x, 12, 0.1f);
}

TEST(Camera2D, AFingerEndsTheWayToTheSling) {
    const SlingshotLevel level(1);
    level.camera->SetState(State::slingshotSceneStart);
    Input::Feed(InputEvent::Press(0, {500, 500}));
    RunFrames(1);
    EXPECT_EQ(level.camera->state, State::slingshot);
}

TEST(Camera2D, ACloseUpHoldsTheSlingForAMoment) {
    // Two cars, because the second close-up needs another one to follow the car that is given up.
    const SlingshotLevel level(2);
    SceneObject* wreck = SceneObject::Create("Wreck");
    wreck->SetPosition({80, 30, 0});
    level.Pull({-20, 10});
    level.LetGo();
    level.camera->SetCloseUp(wreck);
    EXPECT_TRUE(level.sling->blockInput);
    RunFor(1.5);
    EXPECT_NEAR(level.camera->Position().x, 80, 0.5f);
    // The wreck lies at 30, but the camera's height stays within its bounds.
    EXPECT_NEAR(level.camera->Position().y, 5, 0.5f);
    RunFor(0.2);
    // The close-up ends between 1.5 and 1.7 s, and the state after it depends on the game: follow
    // while the car is still flying, slingshot once the next car waits.
    EXPECT_EQ(level.camera->state, State::follow);
    EXPECT_FALSE(level.sling->blockInput);

    level.camera->SetCloseUp(wreck);
    level.cars[0]->TryGameOver();  // the next car is put in meanwhile
    RunFor(2);
    EXPECT_EQ(level.camera->state, State::slingshot);
    EXPECT_FALSE(level.sling->blockInput);

    level.camera->SetCloseUp(wreck);
    level.Missions().LiveOpsSuccess();
    RunFor(2);
    EXPECT_EQ(level.camera->state, State::cameraCloseUp);  // the last hit stays in the picture
    EXPECT_TRUE(level.sling->blockInput);                  // nobody shoots after the end
}

TEST(Camera2D, TakesItsOtherDistancesAfterTheJump) {
    CameraMove2D* camera = CameraRig2D();
    camera->useCameraDistanceAfterJump = true;
    camera->cameraDistance0AfterJump = {0, 2, -40};
    camera->cameraDistance1AfterJump = {0, 2, -90};
    camera->VehicleWasJumped();
    RunFrames(1);
    // One frame after the jump the far distance is only on its way to -90; two seconds later it
    // has arrived exactly.
    EXPECT_LT(camera->cameraDistance1.z, -60);
    EXPECT_GT(camera->cameraDistance1.z, -80);
    RunFor(2);
    EXPECT_EQ(camera->cameraDistance0, camera->cameraDistance0AfterJump);
    EXPECT_EQ(camera->cameraDistance1, camera->cameraDistance1AfterJump);
}

TEST(Camera2D, ThePanBarSpringsBackWhenItIsReleased) {
    SceneObject* object = SceneObject::Create("Bar");
    auto* bar = object->Add<ScrollBar>();
    object->Add<CameraScrollbar>();
    bar->SetValue(1);
    Input::Feed(InputEvent::Press(0, {1, 1}));
    RunFrames(5);
    EXPECT_EQ(bar->Value(), 1);
    Input::Feed(InputEvent::Release(0));
    RunFrames(5);
    // The bar stays put under the finger, then loses 0.4 within five frames of the release. It
    // must end at exactly 0, without overshooting.
    EXPECT_NEAR(bar->Value(), 0.6f, 0.01f);
    RunFor(0.5);
    EXPECT_EQ(bar->Value(), 0);
}
