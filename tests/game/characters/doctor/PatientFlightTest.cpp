/*
 * Lets a rider's body fall free and checks how its chest turns, first without and then with a
 * finger on the screen. The body must be released and handed to the physics before the flight can
 * steer it.
 */
#include "game/characters/doctor/PatientFlight.h"

#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/vehicles/VehicleLayers.h"
#include "tests/support/Screen.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(PatientFlight, FliesHeadFirstAndLeansToTheSideWhileHeld) {
    StartedRun run(Edition25);
    auto* rider = SceneObject::Create("Rider")->Add<RagdollController>();
    rider->Host()->Add<PatientFlight>();
    auto* chest = SceneObject::Create("Chest")->Add<Body>();
    chest->Host()->layer = VehicleLayers::Ragdoll0LayerValue();
    chest->Host()->Add<SphereCollider>();
    chest->SetPosition({0, 50, 0});
    rider->ragdollMainRigid = chest;
    RunFor(0.1);
    rider->physicRagdollEnabled = true;
    chest->kinematic = false;
    RunFor(0.3);
    EXPECT_GT((chest->Rotation() * Vector3::Up).y, 0.99f) << "who is let go is left to himself";
    Finger finger;
    finger.At(540, 900).Down();
    chest->SetVelocity({6, 0, 20});
    RunFor(1);
    // The chest flies along z with a drift to the right, so its up axis tips forward to z and its
    // right side dips.
    EXPECT_GT((chest->Rotation() * Vector3::Up).z, 0.7f);
    EXPECT_LT((chest->Rotation() * Vector3::Right).y, -0.2f);
}
