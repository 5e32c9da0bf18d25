/*
 * Runs background scenery against the start of a run and checks when it moves, plays or shows. The
 * fixture keeps a silent GameManager, and the tests raise its OnGameplayStart by hand, so each
 * delay counts from a known moment. Objects are built first and given at least a frame, then the
 * event is raised and time is stepped while the state is polled. Delays with a random part are
 * checked by bounds or by waiting in a loop. The last two tests need no manager and stand outside
 * the fixture.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/level/scenery/Airplane.h"
#include "game/level/scenery/Asteroida.h"
#include "game/level/scenery/Decoration.h"
#include "game/level/scenery/LanesAnim.h"
#include "game/level/scenery/MeshFader.h"
#include "game/level/scenery/PassingScenery.h"
#include "tests/support/Bodies.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/SilentGame.h"

using namespace engine;

namespace {

class RunScenery : public testing::Test {
protected:
    void SetUp() override {
        PlayEdition(Edition01);
        game = SilentGame();
    }
    template <class T>
    static T* Animated(SceneObject* object, float length) {
        auto* player = object->Add<ClipPlayer>();
        // With playOnActivate off, a clip that is seen playing was started by the component under
        // test. The player and its clip are in place before that component is added.
        player->playOnActivate = false;
        player->clips = {Make<AnimationClip>("Anim", length)};
        return object->Add<T>();
    }

    GameManager* game = nullptr;
};

TEST_F(RunScenery, PlaneComesInEveryThirdRun) {
    SceneObject* object = SceneObject::Create("Plane");
    object->Add<MeshRenderer>();
    auto* plane = Animated<PlaneAnim>(object, 1);
    RunFrames(1);
    EXPECT_FALSE(plane->rend->IsEnabled());
    // The plane is hidden for the first 0.9 s in each run. The inner loop then watches for up to
    // 120 frames, 2.4 s at 50 frames a second, and only the run with counter 3 may show it.
    for (int run = 1; run <= 3; ++run) {
        game->SetAttemptsCounter(run);
        game->OnGameplayStart.Raise();
        RunFor(0.9);
        EXPECT_FALSE(plane->rend->IsEnabled());
        bool came = false;
        for (int i = 0; i < 120 && !came; ++i, RunFrames(1)) came = plane->rend->IsEnabled();
        EXPECT_EQ(came, run == 3);
    }
}

TEST_F(RunScenery, TrainComesAgainAndAgain) {
    auto* train = Animated<TrainAnim>(SceneObject::Create("Train"), 2);
    RunFrames(1);
    game->OnGameplayStart.Raise();
    RunFor(4.9);
    EXPECT_FALSE(train->anim->IsPlaying());
    int came = 0;
    // 40 s at 50 frames a second. Only changes from still to playing are counted, so a pass of 2 s
    // counts once and not as 100 frames.
    for (int i = 0; i < 40 * 50; ++i) {
        const bool was = train->anim->IsPlaying();
        RunFrames(1);
        came += train->anim->IsPlaying() && !was;
    }
    EXPECT_GE(came, 2);
}

TEST_F(RunScenery, LanesStartInWavesAndLetGoOfWhatIsHit) {
    SceneObject* all = SceneObject::Create("Lanes");
    std::vector<LaneAnim*> lanes;
    for (int wave : {0, 6}) {
        SceneObject* lane = Thing("Lane", all).At(0, 0, 20 * float(wave)).Box(1, 1, 1).Trigger().Kinematic().Place();
        // The lane is inactive while it is set up, so waveID has its value before the component
        // becomes active.
        lane->SetActive(false);
        lanes.push_back(Animated<LaneAnim>(lane, 4));
        lanes.back()->waveID = wave;
        lane->SetActive(true);
    }
    all->Add<LanesAnim>();
    RunFrames(1);
    game->OnGameplayStart.Raise();
    RunFor(0.9);
    EXPECT_FALSE(lanes[0]->anim->IsPlaying());
    RunFor(2.2);
    EXPECT_TRUE(lanes[0]->anim->IsPlaying());
    EXPECT_FALSE(lanes[1]->anim->IsPlaying()) << "3 s later at least";
    while (!lanes[1]->anim->IsPlaying()) RunFrames(1);
    // Wave 6 enters its clip in the middle, at 2 of 4 s. The loop above stops in the first frame
    // in which it plays, so the time read is still close to the entry point.
    EXPECT_NEAR(lanes[1]->anim->State("Anim")->Time(), 2, 0.05f);

    // The ball is at the origin and touches only the first lane; the other is 20 * 6 = 120 m away
    // and must stay kinematic.
    Thing("Ball").Ball(1).Dynamic().Weightless().Place()->Add<AffectOnKinematicRigids>();
    RunFrames(3);
    EXPECT_FALSE(lanes[0]->rigid->kinematic);
    EXPECT_TRUE(lanes[1]->rigid->kinematic);
    // These 8 s are twice the clip's length, enough to show that a lane that was hit doesn't start
    // again.
    for (int i = 0; i < 80; ++i, RunFor(0.1)) EXPECT_FALSE(lanes[0]->anim->IsPlaying());
}

TEST_F(RunScenery, OneFlashAtATime) {
    // This one has no children at all and must get through the start of the run without trouble.
    SceneObject::Create("Dark side")->Add<ArenaFlashes>();
    auto* flashes = SceneObject::Create("Flashes")->Add<ArenaFlashes>();
    for (int i = 0; i < 3; ++i) SceneObject::Create("Flash", flashes->Host());
    const auto lit = [flashes] {
        return std::ranges::count_if(flashes->childsObjs, [](SceneObject* flash) { return flash->IsActive(); });
    };
    RunFrames(2);
    EXPECT_EQ(lit(), 0);
    game->OnGameplayStart.Raise();
    // Exactly one is lit in each of 50 frames, so a change from one flash to another leaves no
    // dark frame and no overlap.
    for (int i = 0; i < 50; ++i, RunFrames(1)) EXPECT_EQ(lit(), 1);
}

TEST_F(RunScenery, PlaneIsLetGoWithTheFingerAndClimbsLater) {
    Input::SetDevices(false, true, false);
    auto* plane = Thing("Plane").Dynamic().Weightless().Place()->Add<Airplane>();
    plane->activateOnInputUp = true;
    plane->fixedVelocity = 10;
    plane->lerpSpeedSpeed = 10;
    plane->lerpRotationSpeed = 90;
    plane->flyUpDelay = 3;
    RunFrames(1);
    // The finger is down before the run starts, so the start alone must not free the plane; it
    // stays kinematic until the release.
    Input::Feed(InputEvent::Press(0, {}));
    RunFrames(1);
    game->OnGameplayStart.Raise();
    RunFor(0.5);
    EXPECT_TRUE(plane->rigid->kinematic);
    Input::Feed(InputEvent::Release(0));
    RunFor(2);
    // At 90 degrees a second the turn to -80 takes under a second, and the climb waits for 3 s. At
    // pitch -80 the down axis has a z part of sin 80 = 0.98, so 10 m/s gives about 9.8 forwards.
    EXPECT_EQ(plane->Rotation(), Quaternion::Euler(-80, 0, 0));
    EXPECT_NEAR(plane->rigid->Velocity().Length(), 10, 0.01f);
    EXPECT_GT(plane->rigid->Velocity().z, 9) << "along its own down axis";
    RunFor(2.5);
    // The climb adds 70 degrees, about 0.8 s after the delay of 3 s, so it is complete at 4.5 s.
    // The down axis now points up by cos 30 = 0.87, or 8.7 m/s.
    EXPECT_EQ(plane->Rotation(), Quaternion::Euler(-150, 0, 0));
    EXPECT_GT(plane->rigid->Velocity().y, 8);
}

TEST_F(RunScenery, RockTumblesOnce) {
    for (bool atStart : {true, false}) {
        auto* rock = Thing("Rock").Box(1, 1, 1).Dynamic().Weightless().Place()->Add<Asteroida>();
        // Equal limits take the chance out of the torque, and zero drag below keeps the spin from
        // fading before it is read.
        rock->minTorque = rock->maxTorque = 1;
        rock->playOnStart = atStart;
        auto* body = rock->Get<Body>();
        body->angularDrag = 0;
        RunFor(0.1);
        EXPECT_NEAR(body->Spin().x, atStart ? 1 : 0, 0.01f);
        game->OnGameplayStart.Raise();
        RunFor(0.1);
        // A rock that already tumbles must not be pushed again by the start of the run, which
        // would show as a spin above 1.
        EXPECT_NEAR(body->Spin().x, 1, 0.01f);
        Destroy(rock->Host());
        RunFrames(1);
    }
}

TEST(MeshFader, FadesInAndOut) {
    SceneObject* object = SceneObject::Create("Crate");
    object->Add<MeshRenderer>()->SetMaterial(Make<Material>());
    auto* fader = object->Add<MeshFader>();
    fader->fadeDuration = 0.5f;
    RunFrames(1);
    // The fader hides its object by itself in the first frame; ShowFade has to activate it again.
    EXPECT_FALSE(object->IsActive());
    const auto alpha = [fader] { return fader->material->GetColor("_Color").a; };
    fader->ShowFade();
    EXPECT_LT(alpha(), 0.1f);
    RunFor(0.24);
    EXPECT_NEAR(alpha(), 0.5f, 0.06f);
    // Both calls come in the same frame, halfway through a fade. The hide must not finish later
    // and switch the object off.
    fader->HideFade();
    fader->ShowFade();
    RunFor(1);
    EXPECT_EQ(alpha(), 1);
    EXPECT_TRUE(object->IsActive()) << "the last word counts";
    fader->HideFade();
    RunFor(0.6);
    EXPECT_EQ(alpha(), 0);
    EXPECT_FALSE(object->IsActive());
}

TEST(RotateAngleZ, RollsWithinUnlikeLimits) {
    auto* flap = SceneObject::Create("Flap")->Add<RotateAngleZ>();
    // Only one limit is set. Down stops at this 10, while Up goes to -20, a limit the test leaves
    // as it is.
    flap->MinTiltAngle = 10;
    Input::SetDevices(false, false, true);
    const auto hold = [flap](int key) {
        Input::Feed(InputEvent::KeyPress(key));
        RunFor(2);
        Input::Feed(InputEvent::KeyRelease(key));
        // Gives the angle with its sign, so 340 degrees reads as -20.
        return AngleDifference(0, flap->Host()->LocalAngles().z);
    };
    EXPECT_NEAR(hold(Keys::Up), -20, 0.01f);
    EXPECT_NEAR(hold(Keys::Down), 10, 0.01f);
}

}  // namespace
