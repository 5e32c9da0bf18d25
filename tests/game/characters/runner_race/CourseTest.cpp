#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/ui/UiText.h"
#include "game/characters/runner_race/CorvalloCameraHelper.h"
#include "game/characters/runner_race/MovingPlatformTrigger.h"
#include "game/characters/runner_race/PixelsPerUnitAnimator.h"
#include "game/characters/runner_race/PlayerSpeedController.h"
#include "game/characters/runner_race/RagdollRuntime.h"
#include "game/characters/runner_race/SceneRigidbody.h"
#include "game/characters/runner_race/SceneTrigger.h"
#include "tests/game/characters/runner_race/Runners.h"

using namespace engine;
using Action = SceneTrigger::TriggerAction;

namespace {

/// A volume from z = 9 to z = 11 in the way of whoever runs ahead.
SceneTrigger* PlaceVolume(Action action) {
    SceneObject* object = Thing("Volume").At(0, 1, 10).Box(4, 2, 2).Trigger().Place();
    return Placed<SceneTrigger>(object, [&](SceneTrigger& volume) { volume.action = action; });
}

ThirdPersonController* PlaceAhead(float z) {
    auto* runner = PlaceRunner({0, 0.02f, z});
    runner->Host()->Add<RagdollRuntime>();
    runner->Get<RunnerInputs>()->move = {0, 1};
    return runner;
}

}  // namespace

TEST(SceneTrigger, ActsOnTheRunnersInIt) {
    struct Case {
        Action action;
        float highest;  ///< metres it is thrown up at least
        bool stumbles;
    };
    for (const Case& expected :
         {Case{Action::Nothing, 0, false}, Case{Action::Bounce, 6, false}, Case{Action::BounceMax, 12, false},
          Case{Action::EnableRagdoll, 0, true}, Case{Action::EnableRagdollWithUpForce, 4, true}}) {
        World::StartAfresh();
        Ground();
        PlaceVolume(expected.action);
        auto* runner = PlaceAhead(7);
        float highest = 0;
        bool hasStumbled = false;
        for (int frame = 0; frame < 100; ++frame) {
            RunFrames(1);
            highest = std::fmax(highest, runner->Position().y);
            hasStumbled |= runner->ragdolled;
        }
        EXPECT_GE(highest, expected.highest) << NameOf(expected.action);
        EXPECT_LT(highest, expected.highest * 2 + 1) << NameOf(expected.action);
        EXPECT_EQ(hasStumbled, expected.stumbles) << NameOf(expected.action);
    }
}

TEST(SceneTrigger, SlowsDownInsideAndPushesToASide) {
    Ground();
    PlaceVolume(Action::SlowDown);
    auto* runner = PlaceAhead(5);
    float slowest = 10;
    for (int frame = 0; frame < 150; ++frame) {
        RunFrames(1);
        if (runner->Position().z > 9.5f) slowest = std::fmin(slowest, runner->GetVelocity().z);
    }
    EXPECT_NEAR(slowest, 2, 0.3f);
    EXPECT_NEAR(runner->GetVelocity().z, 5.335f, 0.1f);

    PlaceVolume(Action::AddForceLeft)->multiplier = 3;
    runner = PlaceAhead(10);
    runner->allowMove = false;
    RunFor(0.5);
    EXPECT_NEAR(runner->Position().x, -1.5f, 0.1f);
}

TEST(SceneTrigger, MakesOthersLeapWhenTheyMay) {
    for (const bool mayJump : {false, true}) {
        World::StartAfresh();
        Ground();
        PlaceVolume(Action::AIForceJump);
        auto* runner = PlaceAhead(2);
        runner->opponentAI = true;
        runner->BlockJump(!mayJump);
        float highest = 0;
        for (int frame = 0; frame < 150; ++frame) {
            RunFrames(1);
            highest = std::fmax(highest, runner->Position().y);
        }
        EXPECT_EQ(highest > 0.8f, mayJump);
    }
}

