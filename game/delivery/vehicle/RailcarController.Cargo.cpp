/*
 * Tells which cargo a unit can carry and shows it being loaded or unloaded. The lists cargoTypes
 * and loadUnloadAnims are matched by index, and the clips must be called "Load" and "Unload". A
 * stop drives the change through PlayLoadUnloadAnim, while MarkAsLoaded jumps straight to the
 * loaded state and raises no event.
 */
#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/RailcarController.h"

using namespace engine;

bool RailcarController::IsCompatibleWithCargo(CargoType cargo) const {
    return std::ranges::find(freight.cargoTypes, cargo) != freight.cargoTypes.end();
}

ClipPlayer* RailcarController::GetLoadUnloadAnim(CargoType cargo) const {
    // A cargo that is not listed gives the index one past the end, and the list of animations may
    // be the shorter one; both cases give null.
    const auto index = size_t(std::ranges::find(freight.cargoTypes, cargo) - freight.cargoTypes.begin());
    return index < freight.cargoTypes.size() && index < freight.loadUnloadAnims.size()
               ? freight.loadUnloadAnims[index].Get()
               : nullptr;
}

void RailcarController::PlayLoadUnloadAnim(TrainStopTrigger* stop) {
    ClipPlayer* anim = GetLoadUnloadAnim(stop->cargoTypeToInteraction);
    if (anim && stop->forceWagonCargoAnimLocalRotation)
        anim->Host()->SetLocalAngles(stop->forcedWagonCargoAnimLocalRotation);
    if (!ServedOncePerStop()) railcarIsLoaded = stop->loadAnimation;
    ActivateAnimationStartedEvent(stop->loadAnimation);

    // Set after the started event, so its listeners still find the previous cargo here, although
    // railcarIsLoaded has already changed for units not served once per stop.
    currentLoadedCargoType = stop->loadAnimation ? stop->cargoTypeToInteraction : CargoType::none;
    const char* clip = stop->loadAnimation ? "Load" : "Unload";
    if (anim) {
        if (stop->loadAnimation) anim->Host()->SetActive(true);
        ClipState* state = anim->State(clip);
        if (state && stop->loadUnloadRailcarAnimPlaySpeed != 1) state->speed = stop->loadUnloadRailcarAnimPlaySpeed;
        anim->Play(clip);
    }
    if (freight.loadUnloadAnimObjectAlwaysEnabled) freight.loadUnloadAnimObjectAlwaysEnabled->Play(clip);
}

/// As "Load" leaves the cargo.
static void PoseLoaded(ClipPlayer& anim) {
    ClipState* state = anim.State("Load");
    if (!state) return;
    // Playing, jumping to the end and sampling puts the pose on at once. Disabling the state
    // afterwards keeps the clip from running on.
    anim.Play("Load");
    state->SetNormalizedTime(1);
    anim.Sample();
    state->enabled = false;
}

void RailcarController::MarkAsLoaded(CargoType cargo) {
    // Units served once per stop need no animation. For the others a missing one leaves the unit
    // unmarked, with an error in the log.
    if (!ServedOncePerStop()) {
        ClipPlayer* anim = GetLoadUnloadAnim(cargo);
        if (!anim)
            return Log::Error("[Dunmir] assertion error! ::: MarkAsLoaded ::: railcarType = " + NameOf(railcarType) +
                              ", name = " + ObjectName());
        anim->Host()->SetActive(true);
        PoseLoaded(*anim);
        if (freight.loadUnloadAnimObjectAlwaysEnabled) PoseLoaded(*freight.loadUnloadAnimObjectAlwaysEnabled);
    }
    currentLoadedCargoType = cargo;
    railcarIsLoaded = true;
}

// Hides the objects of every listed cargo, not just the current one, and makes no difference
// between loading and unloading.
void RailcarController::DisableAnimationsObjects(bool) {
    if (!freight.disableCargoUnloadAnimObjectAtAnimEnd) return;
    for (ClipPlayer* anim : freight.loadUnloadAnims)
        if (anim) anim->Host()->SetActive(false);
}

void RailcarController::ActivateAnimationStartedEvent(bool loadingAnim) {
    (loadingAnim ? freight.OnLoadingStarted : freight.OnUnloadingStarted).Raise();
}

void RailcarController::ActivateAnimationCompletedEvent(bool loadingAnim) {
    (loadingAnim ? freight.OnLoadingCompleted : freight.OnUnloadingCompleted).Raise();
}
