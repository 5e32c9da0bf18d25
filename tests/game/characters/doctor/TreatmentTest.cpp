/*
 * Puts treatment targets and pose interpolators into a scene, runs a few frames and compares what
 * they show with the expected clips, poses and flags. The target tests build on PlaceTarget, which
 * gives one target both a clip player and an Animatrix, so that a test can tell which of them
 * follows the progress. The pose tests hand moving parts to an Animatrix or a DoctorToolAnimation
 * and read the node back.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/characters/doctor/MiniGameBase.h"
#include "game/characters/doctor/PoseInterpolator.h"
#include "game/core/utils/VibrationController.h"
#include "tests/support/Frames.h"

using namespace engine;

/// With a clip of one second.
static DoctorMiniGameTarget* PlaceTarget() {
    auto* target = SceneObject::Create("Target")->Add<DoctorMiniGameTarget>();
    target->anims = {SceneObject::Create("Look", target->Host())->Add<ClipPlayer>()};
    target->anims[0]->playOnActivate = false;
    target->anims[0]->Add(Make<AnimationClip>("Anim", 1.0f));
    target->anim = SceneObject::Create("Pose", target->Host())->Add<Animatrix>();
    return target;
}

TEST(TreatmentTarget, ShowsItsProgressByOneOfTwoWays) {
    // With animByProgress set, the clip follows at an action time of 0.5 but no longer at 0.4. The
    // pose takes over only where the clip doesn't follow, so the third case, with both flags set,
    // leaves it at 0.
    const struct {
        bool clips, pose;
        float actionTime;
        bool followsWithClip, followsWithPose;
    } cases[] = {{true, false, 0.5f, true, false},
                 {true, false, 0.4f, false, false},
                 {true, true, 0.5f, true, false},
                 {true, true, 0.4f, false, true},
                 {false, true, 0.5f, false, true}};
    for (const auto& one : cases) {
        DoctorMiniGameTarget* target = PlaceTarget();
        ClipState* clip = target->anims[0]->State("Anim");
        target->animByProgress = one.clips;
        target->Use2DProgressAnim = one.pose;
        target->BeginAnimations(one.actionTime);
        target->progress = 0.5f;
        RunFrames(2);
        // A step of 0.02 s moves a one-second clip by 0.02, which the tolerance just admits.
        EXPECT_NEAR(clip->NormalizedTime(), one.followsWithClip ? 0.5f : 0, 0.021f);
        EXPECT_EQ(target->anim->Progress, one.followsWithPose ? 0.5f : 0);
        target->progress = 1;
        target->PlayFinishAnimations();
        RunFrames(2);
        EXPECT_EQ(target->anim->Progress, one.followsWithPose ? 1 : 0);
        // A clip already led to its end by the progress isn't played again at the finish; in the
        // other cases the finish is what starts it.
        EXPECT_EQ(target->anims[0]->IsPlaying("Anim"), !one.followsWithClip);
    }
}

TEST(TreatmentTarget, FinishesWithItsLooksAndIsHiddenAfterItsClips) {
    DoctorMiniGameTarget* target = PlaceTarget();
    target->marker = SceneObject::Create("Marker");
    target->objectsToEnable = {SceneObject::Create("Treated")};
    target->objectsToEnable[0]->SetActive(false);
    target->objectsToDisableOnEnd = {SceneObject::Create("Untreated")};
    target->disableAfterAnimationEnd = true;
    // At half speed a clip bound to game time would need 2 s. The target has to be hidden between
    // 0.9 and 1.1 s, so its wait is measured in real time.
    Clock::SetTimeScale(0.5f);
    RunFrames(1);
    target->PlayFinishAnimations();
    EXPECT_TRUE(target->done);
    EXPECT_FALSE(target->marker->IsActive());
    EXPECT_TRUE(target->objectsToEnable[0]->IsActive());
    EXPECT_FALSE(target->objectsToDisableOnEnd[0]->IsActive());
    RunFor(0.9);  // of real time, as the clip is long
    EXPECT_TRUE(target->Host()->IsActive());
    RunFor(0.2);
    EXPECT_FALSE(target->Host()->IsActive());
}

TEST(TreatmentTarget, ItsClipKeepsItsPaceWhileTheGameStandsStill) {
    DoctorMiniGameTarget* target = PlaceTarget();
    target->animSpeed = 2;
    Clock::SetTimeScale(0);
    target->PlayFinishAnimations();
    EXPECT_EQ(target->anims[0]->State("Anim")->speed, 2);
}

TEST(TreatmentTarget, OnlyTheLastOfAGroupIsFelt) {
    SceneObject::Create("Switch")->Add<VibrationController>();
    RunFrames(1);
    std::vector<Ref<DoctorMiniGameTarget>> group{PlaceTarget(), PlaceTarget(), PlaceTarget()};
    for (const auto& target : group) {
        // The group includes the target itself, and those still to come in the loop aren't done
        // yet. The first two therefore leave no device entry, and the third leaves one.
        target->neigborTargets = group;
        target->vibrationWhenAllNeigh = true;
        const uint64_t mark = Journal::Mark();
        target->PlayFinishAnimations();
        EXPECT_EQ(Journal::Since(mark, {Journal::Kind::Device}).size(), target == group.back() ? 1 : 0);
    }
}

static AnimationParams SlidingAndFading(SceneObject* node) {
    AnimationParams params;
    params.transform = node;
    params.useLocalPosition = params.useAlpha = true;
    params.endLocPosition = {10, 0, 0};
    params.endAlpha = 1;
    return params;
}

TEST(Poses, OnlyAToolRunsPastThem) {
    SceneObject* node = SceneObject::Create("Node");
    auto* sprite = node->Add<SpriteRenderer>();
    sprite->color = Color::Red;
    auto* matrix = SceneObject::Create("Target")->Add<Animatrix>();
    matrix->animatedObjects = {SlidingAndFading(node)};
    // Beyond the end the pose is held: 1.3 would give x = 13, but 10 is expected.
    matrix->Progress = 1.3f;
    RunFrames(1);
    EXPECT_EQ(node->LocalPosition(), Vector3(10, 0, 0));
    // Both would write to the same node each frame, so the first has to stop before the tool takes
    // over.
    matrix->SetEnabled(false);

    auto* tool = SceneObject::Create("Tool")->Add<DoctorToolAnimation>();
    tool->animatedObjects = {SlidingAndFading(node)};
    tool->animatedObjects[0].useAnimCurve = true;
    tool->animatedObjects[0].animCurve = Curve::Linear(0, 0, 1, 1.2f);
    MiniGameBase::Progress = 0.5f;
    RunFrames(1);
    // The curve rises to 1.2, so a progress of 0.5 becomes 0.6 and x = 6. The alpha takes the
    // plain 0.5, without the curve.
    EXPECT_EQ(node->LocalPosition(), Vector3(6, 0, 0));
    EXPECT_EQ(sprite->color, Color::Red.WithAlpha(0.5f));
    EXPECT_EQ(node->LocalScale(), Vector3::One);
    MiniGameBase::Progress = 1;
    RunFrames(1);
    EXPECT_EQ(node->LocalPosition(), Vector3(12, 0, 0));
}

TEST(Poses, AFadingNodeWithoutASpriteIsAnErrorOnly) {
    auto* matrix = SceneObject::Create("Target")->Add<Animatrix>();
    matrix->SetEnabled(false);
    matrix->animatedObjects = {SlidingAndFading(SceneObject::Create("Node"))};
    EXPECT_THROW(matrix->Animation(1), MissingObject);
}

TEST(Poses, AreRecordedFromTheScene) {
    SceneObject* node = SceneObject::Create("Node");
    auto* matrix = SceneObject::Create("Target")->Add<Animatrix>();
    AnimationParams turning;
    turning.transform = node;
    turning.useLocRotation = true;
    matrix->animatedObjects = {turning};
    matrix->SaveStartParameters();
    node->SetLocalAngles({0, 0, 90});
    // The position changes too, but only useLocRotation is set, so loading the start turns the
    // node back and leaves it where it is.
    node->SetLocalPosition({1, 2, 3});
    matrix->SaveEndParameters();
    matrix->LoadStartParameters();
    EXPECT_EQ(node->LocalRotation(), Quaternion::Identity);
    EXPECT_EQ(node->LocalPosition(), Vector3(1, 2, 3));
    matrix->LoadEndParameters();
    EXPECT_EQ(node->LocalRotation(), Quaternion::Euler(0, 0, 90));
    matrix->Clear();
    EXPECT_EQ(matrix->animatedObjects[0].endLocRotation, Quaternion::Identity);
}
