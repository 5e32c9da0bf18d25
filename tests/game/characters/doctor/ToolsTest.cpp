/*
 * Tests what happens when a tool button is pressed before a run: the level is dressed, the camera
 * changes its zoom, and the weapons come out and go away. Pick raises the static button event and
 * the components react to it, so they have to exist before the call. The waits follow the clip
 * lengths and the delays given in each test.
 */
#include <gtest/gtest.h>

#include "engine/render/SpriteRenderer.h"
#include "game/characters/doctor/LevelObjectsController.h"
#include "game/characters/doctor/SelectedToolHandler.h"
#include "game/characters/doctor/WeaponAnimationController.h"
#include "game/characters/ragdoll/RagdollSkeleton.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "tests/support/Boards.h"
#include "tests/support/MainScene.h"

using namespace engine;

static void Pick(int button) {
    PreGameplayBoard::OnButtonDownEvent.Raise(button);
}

TEST(SelectedTool, DressesTheLevelAndHoldsTheCameraBack) {
    SceneObject *hammer = SceneObject::Create("Hammer"), *saw = SceneObject::Create("Saw");
    SceneObject* box = SceneObject::Create("Box");
    auto* clips = SceneObject::Create("Arm")->Add<ClipPlayer>();
    clips->Add(Make<AnimationClip>("Swing", 1.0f));
    // Stopped by hand, so that a clip playing later was started by the handler.
    clips->Stop();
    auto* handler = Placed<SelectedToolHandler>(SceneObject::Create("Tools"), [&](SelectedToolHandler& tools) {
        tools.tools0Container = {hammer};
        tools.tools1Container = {saw};
        tools.objects1Disable = {box};
        tools.tool1Animations = {{0.1f, "Swing", clips}};
        // The entries begin with their button, and two of them belong to button 1. They run one
        // after the other for 0.5 s each: zoom 2 at once, then 1.2 with slow motion, and at the
        // end the last value, 1.1.
        tools.configs = {{1, 0.5f, 2, 1.5f}, {3, 1, 3, 1}, {1, 0.5f, 1.2f, 1.1f, true}};
    });
    EXPECT_FALSE(hammer->IsActive() || saw->IsActive());
    Pick(1);
    EXPECT_TRUE(saw->IsActive());
    EXPECT_FALSE(hammer->IsActive() || box->IsActive());
    EXPECT_FALSE(clips->IsPlaying());
    EXPECT_EQ(CameraMove::ZoomOut, 2);
    RunFor(0.2);
    EXPECT_TRUE(clips->IsPlaying("Swing"));
    EXPECT_FALSE(RagdollSkeleton::WasSlowMotion);
    RunFor(0.4);
    EXPECT_EQ(CameraMove::ZoomOut, 1.2f);
    EXPECT_TRUE(RagdollSkeleton::WasSlowMotion);
    RunFor(0.5);
    EXPECT_EQ(CameraMove::ZoomOut, 1.1f);
    Pick(3);
    EXPECT_EQ(CameraMove::ZoomOut, 3);
    // Button 3 has no tools of its own, so those of the last choice stay.
    EXPECT_TRUE(saw->IsActive());
    Destroy(handler->Host());
    RunFrames(1);
    EXPECT_EQ(CameraMove::ZoomOut, 1) << "the next run begins with the usual view";
}

TEST(LevelObjects, AreThoseOfTheSelectedLevel) {
    MainScene().Open();
    LevelSelectController::Instance()->SetCurrentLevel(1);
    SceneObject *first = SceneObject::Create("First"), *second = SceneObject::Create("Second");
    second->SetActive(false);
    auto* controller = Placed<LevelObjectsController>(SceneObject::Create("Objects"), [&](auto& objects) {
        // The second list wins over the first: level 1 switches on both objects and then switches
        // off the first. Level 2 has no entry, and loading it leaves things as they are.
        objects.levelObjects = {{0, {first}, {second}}, {0, {first, second}, {first}}};
    });
    RunFrames(1);
    EXPECT_FALSE(first->IsActive());
    EXPECT_TRUE(second->IsActive());
    controller->LoadElements(2);
    EXPECT_TRUE(second->IsActive());
    controller->LoadElements(0);
    EXPECT_FALSE(second->IsActive());
}