TEST(SceneTrigger, RestsAfterARunner) {
    struct Case {
        bool onlyOnce;
        float repeatIntervalTime;
        int runs;
    };
    for (const Case& expected : {Case{false, -1, 3}, Case{true, -1, 1}, Case{false, 0.5f, 2}}) {
        World::StartAfresh();
        auto* volume = PlaceVolume(Action::Nothing);
        volume->onlyOnce = expected.onlyOnce;
        volume->repeatIntervalTime = expected.repeatIntervalTime;
        int runs = 0;
        volume->onTriggerEnterEvent.Subscribe([&] { ++runs; });
        for (const double delay : {0.3, 0.3, 0.0}) {
            auto* runner = PlaceRunner({0, 0, 10});
            runner->SetEnabled(false);
            RunFrames(2);
            Destroy(runner->Host());
            RunFor(delay);
        }
        EXPECT_EQ(runs, expected.runs);
    }
}

TEST(SceneTrigger, SendsNobodyBackTwiceWithinHalfASecond) {
    Ground();
    PlaceWays({{{0, 0, 10}}});
    auto* runner = PlaceRunner({0, 0.02f, 11.2f});
    RunFor(1);
    PlaceVolume(Action::Respawn);
    const uint64_t mark = Journal::Mark();
    RunFor(0.2);
    EXPECT_NEAR(runner->Position().z, 10, 0.5f);  // in the volume again
    EXPECT_TRUE(Journal::Has("Trigger zignorowany z powodu cooldownu po respawnie.", mark));
}

TEST(SceneTrigger, WakesUpAgainAfterARunnerItSpared) {
    Ground();
    PlaceWays({{{0, 0, 10}}});
    auto* runner = PlaceRunner({0, 0.02f, 11.2f});
    RunFor(1);
    runner->Respawn();
    PlaceVolume(Action::Respawn)->repeatIntervalTime = 0.1f;
    RunFor(0.3);
    const auto* next = PlaceRunner({0, 0.02f, 10.7f});
    RunFor(0.1);
    EXPECT_NEAR(next->Position().z, 10, 0.1f);
}

TEST(SceneRigidbody, CarriesTheFirstRunnerForAMoment) {
    SceneRigidbody* plank;
    SceneObject* object = Thing("Plank").At(0, -0.5f, 0).Box(4, 1, 4).Kinematic().With(plank).Place();
    int steps = 0, later = 0;
    plank->onTriggerEnterEvent.Subscribe([&] { ++steps; });
    plank->onTriggerEnterDelayedEvent.Subscribe([&] { ++later; });
    plank->activateDelay = {0.3f, 0.5f};
    plank->delayedEventTime = 0.1f;
    auto* runner = PlaceRunner({0, 0.01f, 0});
    RunFor(0.25);
    EXPECT_EQ(object->layer, Layers::Number("Ground"));
    EXPECT_GT(runner->Position().y, -0.5f);
    EXPECT_EQ(object->Position().y, -0.5f);
    RunFor(1);
    EXPECT_LT(object->Position().y, -2);
    PlaceRunner(object->Position() + Vector3::Up * 0.5f);
    RunFrames(3);
    EXPECT_EQ(steps, 1);
    EXPECT_EQ(later, 1);
}

TEST(MovingPlatform, TakesAlongWhoStandsOnIt) {
    MovingPlatformTrigger* platform;
    SceneObject* object = Thing("Platform").At(0, 1, 0).Box(4, 2, 4).Trigger().Kinematic().With(platform).Place();
    SceneObject* crate = Thing("Crate").At(0, 1, 0).Box(1, 1, 1).Kinematic().Place();
    SceneObject* volume = Thing("Volume").At(0, 1, 0).Box(1, 1, 1).Trigger().Place();
    RunFrames(2);
    for (int i = 0; i < 50; ++i) {
        object->Move({0.06f, 0, 0});
        RunFrames(1);
    }
    EXPECT_NEAR(crate->Position().x, 3, 0.13f);
    EXPECT_EQ(volume->Position().x, 0);
    SceneObject* box = Thing("Box").At(3, 1, 0).Box(1, 1, 1).Kinematic().Place();
    RunFrames(2);
    Destroy(box);
    crate->SetPosition({20, 0, 0});
    RunFrames(2);
    object->Move({1, 0, 0});
    RunFrames(1);
    EXPECT_EQ(crate->Position().x, 20);
}

