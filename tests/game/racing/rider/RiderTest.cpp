/*
 * Checks which clip a rider shows while its racer rides, slows down, jumps, finishes or crashes.
 * Typically a RiddenRacer gets the names of the clips its rider owns, the test changes fields or
 * raises events on the racer, time runs, and Shown() is compared with a clip name; it is empty
 * when no clip shows. Influence goes both ways: speed, slope and events of the racer choose the
 * clip, while a jump or crash started on the rider changes flags on the racer.
 */
#include <gtest/gtest.h>

#include "engine/audio/AudioSource.h"
#include "engine/render/effects/Trail.h"
#include "game/level/volumes/JumpInGameTrigger.h"
#include "game/racing/rider/OpponentAnimController.h"
#include "game/racing/rider/PlayerVehiclePart.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "tests/game/racing/rider/RiddenRacer.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

TEST(Rider, JoinsTheRacerOfTheLevel) {
    SmallEconomy().Open();
    MainScene::ProvideScene("Level01", R"({"name": "Racer", "components": [{"type": "GameplayAnimController"}]})");
    Resources::Provide("Cars/CarA.json", R"({"template": "CarA", "objects": [{"name": "CarA", "components": [
        {"type": "Body"}, {"type": "RearWheelDrive"}, {"type": "PlayerAnimController"}]}]})");
    SmallEconomy::Reload();
    // Neither description names the other: the scene holds the racer, the car holds the rider. The
    // rider has a racer above it only if loading hung the car there.
    const auto* rider = FindFirst<PlayerAnimController>();
    ASSERT_TRUE(rider);
    EXPECT_TRUE(rider->Above<GameplayAnimController>());
    EXPECT_TRUE(rider->IsEnabled());
}

// With no racer above it, the rider is already off when Add returns.
TEST(Rider, StaysOffWithoutARacer) {
    EXPECT_FALSE(SceneObject::Create("Rider")->Add<PlayerAnimController>()->IsEnabled());
}

TEST(Rider, ChoosesTheRidingLoopBySpeedAndSlope) {
    RiddenRacer ridden({"RideLoop", "RideFastLoop", "RideFastUphill", "RideFastDownhill"},
                       [](auto& rider) { rider.riding.useRideBlendByGameSpeed = true; });
    SceneObject::Create("Rival")->Add<OpponentAnimController>();  // its slopes are its own affair
    // The cases sit on both sides of 0.5: 0.49 is still slow, 0.5 is already fast. A slope counts
    // from that speed on, so pitch 20 at 0.2 keeps RideLoop unless uphillAndDownhillFromStart is
    // set. A negative pitch is uphill.
    const struct {
        float speed, pitch;
        bool slopesFromStart;
        const char* loop;
    } cases[] = {{0.49f, 0, false, "RideLoop"},         {0.5f, 0, false, "RideFastLoop"},
                 {1, 0, false, "RideFastLoop"},         {0.8f, -20, false, "RideFastUphill"},
                 {0.8f, 20, false, "RideFastDownhill"}, {0.2f, 20, false, "RideLoop"},
                 {0.2f, 20, true, "RideFastDownhill"}};
    for (const auto& ride : cases) {
        ridden.racer->gameplayAnimSpeedMinMaxFactor01 = ride.speed;
        ridden.racer->PlayerDownUpWorldAngle = ride.pitch;
        ridden.rider->slopes.uphillAndDownhillFromStart = ride.slopesFromStart;
        RunFor(1);
        EXPECT_EQ(ridden.Shown(), ride.loop) << ride.speed << ", " << ride.pitch;
        // This flag belongs to the class, not to one rider, so the rival in the same world must
        // leave it alone.
        EXPECT_EQ(PlayerAnimController::IsGoingToUphill(), ride.pitch < 0);
    }
}

TEST(Rider, RestsWhileTheRacerStands) {
    RiddenRacer ridden({"RideLoop", "Idle", "Idle_0", "Idle_1"},
                       [](auto& rider) { rider.standing.useStopIdleLoopAnims = true; });
    BaseAnimController& racer = *ridden.racer;
    racer.gameplayAnimSpeed = 0.5f;
    // The event with 0 isn't enough for a rest; the racer's own speed has to fall too, from 0.5 to
    // 0.05.
    racer.OnGameplaySpeedChangeEvent.Raise(&racer, 0);
    RunFor(0.5);
    EXPECT_EQ(ridden.Shown(), "");  // still rolling
    racer.gameplayAnimSpeed = 0.05f;
    RunFor(0.5);
    EXPECT_EQ(ridden.Shown(), "Idle");
    RunFor(1);
    EXPECT_EQ(ridden.Shown(), "Idle_0");
    RunFor(5);
    // Which numbered variant shows by now is left open, so just the shared prefix is compared.
    EXPECT_EQ(ridden.Shown().substr(0, 5), "Idle_");
    racer.OnGameplaySpeedChangeEvent.Raise(&racer, 1);
    RunFor(3);
    EXPECT_EQ(ridden.Shown(), "RideLoop");
}

