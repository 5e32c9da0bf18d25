/*
 * Handles what vehicles meet along the road: animated objects, the surroundings of stops and
 * patches of ground. The animated object shuts its collider while its clip plays and opens it by a
 * delayed call. The stop part acts when a railcar leaves its trigger and may sound the horn or ask
 * the vehicle to reverse. The ground part hides its renderer at the start and passes its factors
 * and particles to vehicles that enter.
 */
#include "game/delivery/road/RoadTriggers.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

// Something that moves beside the path

void TrainSceneTrigger::OnStart() {
    col = Get<Collider>();
    if (actionType == ActionType::playAnimation) myAnim = Get<ClipPlayer>();
}

void TrainSceneTrigger::Activate() {
    if (actionType != ActionType::playAnimation || !myAnim || !col) return;
    col->SetEnabled(false);  // the vehicle looks through it meanwhile
    myAnim->Play();
    const ClipState* state = myAnim->State("Anim");
    // The collider returns after the length of the clip named "Anim"; without such a state the
    // delay is 0.
    CallAfter(state ? state->Length() : 0, &TrainSceneTrigger::BeReady);
}

void TrainSceneTrigger::BeReady() {
    col->SetEnabled(true);
}

// The surroundings of a stop

void DetectStopTriggerFix::OnStart() {
    tst = Above<TrainStopTrigger>();
}

void DetectStopTriggerFix::OnTriggerExit(Collider& other) {
    auto* unit = other.Above<RailcarController>();
    if (!unit || !tst) return;
    const TrainGameManager::CargoType cargo = tst->cargoTypeToInteraction;
    const auto* game = TrainGameManager::Instance();
    // The horn needs a locomotive leaving and at least one railcar for this stop's cargo in the
    // main train.
    if (unit->IsLocomotive() && game && game->mainTrain && game->mainTrain->GetRailcarWithCargoCount(cargo) > 0)
        unit->PlayHorn();

    TrainContainer* vehicle = unit->tc;
    // With loadAnimation set, an unloaded railcar counts as served here; without it, a loaded one.
    const bool isServedHere = unit->IsCompatibleWithCargo(cargo) && unit->railcarIsLoaded != tst->loadAnimation;
    // Asks for reversing only if this very stop is the queued one and the vehicle isn't already
    // going backwards.
    if (isServedHere && vehicle && vehicle->trainStopTriggerInQueue == tst && !vehicle->inReverseGear)
        vehicle->needToReverseOnQueuedStopTrigger = true;
}

// The ground

void OffroadTrigger::OnStart() {
    rend = Get<Renderer>();
    if (rend) rend->SetEnabled(false);
}

void OffroadTrigger::OnTriggerEnter(Collider& other) {
    if (other.Host()->layer != VehicleLayers::CarLayerValue()) return;
    if (auto* vehicle = other.Above<TrainContainer>()) {
        // Without a separate slowdown value the offroad factor serves for both.
        vehicle->SetOffroadFactor(offroadFactor, useDiffrentSlowDownFactor ? slowDownFactor : offroadFactor);
        if (vehicle->truckParticlesController) vehicle->truckParticlesController->SetParticles(particleType);
    }
    // Raised for each collider on the car layer that enters, even if no TrainContainer is above
    // it.
    TriggerEnterEvent.Raise();
}

ENUM(TrainSceneTrigger::ActionType, none, playAnimation);
DESCRIBE(TrainSceneTrigger, Component) {
    FIELDS(actionType);
}
DESCRIBE(DetectStopTriggerFix, Component) {}
DESCRIBE(OffroadTrigger, Component) {
    FIELDS(TriggerEnterEvent, offroadFactor, useDiffrentSlowDownFactor, slowDownFactor, particleType);
}
