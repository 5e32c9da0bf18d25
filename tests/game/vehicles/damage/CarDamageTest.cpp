/*
 * Checks how a vehicle takes damage: hits press in dents, deep dents cost it wheels, and parts
 * fall off through touches, explosions or dents. The fixture builds a vehicle with the damage
 * controller on a child model. Tests send hit velocities straight to the controller or let bodies
 * collide, then run some time and read shape weights, wheels and bodies. Real touches harm the
 * door only once collisions are enabled on the controller. Headlights and surface material are
 * tested without the fixture.
 */
#include <gtest/gtest.h>

#include "game/core/picture/QualityManager.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/CarLights.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/damage/CarPart.h"
#include "tests/support/Bodies.h"
#include "tests/support/MainScene.h"

using namespace engine;

namespace {

const Vector3 FrontalHit(0, 0, -100);  // its depth is 0.75

/// A vehicle with three dents (front, side, rear), two front and two rear wheels, a headlight and a door.
class CarDamage : public testing::Test {
protected:
    // The model stays inactive while its lists are filled, so the controller starts with complete
    // data. One mesh is listed three times, with shapes 0, 1 and 2 for the three directions; a hit
    // along (0, 0, -1) matches the first alone. The two frames at the end let the new components
    // start.
    void SetUp() override {
        PlayEdition(Edition01);
        car = Thing("Car").Layer(VehicleLayers::CarLayerValue()).Dynamic(1000).Weightless().Place();
        SceneObject* model = SceneObject::Create("Model", car);
        model->SetActive(false);
        mesh = model->Add<FigureRenderer>();
        damage = model->Add<CarDamageController>();
        damage->useBlendShapes = true;
        damage->blendedMesh = {mesh, mesh, mesh};
        damage->blendedMeshID = {0, 1, 2};
        damage->blendDirection = {{0, 0, -1}, {1, 0, 0}, {0, 0, 1}};
        damage->blendForceMultiplier = {1, 1, 1};
        damage->frontWheelDetachFactor = damage->rearWheelDetachFactor = 1;
        damage->frontWheelColliders = {AddWheel("Front left", -1, 2), AddWheel("Front right", 1, 2)};
        damage->rearWheelColliders = {AddWheel("Rear left", -1, -2), AddWheel("Rear right", 1, -2)};
        damage->collidersTrans = {Thing("Nose", model).Box(1, 1, 1).Place()};
        damage->colliderMinScale = {{1, 1, 0.5f}};
        damage->headlights = {SceneObject::Create("Headlight", model)};
        door = Thing("Door", car).At(1, 0, 0).Box(0.1f, 1, 1).Dynamic(20).Weightless().Place()->Add<CarPart>();
        model->SetActive(true);
        RunFrames(2);
    }
    // Dust becomes child 0 and Rim child 1, and the rolling test finds the rim by that index. The
    // rim's body is kinematic and its collider off, as long as the wheel is on.
    Wheel* AddWheel(const char* name, float x, float z) const {
        Wheel* wheel;
        Thing(name, car).At(x, 0, z).With(wheel);
        SceneObject::Create("Dust", wheel->Host());
        Thing("Rim", wheel->Host()).Ball(0.3f).Kinematic().Place()->Get<Collider>()->SetEnabled(false);
        return wheel;
    }
    // The pause of 0.4 s is needed because a hit that comes right after another is ignored.
    void Hit(const Vector3& velocity) const {
        damage->AddCollisionVector(velocity);
        RunFor(0.4);
    }
    int WheelsOn() const {
        int on = 0;
        for (const auto* axle : {&damage->frontWheelColliders, &damage->rearWheelColliders})
            for (const Wheel* wheel : *axle) on += wheel->IsEnabled();
        return on;
    }

