/*
 * Checks how hits on a ragdoll's bones become injuries: how many may be open together, when a
 * further one counts, and what the body shows meanwhile. Patient sets up a rider as a ragdoll in a
 * run, with a skeleton and injury scripts on its main body. Handmade contacts or direct calls to
 * WasInjury lead to the skeleton, whose static event raises the count in broken, and time is then
 * run on for healing or blinking. Flags such as WasSlowMotion and win are static, so loops over
 * editions start the world afresh before making the next Patient.
 */
#include <gtest/gtest.h>

#include "engine/physics/Contact.h"
#include "engine/render/Material.h"
#include "game/characters/ragdoll/InjuryScript.h"
#include "game/characters/ragdoll/RagdollSkeleton.h"
#include "game/characters/roster/CharacterManager.h"
#include "game/core/flow/GameManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "tests/support/MountedRider.h"

using namespace engine;
using Game::Character::CharacterContaigner;
using Game::Character::CharacterManager;

namespace {

/// A rider in a run with six bones to break, whose slow motion has been used.
struct Patient {
    RagdollSkeleton* skeleton = nullptr;
    std::vector<InjuryScript*> bones;
    Material *skin = Make<Material>(), *glass = Make<Material>();
    MountedRider mounted;
    // Lies a hundred units down and serves as the other side of the contacts that Hit makes by
    // hand.
    Collider* ground = Thing("Ground").At(0, -100, 0).Box(1, 1, 1).Place()->Get<Collider>();
    int broken = 0;

    // Members are initialised in the order of their declaration. AddBones fills skeleton and bones
    // and reads both materials, so these have to stand above mounted, whose constructor is handed
    // the callback.
    explicit Patient(MultiProject::MultiProjectTypeEnum edition)
        : mounted(edition, {}, [this](RagdollController& rider) { AddBones(rider); }) {
        mounted.rider->EnableRagdoll(true);
        // With this flag false, the first injury in review is spent on slow motion and breaks
        // nothing, as the review test shows.
        RagdollSkeleton::WasSlowMotion = true;
        // The lambda holds a pointer to this very Patient, so a copy would leave the counting with
        // the original.
        RagdollSkeleton::BoneInjuredEvent.Subscribe([this](BoneTypes) { ++broken; });
        GameManager::inGameplay = true;
    }

    // Hands the contact straight to the script and then lets 0.22 seconds pass, so hits in a row
    // are spaced by that much: five of them take 1.1 seconds.
    void Hit(int bone) {
        bones[bone]->OnContactEnter(Contact{.other = ground});
        RunFor(0.22);
    }
    // Steps a frame at a time, so that pauses measured afterwards start at the frame in which the
    // last injury closed. It does not return while an injury stays open.
    void WaitForHealing() {
        while (skeleton->activeInjuries > 0) RunFrames(1);
    }
    void Fly(float speed) { mounted.bones[0]->SetVelocity({0, 0, speed}); }
    bool IsSeenThrough() const { return skeleton->bodyMesh->FirstMaterial() == glass; }

private:
    void AddBones(RagdollController& rider) {
        skeleton = rider.Host()->Add<RagdollSkeleton>();
        skeleton->bodyMesh = SceneObject::Create("Body", rider.Host())->Add<FigureRenderer>();
        skeleton->bodyMesh->SetMaterial(skin);
        skeleton->bodyStandardMaterial = skin;
        skeleton->bodyTransparentMaterial = glass;
        // The scripts share one host but have a mesh each. The tests hit indices 0 to 4, which
        // leaves bone 5 to show what happens to an unhurt one.
        for (int i = 0; i < 6; ++i) {
            bones.push_back(rider.ragdollMainRigid->Host()->Add<InjuryScript>());
            bones[i]->boneMesh = SceneObject::Create("Bone", rider.Host())->Add<MeshRenderer>();
            bones[i]->boneMesh->SetMaterial(Make<Material>());
            bones[i]->ragdollSkeleton = skeleton;
        }
    }
};

}  // namespace

TEST(Injuries, OnlySoManyBonesBreakAtATime) {
    struct {
        MultiProject::MultiProjectTypeEnum edition;
        int limit;
    } cases[] = {{Edition01, 2}, {Edition11, 3}, {Edition21, 3}};
    for (const auto& [edition, limit] : cases) {
        World::StartAfresh();
        Patient patient(edition);
        // All five hits fall within 1.1 seconds and strike different bones, so a count of 2 or 3
        // comes from the limit and not from a bone being hit twice.
        for (int i = 0; i < 5; ++i) patient.Hit(i);
        EXPECT_EQ(patient.broken, limit) << int(edition);
    }
}

TEST(Injuries, FurtherOnesTakeTimeAndSpeed) {
    Patient patient(Edition21);
    for (int i = 0; i < 3; ++i) patient.Hit(i);
    patient.Fly(3);
    patient.WaitForHealing();
    RunFor(0.6);
    patient.Hit(3);  // too soon after the last
    EXPECT_EQ(patient.broken, 3);
    RunFor(0.2);
    patient.Fly(1);
    patient.Hit(3);  // too slow
    EXPECT_EQ(patient.broken, 3);
    patient.Fly(3);
    patient.Hit(3);
    EXPECT_EQ(patient.broken, 4);
    patient.WaitForHealing();
    RunFor(1.6);
    patient.Hit(4);  // the pause has become longer
    EXPECT_EQ(patient.broken, 4);
    RunFor(0.2);
    patient.Hit(4);
    EXPECT_EQ(patient.broken, 5);
}

