/*
 * Checks the short spells of slow motion after a splash or a win, and the pause between hit
 * particles. The tests raise the event or let a car run into a trigger, then read the global time
 * scale, which should drop to 0.1 and return to 1 by itself. That scale and the time of the next
 * particle are shared state, so each step builds on what the previous one left behind.
 */
#include <gtest/gtest.h>

#include "game/characters/ragdoll/HitParticle.h"
#include "game/characters/ragdoll/RagdollHitParticlesHelper.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/characters/ragdoll/SlowMotionTimerTrigger.h"
#include "game/core/flow/GameManager.h"
#include "game/level/goals/SceneTarget.h"
#include "tests/support/Frames.h"
#include "tests/support/MountedRider.h"

using namespace engine;

TEST(SlowMoments, AVehicleSplashesIntoWater) {
    for (const bool once : {true, false}) {
        World::StartAfresh();
        PlayerCar car({0, 0.2f, -2});
        HitParticle* water;
        Thing("Water").At(0, 0, 0).Box(4, 2, 2).Trigger().With(water);
        water->hitParticle = SceneObject::Create("Foam");
        water->waterParticle = SceneObject::Create("Ring");
        water->once = once;
        water->activateSlowMotion = true;
        car.body->SetVelocity({0, 0, 10});
        RunFor(0.3);
        EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.1f);
        ASSERT_TRUE(FindObject("Ring(Clone)") && FindObject("Foam(Clone)"));
        // The ring lies at the water's own height, while the foam takes the height of the car,
        // 0.2. Both checks of z and y use the water at the origin as reference.
        EXPECT_EQ(FindObject("Ring(Clone)")->Position().y, 0);
        EXPECT_FLOAT_EQ(FindObject("Foam(Clone)")->Position().y, 0.2f);
        EXPECT_EQ(FindObject("Foam(Clone)")->Position().z, 0);
        // Another value set from outside has to be overruled while the slow spell lasts.
        Clock::SetTimeScale(0.7f);
        RunFrames(2);
        EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.1f);
        RunFor(1);
        EXPECT_EQ(Clock::TimeScale(), 1);

        // The trigger is entered a second time by a direct call. With once set, time keeps its
        // normal pace; without it, the slow spell starts again.
        water->OnTriggerEnter(*car.drive->Get<Collider>());
        RunFrames(1);
        EXPECT_EQ(Clock::TimeScale() == 1, once);
    }
}

TEST(SlowMoments, TheRiderReachesTheGoal) {
    MountedRider mounted(Edition21);
    SceneTarget* goal;
    SlowMotionTimerTrigger* moment;
    Thing("Goal").At(0, 0, 100).With(goal).With(moment);
    RunFrames(1);
    // The goal itself is no rider, so a win raised with it must leave time alone.
    goal->sceneWinEvent.Raise(goal->Host());
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 1);
    goal->Host()->SetActive(false);  // as a goal that was hit
    SceneObject* ragdoll = SceneObject::Create("Ragdoll that has left him");
    ragdoll->Add<RagdollSoundController>();
    // A winner may be the rider or a part of a loose ragdoll. The hips carry no component of their
    // own and are known only by the sound controller on their parent.
    for (SceneObject* winner : {mounted.rider->Host(), SceneObject::Create("Hips", ragdoll)}) {
        goal->sceneWinEvent.Raise(winner);
        RunFrames(2);
        EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.1f);
        RunFor(1.1);
        EXPECT_EQ(Clock::TimeScale(), 1);
    }
}

TEST(HitParticles, AllBodyPartsShareOnePause) {
    // An accepted call moves nextParticleTime on and a refused one leaves it, so a change of that
    // value tells whether particles were let through.
    const auto puffs = [](int layer) {
        const double before = RagdollHitParticlesHelper::nextParticleTime;
        RagdollHitParticlesHelper::ShowParticles({}, layer);
        return RagdollHitParticlesHelper::nextParticleTime != before;
    };
    RunFrames(1);
    EXPECT_FALSE(puffs(0));  // no run
    GameManager::inGameplay = true;
    EXPECT_FALSE(puffs(RearWheelDrive::Ragdoll1LayerValue()));
    EXPECT_TRUE(puffs(0));
    RunFor(0.06);
    // After 0.06 s the pause still holds, and after 0.12 s it is over.
    EXPECT_FALSE(puffs(0));
    RunFor(0.06);
    EXPECT_TRUE(puffs(0));
}
