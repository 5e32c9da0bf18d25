/*
 * Answers questions about the player's movement from whichever body RearWheelDrive names at the
 * moment, vehicle or ragdoll. Nothing is stored, so each call looks it up anew.
 */
#include "game/vehicles/car/VehicleMotion.h"

#include "engine/physics/Body.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static const Body* MovingBody() {
    return RearWheelDrive::instance ? RearWheelDrive::instance->VehicleOrRagdollRigid() : nullptr;
}

Vector3 VehicleMotion::Velocity() {
    // While a race animation plays, its own velocity replaces that of the body; spin and position
    // still come from the body.
    if (const auto* race = GameplayAnimController::Instance(); race && race->isPlayingAnim) return race->PlayerVelocity;
    const Body* body = MovingBody();
    return body ? body->Velocity() : Vector3();
}

Vector3 VehicleMotion::AngularVelocity() {
    const Body* body = MovingBody();
    return body ? body->Spin() : Vector3();
}

Vector3 VehicleMotion::WorldPos() {
    const Body* body = MovingBody();
    return body ? body->Position() : Vector3();
}

Vector3 VehicleMotion::ConvertCurrentPlayerPosToForce(const Vector3& vector) {
    // Any race controller takes over here, playing or not. With neither race nor vehicle the
    // vector comes back unturned.
    if (const auto* race = GameplayAnimController::Instance()) return race->ConvertCurrentPlayerPosToForce(vector);
    const RearWheelDrive* vehicle = RearWheelDrive::instance;
    return vehicle ? vehicle->Host()->DirectionToWorld(vector) : vector;
}
