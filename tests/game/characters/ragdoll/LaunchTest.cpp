/*
 * Checks the moment a rider leaves the vehicle: which velocity the bones receive, how often
 * listeners are told, and which animations hold the throw back. LaunchedRider opens the main scene
 * and adds upgrades before its base class builds the rider, then HandleJump starts the launch and
 * a few frames let it reach the bodies. One test goes through GameManager instead and follows a
 * run to its end. The Start tests cover what is prepared earlier, the flying force and the pace of
 * the clips.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "game/characters/doctor/WeaponAnimationController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelUpgrades.h"
#include "game/core/ui/PowerIndicator.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"
#include "tests/support/MountedRider.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

/// In the main scene with upgrades, on a level that throws riders with (0, 9, 16).
struct LaunchedRider : MountedRider {
    using Settings = std::function<void(RagdollController&)>;

    // The comma expression runs Prepare and then yields the edition, so the scene is open before
    // MountedRider is constructed. Prepare is static because no object exists yet at that point.
    explicit LaunchedRider(MultiProject::MultiProjectTypeEnum edition, const Settings& settings = {})
        : MountedRider((Prepare(edition), edition), {"Jump", "Kick"}, settings) {}

private:
    static void Prepare(MultiProject::MultiProjectTypeEnum edition) {
        SmallEconomy economy;
        // The edition must be chosen before Open, which builds the scene from these settings.
        economy.scene.edition = edition;
        economy.Open();
        auto* upgrades = SceneObject::Create("Upgrades")->Add<LevelUpgrades>();
        // Equal bounds leave no room for chance, so tests can compare velocities exactly.
        upgrades->startVelocityMin = upgrades->startVelocityMax = {0, 9, 16};
    }
};

}  // namespace

TEST(Launch, ThrowsTheRagdollWithTheUpgradesVelocity) {
    // Nothing else moves the bones in this edition.
    LaunchedRider mounted(Edition29);
    PowerIndicator::power = 0.5f;
    mounted.rider->HandleJump();
    EXPECT_TRUE(mounted.rider->ragdollEnabled) << "the vehicle must not throw it off any more";
    RunFrames(3);
    // Half power makes (0, 4.5, 8) of the upgrades' velocity, and the jump adds the one unit
    // upwards that the next test finds on its own: 5.5.
    for (const Body* bone : mounted.bones) EXPECT_EQ(bone->Velocity(), Vector3(0, 5.5f, 8));
}

TEST(Launch, CanIgnoreTheUpgrades) {
    LaunchedRider mounted(Edition29);
    mounted.rider->SetIgnoreStartVelocity(true);
    mounted.rider->HandleJump();
    RunFrames(3);
    EXPECT_EQ(mounted.rider->velocity(), Vector3(0, 1, 0));
}

TEST(Launch, RampsGiveTheirOwnForceAndTorque) {
    LaunchedRider mounted(Edition20);
    mounted.rider->SetIgnoreStartVelocity(true);
    // Both bounds are the same here too. The first bone gets the force on top of the jump, (3, 0,
    // 0) + (0, 1, 0), while the second bone gets the jump alone.
    mounted.rider->SetCustomAddForce({3, 0, 0}, {3, 0, 0});
    mounted.rider->SetCustomAddTorque({0, 2, 0}, {0, 2, 0});
    mounted.rider->HandleJump();
    RunFrames(3);
    EXPECT_EQ(mounted.bones[0]->Velocity(), Vector3(3, 1, 0));
    EXPECT_EQ(mounted.bones[0]->Spin(), Vector3(0, 2, 0));
    EXPECT_EQ(mounted.bones[1]->Velocity(), Vector3(0, 1, 0));
    // The other bones get a spin that is not fixed, so the test holds it to a length of 5 with a
    // little room for rounding.
    EXPECT_LE(mounted.bones[1]->Spin().Length(), 5.01f);
}

TEST(Launch, IsToldOnceTwiceOrNever) {
    struct Case {
        MultiProject::MultiProjectTypeEnum edition;
        int told;
        bool isThrown;
    };
    // The columns are independent: a rider may be announced without being a physical ragdoll three
    // frames later, and Edition17 does neither.
    for (const Case& one : {Case{Edition01, 1, false},
                            {Edition04, 1, false},
                            {Edition17, 0, false},
                            {Edition20, 1, true},
                            {Edition08, 2, true},
                            {Edition40, 2, true}}) {
        LaunchedRider mounted(one.edition);
        int told = 0;
        // Subscribed before HandleJump, since a call made during the jump itself would otherwise
        // be missed.
        mounted.rider->onStartJumpActon.Subscribe([&told] { ++told; });
        mounted.rider->HandleJump();
        RunFrames(3);
        EXPECT_EQ(told, one.told) << int(one.edition);
        EXPECT_EQ(mounted.rider->physicRagdollEnabled, one.isThrown) << int(one.edition);
        World::Restart();
    }
}

// The throw must wait for a weapon's blow or for the rider's own clips. The first half brackets a
// hitDelay of one second with checks at 0.9 and 1.1 seconds.
TEST(Launch, WaitsForWhatStrikesTheRider) {
    {
        LaunchedRider mounted(Edition27);
        auto* weapon = SceneObject::Create("Weapon")->Add<WeaponAnimationController>();
        weapon->selected = true;
        weapon->hitDelay = 1;
        mounted.rider->HandleJump();
        RunFor(0.9);
        EXPECT_FALSE(mounted.rider->physicRagdollEnabled);
        RunFor(0.2);
        EXPECT_TRUE(mounted.rider->physicRagdollEnabled);
    }
    World::Restart();
    LaunchedRider mounted(Edition20, [](RagdollController& rider) {
        rider.USEOnTapAnimation = true;
        rider.onTapAnimation = "Kick";
        rider.kickDelay = 0.5f;
        rider.USE_AnimationSeqOnTap = true;
        // The 0.5 seconds of kickDelay and the 0.5 + 1 + 0.5 of this entry add up to 2.5, which
        // lies between the checks at 2.4 and 2.7 seconds.
        rider.animationsSeqOnTap = {{0.5f, "Kick", 0.5f}};
    });
    SceneObject::Create("Opening")->Add<AnimationBeginningGame>()->actionTime = 0.1f;
    mounted.rider->HandleJump();
    RunFor(2.4);  // the tap clip, then a pause, a clip of a second and a pause
    EXPECT_FALSE(mounted.rider->physicRagdollEnabled);
    RunFor(0.3);
    EXPECT_TRUE(mounted.rider->physicRagdollEnabled);
    // Entries are used up as they are played, so an empty list shows that the sequence ran to its
    // end.
    EXPECT_TRUE(mounted.rider->animationsSeqOnTap.empty());
}

TEST(Launch, IsTheWholeRunOfARagdollEdition) {
    SmallEconomy economy;
    economy.scene.edition = Edition20;
    economy.Open();
    // The box is centred on its position, so the ground's surface lies at -5, below the rider.
    Thing("Ground").At(0, -10, 0).Box(1000, 10, 1000).Place();
    auto* upgrades = SceneObject::Create("Upgrades")->Add<LevelUpgrades>();
    upgrades->startVelocityMin = upgrades->startVelocityMax = {0, 9, 16};
    const MountedRider mounted(*SmallEconomy::Roster().CarScript());
    for (Body* bone : mounted.bones) {
        // Gravity brings the figure down and drag takes its speed away, so that the run can come
        // to an end.
        bone->useGravity = true;
        bone->drag = bone->angularDrag = 0.5f;
    }

    GameManager::Instance()->StartGameplay();
    RunFor(0.5);
    EXPECT_TRUE(mounted.rider->physicRagdollEnabled);
    EXPECT_NEAR(RearWheelDrive::Velocity().z, 16, 6);
    // Goes on in steps of a second and gives up after 30, so a run that does not end fails the
    // next check instead of hanging the test.
    for (int second = 0; second < 30 && GameManager::inGameplay; ++second) RunFor(1);
    EXPECT_FALSE(GameManager::inGameplay);
    EXPECT_GT(mounted.rider->position().z, 15);
}

TEST(Start, ReadsTheFlyingForceOfTheUpgrades) {
    LaunchedRider mounted(Edition04);
    auto& tuning = SmallEconomy::Upgrades().currentParameters;
    tuning.flyingBoost = 12;
    tuning.speedAcceleratioForce = 10;
    mounted.rider->performanceFlyBoostMultiplier = 2;
    mounted.rider->flyingConstantForce = {1, 0, 0};
    GameManager::Instance()->FORCE_HARD_MODE_IN_EDITOR = true;
    mounted.rider->hardMode = true;
    mounted.rider->SetBoostParameters();
    // The boost is multiplied, 12 * 2 = 24, and goes upwards. The acceleration of 10 goes forwards
    // as it is, and the sideways 1 set before is kept.
    EXPECT_EQ(mounted.rider->flyingConstantForce, Vector3(1, 24, 10));
    EXPECT_TRUE(mounted.rider->hardMode);
    // Without the forced mode the same call clears hardMode, which was set by hand above.
    GameManager::Instance()->FORCE_HARD_MODE_IN_EDITOR = false;
    mounted.rider->SetBoostParameters();
    EXPECT_FALSE(mounted.rider->hardMode);
}

// At half time the clip speed is divided by the time scale, 2 / 0.5 = 4, which keeps its pace. At
// 0.05 that would give 40, and the clip is expected at speed 1 instead.
TEST(Start, ClipsKeepTheirPaceInSlowMotion) {
    for (const auto& [timeScale, speed] : {std::pair(0.5f, 4.0f), {0.05f, 1.0f}}) {
        MountedRider mounted(Edition01, {"Start", "RideLoop"});
        mounted.rider->speedStartAnim = 2;
        Clock::SetTimeScale(timeScale);
        mounted.rider->StartDriving();
        EXPECT_EQ(mounted.rider->anim->State("Start")->speed, speed);
        EXPECT_TRUE(mounted.rider->anim->IsPlaying("Start"));
        // Back at normal time, 1.5 seconds are enough for the start clip to finish and the loop to
        // take over.
        Clock::SetTimeScale(1);
        RunFor(1.5);
        EXPECT_TRUE(mounted.rider->anim->IsPlaying("RideLoop"));
        World::Restart();
    }
}
