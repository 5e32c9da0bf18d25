/*
 * Slows the vehicle once when it touches the zone, as a trigger or as a solid shape. Both kinds of
 * contact meet in Touch, which filters for the vehicle and calls SlowDown. The power is a static
 * value shared by the zones, filled up at their start and lowered by each one hit.
 */
#include "game/vehicles/triggers/SlowDownTrigger.h"

#include "game/core/ui/PowerIndicator.h"
#include "game/core/utils/Vibration.h"
#include "game/level/PlayerTests.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void SlowDownTrigger::OnStart() {
    if (decreasePower) {
        PowerIndicator::power = 1;
        if (decreaseAutoCalculate) decreasePowerPercent = calculatedDecreasePowerPercent();
    }
    VehicleFollower::OnStart();
}

int SlowDownTrigger::AllSlowDownTrigger() const {
    const auto zones = FindAll<SlowDownTrigger>();
    // Zones from other loaded scenes are left out, so they don't make the shares smaller.
    return int(
        std::ranges::count(zones, Host()->GetScene(), [](const auto* zone) { return zone->Host()->GetScene(); }));
}

float SlowDownTrigger::calculatedDecreasePowerPercent() const {
    // Four zones take 0.25 each; a single one takes 0.9 rather than all. The inner max avoids a
    // division by zero.
    return Clamp(1.0f / std::max(AllSlowDownTrigger(), 1), 0.001f, 0.9f);
}

void SlowDownTrigger::Touch(const Collider& other) {
    if (wasTriggered || other.Host()->layer != VehicleLayers::CarLayerValue() || !VehicleOf(other)) return;
    wasTriggered = true;
    SlowDown();
}

void SlowDownTrigger::SlowDown() {
    if (!rwd) return;
    if (useVibrations) Vibration::PlayHeavyVibe();
    // With shares of 0.25 the power goes 1, 0.75, 0.5, 0.25 and then 0.1, the floor, where this
    // test stops further loss.
    if (decreasePower && PowerIndicator::power > 0.105f)
        PowerIndicator::power = Clamp(PowerIndicator::power - decreasePowerPercent, 0.1f, 1.0f);
    if (GameplayAnimController::IsInstanceNotNull())
        GameplayAnimController::Instance()->SlowDown(slowDownPercent);
    else
        rwd->rigid->SetVelocity(rwd->rigid->Velocity() * (1 - slowDownPercent));
    SetEnabled(false);
}

DESCRIBE(SlowDownTrigger, Component) {
    FIELDS(useVibrations, slowDownPercent, decreasePower, decreaseAutoCalculate, decreasePowerPercent);
    OPERATIONS(SlowDown);
}
