/*
 * Checks what happens to vehicles beside and on the road: animations that they set off, soft
 * ground, bumps, and a unit that breaks apart when struck. Most tests call the trigger handlers
 * directly with a collider, so nothing has to drive there. What follows over time is then watched
 * by letting the game run.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/physics/Body.h"
#include "engine/render/FigureRenderer.h"
#include "game/delivery/road/TracksideTriggers.h"
#include "game/delivery/vehicle/TrainKinematicRigid.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "tests/support/Boards.h"
#include "tests/support/DeliveryTrain.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;

static Collider& AddVehicleShape() {
    auto* object = SceneObject::Create("Passer-by");
    object->layer = Layers::Number("Car");
    return *object->Add<BoxCollider>();
}

TEST(Trackside, AnimationRunsOncePerPassage) {
    auto* gate = SceneObject::Create("Gate")->Add<ClipPlayer>();
    gate->playOnActivate = false;
    gate->defaultClip = Make<AnimationClip>("Open", 1.0f);
    auto* trigger = SceneObject::Create("Trigger")->Add<AnimTrigger>();
    trigger->anim = gate;
    int entries = 0, ends = 0;
    trigger->triggerEvent.Subscribe([&] { ++entries; });
    trigger->onAnimationEndEvent.Subscribe([&] { ++ends; });
    Collider &first = AddVehicleShape(), &second = AddVehicleShape();

    trigger->OnTriggerEnter(first);
    trigger->OnTriggerEnter(second);
    EXPECT_TRUE(gate->IsPlaying());
    EXPECT_EQ(entries, 1);
    RunFor(1.2);
    EXPECT_EQ(ends, 1);

    // The animation starts again since it had ended, but the entry event doesn't fire, as no exit
    // came between.
    trigger->OnTriggerEnter(second);  // the first is still inside
    EXPECT_TRUE(gate->IsPlaying());
    EXPECT_EQ(entries, 1);
    RunFor(1.2);
    EXPECT_EQ(ends, 2);
    // One exit is enough for the next entry to count, even though the first vehicle never leaves.
    trigger->OnTriggerExit(second);
    trigger->OnTriggerEnter(second);
    EXPECT_EQ(entries, 2);
}

TEST(Trackside, SoftGroundGivesWayAndDries) {
    auto* mud = SceneObject::Create("Mud")->Add<FigureRenderer>();
    auto* trigger = mud->Host()->Add<BlendShapeTrigger>();
    RunFrames(1);
    Collider& wheel = AddVehicleShape();
    trigger->OnTriggerEnter(wheel);
    RunFor(0.5);
    // Sinking in takes about a second, so half of it is done here. Leaving now doesn't stop it:
    // the weight still goes on to 100.
    EXPECT_NEAR(mud->ShapeWeight(0), 50, 3);
    trigger->OnTriggerExit(wheel);
    RunFor(1);
    EXPECT_EQ(mud->ShapeWeight(0), 100) << "who leaves too early is not noticed";
    trigger->OnTriggerExit(wheel);
    // Drying is far slower, with half the weight left after 25 seconds.
    RunFor(25);
    EXPECT_NEAR(mud->ShapeWeight(0), 50, 1);
}

TEST(Trackside, BumpIsFeltByThePlayersBusOnly) {
    // The edition, whether the vehicle is the player's, and whether it feels the bump. Either
    // another vehicle or another edition is enough for nothing to happen.
    for (const auto& [edition, isPlayers, isFelt] :
         {std::tuple{Edition39, true, true}, {Edition39, false, false}, {Edition34, true, false}}) {
        DeliveryTrain world(edition);
        world.game->mainTrain = world.Add({RailcarType::locomotive});
        TrainContainer* vehicle = isPlayers ? world.game->mainTrain.Get() : world.Add({RailcarType::hopper}, false);
        auto* bump = SceneObject::Create("Bump")->Add<BumpTrigger>();
        bump->OnTriggerEnter(*vehicle->railcars[0]->chassis.railwayMeshTransform->Get<Collider>());
        EXPECT_EQ(vehicle->railcars[0]->currentBumpHeight > 0, isFelt);
        // Clears the world so that the next case doesn't meet this one's trains and bump.
        World::Restart();
    }
}

TEST(Trackside, StruckUnitFallsApart) {
    DeliveryTrain world;
    TrainContainer* train = world.Add({RailcarType::locomotive});
    RailcarController* unit = train->railcars[0];
    auto* piece = unit->chassis.railwayMeshTransform->Add<Body>();
    unit->lean.rotateBodyAtAcceleration = true;
    auto* frame = unit->Host()->Add<TrainKinematicRigid>();
    frame->addAffectOnKinematicRigidOnCollision = true;
    frame->useProbabilityEnableRigid = true;
    // No draw can succeed at -1, which makes the loss certain instead of a matter of chance.
    frame->probabilityEnableRigid = -1;
    frame->checkPosYAfterEnabled = true;
    frame->fallThreshold = 1;
    int released = 0;
    frame->TriggerEnterEvent.Subscribe([&] { ++released; });
    RunFor(1.1);  // what touches it at the beginning of a level does nothing
    EXPECT_TRUE(piece->kinematic);

    frame->EnableRigid({});
    EXPECT_EQ(released, 0) << "a draw was lost";
    frame->useProbabilityEnableRigid = false;
    train->throttle = 0.5f;
    frame->OnTriggerEnter(AddVehicleShape());
    // A second hit must not release the unit again; the event is counted once.
    frame->OnTriggerEnter(AddVehicleShape());
    EXPECT_EQ(released, 1);
    EXPECT_FALSE(unit->IsEnabled());
    EXPECT_TRUE(piece->Get<AffectOnKinematicRigids>());
    RunFrames(2);
    // The piece keeps the speed that the train had at half throttle instead of starting from rest.
    EXPECT_NEAR(piece->Velocity().z, 7.5f, 0.3f);
    const float height = piece->Position().y;
    RunFor(1);
    // Free fall covers about 4.9 m in a second, so more than 4 m shows that nothing slows it.
    EXPECT_LT(piece->Position().y, height - 4) << "nothing holds it any more";
    // The unit isn't switched off as soon as it drops, but within the next 1.2 seconds.
    EXPECT_TRUE(unit->Host()->IsActive());
    RunFor(1.2);
    EXPECT_FALSE(unit->Host()->IsActive()) << "it has fallen away";
}
