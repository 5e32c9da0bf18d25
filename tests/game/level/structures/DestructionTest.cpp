/*
 * Breaks brick walls through DestructionController and checks which pieces go, how they fly and
 * how they come back. PlaceWall builds a Wall, whose component subscribes to the controller's
 * events and counts them. Tests start an event with a trigger, a flying ball or ActivateAtPoint,
 * then compare the counts with the bodies of the bricks. ResetPieces is called between events, and
 * even from inside one, to show that nothing of the last flight remains.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/level/structures/DestructiblePiece.h"
#include "game/level/structures/DestructionController.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

/// A wall of bricks of 1 m on the ground, across z, and what its controller tells.
struct Wall : Component {
    void Build(int columns, int rows) {
        // The order of creation gives the index: row * columns + column. In a wall of 7 columns,
        // brick 9 is row 1, column 2, with its centre at (2, 1.5, 0).
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column)
                Thing("Brick", Host()).At(float(column), row + 0.5f, 0).Box(1, 1, 1);
        // The bricks must be there before the controller, which takes the children of its object
        // as pieces.
        control = Host()->Add<DestructionController>();
        // A chance of 1 takes the luck out of the cascade, so that the counts can be exact.
        control->neighborActivationChance = 1;
        control->OnCascadeStep.Subscribe(this, &Wall::Joined);
        control->OnAllFrozen.Subscribe(this, &Wall::Ended);
    }
    SceneObject* Brick(int index) const { return Host()->Child(index); }
    // Counts the bricks whose body is free to move. It needs a body on all children.
    int Loose() const {
        int count = 0;
        for (const SceneObject* brick : Host()->Children()) count += !brick->Get<Body>()->kinematic;
        return count;
    }

    // The second argument is a running sum, so it replaces the total, while steps grows by one
    // with every call.
    void Joined(int, int sum) { total = sum, ++steps; }
    void Ended() { ++ends; }
    // Subscribed to OnPieceActivated, this puts the wall back while the controller is still busy
    // activating.
    void Undo(SceneObject*) { control->ResetPieces(); }

    DestructionController* control = nullptr;
    int total = 0, steps = 0, ends = 0;
};

Wall* PlaceWall(int columns, int rows) {
    auto* wall = SceneObject::Create("Wall")->Add<Wall>();
    wall->Build(columns, rows);
    return wall;
}

}  // namespace

TEST(Destruction, WallBurstsWhereItIsHitFreezesAndCanBeHitAgain) {
    Ground();
    Wall* wall = PlaceWall(7, 5);
    wall->control->triggerMode = DestructionController::TriggerMode::Both;
    // The mask has the bit of layer 1 alone, the layer of the zone and later of the ball.
    wall->control->allowedLayersMask = {1u << 1};
    for (Collider* shape : wall->AllBelow<Collider>()) shape->isTrigger = true;
    // The zone is on an allowed layer and encloses the whole wall, so it is its being a trigger
    // that must keep it from starting an event.
    Thing("Steering zone").Box(40, 40, 40).Layer(1).Trigger().Place();
    RunFrames(5);
    EXPECT_EQ(wall->Loose(), 0) << "its bricks and the ground touch it, and a volume lies around it";

    for (Collider* shape : wall->AllBelow<Collider>()) shape->isTrigger = false;
    // Without weight the ball keeps its height of 1.5 and meets brick 9. At 30 m/s it crosses the
    // 5 m in about 0.17 seconds, well within the time given.
    SceneObject* ball = Thing("Ball").At(2, 1.5f, -5).Ball(0.3f).Layer(1).Dynamic(5).Weightless().Place();
    ball->Get<Body>()->SetVelocity({0, 0, 30});
    RunFor(0.6);
    EXPECT_GT(wall->Loose(), 5);
    EXPECT_GT(wall->Brick(9)->Position().z, 0.5f) << "along the ball's way";
    EXPECT_EQ(wall->Brick(6)->Position(), Vector3(6, 0.5f, 0)) << "too far away";
    const int total = wall->total;
    // The first event is still running, so this call must add nothing.
    wall->control->ActivateAtPoint({2, 1, 0});
    EXPECT_EQ(wall->total, total) << "one event at a time";
    Destroy(ball);
    RunFor(6);
    EXPECT_EQ(wall->Loose(), 0);
    EXPECT_EQ(wall->ends, 1);
    // Frozen pieces are moved to layer 28; the reset below has to bring back layer 0 as well as
    // the place.
    EXPECT_EQ(wall->Brick(9)->layer, 28);

    // The brick lies somewhere else by now, so it is struck where it came to rest.
    wall->control->ActivateAtPoint(wall->Brick(9)->Position());
    RunFrames(1);
    EXPECT_FALSE(wall->Brick(9)->Get<Body>()->kinematic);
    // Checking the setup with a brick out of place must not make that place the one ResetPieces
    // returns to.
    wall->control->ValidateSetup();
    wall->control->ResetPieces();
    RunFrames(5);
    EXPECT_EQ(wall->Brick(9)->Position(), Vector3(2, 1.5f, 0));
    EXPECT_EQ(wall->Brick(9)->layer, 0);
    EXPECT_EQ(wall->Loose(), 0);
}

TEST(Destruction, WhatTheTriggerFreesIsLooseBeforeTheNextStep) {
    Wall* wall = PlaceWall(1, 1);
    wall->control->triggerMode = DestructionController::TriggerMode::Both;
    wall->control->allowedLayersMask = {1u << 1};
    wall->control->activeLayer = 19;  // passes through vehicles
    // This sphere reaches 2 m out, so it notices the car before the car can touch the solid box.
    wall->Brick(0)->Add<SphereCollider>()->isTrigger = true;
    wall->Brick(0)->Get<SphereCollider>()->radius = 2;
    RunFrames(5);
    SceneObject* car = Thing("Car").At(0, 0.5f, -4).Ball(0.3f).Layer(1).Dynamic(5).Weightless().Place();
    car->Get<Body>()->SetVelocity({0, 0, 40});
    // The car makes 4 m in a picture of 0.1 seconds, going from z = -4 to about 4 in two. If the
    // brick were freed only with the next picture, the car would already have hit it and lost
    // speed.
    RunFrames(2, 0.1);  // few pictures a second: it is past the brick in one of them
    EXPECT_GT(car->Get<Body>()->Velocity().z, 35);
}

TEST(Destruction, CascadeKeepsToItsLimits) {
    using Control = DestructionController;
    const struct {
        const char* name;
        Vector3 impact;
        std::function<void(Control&)> tune;
        int total, steps;
    } cases[] = {
        {"too far away: the nearest one, and what stands on it", {3, 0.5f, -10}, [](Control&) {}, 6, 6},
        {"nothing above the top row", {3, 5.5f, 0}, [](Control& c) { c.impactRadius = 0.1f; }, 1, 1},
        {"a single step up", {3, 0.5f, 0}, [](Control& c) { c.impactRadius = 0.1f, c.maxCascadeDepth = 1; }, 2, 2},
        {"sixteen are struck", {3, 3, 0}, [](Control& c) { c.impactRadius = 99, c.maxCascadeDepth = 0; }, 16, 1},
        {"five in all", {3, 3, 0}, [](Control& c) { c.impactRadius = 99, c.maxPiecesPerEvent = 5; }, 5, 1},
        {"nobody beyond the radius",
         {0, 0.5f, -0.6f},
         [](Control& c) {
             c.cascadeMode = Control::CascadeMode::Radial;
             c.impactSelection = Control::ImpactSelectionMode::ClosestPieceToPoint;
             c.radialRadius = 0.1f;
         },
         1,
         1},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        Wall* wall = PlaceWall(7, 6);
        wall->control->maxNeighborsPerPiece = 1;
        // The controller was added while the wall was built, before the limit of one neighbour was
        // set, so the graph has to be made again.
        wall->control->RebuildNeighborsGraph();
        one.tune(*wall->control);
        // No frame runs before the checks: the steps are all reported within this call.
        wall->control->ActivateAtPoint(one.impact);
        EXPECT_EQ(wall->total, one.total);
        EXPECT_EQ(wall->steps, one.steps);
        // The next wall takes the same place, so the old one must be gone first.
        Destroy(wall->Host());
        RunFrames(1);
    }
}

TEST(Destruction, WithoutADirectionEachPieceFliesAwayFromTheImpact) {
    Wall* wall = PlaceWall(5, 5);
    wall->control->impulseUpFactor = 0;
    // The impact lies below the middle column. Bricks 20 and 24 are the upper corners at x = 0 and
    // x = 4, so they have to part to the left and right.
    wall->control->ActivateAtPoint({2, -1, 0});
    RunFor(0.3);
    EXPECT_LT(wall->Brick(20)->Position().x, -0.1f) << "three steps from the struck ones";
    EXPECT_GT(wall->Brick(24)->Position().x, 4.1f);
}

TEST(Destruction, APieceStruckInItsMiddleFliesUp) {
    Wall* wall = PlaceWall(1, 1);
    // The point is 5 mm from the centre at 0.5, too close to give a useful direction away from it.
    wall->control->ActivateAtPoint({0, 0.495f, 0});
    RunFor(0.2);
    EXPECT_GT(wall->Brick(0)->Position().y, 1);
}

TEST(Destruction, APieceThatIsPutBackForgetsItsFlight) {
    Wall* wall = PlaceWall(1, 1);
    wall->control->useGravityWhenActive = false;
    wall->control->ActivateAtPoint({0, 0.5f, -0.5f}, Vector3::Forward);
    RunFor(0.2);
    wall->control->ResetPieces();
    // With no push left, any speed after the second activation must be a remnant of the first
    // flight.
    wall->control->impulseStrength = wall->control->randomTorqueImpulse.y = 0;
    wall->control->ActivateAtPoint({0, 0.5f, 0});
    RunFrames(1, 0.001);  // no physics step yet
    EXPECT_EQ(wall->Brick(0)->Get<Body>()->Velocity(), Vector3::Zero);
}

TEST(Destruction, ListenersMayResetTheWallAndPiecesMayBeDestroyed) {
    Wall* wall = PlaceWall(4, 4);
    wall->control->OnPieceActivated.Subscribe(wall, &Wall::Undo);
    // The listener resets the wall during this call, and then a brick is destroyed. The controller
    // has to go through its next frames without that brick and with nothing loose.
    wall->control->ActivateAtPoint({1, 1, 0});
    Destroy(wall->Brick(0));
    RunFrames(20);
    EXPECT_EQ(wall->Loose(), 0);
    wall->control->OnPieceActivated.Clear();
    // The destroyed brick stood here; its neighbours must still answer the impact.
    wall->control->ActivateAtPoint({0, 0.5f, 0});
    RunFrames(20);
    EXPECT_GT(wall->Loose(), 0);
}

TEST(Destruction, PiecesGetShapesThatCanMove) {
    SceneObject* structure = SceneObject::Create("Structure");
    // The structure sleeps while it is put together, so the policy is set before the controller
    // goes to work on its pieces.
    structure->SetActive(false);
    const auto place = [&](const char* name, Mesh* seen) {
        SceneObject* piece = Thing(name, structure).At(0, 0, 0).Place();
        piece->Add<MeshRenderer>()->mesh = seen;
        return piece;
    };
    SceneObject* bare = place("Bare", Mesh::Box());
    bare->SetLocalScale({2, 1, 1});
    SceneObject* flat = place("Flat", Mesh::Plane());
    flat->Add<MeshCollider>()->mesh = Mesh::Plane();
    SceneObject* full = place("Full", Mesh::Sphere());
    full->Add<MeshCollider>()->mesh = Mesh::Sphere();
    structure->Add<DestructionController>()->colliderPolicy =
        DestructionController::ColliderPolicy::PreferMeshColliderElseBox;
    structure->SetActive(true);
    // The size is in the piece's own space: the object's scale of 2 stretches the box, so it must
    // not be in the size too.
    EXPECT_EQ(bare->Get<BoxCollider>()->size, Vector3::One);
    // A plane has no volume to make a moving body from, so a box replaces its shape, while the
    // sphere keeps its mesh made convex.
    EXPECT_FALSE(flat->Get<MeshCollider>()->IsEnabled());
    EXPECT_TRUE(flat->Get<BoxCollider>());
    EXPECT_TRUE(full->Get<MeshCollider>()->convex);
    EXPECT_FALSE(full->Get<BoxCollider>());
    structure->Get<DestructionController>()->ResetPieces();
    EXPECT_FALSE(flat->Get<MeshCollider>()->IsEnabled()) << "the box still stands in for it";
}