    SceneObject* car = nullptr;
    FigureRenderer* mesh = nullptr;
    CarDamageController* damage = nullptr;
    CarPart* door = nullptr;
};

TEST_F(CarDamage, DentsDeepenUntilWheelsComeOff) {
    Hit(FrontalHit);
    EXPECT_NEAR(mesh->ShapeWeight(0), 75, 0.01f);
    EXPECT_EQ(mesh->ShapeWeight(1) + mesh->ShapeWeight(2), 0);
    EXPECT_FALSE(damage->headlights[0]->IsActive());
    // The nose shrinks in step with the dent: 1 - 0.75 * (1 - 0.5) = 0.625.
    EXPECT_EQ(damage->collidersTrans[0]->LocalScale(), Vector3(1, 1, 0.625f));
    EXPECT_EQ(WheelsOn(), 4);

    damage->AddCollisionVector(FrontalHit * 0.8f);
    damage->AddCollisionVector(FrontalHit);  // too soon after it
    // One of the two hits counts: 75 + 0.8 * 75 = 135. That depth of 1.35 is past the detach
    // factor of 1, so a front wheel is gone.
    EXPECT_NEAR(mesh->ShapeWeight(0), 135, 0.01f);
    EXPECT_EQ(WheelsOn(), 3);
    RunFor(0.4);

    for (int i = 0; i < 5; ++i) Hit(FrontalHit);
    // Five more hits would add up to 135 + 5 * 75 = 510, but the weight stops at 300 and the nose
    // at its minimum scale.
    EXPECT_NEAR(mesh->ShapeWeight(0), 300, 0.01f);
    EXPECT_EQ(damage->collidersTrans[0]->LocalScale(), Vector3(1, 1, 0.5f));
    EXPECT_EQ(WheelsOn(), 2) << "the rear ones are whole";
}

TEST_F(CarDamage, KnowsItsDentsWithoutWeights) {
    // The multiplier affects the weight on the mesh, not the summed depth: 3 * 0.75 = 2.25 still
    // takes both front wheels.
    damage->blendValueMultiplier = 0;
    for (int i = 0; i < 3; ++i) Hit(FrontalHit);
    EXPECT_EQ(mesh->ShapeWeight(0), 0);
    EXPECT_EQ(WheelsOn(), 2);
}

TEST_F(CarDamage, LostWheelsRollOnWithTheVehicle) {
    std::string lost;
    damage->WheelDetachEvent.Subscribe([&](const std::string& name) { lost = name; });
    // The length of (3, 0, 4) is 5, the speed the rim must keep once it has no parent.
    car->Get<Body>()->SetVelocity({3, 0, 4});
    RunFrames(1);
    Body* rim = damage->rearWheelColliders[1]->Host()->Child(1)->Get<Body>();
    // Front wheels are counted first, so index 3 is the rear right one. The second call finds it
    // gone and returns false.
    EXPECT_TRUE(damage->DetachWheel(3, 1, true));
    EXPECT_FALSE(damage->DetachWheel(3, 1, true));
    EXPECT_EQ(lost, "Rear right");
    RunFrames(1);
    EXPECT_NEAR(rim->Velocity().Length(), 5, 0.3f);
    EXPECT_EQ(rim->Host()->Parent(), nullptr);
}

TEST_F(CarDamage, DoorFallsAfterSomeTouches) {
    const auto touch = [](float z) { return Thing("Pole").At(1, 0, z).Box(0.2f, 2, 0.2f).Place(); };
    touch(0);
    RunFrames(3);
    EXPECT_TRUE(door->rigid->kinematic) << "no damage before the take-off";
    car->Get<Body>()->SetVelocity({0, 0, 10});
    damage->EnableCollislions();
    // At 10 units per second the vehicle covers about 12 in the 1.2 s, enough for the door to meet
    // the poles at z 2, 4, 6 and 8.
    for (int i = 0; i < 4; ++i) touch(2 + 2 * i);
    RunFor(1.2);
    EXPECT_FALSE(door->rigid->kinematic);
    EXPECT_EQ(door->Host()->Parent(), nullptr);
}

TEST_F(CarDamage, AnExplosionTakesEachPartOnce) {
    int fallen = 0;
    door->FallOffEvent.Subscribe([&] { ++fallen; });
    // The blast is at the origin and the door at x 1, so the door flies towards positive x.
    damage->DetachAllParts({0, 0, 0});
    RunFrames(2);
    EXPECT_GT(door->rigid->Velocity().x, 1);
    damage->DetachAllParts({0, 0, 0});
    EXPECT_EQ(fallen, 1);
}

TEST_F(CarDamage, PartsFlyOnWithTheVehicleThatARiderSitsOn) {
    // The rider's body is kinematic and gets no speed of its own, so the door has to take the 20
    // from the vehicle above it.
    door->carRigid = Thing("Rider", car).Kinematic().Place()->Get<Body>();
    car->Get<Body>()->SetVelocity({0, 0, 20});
    door->EnableRigid();
    EXPECT_NEAR(door->rigid->Velocity().z, 20, 3.01f);
}

TEST_F(CarDamage, WhatTheLostDoorCoveredCanBeTouched) {
    auto* lock = Thing("Lock", car).At(-1, 0, 0).Box(1, 1, 1).Dynamic().Weightless().Place()->Add<CarPart>();
    door->enableCarPartsColliderOnFallOff = {lock};
    damage->DetachAllParts({0, 0, 0});
    damage->EnableCollislions();
    RunFrames(2);
    EXPECT_TRUE(lock->MyCollider()->IsEnabled());
}

TEST_F(CarDamage, DoorHangsOnADent) {
    damage->EnableCollislions();
    door->dependentBlendMesh = mesh;
    // Shape 2 is the rear dent. The frontal hit leaves it flat and the door stays; the reversed
    // hit deepens it and frees the door.
    door->dependentBlendMeshID = 2;
    Hit(FrontalHit);
    EXPECT_TRUE(door->rigid->kinematic);
    Hit(FrontalHit * -1);
    EXPECT_FALSE(door->rigid->kinematic);
}

TEST(HeadlightsOfTheVehicle, ShineInDarkLevelsOfHighQuality) {
    for (const bool isDark : {true, false})
        for (const bool isHighQuality : {true, false}) {
            World::StartAfresh();
            Clock::ByHand();
            MainScene{.levels =
                          R"({"sceneName": "Level01", "enableCarLights": )" + std::string(isDark ? "true}" : "false}")}
                .Open();
            QualityManager::HqEnabledStatic = isHighQuality;
            SceneObject* lights = SceneObject::Create("Lights", SceneObject::Create("Vehicle"));
            lights->Add<CarLights>();
            RunFrames(1);
            // Whatever the settings, the lights stay off until gameplay starts.
            EXPECT_FALSE(lights->IsActive());
            GameManager::Instance()->OnGameplayStart.Raise();
            EXPECT_EQ(lights->IsActive(), isDark && isHighQuality);
        }
}

TEST(CarSurface, IsSlipperyUntilItTakesDamage) {
    PlayEdition(Edition01);
    SceneObject* car = Thing("Car").Dynamic().Layer(Layers::Number("Car")).Place();
    auto* own = Make<PhysicsMaterial>();
    auto* ice = Make<PhysicsMaterial>();
    SceneObject* model = Thing("Model", car).Box(1, 1, 1).Layer(car->layer).Place();
    auto* shape = model->Get<Collider>();
    // The material must be set before the controller starts, since ice then takes its place and
    // EnableCollislions has to give this one back.
    shape->material = own;
    auto* damage = model->Add<CarDamageController>();
    damage->iceMaterial = ice;
    RunFrames(1);
    EXPECT_EQ(shape->material, ice);
    damage->EnableCollislions();
    EXPECT_EQ(shape->material, own);
    damage->DisableCollislions();
    // Disabling does not bring the ice back; the collider is left without a material.
    EXPECT_EQ(shape->material, nullptr);
}

}  // namespace
