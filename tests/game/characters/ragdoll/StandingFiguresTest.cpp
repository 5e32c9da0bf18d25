/*
 * Checks figures that stand by the road until a vehicle reaches them, and that are shown or
 * animated in the meantime. A figure is built inactive, gets its obstacle or bystander component
 * with all references filled in, and is then switched on. From there the tests move the car or let
 * time pass, and read the bones, the fall event and the clip player.
 */
#include <gtest/gtest.h>

#include "game/characters/ragdoll/RagdollAnimatedController.h"
#include "game/characters/ragdoll/RagdollObstacle.h"
#include "tests/support/CameraRig.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

/// A figure of one bone, with the body that carries it and the volume around it.
struct Figure {
    // The members are set up in this order, and the later ones need root and bones as parents.
    SceneObject* root = SceneObject::Create("Figure");
    SceneObject* bones = SceneObject::Create("Bones", root);
    Body* bone = Thing("Hip", bones).At(0, 1, 0).Box(0.4f, 0.4f, 0.4f).Dynamic(5).Place()->Get<Body>();
    SceneObject* volume = Thing("Volume", root).Box(3, 2, 3).Trigger().Place();
    Body* carrier = nullptr;

    explicit Figure(float z) {
        // Switched off before a component is added, so that the component wakes only after its
        // references are set. Whoever places the figure has to switch it on again.
        root->SetActive(false);
        root->SetPosition({0, 0, z});
        carrier = root->Add<Body>();
        carrier->kinematic = true;
    }
};

RagdollObstacle* PlaceObstacle(const Figure& figure) {
    auto* obstacle = figure.root->Add<RagdollObstacle>();
    obstacle->ragdollContainer = figure.bones;
    obstacle->rigid = figure.carrier;
    obstacle->trigger = figure.volume->Get<BoxCollider>();
    figure.root->SetActive(true);
    return obstacle;
}

RagdollAnimatedController* PlaceBystander(const Figure& figure) {
    auto* bystander = figure.root->Add<RagdollAnimatedController>();
    bystander->ragdollContainer = figure.bones;
    bystander->rigidBody = figure.carrier;
    bystander->triggerCollider = figure.volume->Get<BoxCollider>();
    bystander->ragdollPelvisRigid = figure.bone;
    figure.root->SetActive(true);
    return bystander;
}

}  // namespace

TEST(StandingFigures, CollapseOnceWhenTheVehicleComes) {
    const Figure man(10), woman(20);
    RagdollObstacle* obstacle = PlaceObstacle(man);
    RagdollAnimatedController* bystander = PlaceBystander(woman);
    int falls = 0;
    // Both kinds are brought to their common base, so one loop can count their falls in the same
    // number.
    for (const StandingRagdoll* one : {(StandingRagdoll*)obstacle, (StandingRagdoll*)bystander})
        const_cast<StandingRagdoll*>(one)->OnRagdollActivated.Subscribe([&falls] { ++falls; });
    PlayerCar car;
    Thing("Crate").At(0, 0, 10).Box(1, 1, 1).Dynamic().Weightless();  // not the vehicle
    RunFrames(3);
    EXPECT_TRUE(man.bone->kinematic);
    EXPECT_FALSE(man.bone->Get<Collider>()->IsEnabled());
    EXPECT_EQ(falls, 0);

    // The volume is 3 deep around z = 10 and so begins at 8.5, which puts the car at 9 inside it.
    // The crate stood inside as well and set nothing off.
    car.body->SetPosition({0, 0, 9});
    RunFrames(3);
    EXPECT_TRUE(obstacle->ragdollActivated);
    EXPECT_FALSE(man.bone->kinematic);
    EXPECT_TRUE(man.bone->Get<Collider>()->IsEnabled());
    // Once fallen, the obstacle gives up its carrying body and its volume, as the loose bones now
    // move by themselves.
    EXPECT_EQ(man.root->Get<Body>(), nullptr);
    EXPECT_EQ(man.root->Find("Volume"), nullptr);
    // A second call on a figure that already lies there must not raise the event again, neither
    // here nor for the bystander below. That keeps falls at 2.
    obstacle->CallTrigger();
    car.body->SetPosition({0, 0, 19});
    RunFrames(3);
    bystander->TryActivateRagdoll();
    EXPECT_TRUE(woman.volume && !woman.bone->kinematic);
    EXPECT_EQ(falls, 2);
}

TEST(StandingFigures, AreThereWhenThePlayerIsNear) {
    PlayerCar car;
    PlaceCamera(car.body);
    const Figure man(400), woman(401), statue(402);
    PlaceObstacle(man);
    PlaceBystander(woman);
    // A negative distance means that the figure is shown however far away the player is.
    PlaceObstacle(statue)->renderDistance2 = -1;
    const auto areSeen = [&] {
        return std::array{man.bones->IsActive(), woman.bones->IsActive(), statue.bones->IsActive()};
    };
    RunFrames(2);
    EXPECT_EQ(areSeen(), (std::array{false, false, true}));
    car.body->SetPosition({0, 0, 300});
    RunFor(1.3);
    EXPECT_EQ(areSeen(), (std::array{true, true, true}));
    car.body->SetPosition({0, 0, 700});
    RunFor(1.3);
    // The car has passed and is about 300 away again. The bystander is hidden once more, but an
    // obstacle that has been shown stays.
    EXPECT_EQ(areSeen(), (std::array{true, false, true}));
}

TEST(StandingFigures, PassTheTimeWithTheirClips) {
    const Figure figure(0);
    auto* player = SceneObject::Create("Look", figure.root)->Add<ClipPlayer>();
    player->playOnActivate = false;
    for (const char* clip : {"Wave", "Look"}) player->clips.push_back(Make<AnimationClip>(clip, 1.0f));
    RagdollObstacle* obstacle = PlaceObstacle(figure);
    obstacle->anim = player;
    obstacle->animationsName = {"Wave", "Look"};
    // The index is read when a clip is chosen and not on activation, so it can be set, or changed,
    // afterwards. Index 1 picks "Look" out of the two names.
    obstacle->forceAnimId = 1;
    RunFor(1.5);
    EXPECT_TRUE(player->IsPlaying("Look"));
    obstacle->forceAnimId = 2;  // there is none
    // The index is past the end of the list, so no new clip starts. The wait gives the running
    // clip of 1 s time to end.
    RunFor(2);
    EXPECT_FALSE(player->IsPlaying());
}

TEST(StandingFigures, MoveFromTheBeginningOfTheirLevel) {
    RunFor(20);  // in the menu
    const Figure figure(0);
    auto* player = SceneObject::Create("Look", figure.root)->Add<ClipPlayer>();
    player->playOnActivate = false;
    player->clips = {Make<AnimationClip>("Wave", 1.0f)};
    auto* bystander = figure.root->Add<RagdollAnimatedController>();
    bystander->ragdollContainer = figure.bones;
    bystander->animationComponent = player;
    bystander->animationsName = {"Wave"};
    figure.root->SetActive(true);
    // The level clock starts anew after 20 s of menu and after the figure was switched on. A start
    // time still reckoned from the old clock would leave the bystander motionless far beyond the
    // 1.5 s allowed here.
    Clock::BeginLevel();
    RunFor(1.5);
    EXPECT_TRUE(player->IsPlaying());
}
