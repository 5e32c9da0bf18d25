/*
 * Checks the scenery of the slingshot levels: cars that break when a container hits them, planks
 * that come loose, and a hint that fades. Most tests put boxes at chosen distances and speeds, let
 * the physics run and look at the body types or at a count of break events. Two of them use a
 * whole level, where the player's shot has to be pulled and let go before the rest can follow.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "game/vehicles/slingshot/SceneCar2D.h"
#include "game/vehicles/slingshot/SceneContainer2D.h"
#include "game/vehicles/slingshot/WoodenContsruction2D.h"
#include "tests/support/SlingshotLevel.h"

using namespace engine;

namespace {

// Adds the body itself, so the object must come without one. There is no gravity, so the box keeps
// its height until it hits something.
Body2D* Moving(SceneObject* object, Vector2 velocity) {
    auto* body = object->Add<Body2D>();
    body->gravityScale = 0;
    body->SetVelocity(velocity);
    return body;
}

/// With a door that is fixed to it.
struct StandingCar {
    SceneCar2D* car;
    Body2D* door;
    int broken = 0;

    explicit StandingCar(Vector2 place) {
        SceneObject* object = Box2D("Opponent", place, {4, 2}, "car2D");
        object->Get<BoxCollider2D>()->isTrigger = true;
        object->Add<Body2D>()->gravityScale = 0;
        door = SceneObject::Create("Door", object)->Add<Body2D>();
        // A kinematic door stays put under the car, so a change to dynamic shows that the car has
        // let it go.
        door->type = Body2D::Type::Kinematic;
        car = object->Add<SceneCar2D>();
        car->triggerVelocity = 8;
        // The handler keeps a pointer to this StandingCar, so it must stay at its address while
        // the car can still break.
        car->OnCarDestroy.Subscribe([this] { ++broken; });
    }
};

}  // namespace

TEST(SlingshotScenery, AFastHitBreaksACarOnce) {
    StandingCar hit({20, 0});
    // The gap is 7.5, from 10.5 to the car's edge at 18. At a speed of 40 it closes in about 0.19
    // seconds, far above the trigger speed of 8.
    Moving(Box2D("Container", {10, 0}, {1, 1}), {40, 0})->Host()->Add<SceneContainer2D>();
    RunFor(1);
    EXPECT_EQ(hit.broken, 1);
    EXPECT_EQ(hit.door->type, Body2D::Type::Dynamic);
    EXPECT_FALSE(hit.door->Host()->Parent());
    // A second break is asked for directly and must not raise the event again.
    hit.car->DestroyCar();
    EXPECT_EQ(hit.broken, 1);
}

TEST(SlingshotScenery, AHitCountsThoughTheCarsStandBumperToBumperAfterwards) {
    StandingCar hit({20, 0});
    hit.car->Host()->Add<BoxCollider2D>()->size = {3.9f, 1.9f};  // solid nearly to the edge of the trigger
    hit.car->Get<Body2D>()->mass = 60;
    auto* paint = hit.door->Host()->Add<MeshRenderer>();
    const Ref<Material> outlined = Make<Material>(), wreck = Make<Material>();
    outlined->EnableKeyword("USE_OUTLINE");
    outlined->SetFloat("_OutlineEnabled", 1);
    paint->SetMaterial(outlined);
    hit.car->wreckMaterial = wreck;
    // The container's front is at 17.9, the trigger begins at 18 and the solid box at 18.05. At a
    // speed of 9, just above the limit of 8, it meets both almost together, and the solid impact
    // may already have slowed it when the trigger contact is handled.
    Moving(Box2D("Container", {16.4f, 0}, {3, 1}), {9, 0})->Host()->Add<SceneContainer2D>();
    RunFor(0.5);
    EXPECT_EQ(hit.broken, 1);
    EXPECT_EQ(paint->Materials().front(), wreck) << "what is left to be hit stands out";
}

TEST(SlingshotScenery, ACarThatRollsAgainstARestingContainerStaysWhole) {
    StandingCar rolls({20, 0});
    rolls.car->Host()->Add<BoxCollider2D>()->size = {3.9f, 1.9f};
    // The speed between the two is 20, well above the limit, but it is the car's own. The
    // container rests and is heavy enough to stay nearly at rest, so the car must not break.
    rolls.car->Get<Body2D>()->SetVelocity({-20, 0});
    Moving(Box2D("Container", {12, 0}, {3, 1}), {0, 0})->mass = 1000;
    FindObject("Container")->Add<SceneContainer2D>();
    RunFor(1);
    EXPECT_EQ(rolls.broken, 0);
}

TEST(SlingshotScenery, WhatIsSlowOrFixedBreaksNoCar) {
    StandingCar hit({20, 0});
    // 8 is exactly the trigger speed and is not enough. The lift is fast but kinematic, and the
    // stone is fast but has no SceneContainer2D.
    Moving(Box2D("Slow", {10, 0}, {1, 1}), {8, 0})->Host()->Add<SceneContainer2D>();
    Body2D* lift = Moving(Box2D("Lift", {10, 0}, {1, 1}), {40, 0});
    lift->type = Body2D::Type::Kinematic;
    lift->Host()->Add<SceneContainer2D>();
    Moving(Box2D("Stone", {10, 0}, {1, 1}), {40, 0});
    RunFor(2);
    EXPECT_EQ(hit.broken, 0);
}

TEST(SlingshotScenery, TheCameraShowsACarThatBreaksFarFromTheShot) {
    const SlingshotLevel level(1);
    level.Pull({-20, 10});
    // The shot is pulled to (-20, 10): the near car is 10 away from it, the others 100 and more.
    // There are two far ones because a car breaks only once, and the first is used up while the
    // player still aims.
    StandingCar near({-10, 10}), far({80, 0}), late({90, 0});
    far.car->DestroyCar();
    EXPECT_EQ(level.camera->state, CameraMove2D::State::slingshot) << "the player aims";
    level.LetGo();
    near.car->DestroyCar();
    EXPECT_EQ(level.camera->state, CameraMove2D::State::follow);
    late.car->DestroyCar();
    EXPECT_EQ(level.camera->state, CameraMove2D::State::cameraCloseUp);
}

TEST(SlingshotScenery, WoodComesLooseWhenItIsHitHard) {
    const SlingshotLevel level(1);
    const auto plank = [](float x) {
        SceneObject* object = Box2D("Plank", {x, 5}, {1, 8});
        object->Add<Body2D>()->type = Body2D::Type::Kinematic;
        auto* wood = object->Add<WoodenContsruction2D>();
        // A car needs more speed than wood does to loosen a plank.
        wood->carVelocityTrigger = 6;
        wood->woodVelocityTrigger = 3;
        return object->Get<Body2D>();
    };
    // The planks are 1 wide and 2 apart, so a gap of 1 keeps the loosening of one from touching
    // the next by itself.
    Body2D *first = plank(30), *second = plank(32), *beside = plank(34);
    Moving(Box2D("Stone", {40, 5}, {1, 1}), {-40, 0});
    RunFor(0.5);
    EXPECT_EQ(beside->type, Body2D::Type::Kinematic);  // only cars and wood count
    level.Pull({-22, 10});
    level.LetGo();
    RunFor(2);
    EXPECT_EQ(first->type, Body2D::Type::Dynamic);
    EXPECT_EQ(second->type, Body2D::Type::Kinematic);
    // 10 is above the wood limit of 3, so the plank the car has loosened now loosens its
    // neighbour.
    first->SetVelocity({10, 0});
    RunFor(0.5);
    EXPECT_EQ(second->type, Body2D::Type::Dynamic);
}

TEST(SlingshotScenery, TheHintFadesWhileACarIsPulled) {
    SceneObject* object = SceneObject::Create("Hint");
    auto* sprite = object->Add<SpriteRenderer>();
    auto* hint = object->Add<StartSlingshotButton>();
    hint->targetAlpha = 0.8f;
    RunFrames(1);
    EXPECT_FLOAT_EQ(sprite->color.a, 0.8f);
    hint->DisableButton();
    RunFor(1);
    // From 0.8 to 0.3 in a second is a loss of 0.5 a second, so the rest is gone well within the
    // next 5 and the alpha has to stop at exactly 0.
    EXPECT_NEAR(sprite->color.a, 0.3f, 0.02f);
    RunFor(5);
    EXPECT_EQ(sprite->color.a, 0);
    hint->EnableButton();
    RunFor(6);
    EXPECT_EQ(sprite->color.a, 0.8f);
    // Once the hint is back at its target alpha the component switches itself off.
    EXPECT_FALSE(hint->IsEnabled());
}