TEST(MovingPlatform, CarriesWhoLiesOnItAsAWhole) {
    MovingPlatformTrigger* platform;
    SceneObject* object = Thing("Platform").At(0, 1, 0).Box(4, 2, 4).Trigger().Kinematic().With(platform).Place();
    SceneObject* runner = PlaceRunner({0, 0.02f, 0})->Host();
    runner->Get<ThirdPersonController>()->SetEnabled(false);
    SceneObject* hips = Thing("Hips", runner).At(0, 1, 0).Box(0.3f, 0.3f, 0.3f).Kinematic().Place();
    Thing("Head", hips).At(0, 0.5f, 0).Box(0.3f, 0.3f, 0.3f).Kinematic();
    RunFrames(2);
    object->Move({0.5f, 0, 0});
    RunFrames(1);
    EXPECT_NEAR(hips->Position().x, 0.5f, 0.01f);
    runner->Get<CharacterController>()->SetEnabled(false);
    hips->SetActive(false);  // gone without having left
    RunFrames(2);
    object->Move({0.5f, 0, 0});
    RunFrames(1);
    EXPECT_NEAR(runner->Position().x, 0.5f, 0.01f);
}

TEST(CameraHelper, RisesOutOfTheLevelOnly) {
    CorvalloCameraHelper* helper;
    SceneObject* camera = Thing("Camera").Ball(0.5f).Trigger().Kinematic().With(helper).Place();
    SceneObject* thing = Thing("Thing").At(50, 0, 0).Box(1, 9, 1).Kinematic().Place();
    const auto touch = [&](double seconds) {
        thing->SetPosition({0, 0, 0});
        RunFor(seconds);
        thing->SetPosition({50, 0, 0});
        RunFrames(1);
        return camera->LocalPosition().y;
    };
    thing->layer = Layers::Number("Character");
    EXPECT_EQ(touch(1), 0);
    thing->layer = 0;
    EXPECT_EQ(touch(0.2), 0);
    RunFor(0.1);
    const float raised = touch(0.5);
    EXPECT_GT(raised, 0);
    RunFor(0.2);
    const float higher = camera->LocalPosition().y;
    EXPECT_GT(higher, raised);
    RunFor(3);
    EXPECT_NEAR(camera->LocalPosition().y, 0, 0.01f);
}

TEST(PulsingImage, IsStrongestAtWholeSeconds) {
    Screen screen;
    auto* image = Element("Frame", screen).With<UiImage>();
    image->color = {1, 0.5f, 0, 1};
    image->Host()->Add<PixelsPerUnitAnimator>();
    RunFor(0.5);
    EXPECT_NEAR(image->pixelsPerUnitFactor, 1, 0.01f);
    EXPECT_NEAR(image->color.a, 0.4f, 0.01f);
    RunFor(0.5);
    EXPECT_NEAR(image->pixelsPerUnitFactor, 8, 0.1f);
    EXPECT_NEAR(image->color.a, 1, 0.01f);
}

TEST(SpeedReadout, ShowsAndChangesThePlayersSpeed) {
    PlayerSpeedController* readout;
    Thing("Readout").With(readout);
    readout->speedText = SceneObject::Create("Text")->Add<UiText>();
    readout->player = PlaceRunner({});
    readout->player->MoveSpeed = 0.5f;
    RunFrames(1);
    EXPECT_EQ(readout->speedText->Text(), "Player max speed\n5.34 m/s");
    readout->UpdateSpeed(-1);
    readout->UpdateSpeed(-1);
    EXPECT_EQ(readout->player->MoveSpeed, -0.5f);
    EXPECT_EQ(readout->speedText->Text(), "Player max speed\n4.34 m/s");
}
