/*
 * Starts a dust loop when the first vehicle shape enters and stops it when the last one has left.
 * triggerCount follows the shapes inside, while wasEnter and wasExit let each happen only once.
 */
#include "game/vehicles/props/DirtParticlesTrigger.h"

#include "engine/physics/Collider.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/props/DirtParticleSpawner.h"

using namespace engine;

static constexpr const char* SpawnDirtLoopName = "SpawnDirtLoop";

static bool IsVehicleShape(const Collider& shape) {
    return IsOnCarLayer(shape) || VehicleOf(shape);
}

void DirtParticlesTrigger::OnTriggerEnter(Collider& other) {
    if (!IsVehicleShape(other)) return;
    ++triggerCount;
    if (wasEnter) return;
    wasEnter = true;
    StartRoutine(SpawnDirtLoop(&other), SpawnDirtLoopName);
}

void DirtParticlesTrigger::OnTriggerExit(Collider& other) {
    // The count drops only for vehicle shapes, as the tests run from left to right. With three
    // inside, the first two exits return here and the third stops the loop.
    if (!IsVehicleShape(other) || triggerCount-- > 1 || wasExit) return;
    triggerCount = 0;
    wasExit = true;
    StopRoutine(SpawnDirtLoopName);
}

Routine DirtParticlesTrigger::SpawnDirtLoop(Ref<Collider> shape) {
    // Often the bumper comes first, and the dust hangs elsewhere on the vehicle.
    const RearWheelDrive* vehicle = VehicleOf(*shape);
    const Ref<DirtParticleSpawner> spawner =
        vehicle ? vehicle->Below<DirtParticleSpawner>() : shape->Below<DirtParticleSpawner>();
    // Ends at once if no spawner was found, and also when the spawner is gone after a pause.
    while (spawner) {
        spawner->SpawnDirtParticles(spawnCount);
        co_await Seconds(0.5);
    }
}

DESCRIBE(DirtParticlesTrigger, Component) {
    FIELDS(spawnCount);
}
