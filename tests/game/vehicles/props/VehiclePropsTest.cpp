/*
 * Drives a vehicle or a loose body into props and checks what they do to it or to themselves: a
 * dragon, a delayed layer change, a material zone, a speed cap, a bumper and a dirt zone.
 * Positions are set directly and a few frames follow, so that the physics can report who entered
 * or left a trigger. The order of visits matters in the dragon, material and dirt tests, because
 * these props remember what has happened before.
 */
#include <gtest/gtest.h>

#include "game/characters/ragdoll/RagdollController.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/props/AffectOnCarVelocity.h"
#include "game/vehicles/props/CastleDragon.h"
#include "game/vehicles/props/ChangeLayer.h"
#include "game/vehicles/props/ChangeMaterialTrigger.h"
#include "game/vehicles/props/ClampVelocity.h"
#include "game/vehicles/props/DirtParticleSpawner.h"
#include "game/vehicles/props/DirtParticlesTrigger.h"
#include "tests/support/CameraRig.h"
#include "tests/support/PlayerCar.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(CastleDragon, WatchesTheRiderAndBreathesFireOnce) {
    const StartedRun run;
    auto* rider = SceneObject::Create("Rider", run.car->Host())->Add<RagdollController>();
    // The pelvis lies far off along x while the vehicle waits along negative z, so the direction
    // of the dragon's look tells which of the two it watches.
    rider->ragdollMainRigid = Thing("Pelvis").At(100, 0, 0).Kinematic().Place()->Get<Body>();
    run.car->ragdollController = rider;
    PlaceCamera(run.body);
    run.body->SetPosition({0, 0, -20});

    CastleDragon* dragon;
    // The box reaches 5 metres from the dragon along z, so the vehicle at -20 is outside. The
    // pointer is filled by With.
    Thing("Dragon").At(0, 5, 0).Box(10, 20, 10).Trigger().With(dragon);
    dragon->jawFireParticle = SceneObject::Create("Fire")->Add<ParticleSystem>();
    dragon->jawFireParticle->Host()->SetActive(false);
    dragon->gameplayTargetPos = {0, 8, 0};
    dragon->startLookingDelay = 0.5f;
    RunFor(0.4);
    // The delay is 0.5 seconds, so after 0.4 the dragon has not yet left its height of 5.
    EXPECT_EQ(dragon->Position().y, 5);
    RunFor(4);
    EXPECT_NEAR(dragon->Position().y, 8, 0.1f);
    // From (0, 8, 0) to the pelvis at (100, 0, 0) the direction has an x of about 0.997, which
    // just leaves room for the limit of 0.99.
    EXPECT_GT(dragon->Host()->Forward().x, 0.99f);
    EXPECT_FALSE(dragon->animPlayed);

    rider->ragdollEnabled = true;  // the empty vehicle is no prey
    run.body->SetPosition({});
    RunFrames(3);
    EXPECT_FALSE(dragon->animPlayed);
    // The vehicle has to leave first, so that its return with the rider aboard counts as a new
    // entry.
    run.body->SetPosition({0, 0, -20});
    RunFrames(3);
    rider->ragdollEnabled = false;
    run.body->SetPosition({});
    RunFrames(3);
    EXPECT_TRUE(dragon->animPlayed);
    EXPECT_TRUE(dragon->jawFireParticle->Host()->IsActive());
}

TEST(VehicleProps, LayerChangesLater) {
    auto* change = SceneObject::Create("Plank", SceneObject::Create("Pile"))->Add<ChangeLayer>();
    change->newLayer = "Water";
    change->unparent = true;
    change->delay = 0.5f;
    // 0.4 seconds fall short of the delay of 0.5, and the 0.2 that follow pass it. Layer and
    // parent are both checked after that.
    RunFor(0.4);
    EXPECT_EQ(change->Host()->layer, 0);
    RunFor(0.2);
    EXPECT_EQ(change->Host()->layer, Layers::Number("Water"));
    EXPECT_EQ(change->Host()->Parent(), nullptr);
}

