/*
 * Checks how a rider parts from the vehicle and what becomes of it afterwards. EnableRagdoll(true)
 * swaps the animated rig for physical bones that take over its pose and speed, while
 * EnableRagdoll(false) begins a jump in which the rider stays one body until something else
 * happens. Later contacts, a win, water and trampolines act on whichever of the two is in force.
 * Editions differ at nearly every step, so the tests pick them by number, and loops restart the
 * world at the end of each pass.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/physics/Contact.h"
#include "game/characters/roster/CharacterContaigner.h"
#include "game/characters/roster/CharacterManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelUpgrades.h"
#include "game/economy/scoring/PointsManager.h"
#include "tests/support/MountedRider.h"

using namespace engine;

TEST(Rider, HandsPoseAndSpeedOverToTheRagdoll) {
    MountedRider mounted(Edition01);
    EXPECT_FALSE(mounted.rider->ragdollObject->IsActive());
    mounted.vehicle->SetVelocity({0, 0, 20});
    mounted.vehicle->SetSpin({0, 1, 0});
    RunFrames(5);
    EXPECT_EQ(mounted.rider->position(), mounted.vehicle->Position());
    // Bending the middle bone moves the head away from its starting place, so the ragdoll must
    // copy the current pose to match it.
    mounted.rigBones[1]->SetLocalAngles({0, 0, 90});
    // Read before the switch, because the rig is inactive afterwards.
    const Vector3 head = mounted.rigBones[2]->Position();

    mounted.rider->EnableRagdoll(true);
    EXPECT_EQ(mounted.bones[2]->Position(), head);
    // The bones get the vehicle's velocity unchanged. Its spin is handed on separately and adds
    // nothing to the speed of a bone away from the centre.
    EXPECT_EQ(mounted.bones[2]->Velocity(), mounted.vehicle->Velocity());
    EXPECT_EQ(mounted.bones[2]->Spin(), Vector3(0, 1, 0));
    EXPECT_EQ(mounted.rider->position(), mounted.bones[0]->Position());
    EXPECT_EQ(mounted.rider->Target(), mounted.bones[0]->Host());
    EXPECT_FALSE(mounted.rig->IsActive());
    EXPECT_TRUE(mounted.rider->ragdollObject->IsActive());
}

TEST(Rider, OfWeaponEditionsIsSeenTwice) {
    MountedRider mounted(Edition29);
    EXPECT_TRUE(mounted.rider->ragdollObject->IsActive());
    mounted.rider->EnableRagdoll(true);
    // In this edition the rig and the ragdoll are both active, before and after the switch,
    // whereas Edition01 shows one at a time.
    EXPECT_TRUE(mounted.rig->IsActive());
}

TEST(Rider, LeansBackAndJumpsOffAVehicle) {
    MountedRider mounted(Edition01);
    mounted.vehicle->SetVelocity({0, 0, 10});
    mounted.rider->EnableRagdoll(false);
    // The jump has already begun, so this call must not turn the rider into a ragdoll: a tenth of
    // a second later it is still leaning back.
    mounted.rider->EnableRagdoll(true);  // too late
    RunFor(0.1);
    EXPECT_FALSE(mounted.rider->physicRagdollEnabled);
    EXPECT_GT(AngleBetween(mounted.rider->Rotation(), Quaternion::Identity), 10);
    RunFor(0.4);
    EXPECT_EQ(mounted.rider->Host()->Parent(), nullptr);
    // The push is mutual: the rider gains 2.5 upwards, the vehicle gets 2.5 downwards, and both
    // keep their forward 10.
    EXPECT_EQ(mounted.rider->velocity(), Vector3(0, 2.5f, 10));
    EXPECT_EQ(mounted.vehicle->Velocity(), Vector3(0, -2.5f, 10));
    EXPECT_FALSE(mounted.rider->Get<Collider>()->isTrigger);
}

// The wall's near face is at 11.5. From the first check on, a speed of 5 adds 5 units by the
// second check and 15 by the third, so the rider is still flying at one and has struck at the
// other.
TEST(Rider, OfAFlightEditionLetsGoAndTurnsIntoARagdollWhereItHits) {
    MountedRider mounted(Edition04);
    int hits = 0;
    RagdollController::OnRagdollFirstHitEvent.Subscribe([&hits] { ++hits; });
    Thing("Wall").At(0, 0, 12).Box(10, 10, 1).Place();
    mounted.rider->EnableRagdoll(false);
    RunFor(0.6);
    EXPECT_EQ(mounted.rider->velocity(), Vector3(0, 0.25f, 5));
    RunFor(1);
    EXPECT_FALSE(mounted.rider->physicRagdollEnabled);
    EXPECT_FALSE(RagdollController::firstHitDone);
    RunFor(2);
    EXPECT_TRUE(mounted.rider->physicRagdollEnabled);
    EXPECT_TRUE(RagdollController::firstHitDone);
    // More than one bone may touch the wall, so the number of hits is left open.
    EXPECT_GT(hits, 0);
}

TEST(Rider, ScoresEachContactOrOnlyTheFirst) {
    for (const auto& [edition, scored] : {std::pair(Edition08, 2), {Edition20, 1}, {Edition40, 1}, {Edition01, 0}}) {
        MountedRider mounted(edition);
        auto* points = SceneObject::Create("Points")->Add<PointsManager>();
        points->enabledPointsType.fill(true);
        points->pointsToCoinsFactor.fill(100);
        GameManager::inGameplay = true;
        // The contact refers to this point rather than holding one of its own, so the point must
        // live as long as the contact does.
        const Contact::Point point{};
        const Contact contact{.other = Thing("Ground").Box(1, 1, 1).Place()->Get<Collider>(), .points = {&point, 1}};
        int hits = 0;
        for (int i = 0; i < 2; ++i) {
            // Comparing the score before and after counts which contacts scored, whatever number
            // of points they brought.
            const int before = points->currentPoints[size_t(PointsManager::PointsType::hit)];
            mounted.rider->OnContactEnter(contact);
            hits += points->currentPoints[size_t(PointsManager::PointsType::hit)] > before;
        }
        EXPECT_EQ(hits, scored) << int(edition);
        EXPECT_TRUE(mounted.rider->physicRagdollEnabled);
        World::Restart();
    }
}

TEST(Rider, GlidesOutOnItsFeetAfterAWin) {
    MountedRider mounted(Edition17);
    Ground();
    SceneObject::Create("Upgrades")->Add<LevelUpgrades>();
    // The rider is taken off the vehicle by hand and made a moving body, because this test starts
    // in the middle of a jump.
    mounted.rider->Host()->SetParent(nullptr);
    mounted.body->kinematic = false;
    mounted.body->SetPosition({0, 3, 0});
    mounted.body->SetVelocity({0, -4, 8});
    GameManager::win = true;
    // The goal stands 50 units ahead, out of reach. The touch is reported by hand, after win is
    // set, so that it counts as a landing after a win.
    mounted.rider->OnContactEnter({.other = Thing("Goal").At(0, 0, 50).Box(1, 1, 1).Place()->Get<Collider>()});
    RunFor(0.5);
    EXPECT_FALSE(mounted.rider->physicRagdollEnabled);
    // Half a second on, the rider has sunk from 3 to a standing height of 1.2 and has lost half
    // its forward speed of 8, but the run is still going.
    EXPECT_NEAR(mounted.body->Position().y, 1.2f, 0.01f);
    EXPECT_NEAR(mounted.body->Velocity().z, 4, 0.5f);
    EXPECT_FALSE(mounted.drive->isEnded);
    RunFor(0.6);
    EXPECT_TRUE(mounted.drive->isEnded);
    EXPECT_FALSE(mounted.rig->IsActive());
}

TEST(Rider, IsSlowedByWaterAndThrownByTrampolines) {
    MountedRider mounted(Edition01);
    mounted.rider->SetWholeRagdollVelocity({0, 9, 0});
    EXPECT_EQ(mounted.vehicle->Velocity(), Vector3::Zero) << "still riding";
    mounted.rider->EnableRagdoll(true);
    mounted.rider->SetWholeRagdollVelocity({0, 16, 0});
    mounted.rider->EnableWaterVelocity();
    mounted.rider->EnableWaterVelocity();
    for (const Body* bone : mounted.bones) {
        // Two calls turn 16 into 1, which fits a quarter being kept each time: 16, 4, 1.
        EXPECT_EQ(bone->Velocity(), Vector3(0, 1, 0));
        EXPECT_EQ(bone->drag, 2);
    }
}

TEST(Rider, GetsItsRagdollWithTheLoadedCharacter) {
    for (const bool isLoaded : {false, true}) {
        Ref<SceneObject> ragdoll;
        Ref<Body> main;
        // Takes the ragdoll away from the rider but keeps it in the two references, so that it can
        // come back through the character alone.
        MountedRider mounted(Edition01, {}, [&](RagdollController& rider) {
            ragdoll = rider.ragdollObject;
            main = rider.ragdollMainRigid;
            rider.ragdollObject = nullptr;
            rider.ragdollMainRigid = nullptr;
            rider.useCharacterManager = true;
        });
        auto* character = SceneObject::Create("Character")->Add<Game::Character::CharacterContaigner>();
        character->ragdollObject = ragdoll;
        character->ragdollMainRigid = main;
        if (isLoaded) Game::Character::CharacterManager::CharacterLoadedEvent.Raise(character);
        mounted.vehicle->SetVelocity({0, 0, 20});
        mounted.rider->EnableRagdoll(true);
        EXPECT_TRUE(mounted.rider->physicRagdollEnabled);
        // Without a loaded character the switch still happens, but there is no main body to ask
        // and the velocity reads as zero.
        EXPECT_EQ(mounted.rider->velocity(), isLoaded ? Vector3(0, 0, 20) : Vector3());
        World::Restart();
    }
}
