/*
 * Reacts once when a ridden vehicle or a ragdoll enters the panel. Setup sorts the object's
 * colliders into a trigger and a solid one and turns the solid one off. The upgrades of engine and
 * tyres then decide whether the panel turns solid with a dent or opens.
 */
#include "game/level/structures/OctagonBlendshapeHole.h"

#include "engine/math/Random.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void OctagonBlendshapeHole::OnStart() {
    mySkinedMesh = Get<FigureRenderer>();
    for (Collider* shape : GetAll<Collider>()) (shape->isTrigger ? trigger : colider) = shape;
    if (colider) colider->SetEnabled(false);
}

void OctagonBlendshapeHole::OnTriggerEnter(Collider& other) {
    if (onlyOnce) return;
    const auto* upgrades = CarParameterManager::Instance();
    // Both indexes must be 0 for low power; one upgrade, or no manager at all, opens the panel.
    lowPower = upgrades && upgrades->engineUpgradeIndexPerLevel() == 0 && upgrades->tiresUpgradeIndexPerLevel() == 0;
    const RearWheelDrive* vehicle = VehicleOf(other);
    const bool isRidden = vehicle && (!vehicle->ragdollController || !vehicle->ragdollController->ragdollEnabled);
    if (isRidden || other.Above<RagdollController>() || other.Above<RagdollSoundController>()) SetBlend();
}

void OctagonBlendshapeHole::SetBlend() {
    onlyOnce = true;
    // The flag both picks the collider and gives its new state: low power enables the solid one,
    // otherwise the trigger is disabled.
    if (Collider* shape = lowPower ? colider : trigger) shape->SetEnabled(lowPower);
    if (mySkinedMesh) {
        mySkinedMesh->SetShapeWeight(0, lowPower ? Random::Shared().Range(18.0f, 26.0f) : 100);
        if (!lowPower) mySkinedMesh->SetShapeWeight(1, 100);
    }
    (lowPower ? soundHitLowPower : soundHitHighPower).Play();
}

DESCRIBE(OctagonBlendshapeHole, Component) {
    FIELDS(soundHitLowPower, soundHitHighPower);
    OPERATIONS(SetBlend);
}
