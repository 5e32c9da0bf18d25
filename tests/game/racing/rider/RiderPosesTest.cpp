/*
 * Checks how a rider's pose, dust and sound follow the movement of the racer, and how single limbs
 * and nodes are moved. In the first part a test writes velocities to a frozen racer, lets time
 * pass until the eased values settle, and reads the slide factor with the clip weights, particles
 * or sounds that depend on it. The second part works without a racer and calls the follow and
 * rotate helpers directly, one step per call.
 */
#include <gtest/gtest.h>

#include "engine/render/effects/ParticleSystem.h"
#include "tests/game/racing/rider/RiddenRacer.h"
#include "tests/support/Edition.h"

using namespace engine;

static const std::vector<std::string> Slides{"RideLoop", "RideFastSlideLeft", "RideFastSlideRight", "RideFastLeft",
                                             "RideFastRight"};

TEST(RiderPoses, SlideWithTheTurnsOfTheRacer) {
    // A turn of 5 is still upright and 10 is a full slide: 7.5 gives (7.5 - 5) / 5 = 0.5, and -10
    // gives -1. The rider's own turn of 9.375 adds another 0.5 to the sum but leaves the slide
    // itself as it was.
    const struct {
        float racerTurn, ownTurn, slide, sum;
    } cases[] = {{7.5f, 0, 0.5f, 0.5f},   {-10, 0, -1, -1}, {5, 0, 0, 0},
                 {7.5f, 9.375f, 0.5f, 1}, {0, 200, 0, -1},  {60, 200, -1, -1}};
    for (const auto& bend : cases) {
        // Each case gets a new world, so that nothing eased or static carries over from the one
        // before.
        World::StartAfresh();
        const RiddenRacer ridden(Slides);
        ridden.racer->GameplayAngularVelocity.y = bend.racerTurn;
        ridden.racer->PlayerAngularVelocity.y = bend.ownTurn;
        RunFor(3);
        EXPECT_NEAR(ridden.rider->CurrentSlideFactor(), bend.slide, 0.01f) << bend.racerTurn << ", " << bend.ownTurn;
        ridden.rider->sliding.useSlideFactorSum = true;
        EXPECT_NEAR(PlayerAnimController::CurrentSlideFactorStatic(), bend.sum, 0.01f)
            << bend.racerTurn << ", " << bend.ownTurn;
    }
}

TEST(RiderPoses, LayASlideOverTheRidingLoop) {
    const RiddenRacer ridden(Slides);
    // A turn of 7 gives (7 - 5) / 5 = 0.4.
    ridden.racer->GameplayAngularVelocity.y = 7;
    RunFor(3);
    const float slide = ridden.rider->CurrentSlideFactor();
    ASSERT_NEAR(slide, 0.4f, 0.01f);
    // During a slide the rider poses the clips itself, so the player is switched off. The riding
    // loop must still move on, which the change of its time shows below.
    EXPECT_FALSE(ridden.clips->IsEnabled());
    EXPECT_FLOAT_EQ(ridden.Weight("RideFastSlideRight"), slide);
    // The slide clip is not played but held at the point that matches the slide: 0.4 of its
    // length, with a weight of 0.4, while the loop keeps the other 0.6.
    EXPECT_FLOAT_EQ(ridden.clips->State("RideFastSlideRight")->NormalizedTime(), slide);
    EXPECT_FLOAT_EQ(ridden.Weight("RideLoop"), 1 - slide);
    const float time = ridden.clips->State("RideLoop")->Time();
    RunFrames(5);
    EXPECT_NE(ridden.clips->State("RideLoop")->Time(), time);

    // Upright again, and then to the side without a bend.
    ridden.racer->GameplayAngularVelocity.y = 0;
    RunFor(6);
    EXPECT_TRUE(ridden.clips->IsEnabled());
    EXPECT_EQ(ridden.Weight("RideLoop"), 1);
    ridden.racer->PlayerLocalVelocity.x = -2.5f;
    RunFor(3);
    EXPECT_NEAR(ridden.Weight("RideFastLeft"), 0.5f, 0.01f);
    EXPECT_EQ(ridden.Weight("RideFastSlideRight"), 0);
}

