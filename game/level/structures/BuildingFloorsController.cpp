/*
 * Answers the first vehicle that enters a building by placing a room from BuildingsInsideBuffer in
 * it, starting the slow motion camera and showing an explosion. The trigger shape is switched off
 * at once, so this happens one time per building.
 */
#include "game/level/structures/BuildingFloorsController.h"

#include "game/core/particles/ParticleController.h"
#include "game/level/PlayerTests.h"
#include "game/level/filming/SlowMotionCamera.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void BuildingFloorsController::OnTriggerEnter(Collider& other) {
    const RearWheelDrive* vehicle = VehicleOf(other);
    if (!vehicle) return;
    if (auto* shape = Get<Collider>()) shape->SetEnabled(false);
    ShowInside();
    // The effect appears two units ahead of the vehicle's body and doesn't depend on whether a
    // room was found.
    if (auto* particles = ParticleController::Instance(); particles && vehicle->rigid)
        particles->ShowParticle(vehicle->rigid->Position() + vehicle->Host()->Forward() * 2,
                                ParticleController::Type::explosionWall);
}

void BuildingFloorsController::ShowInside() {
    auto* buffer = BuildingsInsideBuffer::Instance();
    SceneObject* inside = buffer ? buffer->GetInside(myBuildingType) : nullptr;
    if (!inside) return;
    if (auto* camera = SlowMotionCamera::Instance()) camera->EnableSlowMotionCamera(Host(), 5);
    // Placed before it is activated, so the room never shows at its waiting place.
    inside->SetPose(Position(), Rotation());
    inside->SetActive(true);
}

DESCRIBE(BuildingFloorsController, Component) {
    FIELDS(myBuildingType);
}
