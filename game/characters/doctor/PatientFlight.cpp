/*
 * Steers a rider's chest towards a flight attitude derived from its velocity, anew in each physics
 * step. It sets the spin and not the rotation, and leaves the body alone near the ground or while
 * no pointer is held.
 */
#include "game/characters/doctor/PatientFlight.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

static bool IsNearGround(const Vector3& place, float height) {
    LayerMask mask = Physics::Visible();
    mask.bits &= ~(1u << VehicleLayers::Ragdoll0LayerValue());  // his own
    return Physics::Ray(place, Vector3::Down, height, mask, Triggers::Ignore).has_value();
}

void PatientFlight::OnPhysicsStep() {
    const auto* rider = Get<RagdollController>();
    if (!GameManager::inGameplay || !rider || !rider->physicRagdollEnabled || !Input::Pointer().held) return;
    Body* chest = rider->ragdollMainRigid;
    if (!chest || chest->kinematic || IsNearGround(chest->Position(), height)) return;
    // With the default lean, 4 m/s sideways gives 20 degrees; from 11 m/s on the limit of 55
    // holds.
    const float side = Clamp(lean * chest->Velocity().x, -steepest, steepest);
    const float tilt = Clamp(pitch - dive * chest->Velocity().y, 0.0f, 150.0f);
    const Quaternion attitude = Quaternion::AxisAngle(Vector3::Up, side) *
                                Quaternion::AxisAngle(Vector3::Forward, -side) * Quaternion::Euler(tilt, 0, 0);
    Vector3 axis;
    float degrees = 0;
    (attitude * chest->Rotation().Inverse()).ToAxisAngle(axis, degrees);
    // Proportional to the angle left: 10 degrees at rate 9 turn at 90 degrees per second, slowing
    // as he gets there.
    chest->SetSpin(axis * (ToRadians * degrees * rate));
}

DESCRIBE(PatientFlight, Component) {
    FIELDS(pitch, dive, lean, steepest, rate, height);
}