TEST(RiderPoses, LeaveAFastLoopAloneInMostEditions) {
    for (const bool leans : {false, true}) {
        World::StartAfresh();
        PlayEdition(leans ? Edition41 : Edition35);
        const RiddenRacer ridden({"RideLoop", "RideFastLoop", "RideFastSlideLeft", "RideFastSlideRight"},
                                 [](auto& rider) { rider.riding.useRideBlendByGameSpeed = true; });
        // Twice the turn of a full slide, so a factor of 0 can only come from the edition.
        ridden.racer->GameplayAngularVelocity.y = 20;
        RunFor(1);
        EXPECT_EQ(ridden.rider->CurrentSlideFactor() > 0, leans);
    }
}

TEST(RiderPoses, RaiseDustBySliding) {
    ParticleSystem* dust = nullptr;
    const RiddenRacer ridden(Slides, [&](PlayerAnimController& rider) {
        rider.slideEffects.slideParticlesParent = SceneObject::Create("Dust", rider.Host());
        dust = rider.slideEffects.slideParticlesParent->Add<ParticleSystem>();
        dust->startColor = Color(0.5f, 0.4f, 0.3f, 1);
        rider.slideEffects.slideParticlesAlphaMultiplier = {0.5f};
    });
    ridden.racer->GameplayAngularVelocity.y = 10;
    RunFor(3);
    // The full slide keeps the colour and multiplies its alpha: 1 * 0.5 = 0.5.
    EXPECT_EQ(dust->startColor.colorMax, Color(0.5f, 0.4f, 0.3f, 0.5f));
    ridden.racer->isInPitStopArea = true;
    RunFrames(1);
    EXPECT_EQ(dust->startColor.colorMax.a, 0);
    // Overrides the pit stop, which had made the dust invisible. The flag is static and so not
    // tied to this rider.
    PlayerAnimController::ForceShowSlideParticles = true;
    RunFrames(1);
    EXPECT_EQ(dust->startColor.colorMax.a, 0.5f);
}

TEST(RiderPoses, SoundByTheGround) {
    using Clip = SfxManager::ClipType;
    auto* sounds = Placed<SfxManager>(SceneObject::Create("Sounds"), [](SfxManager& all) {
        // The list is indexed by the clip type, so it must reach up to the largest one used here.
        all.clips.resize(size_t(Clip::burnout) + 1);
        for (Clip clip : {Clip::flag, Clip::skidmarksLoop, Clip::burnout})
            all.clips[size_t(clip)] = Make<AudioClip>("Sound", 1.0f);
    });
    const RiddenRacer ridden(Slides);
    ridden.racer->GameplayAngularVelocity.y = 10;
    RunFor(3);
    EXPECT_NEAR(sounds->GetSoundVolume(Clip::skidmarksLoop, 0), 0.8f, 0.01f);
    EXPECT_NEAR(sounds->GetSoundPitch(Clip::skidmarksLoop), 0.8f, 0.01f);

    // The old sound stops at once, while the new one rises to 0.4 over about a second: it is near
    // 0.1 after two frames.
    ridden.rider->SwitchSlideClip(Clip::burnout, 0.4f, false, 1);
    EXPECT_FALSE(sounds->IsPlaying(Clip::skidmarksLoop));
    RunFrames(2);
    EXPECT_NEAR(sounds->GetSoundVolume(Clip::burnout, 0), 0.1f, 0.02f);
    RunFor(1.1);
    EXPECT_NEAR(sounds->GetSoundVolume(Clip::burnout, 0), 0.4f, 0.01f);
    // With true the rider returns to its skid sound, although another clip is passed.
    ridden.rider->SwitchSlideClip(Clip::flag, 0, true, 0);
    EXPECT_FALSE(sounds->IsPlaying(Clip::burnout));
    EXPECT_TRUE(sounds->IsPlaying(Clip::skidmarksLoop));
    ridden.rider->PlayerCrashed();
    EXPECT_FALSE(sounds->IsPlaying(Clip::skidmarksLoop));
}

