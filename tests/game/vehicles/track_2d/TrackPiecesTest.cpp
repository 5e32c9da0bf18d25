/*
 * Checks the pieces of the 2D track with a weightless car: a lifting platform, the finish flag and
 * its stars, a meteor storm and fence parts that give way. Some effects come from real contacts,
 * others from calling the trigger's method directly after the car has been placed. The star count
 * is static and only grows within a test, so the order of hits matters there.
 */
#include <gtest/gtest.h>

#include "engine/physics2d/Collider2D.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/car_2d/CarController.h"
#include "game/vehicles/track_2d/ElevatorScript.h"
#include "game/vehicles/track_2d/FinishFlag2D.h"
#include "game/vehicles/track_2d/FinishFlagTrigger2D.h"
#include "game/vehicles/track_2d/MeteorStorm.h"
#include "game/vehicles/track_2d/PartDisabler.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

// The place counts from the parent if there is one. The collider is solid until the caller makes
// it a trigger.
SceneObject* Piece(const char* name, Vector2 place, SceneObject* parent = nullptr) {
    SceneObject* object = SceneObject::Create(name, parent);
    object->SetLocalPosition(place);
    object->Add<BoxCollider2D>();
    return object;
}

/// A weightless 2D car.
CarController* PlaceCar(Vector2 place) {
    SceneObject* object = Piece("Car", place);
    object->layer = CarController::CarLayerValue();
    object->Add<Body2D>()->gravityScale = 0;
    return object->Add<CarController>();
}

}  // namespace

TEST(Track2D, ARisingPlatformLiftsTheCar) {
    SceneObject* platform = Piece("Platform", {0, -2});
    SceneObject* volume = Piece("Elevator", {0, 0});
    volume->Get<BoxCollider2D>()->isTrigger = true;
    auto* elevator = volume->Add<ElevatorScript>();
    elevator->targetTransPosY = platform;
    CarController* car = PlaceCar({0, 0});
    // The slight sideways speed shows later that the lift changes only the vertical part.
    car->carRigid->SetVelocity({0.1f, 0});
    RunFrames(2);
    const auto movePlatform = [&](float speed) {
        // A frame lasts 0.02 seconds, so a speed of 4 moves the platform by 0.08.
        platform->SetPosition(platform->Position() + Vector3::Up * (speed * 0.02f));
        RunFrames(1);
    };
    movePlatform(4);
    // The platform rises at 4, but the car gets 3.5 and not the full speed.
    EXPECT_NEAR(car->MyVelocity().y, 3.5f, 0.01f);
    EXPECT_NEAR(car->MyVelocity().x, 0.1f, 0.01f);
    car->carRigid->SetVelocity({0, 1});
    // A sinking platform must not pull the car down, so the speed of 1 given just before stays.
    movePlatform(-4);
    EXPECT_NEAR(car->MyVelocity().y, 1, 0.01f);
    // The platform still moves while the clock stands, so its way divided by the time would be
    // infinite.
    Clock::SetTimeScale(0);
    movePlatform(4);
    EXPECT_NEAR(car->MyVelocity().y, 1, 0.01f) << "no time, no speed";
    Clock::SetTimeScale(1);
    elevator->ForceDisableTrigger();
    movePlatform(4);
    EXPECT_NEAR(car->MyVelocity().y, 1, 0.01f);
}

TEST(Track2D, TheFlagGivesStarsByTheHeightOfTheHighestHit) {
    CarController* car = PlaceCar({0, 0});
    SceneObject* pole = SceneObject::Create("Pole");
    pole->SetPosition({50, 10, 0});
    auto* flag = pole->Add<FinishFlag2D>();
    flag->flagParent = SceneObject::Create("Flag", pole);
    AnimatedObject* anims[3];
    FinishFlag2D::Anims* lists[] = {&flag->animsStar1, &flag->animsStar2, &flag->animsStar3};
    Ref<SceneObject>* heights[] = {&flag->positionStar1, &flag->positionStar2, &flag->positionStar3};
    for (int i = 0; i < 3; ++i) {
        *lists[i] = {anims[i] = SceneObject::Create("Star", pole)->Add<AnimatedObject>()};
        *heights[i] = anims[i]->Host();
        // The stars hang at 1, 4 and 7 above the pole's foot.
        anims[i]->Host()->SetLocalPosition({0, 1.0f + 3 * float(i), 0});
    }
    auto* trigger = Piece("Trigger", {50, 0})->Add<FinishFlagTrigger2D>();
    RunFrames(1);
    // 4.5 passes the stars at 1 and 4 and gives two. The lower hit at 1.5 afterwards takes none
    // away, and 7 exactly reaches the third.
    const struct {
        float height;
        int stars;
    } hits[] = {{0.5f, 0}, {4.5f, 2}, {1.5f, 2}, {7, 3}};
    for (const auto& [height, stars] : hits) {
        car->carRigid->SetPosition({50, 10 + height});
        trigger->FlagHitted();
        EXPECT_EQ(FinishFlag2D::ReachedStars, stars) << height;
        EXPECT_EQ(anims[0]->isAnimating, stars > 0) << height;
        EXPECT_EQ(anims[2]->isAnimating, stars > 2) << height;
    }
    // The car goes away first, so the flag must climb to the remembered height of 7 and not to
    // where the car is now.
    car->carRigid->SetPosition({60, 0});
    RunFor(3);
    EXPECT_NEAR(flag->flagParent->LocalPosition().y, 7, 0.01f);
}