namespace {

/// Its clips take half a second each; it goes away in two of them.
struct Weapon {
    WeaponAnimationController* control;
    Renderer* look;

    explicit Weapon(int button) {
        SceneObject* object = SceneObject::Create("Weapon");
        look = SceneObject::Create("Look", object)->Add<SpriteRenderer>();
        control = Placed<WeaponAnimationController>(object, [&](WeaponAnimationController& weapon) {
            weapon.myIndex = button;
            // The order matters, as the sequences below name the clips by their index: 1 is Show,
            // 2 and 3 are Hide and Vanish, 4 is Shoot.
            for (const char* name : {"Rest", "Show", "Hide", "Vanish", "Shoot"})
                weapon.Get<ClipPlayer>()->Add(Make<AnimationClip>(name, 0.5f));
            weapon.showAnimInfo.animSequence = {1};
            weapon.hideAnimInfo.animSequence = {2, 3};
            weapon.shootAnimInfo.animSequence = {4};
            weapon.shootAnimInfo.sfxSequence = {Make<AudioClip>("Load", 0.2f), Make<AudioClip>("Bang", 0.2f)};
        });
    }
    bool Plays(const std::string& clip) const { return control->anim->IsPlaying(clip); }
};

}  // namespace

TEST(Weapons, ComeOutAndGoAwayWithTheirButtons) {
    const Weapon sling(0), cannon(1), bow(2);
    RunFrames(3);
    EXPECT_FALSE(sling.look->IsEnabled());
    EXPECT_EQ(sling.control->anim->State("Rest")->NormalizedTime(), 1) << "it waits in the last pose";
    EXPECT_FALSE(sling.control->anim->IsPlaying());
    Pick(0);
    EXPECT_TRUE(sling.look->IsEnabled());
    EXPECT_TRUE(sling.Plays("Show")) << "the first one comes at once";
    RunFor(1);

    Pick(1);
    RunFor(0.2);
    EXPECT_TRUE(sling.Plays("Hide"));
    EXPECT_FALSE(cannon.Plays("Show"));
    // Bow is chosen 0.2 s after cannon, while sling is still going away. Cannon must never appear,
    // and bow is out by 0.6 s: the wait counts from when sling began to leave, not from the later
    // pick.
    Pick(2);  // before the last one came out
    RunFor(0.2);
    EXPECT_FALSE(cannon.control->showed);
    RunFor(0.2);
    EXPECT_TRUE(bow.Plays("Show"));
    EXPECT_TRUE(sling.Plays("Vanish"));
    // Hide and Vanish take 1 s together. At 0.9 s sling can still be seen, at 1.1 s it is gone.
    RunFor(0.3);
    EXPECT_TRUE(sling.look->IsEnabled());
    RunFor(0.2);
    EXPECT_FALSE(sling.look->IsEnabled());
}

TEST(Weapons, OnePickedAgainOnItsWayBackStaysInSight) {
    const Weapon sling(0), cannon(1);
    Pick(0);
    RunFor(1);
    Pick(1);
    RunFor(0.5);
    // Sling is halfway through its 1 s of leaving. The end of that sequence must not switch off
    // its look any more, and cannon has to stay hidden.
    Pick(0);
    RunFor(2);
    EXPECT_TRUE(sling.look->IsEnabled());
    EXPECT_FALSE(cannon.look->IsEnabled());
}

TEST(Weapons, ThePickedOneShootsOnceWhenTheRunStarts) {
    const Weapon sling(0), cannon(1);
    Pick(0);
    RunFor(1);
    WeaponAnimationController::playShoot = true;
    RunFrames(1);
    EXPECT_TRUE(sling.Plays("Shoot"));
    EXPECT_FALSE(cannon.Plays("Shoot"));
    // The first sound lasts 0.2 s, so by now the second one has taken its place.
    RunFor(0.3);
    EXPECT_EQ(sling.control->audioSource->Clip()->name, "Bang");
    RunFor(1);
    // The flag was set once, and 1.3 s are more than twice the length of the clip, so a second
    // shot would still show here.
    EXPECT_FALSE(sling.control->anim->IsPlaying());
}
