/*
 * Tests the gameplay camera on a single weightless player whose place, speed and rotation are set
 * by hand. The fixture starts an edition and puts a camera on the player; the tests then set a
 * state, let time pass and read the view, position and angles. The edition comes first, as the
 * camera takes its settings from it. Long runs of 5 to 20 seconds let the smoothed turns come to
 * rest before they are measured.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/volumes/StartingPlayerLocation.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"
#include "tests/support/Bodies.h"
#include "tests/support/CameraRig.h"
#include "tests/support/Edition.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;
using State = CameraMove::State;

namespace {

// Keeps plain pointers to objects that belong to the scene. Each call of Play() makes a new player
// and camera and points to those.
class GameplayCamera : public testing::Test {
protected:
    void Play(MultiProject::MultiProjectTypeEnum edition) {
        PlayEdition(edition);
        body = Thing("Player").Dynamic().Weightless().Place()->Get<Body>();
        camera = PlaceCamera(body);
    }
    // Tells the camera that a level is ready. A goal has to be placed before this call for the
    // camera to find it.
    static void LoadLevel() { LevelSelectController::LevelLoadedEvent.Raise("Level", true, {}); }
    // Runs one frame after the move so that the camera has seen the new place when the caller
    // checks it.
    void PlacePlayer(float z) const {
        body->SetPosition({0, 0, z});
        RunFrames(1);
    }
    // Measures from 0 with a sign, so a heading of 350 degrees reads as -10 and can be compared
    // with a tolerance around 0.
    float Yaw() const { return AngleDifference(0, camera->Rotation().Angles().y); }

    Body* body = nullptr;
    CameraMove* camera = nullptr;
};

TEST_F(GameplayCamera, SeesEachPhaseAsTheEditionWants) {
    // Each row gives the expected field of view and turn speed for one edition in one state. The
    // same state differs between editions: downhill is 120 wide in Edition01 and 60 in Edition16.
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        State state;
        float view, turnSpeed;
    } cases[] = {{Edition01, State::downhill, 120, 4}, {Edition16, State::downhill, 60, 2},
                 {Edition00, State::finish, 70, 2},    {Edition35, State::landing, 45, 4},
                 {Edition33, State::start, 110, 4},    {Edition24, State::start, 15, 4},
                 {Edition13, State::landing, 60, 8},   {Edition20, State::landing, 95, 8},
                 {Edition01, State::beforeJump, 90, 2}};
    for (const auto& c : cases) {
        SCOPED_TRACE(NameOf(c.edition) + " " + NameOf(c.state));
        World::Restart();  // the edition is read once in each process
        Play(c.edition);
        camera->SetState(c.state);
        EXPECT_EQ(camera->targetFieldOfView, c.view);
        EXPECT_EQ(camera->speed, c.turnSpeed);
    }
}

TEST_F(GameplayCamera, OnlyTheFinishFollowsAWin) {
    Play(Edition01);
    camera->SetState(State::flying);
    GameManager::win = true;
    camera->SetState(State::landing);
    // After a win the landing is refused and the camera stays in flying; finish is still accepted.
    EXPECT_EQ(camera->cameraState, State::flying);
    camera->SetState(State::finish);
    EXPECT_EQ(camera->cameraState, State::finish);
}

TEST_F(GameplayCamera, TheMenuOpensWhereThePlayerWillStand) {
    Play(Edition20);
    // Without a target the camera goes by the StartingPlayerLocation, and it has to be there after
    // a single frame.
    camera->target = nullptr;
    const Vector3 start{0, 50, -30};
    SceneObject::Create("Start")->Add<StartingPlayerLocation>()->Host()->SetPosition(start);
    RunFrames(1);
    EXPECT_LT(Distance(camera->Position(), start), 2);
}

TEST_F(GameplayCamera, StandsStillWithoutABody) {
    Play(Edition01);
    RunFor(2);
    camera->targetRigid = nullptr;
    PlacePlayer(100);
    // Gives the zoom something to do as well, so an unchanged view shows that it stands still and
    // not that it has already arrived.
    camera->targetFieldOfView = 20;
    const float view = camera->cam->fieldOfView;
    RunFor(1);
    EXPECT_EQ(camera->cam->fieldOfView, view);
    EXPECT_LT(camera->Position().z, 2);
    camera->targetRigid = body;
    RunFor(1);
    // The camera settles 1 ahead of the player's z: 100 + 1.
    EXPECT_NEAR(camera->Position().z, 101, 0.1f);
    EXPECT_LT(camera->cam->fieldOfView, view);
}

TEST_F(GameplayCamera, ComesCloserOnTheWayToTheEnd) {
    Play(Edition04);
    Thing("Goal").At(0, 0, 100).Place()->Add<SceneTarget>();
    LoadLevel();
    camera->SetState(State::jump);
    PlacePlayer(50);
    // The way runs from the first take-off at 0 to the goal at 100, so 60 and 70 are 60 % and 70 %
    // of it, and the view narrows between them. Counted from 50 instead, a player at 70 would have
    // done only 40 % and the view would stay at 140.
    camera->SetState(State::jump);  // a second take-off doesn't count
    camera->SetState(State::flying);
    PlacePlayer(60);
    EXPECT_EQ(camera->targetFieldOfView, 140);
    PlacePlayer(70);
    EXPECT_EQ(camera->targetFieldOfView, 90);
}

TEST_F(GameplayCamera, StaysSaneWhereThereIsNoWayToTheEnd) {
    Play(Edition04);
    // The goal stands where the player takes off, so the way has no length and a share of it would
    // be 0 / 0. The result would spread as NaN into position and view, which the finite checks
    // would catch.
    Thing("Goal").Place()->Add<SceneTarget>();
    LoadLevel();
    camera->SetState(State::jump);
    camera->SetState(State::flying);
    camera->useLerpUpdatePosMethod = true;
    camera->CameraLerpSpeed = 1.5f;
    RunFrames(3, 1 / 60.0);
    PlacePlayer(10);
    EXPECT_TRUE(std::isfinite(camera->Position().y));
    // The player's 10 plus the usual 1, reached within one frame.
    EXPECT_NEAR(camera->Position().z, 11, 0.1f);
    EXPECT_TRUE(std::isfinite(camera->cam->fieldOfView));
}

TEST_F(GameplayCamera, CirclesInTheAirUntilItLooksAlongTheTrack) {
    Play(Edition01);
    camera->SetState(State::jump);
    RunFor(20);
    const float after20 = Yaw();
    RunFor(5);
    EXPECT_NEAR(Yaw(), after20, 1) << "it has come to rest";

    // With the automatic turn off the camera goes back to looking along the track; the 40 degrees
    // set below must have no effect.
    camera->disableAutoRotation = true;
    camera->flyingAndLandingTargetRotationEuler.y = 40;
    RunFor(15);
    EXPECT_NEAR(Yaw(), 0, 1);
}

TEST_F(GameplayCamera, LooksUpWhileItIsInTheGround) {
    Play(Edition01);
    // The hill is centred where the player goes next. The sphere is a trigger, so it notices the
    // overlap without being pushed, and the kinematic body lets the rig take part in physics while
    // the camera alone moves it.
    Thing("Hill").At(0, 0, 100).Box(50, 50, 50).Place();
    camera->cam->Host()->Add<SphereCollider>()->isTrigger = true;
    camera->Host()->Add<Body>()->kinematic = true;
    camera->SetState(State::downhill);
    RunFor(6);
    const auto pitch = [&] { return AngleDifference(0, camera->Rotation().Angles().x); };
    EXPECT_NEAR(pitch(), -55, 1);
    PlacePlayer(100);
    RunFor(10);
    EXPECT_GT(pitch(), -20);
    // Far behind the hill the overlap is over, and the pitch must return to the same -55 as before
    // it.
    PlacePlayer(300);
    RunFor(10);
    EXPECT_NEAR(pitch(), -55, 1);
}

TEST_F(GameplayCamera, LooksDownOnAFlyerWhoIsLetGo) {
    Play(Edition04);
    camera->SetState(State::jump);
    const auto pitch = [&] { return AngleDifference(0, camera->Rotation().Angles().x); };
    RunFor(15);
    EXPECT_NEAR(pitch(), -20, 1);
}

TEST_F(GameplayCamera, TurnsByDraggingBeforeTheRun) {
    Boards boards({BoardManager::Board::playMenu});
    boards.manager->ShowBoard(BoardManager::Board::playMenu);
    Play(Edition01);
    camera->rotateOnInput = true;
    // Holds the finger at its end point for five seconds, so the turn has caught up before the
    // release. The drag starts in the middle of the screen.
    const auto drag = [&](Vector2 to) {
        Input::Feed(InputEvent::Press(0, {540, 960}));
        RunFrames(1);
        Input::Feed(InputEvent::Move(0, to));
        RunFor(5);
        Input::Feed(InputEvent::Release(0));
        RunFrames(1);
    };
    RunFor(5);
    const float before = Yaw();
    CameraMove::BlockRotateInput = true;
    // 216 of 1080 pixels to the right, which would turn the camera if the static block were not
    // set. The same distance is dragged again once it is lifted.
    drag({756, 960});
    EXPECT_NEAR(Yaw(), before, 1);
    CameraMove::BlockRotateInput = false;
    drag({756, 1500});
    EXPECT_GT(std::fabs(Yaw() - before), 10) << "a fifth of the screen are 20 degrees";
}

TEST_F(GameplayCamera, StaysBehindAPlayerWhoTurnsBeforeTheJump) {
    Play(Edition33);
    body->SetRotation(Quaternion::Euler(0, 60, 0));
    // Each phase before the jump is held long enough to settle, and the heading must match the
    // player's 60 degrees in all of them.
    for (const State phase : {State::start, State::downhill, State::afterClick}) {
        camera->SetState(phase);
        RunFor(10);
        EXPECT_NEAR(Yaw(), 60, 1) << NameOf(phase);
    }
}

TEST_F(GameplayCamera, LooksAheadWhileThePlayerTurnsOver) {
    Play(Edition07);
    RigidMoveOnInput::CanMove = true;
    camera->SetState(State::jump);
    body->SetVelocity({0, 0, 20});
    // Past 90 degrees of pitch the Euler angles of the body flip: 120 is the same as 60 with yaw
    // and roll at 180. A camera that copied the yaw would swing round to look backwards.
    for (const float pitch : {60, 120, 180, 240, 300}) {
        body->SetRotation(Quaternion::Euler(pitch, 0, 0));
        RunFor(1);
        EXPECT_LT(std::fabs(Yaw()), 45) << pitch;
    }
}

TEST_F(GameplayCamera, TakesTheReviewFramingFromTheNextRunOn) {
    ProvideRemoteValues({{"_GAME_USE_REVIEW_CAMERA", "true"}});
    Play(Edition01);
    // The remote value is only stored during the first run, with true written as 1. The camera
    // reads the stored value when it is placed, so the new framing appears with the second Play().
    EXPECT_EQ(SettingsStore::GetInt("_GAME_USE_REVIEW_CAMERA"), 1);
    EXPECT_EQ(camera->GetDeltaVector1(), camera->deltaVector1);
    Play(Edition01);
    EXPECT_EQ(camera->GetDeltaVector1(), camera->reviewVectorDelta1);
}

}  // namespace