TEST(Track2D, OnlyTheCarTakesStars) {
    SceneObject* object = Piece("Star", {10, 0});
    auto* star = object->Add<FinishFlagTrigger2D>();
    star->increaseStarsCount = true;
    SceneObject* stone = Piece("Stone", {10, 0.5f});
    stone->Add<Body2D>();
    RunFrames(5);
    EXPECT_EQ(FinishFlag2D::ReachedStars, 0);
    PlaceCar({10, -0.9f});
    RunFrames(5);
    EXPECT_EQ(FinishFlag2D::ReachedStars, 1);
    // This star has already been taken by the car, so a second hit adds nothing.
    star->FlagHitted();
    EXPECT_EQ(FinishFlag2D::ReachedStars, 1);
    FinishFlagTrigger2D* stars[4];
    // One star is counted already and four more are hit, which would make five; the count stops at
    // 3.
    for (auto& one : stars) one = Piece("Star", {50, 0})->Add<FinishFlagTrigger2D>();
    for (auto* one : stars) {
        one->increaseStarsCount = true;
        one->FlagHitted();
    }
    EXPECT_EQ(FinishFlag2D::ReachedStars, 3) << "there are no more";
}

TEST(Track2D, TheFlagShowsOneFrameAfterTheOther) {
    auto* flag = SceneObject::Create("Flag")->Add<FinishFlag2D>();
    for (int i = 0; i < 4; ++i) flag->flagFrames.emplace_back(SceneObject::Create("Frame"));
    // The looks fall 6, 24, 36, 48 and 54 frames after the start, so a picture has to stay for
    // about 12 frames and the first has to return after the fourth.
    for (const int shown : {0, 1, 2, 3, 0}) {
        RunFrames(shown == 0 ? 6 : 12);
        for (int i = 0; i < 4; ++i) EXPECT_EQ(flag->flagFrames[i]->IsActive(), i == shown) << i << " in " << shown;
        if (shown == 0) RunFrames(6);
    }
}

TEST(Track2D, MeteorsHangUntilTheyRainAndGoBack) {
    SceneObject* sky = SceneObject::Create("Sky");
    // The storm is added before its meteor exists, so it cannot have gathered its children at that
    // moment.
    auto* storm = sky->Add<MeteorStorm>();
    Body2D* meteor = Piece("Meteor", {5, 30}, sky)->Add<Body2D>();
    RunFor(1);
    EXPECT_EQ(meteor->Position(), Vector2(5, 30));
    // The mass sets size, speed and spin together. A mass of 200 would be a share of 0.5, with a
    // scale of 3.5, a sideways speed of 37.5 and a spin of 75 in either direction.
    const float share = (meteor->mass - 50) / 300;
    EXPECT_NEAR(meteor->Host()->LocalScale().x, 2 + 3 * share, 1e-4f);
    storm->StartRain();
    EXPECT_NEAR(meteor->Velocity().x, -(25 + 25 * share), 1e-3f);
    EXPECT_NEAR(std::fabs(meteor->Spin()), 50 + 50 * share, 1e-3f);
    RunFor(1);
    EXPECT_LT(meteor->Position().y, 5);
    storm->Revert();
    RunFor(1);
    // After another second the place is still exact, so Revert has to stop the fall as well as
    // move the meteor back.
    EXPECT_EQ(meteor->Position(), Vector2(5, 30));
    EXPECT_EQ(meteor->Host()->LocalRotation(), Quaternion::Identity);
}

TEST(Track2D, AHitPieceGivesWayWithItsNeighbours) {
    auto* hit = Piece("Fence", {3, 0})->Add<PartDisabler>();
    auto* other = Piece("Fence", {3, 5})->Add<PartDisabler>();
    // The two name each other, so passing the hit on has to end at a piece that has already given
    // way. The car reaches only the first; the other stands 5 higher.
    hit->relatedObjects = {other};
    other->relatedObjects = {hit};
    other->disappearPart = true;
    auto* sprite = other->Host()->Add<SpriteRenderer>();
    CarController* car = PlaceCar({0, 0});
    car->carRigid->SetVelocity({20, 0});
    RunFor(0.5);
    for (const PartDisabler* piece : {hit, other})
        EXPECT_EQ(piece->Host()->layer, Layers::Number("ignoreCarCollisions"));
    // Three seconds have now passed: the second piece has lost its collider but is not yet faded
    // out. A second later it is gone, while the first, without disappearPart, stays visible and
    // only changes its layer.
    RunFor(2.5);
    EXPECT_TRUE(hit->Host()->IsActive());
    EXPECT_FALSE(other->Get<Collider2D>()->IsEnabled());
    EXPECT_GT(sprite->color.a, 0);
    RunFor(1);
    EXPECT_FALSE(other->Host()->IsActive());
}