TEST(VehicleProps, MaterialFollowsTheFirstShapeThatComesAndTheFirstThatLeaves) {
    PlayerCar car({0, 0, -10});
    // The trailer hangs 3 metres behind the body and is 1 long, so the vehicle has a second shape
    // that enters and leaves later than the first.
    Thing("Trailer", car.body->Host()).At(0, 0, -3).Box(1, 1, 1);
    auto* goal = SceneObject::Create("Goal")->Add<SceneTarget>();
    SceneObject* lamp = SceneObject::Create("Lamp");
    auto* shown = lamp->Add<MeshRenderer>();
    auto *dark = Make<Material>(), *lit = Make<Material>(), *frame = Make<Material>();
    // Two slots, so that it shows when more than the first is replaced.
    shown->SetMaterials({dark, frame});
    ChangeMaterialTrigger* zone;
    Thing("Zone").Box(2, 2, 2).Trigger().With(zone);
    zone->rendererToApply = shown;
    zone->materialOnEnter = lit;
    zone->setExitAfterSceneWin = true;
    const auto materialAt = [&](float z) {
        car.body->SetPosition({0, 0, z});
        RunFrames(3);
        return shown->FirstMaterial();
    };
    EXPECT_EQ(materialAt(-10), dark);
    EXPECT_EQ(materialAt(0), lit);
    EXPECT_EQ(shown->Materials().back(), frame);
    // The trailer now covers z from -2.05 to -1.05 and the zone begins at -1, so nothing of it has
    // come in yet. The material must not fall back before a shape has really left.
    EXPECT_EQ(materialAt(1.45f), lit);
    EXPECT_EQ(materialAt(3), dark);  // the trailer is still inside
    EXPECT_EQ(materialAt(20), dark);
    EXPECT_EQ(materialAt(0), lit);
    // The win comes while the vehicle stands in the zone. The material returns at once, without a
    // frame between, and a later entry no longer lights it.
    goal->sceneWinEvent.Raise(nullptr);
    EXPECT_EQ(shown->FirstMaterial(), dark);
    EXPECT_EQ(materialAt(20), dark);
    EXPECT_EQ(materialAt(0), dark);
}

TEST(VehicleProps, SpeedIsCapped) {
    Body* body = Thing("Barrel").Ball(1).Dynamic().Weightless().Place()->Get<Body>();
    body->Host()->Add<ClampVelocity>()->maxMagnitude = 5;
    // The same body takes both speeds: 4 is under the cap of 5 and stays, 20 is cut to 5. The sign
    // of z shows that the direction is kept.
    for (const auto& [before, after] : {std::pair(4.0f, 4.0f), std::pair(20.0f, 5.0f)}) {
        body->SetVelocity({0, 0, -before});
        RunFrames(2);
        EXPECT_NEAR(body->Velocity().z, -after, 0.01f);
    }
}

TEST(VehicleProps, BumperPushesOnceOrHoldsSideways) {
    // In the first pass the bumper adds 3 times the multiplier 2, so 6 upwards. In the second it
    // adds nothing and sets the sideways speed to 1.5.
    for (const bool adds : {true, false}) {
        PlayerCar car({0, 0, -3});
        AffectOnCarVelocity* bumper;
        SceneObject* wall = Thing("Bumper").Box(4, 4, 1).With(bumper).Place();
        bumper->addVelocity = adds;
        bumper->velocityToAdd = {0, 3, 0};
        bumper->velocityToAddMultiplier = 2;
        bumper->setVelocityX = !adds;
        bumper->velocityXToSet = 1.5f;
        car.body->SetVelocity({0, 0, 10});
        RunFor(0.5);
        EXPECT_EQ(bumper->velocityAdded, adds);
        EXPECT_NEAR(car.body->Velocity().y, adds ? 6 : 0, 0.5f);
        EXPECT_NEAR(car.body->Velocity().x, adds ? 0 : 1.5f, 0.2f);
        // Wall and car go before the next pass, which builds both again at the same places.
        Destroy(wall);
        Destroy(car.body->Host());
        RunFrames(2);
    }
}

TEST(DirtZone, SprinklesTheLowerPartsOnTheFirstDriveThrough) {
    PlayerCar car({0, 0, -10});
    SceneObject* root = car.body->Host();
    auto* shown = root->Add<MeshRenderer>();
    shown->mesh = Mesh::Box();
    auto* dirt = root->Add<ParticleSystem>();
    // The system emits nothing by itself, so EmittedTotal counts only what the spawner asks for.
    dirt->emitting = false;
    auto* spawner = root->Add<DirtParticleSpawner>();
    spawner->targetMeshFilter = shown;
    DirtParticlesTrigger* zone;
    Thing("Mud").Box(4, 4, 4).Trigger().With(zone);
    zone->spawnCount = 7;
    const auto emittedAt = [&](float z, double seconds) {
        car.body->SetPosition({0, 0, z});
        RunFor(seconds);
        return dirt->EmittedTotal();
    };
    EXPECT_EQ(emittedAt(-10, 1), 0);
    // 21 is three bursts of the 7 set as spawnCount. The counts after it stay at 21, so neither
    // leaving nor a second visit adds any.
    EXPECT_EQ(emittedAt(0, 1.2), 21);
    EXPECT_LT(dirt->LastEmit().start.position->y, 0);
    EXPECT_EQ(emittedAt(10, 1), 21);
    EXPECT_EQ(emittedAt(0, 1), 21);

    // No corner of the box lies below -100. The cache has to be rebuilt after the threshold
    // changes, and spawning from an empty one must emit nothing.
    spawner->yThreshold = -100;
    spawner->CacheVerts();
    spawner->SpawnDirtParticles();
    EXPECT_EQ(dirt->EmittedTotal(), 21);
}