TEST(Injuries, ABrokenBoneBreaksAgainOnlyOutsideTheRagdollEditions) {
    for (const auto& [edition, times] : {std::pair{Edition01, 2}, {Edition21, 1}}) {
        World::StartAfresh();
        Patient patient(edition);
        patient.bones[0]->OnContactEnter(Contact{.other = patient.ground});
        patient.Hit(0);  // two hits in one moment are one injury
        EXPECT_EQ(patient.broken, 1);
        // With the 0.22 seconds inside Hit, the next contact comes about 3.7 seconds after the
        // first, when Edition01 accepts the same bone again and Edition21 does not.
        RunFor(3.5);
        patient.Hit(0);
        EXPECT_EQ(patient.broken, times) << int(edition);
    }
}

TEST(Injuries, ShowTheSkeletonUntilTheBlinkingOrTheRunIsOver) {
    Patient patient(Edition21);
    EXPECT_FALSE(patient.bones[5]->boneMesh->Host()->IsActive());
    patient.Hit(0);
    EXPECT_TRUE(patient.IsSeenThrough());
    EXPECT_TRUE(patient.bones[5]->boneMesh->Host()->IsActive());
    // Winning has to end the display early: 0.2 seconds later the skin is back, the meshes are
    // hidden and the blinking has stopped.
    GameManager::win = true;
    RunFor(0.2);
    EXPECT_FALSE(patient.IsSeenThrough());
    EXPECT_FALSE(patient.bones[5]->boneMesh->Host()->IsActive());
    EXPECT_FALSE(patient.bones[0]->isBlinking);
}

TEST(Injuries, ACharacterThatIsChosenBreaksBonesOfItsOwn) {
    Patient patient(Edition21);
    auto* character = SceneObject::Create("Lily", patient.mounted.rider->Host())->Add<CharacterContaigner>();
    character->ragdollObject = SceneObject::Create("Ragdoll", character->Host());
    auto* shirt = character->ragdollObject->Add<FigureRenderer>();
    Material* pink = Make<Material>();
    shirt->SetMaterial(pink);
    auto* rib = character->ragdollObject->Add<InjuryScript>();
    rib->boneMesh = SceneObject::Create("Rib", character->Host())->Add<MeshRenderer>();
    rib->boneMesh->Host()->SetActive(false);
    // Raised after the ragdoll has its renderer and its rib, so that the skeleton can find both
    // when it switches to this character.
    CharacterManager::CharacterLoadedEvent.Raise(character);

    patient.skeleton->WasInjury(*rib);
    EXPECT_EQ(patient.broken, 1);
    EXPECT_EQ(shirt->FirstMaterial(), patient.glass);
    EXPECT_TRUE(rib->boneMesh->Host()->IsActive());
    patient.WaitForHealing();
    // The shirt must get back its own material, not the skin that the skeleton was first given.
    EXPECT_EQ(shirt->FirstMaterial(), pink);
}

TEST(Injuries, InReviewTheFirstOneOnlySlowsTheGame) {
    TQPluginsBinding::isInReview = true;
    Patient patient(Edition20);
    // Has to follow the construction of Patient, which sets the flag to true.
    RagdollSkeleton::WasSlowMotion = false;
    patient.skeleton->WasInjury(*patient.bones[0]);
    RunFor(0.1);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.05f);
    EXPECT_FLOAT_EQ(CameraMove::ZoomIn, 0.4f);
    // The slow motion must end even though the object that started it is switched off, or the game
    // would stay at a twentieth of its speed.
    patient.skeleton->Host()->SetActive(false);  // time comes back all the same
    RunFor(1.8);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(CameraMove::ZoomIn, 1);
    EXPECT_TRUE(RagdollSkeleton::WasSlowMotion);
    EXPECT_EQ(patient.broken, 0);
}

TEST(Injuries, TheSkeletonIsBuiltIntoTheRagdoll) {
    MountedRider mounted(Edition01);
    SceneObject* source = SceneObject::Create("Skeleton");
    SceneObject* hip = SceneObject::Create("Kosc_miednica", source);
    SceneObject* ribs = SceneObject::Create("Kosc_Zebra", hip);
    for (SceneObject* bone : {hip, ribs}) bone->Add<MeshRenderer>();
    auto* skeleton = mounted.rider->Host()->Add<RagdollSkeleton>();
    skeleton->skeletonSource = source;
    // An entry pairs names for a ragdoll bone with a name for a source bone. Part of a name is
    // enough and case does not matter: "zebra" finds Kosc_Zebra.
    skeleton->bonesJoin = {{{"hip"}, "Miednica"}, {{"neck", "CHEST"}, "zebra"}};
    for (int i = 0; i < 2; ++i) {  // the second one takes the place of the first
        skeleton->AddSkelleton();
        // The counts are read a frame later and are the same in both rounds, so the first set must
        // be gone by then.
        RunFrames(1);
        ASSERT_EQ(skeleton->bones.size(), 2u);
        EXPECT_EQ(skeleton->bones[0]->Path(), mounted.bones[0]->Host()->Path() + "/Kosc_miednica CFXM");
        EXPECT_EQ(skeleton->bones[1]->Parent(), mounted.bones[1]->Host());
        EXPECT_EQ(mounted.bones[1]->Host()->ChildCount(), 2);  // the head and the new bone
        // The hip gets half the probability of the chest, and the third bone, which no entry
        // names, gets no script.
        EXPECT_EQ(mounted.bones[0]->Get<InjuryScript>()->probability, 0.5f);
        EXPECT_EQ(mounted.bones[1]->Get<InjuryScript>()->probability, 1);
        EXPECT_EQ(mounted.bones[2]->Get<InjuryScript>(), nullptr);
    }
}
