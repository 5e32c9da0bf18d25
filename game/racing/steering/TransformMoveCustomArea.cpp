/*
 * Changes the player's steering band when the vehicle enters a trigger volume and restores it when
 * the vehicle leaves. The steering component and its original band are looked up at the start of
 * the run, and until then contacts do nothing. Two flags let each area act once for entry and once
 * for exit.
 */
#include "game/racing/steering/TransformMoveCustomArea.h"

#include "engine/physics/Collider.h"
#include "game/level/PlayerTests.h"
#include "game/level/RunStart.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static bool IsPlayersVehicle(const Collider& other) {
    return IsOnCarLayer(other) || VehicleOf(other);
}

void TransformMoveCustomArea::OnStart() {
    if (auto* volume = Get<Collider>()) volume->isTrigger = true;
    AtRunStart(this, &TransformMoveCustomArea::Init);
}

void TransformMoveCustomArea::Init() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    tmoi = vehicle ? vehicle->Get<TransformMoveOnInput>() : nullptr;
    // Taken once, so an area entered while another is in effect still leads back to the run's own
    // band.
    if (tmoi) defaults = tmoi->CurrentBand();
}

void TransformMoveCustomArea::OnTriggerEnter(Collider& other) {
    if (!tmoi || wasEnter || !IsPlayersVehicle(other)) return;
    wasEnter = true;
    tmoi->ChangeBand({targetMoveRangeMinMax, targetSpeedMultiplier}, tmoi->Host(), distanceToGetTarget);
}

void TransformMoveCustomArea::OnTriggerExit(Collider& other) {
    if (!tmoi || wasExit || !IsPlayersVehicle(other)) return;
    wasExit = true;
    // Where areas overlap, only the last one left restores the band. This area's own exit flag is
    // set already, so it doesn't count itself.
    if (!wasEnter || IsInAnotherArea()) return;
    if (exitDistanceToGetDefault > 0.001f)
        tmoi->ChangeBand(defaults, tmoi->Host(), distanceToGetTarget);
    else
        tmoi->SetBand(defaults);
}

bool TransformMoveCustomArea::IsInAnotherArea() const {
    return std::ranges::any_of(FindAll<TransformMoveCustomArea>(),
                               [](const auto* area) { return area->wasEnter && !area->wasExit; });
}

DESCRIBE(TransformMoveCustomArea, Component) {
    FIELDS(distanceToGetTarget, exitDistanceToGetDefault, targetMoveRangeMinMax, targetSpeedMultiplier);
}
