/*
 * Checks the cutscene that is played between reaching the goal and the result. WonRun sets up a
 * run, a director and a goal, and sends the vehicle off; a test then runs frames until the win or
 * until the cutscene camera comes on. While the scene plays, GameManager::inGameplay stays true,
 * and the time until it drops is what shows whether a scene was played. Settings are handed in by
 * each test, so a director can also be spoilt on purpose.
 */
#include <gtest/gtest.h>

#include "engine/animation/ClipPlayer.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/level/goals/CutscenesController.h"
#include "game/level/goals/CutscenesTarget.h"
#include "game/level/goals/SceneTarget.h"
#include "tests/support/CameraRig.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {

/// A run that reaches its goal at once, in a level with a cutscene of 0.5 + 3 s.
struct WonRun {
    // Has to stay the first member: members are initialised in the order of their declaration, and
    // the camera below needs run.body.
    StartedRun run{Edition17};
    CameraMove* gameplayCamera = PlaceCamera(run.body);
    CutscenesController* director;
    SceneObject* camera;

    template <class Settings>
    explicit WonRun(Settings settings) {
        camera = SceneObject::Create("Cutscene camera");
        camera->Add<Camera>();
        director = Placed<CutscenesController>(SceneObject::Create("Director"), [&](CutscenesController& scene) {
            scene.camera = camera->Get<Camera>();
            // Runs after the camera has been set, so the settings can rely on it or replace it.
            settings(scene);
        });
        Thing("Goal").At(0, 0, 10).Box(20, 20, 1).Trigger().Place()->Add<SceneTarget>();
        // 10 m at 40 m/s, so the goal is reached after about a quarter of a second.
        run.body->SetVelocity({0, 0, 40});
    }
    /// The run goes on for that long after the vehicle has won and stands.
    double SecondsToTheResult() const {
        while (!GameManager::win) RunFrames(1);
        run.body->SetVelocity({});
        double seconds = 0;
        // Counts 0.02 s for each frame. The limit of 20 s turns a result that does not come into a
        // failed check instead of an endless loop.
        for (; GameManager::inGameplay && seconds < 20; seconds += 0.02) RunFrames(1);
        return seconds;
    }
};

/// A body and the hand by which it hangs.
SceneObject* HiddenDoll() {
    // The hand is 1 m above the pelvis and is its child. The doll is left inactive, and the tests
    // drop the returned pointer: the director is not told about it and has to find it.
    SceneObject* doll = SceneObject::Create("Doll");
    auto* parts = doll->Add<CutscenesTarget>();
    parts->ragdoll = doll;
    parts->pelvis = Thing("Pelvis", doll).Box(0.3f, 0.3f, 0.3f).Kinematic().Place()->Get<Body>();
    parts->rigidAnchor = Thing("Hand", parts->pelvis->Host()).At(0, 1, 0).Kinematic().Place()->Get<Body>();
    doll->SetActive(false);
    return doll;
}

}  // namespace

TEST(Cutscene, HangsTheRiderOnARopeBeforeTheResult) {
    RagdollController* rider = nullptr;
    SceneObject* crane = nullptr;
    WonRun won([&](CutscenesController& scene) {
        rider = SceneObject::Create("Rider")->Add<RagdollController>();
        RagdollController::Ins = rider;
        HiddenDoll();
        crane = Thing("Crane").At(50, 40, 0).Kinematic().Place();
        scene.useRagdoll = scene.useLine = true;
        scene.springJoint = crane->Add<SpringJoint>();
        scene.springJoint->spring = 100;
        // The doll starts 3 m below the crane, close enough for the spring to hold it there.
        scene.startRagdollPosition = Thing("Below the crane").At(50, 37, 0).Place();
        scene.startLine = crane;
        // The line is not assigned to the director; the test later reads it through lineRender.
        scene.Host()->Add<Line>();
    });
    EXPECT_FALSE(won.camera->IsActive());
    while (!won.camera->IsActive()) RunFrames(1);
    // The scene lasts 3 s: after 2 s it must still be on, and after another 1.5 s the gameplay
    // camera and the result must be back.
    RunFor(2);
    EXPECT_TRUE(CutscenesController::IsPlaying());
    EXPECT_TRUE(GameManager::inGameplay);
    EXPECT_FALSE(won.gameplayCamera->cam->IsEnabled());
    EXPECT_FALSE(rider->Host()->IsActive());
    const auto& rope = won.director->lineRender->points;
    // Stops the test here on a wrong count, since both points are read below.
    ASSERT_EQ(rope.size(), 2u);
    // One end is fixed to the crane at y = 40. The other is checked loosely, around y = 39, as the
    // doll swings.
    EXPECT_EQ(rope[0], crane->Position());
    EXPECT_NEAR(rope[1].x, 50, 1);
    EXPECT_NEAR(rope[1].y, 39, 3) << "it hangs";
    RunFor(1.5);
    EXPECT_FALSE(won.camera->IsActive());
    EXPECT_TRUE(won.gameplayCamera->cam->IsEnabled());
    EXPECT_FALSE(GameManager::inGameplay);
}

TEST(Cutscene, FigureOfTheVehicleWavesAtItsCamera) {
    SceneObject* stage = nullptr;
    WonRun won([&](CutscenesController& scene) {
        stage = scene.anchor = Thing("Stage").At(0, 5, 100).Turned(0, 45, 0).Place();
        scene.wavingAnimation = true;
    });
    // The figure is given to the car after the director was placed, so Initialize is called by
    // hand to take it into account.
    SceneObject* figure = won.run.car->happyEndingObject = SceneObject::Create("Figure", won.run.car->Host());
    won.director->Initialize();
    ASSERT_EQ(stage->ChildCount(), 1);
    EXPECT_EQ(stage->Child(0)->Position(), stage->Position());
    // The figure faces straight against z, although the stage is turned by 45 degrees.
    EXPECT_NEAR(stage->Child(0)->Forward().z, -1, 0.001f);
    EXPECT_FALSE(figure->IsActive());
    // The camera aims 2 m above the stage, which stands at 5.
    EXPECT_NEAR(won.gameplayCamera->target->Position().y, 7, 0.001f);
}

TEST(Cutscene, NeverKeepsTheResultAway) {
    const struct {
        const char* name;
        std::function<void(CutscenesController&)> spoil;
        bool isPlayed;
    } cases[] = {
        {"plays", [](CutscenesController&) {}, true},
        {"switched off",
         [](CutscenesController&) {
             ProvideRemoteValues({{"GAME_CUTSCENES_ENABLED", "false"}});
         },
         false},
        {"gone", [](CutscenesController& scene) { DestroyAfter(scene.Host(), 1.5); }, false},
        {"without its stage",
         [](CutscenesController& scene) {
             // Both kinds of scene are asked for, but neither the anchor nor the start position is
             // set.
             scene.wavingAnimation = scene.useRagdoll = true;
             HiddenDoll();
         },
         false},
    };
    for (const auto& way : cases) {
        // Each way needs a new world: a win left in the static GameManager::win would end the
        // first wait of SecondsToTheResult at once.
        World::StartAfresh();
        Clock::ByHand();
        WonRun won(way.spoil);
        const double seconds = won.SecondsToTheResult();
        if (way.isPlayed)
            EXPECT_GT(seconds, 3.4) << way.name;
        else
            EXPECT_LT(seconds, 3) << way.name;
        EXPECT_LT(seconds, 7) << way.name;
    }
}