// Limbs and nodes

static SceneObject* NodeAt(const Vector3& place) {
    SceneObject* node = SceneObject::Create("Node");
    node->SetLocalPosition(place);
    return node;
}

TEST(RiderPoses, DrawLimbsToTheInnerSide) {
    PlayerAnimController::FollowObject hand;
    hand.follower = NodeAt({0, 1, 0});
    hand.rightTargetTrans = NodeAt({1, 1, 0});
    hand.Init();
    hand.UpdateFollow(1);  // one target is not enough
    EXPECT_EQ(hand.follower->LocalPosition(), Vector3(0, 1, 0));

    hand.leftTargetTrans = NodeAt({-2, 1, 0});
    hand.Init();
    // The limb moves from its rest at 0 towards the target on the side of the slide, by the size
    // of the slide: 0.5 * 1 = 0.5 to the right, 1 * -2 = -2 to the left. A slide as small as 0.005
    // counts as none.
    const std::pair<float, float> places[] = {{0.5f, 0.5f}, {-1, -2}, {0.005f, 0}};
    for (const auto& [slide, x] : places) {
        hand.UpdateFollow(slide);
        EXPECT_FLOAT_EQ(hand.follower->LocalPosition().x, x);
    }
}

TEST(RiderPoses, EaseLimbsBackAfterASlide) {
    PlayerAnimController::FollowObject foot;
    foot.onlyWhenZero = true;
    foot.follower = NodeAt({});
    foot.Init();
    foot.follower->SetLocalPosition({1, 0, 0});  // by a clip
    // During a slide the limb is left where the clip put it.
    foot.UpdateFollow(0.5f);
    EXPECT_EQ(foot.follower->LocalPosition().x, 1);
    RunFrames(5);
    foot.UpdateFollow(0);
    // The first step without a slide covers about a tenth of the way back from 1.
    EXPECT_NEAR(foot.follower->LocalPosition().x, 0.9f, 0.01f);
    for (int i = 0; i < 100; ++i) foot.UpdateFollow(0);
    // The limb has to land on exactly 0 and not only come close to it.
    EXPECT_EQ(foot.follower->LocalPosition().x, 0);
}

TEST(RiderPoses, TurnNodesToTheMovement) {
    RunFrames(5);
    PlayerAnimController::AdditionalRotateTransformParams wheel;
    wheel.transform = NodeAt({});
    // Fast enough to finish a turn in one step, so only the chosen direction matters.
    wheel.rotateSpeed = 100000;
    SceneObject* rider = NodeAt({50, 0, 0});
    // The first call sees the rider 50 from the origin, which must not pass for a movement along
    // x.
    wheel.RotateToDirection(rider, nullptr);
    wheel.RotateToDirection(rider, nullptr);
    EXPECT_EQ(wheel.transform->Rotation(), Quaternion::Identity);         // it stands
    // Four steps of 0.01 make 0.04, too little for a turn. Two more make 0.06, and the node turns
    // to x, a yaw of 90. Comparing only neighbouring frames would miss such slow movement.
    for (const auto& [frames, yaw] : {std::pair{4, 0.0f}, {2, 90.0f}}) {  // slow movement adds up
        for (int i = 0; i < frames; ++i) {
            rider->Move({0.01f, 0, 0});
            wheel.RotateToDirection(rider, nullptr);
        }
        EXPECT_NEAR(wheel.transform->Angles().y, yaw, 0.1f);
    }

    wheel.copyMoverRotation = true;
    wheel.moverRotationMultiplier = {1, 2, 1};
    SceneObject* steering = NodeAt({});
    steering->SetLocalAngles({0, 350, 0});
    wheel.RotateToDirection(rider, steering);
    // The yaw is doubled: 350 * 2 = 700, which is 340 after a full turn.
    EXPECT_NEAR(wheel.transform->LocalAngles().y, 340, 0.1f);
}