TEST(Rider, JumpsOnTheRoad) {
    TransformMoveOnInput* steering = nullptr;
    RiddenRacer ridden({"RideLoop", "JumpStart", "JumpEnd", "Idle"}, [&](PlayerAnimController& rider) {
        rider.playerMover = steering = SceneObject::Create("Steering")->Add<TransformMoveOnInput>();
        rider.trails = {rider.Host()->Add<Trail>()};
    });
    PlayerAnimController& rider = *ridden.rider;
    SceneObject* bumper = Thing("Bumper", rider.Host()).Box(1, 1, 1).Place();
    auto* part = Placed<PlayerVehiclePart>(bumper, [](auto& made) { made.minMaxCollisionCounter = {1, 1}; });
    rider.RegisterVehiclePart(part);
    // The second registration must not count. Were the part listed twice, the first landing would
    // hit it twice and take it off.
    rider.RegisterVehiclePart(part);

    rider.SetPreJumpStatus();
    EXPECT_TRUE(ridden.racer->isInPreJumpStatus);
    rider.SetJumpInGameStartStop(true);
    // A repeated start changes nothing: the factor stays 0.4 and isn't multiplied down to 0.16.
    rider.SetJumpInGameStartStop(true);
    EXPECT_FALSE(ridden.racer->isInPreJumpStatus);
    EXPECT_TRUE(ridden.racer->isInGameJumpActive);
    EXPECT_FLOAT_EQ(steering->externalMoveSpeedFactor, 0.4f);
    EXPECT_FALSE(rider.trails[0]->emitting);
    // Idle is among the clips and the event says 0, yet the jump keeps its own clip.
    ridden.racer->OnGameplaySpeedChangeEvent.Raise(ridden.racer, 0);
    RunFor(0.5);
    EXPECT_EQ(ridden.Shown(), "JumpStart");

    rider.SetJumpInGameStartStop(false);
    RunFor(0.5);
    EXPECT_EQ(ridden.Shown(), "JumpEnd");
    EXPECT_FLOAT_EQ(steering->externalMoveSpeedFactor, 1);
    EXPECT_TRUE(rider.trails[0]->emitting);
    EXPECT_TRUE(bumper->Parent());  // it bears one landing
    // No time runs between these calls, so a landing hits the parts within the call itself. This
    // is one landing more than the bumper bears.
    rider.SetJumpInGameStartStop(true);
    rider.SetJumpInGameStartStop(false);
    EXPECT_FALSE(bumper->Parent());
}

TEST(Rider, RidesOnAfterAJump) {
    RiddenRacer ridden({"RideLoop", "JumpStart", "JumpEnd", "RideFastSlideLeft", "RideFastSlideRight"});
    RunFor(1);
    EXPECT_EQ(ridden.Shown(), "RideLoop");
    // The volumes meet the shape of the vehicle that carries the rider.
    SceneObject* vehicle = Thing("Vehicle").Box(1, 1, 1).Kinematic().Place();
    ridden.rider->Host()->SetParent(vehicle);
    for (const bool isEnd : {false, true}) {
        // The volume stands 100 units away, so the jump comes from the direct call of
        // OnTriggerEnter and not from touching shapes.
        auto* volume = Placed<JumpInGameTrigger>(Thing("Jump").At(100, 0, 0).Box(1, 1, 1).Place(),
                                                 [&](JumpInGameTrigger& trigger) { trigger.isEndTrigger = isEnd; });
        RunFrames(1);
        volume->OnTriggerEnter(*vehicle->Get<Collider>());
        RunFor(0.5);
        EXPECT_EQ(ridden.Shown(), isEnd ? "JumpEnd" : "JumpStart");
        RunFor(1.5);
        EXPECT_EQ(ridden.Shown(), "RideLoop");
    }
}

TEST(Rider, CelebratesOnceAtTheFinish) {
    RiddenRacer ridden({"RideLoop", "RideFastSlideLeft", "RideFastSlideRight", "Dance1", "Dance2", "Idle"});
    // Even a fast turn, with both slide clips at hand, leaves the clip player off until the finish
    // event.
    ridden.racer->GameplayAngularVelocity.y = 20;
    RunFor(0.5);
    EXPECT_FALSE(ridden.clips->IsEnabled());
    ridden.racer->OnMetaAnimStartEvent.Raise(true, 1);
    RunFor(0.2);
    EXPECT_EQ(ridden.Shown().substr(0, 5), "Dance");
    // A time above 0 proves that the clip really runs and wasn't just chosen.
    EXPECT_GT(ridden.clips->State(ridden.Shown())->Time(), 0);
    ridden.racer->OnMetaAnimStartEvent.Raise(false, 2);
    EXPECT_EQ(ridden.Shown().substr(0, 5), "Dance");
}

TEST(Rider, FreezesInACrash) {
    AudioSource* engineSound = nullptr;
    RiddenRacer ridden({"RideLoop"}, [&](PlayerAnimController& rider) {
        engineSound = rider.Host()->Add<AudioSource>();
        engineSound->SetClip(Make<AudioClip>("Ride", 1.0f));
        rider.riding.rideSources = {engineSound};
    });
    // Clip and sound must run first, or the checks after the crash would pass without it.
    ridden.clips->Play("RideLoop");
    EXPECT_TRUE(engineSound->IsPlaying());
    ridden.rider->PlayerCrashed();
    EXPECT_TRUE(ridden.rider->IsCrashed());
    EXPECT_FALSE(ridden.racer->isPlayingAnim);
    EXPECT_FALSE(engineSound->IsPlaying());
    RunFor(0.5);
    EXPECT_EQ(ridden.Shown(), "");
}
