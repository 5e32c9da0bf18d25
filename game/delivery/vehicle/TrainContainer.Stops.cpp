/*
 * Takes a vehicle through its stops, from touching a stop's trigger to driving on.
 * TrainStopTriggerEnter picks a unit with work to do, a routine watches the distance while the
 * vehicle rolls up, and the end of the stop's animation leads either to the next unit or to the
 * end of the visit. The current stop and the unit being served are shared by all these steps. One
 * further stop can wait in a queue and is entered after the current one has ended. Load state and
 * move state are switched together, as the frame update reads both to set the speed.
 */
#include "game/delivery/vehicle/TrainContainer.h"

#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/stops/BusPassengersController.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/stops/TrainResultPage.h"
#include "game/delivery/stops/TrainResultPageSuitcase.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/level/scenery/MeshFader.h"
#include "game/services/achievements/MobileGameServicesManager.h"

using namespace engine;

static constexpr EditionSet WithPassengers{Edition39, Edition44, Edition46};

// What lies ahead

void TrainContainer::NoObstacleAhead() {
    // A clear road sets the vehicle moving in the way its load state allows. During loading it
    // changes nothing, or the vehicle would pull away from the stop.
    switch (trainLoadState) {
        case TrainLoadState::none:
            SwitchTrainLoadState(TrainLoadState::driving);
            break;
        case TrainLoadState::driving:
            SwitchTrainMoveState(TrainMoveState::autoAcceleration);
            break;
        case TrainLoadState::loadingOrUnloadingDrivingUp:
            SwitchTrainMoveState(TrainMoveState::slow);
            break;
        case TrainLoadState::loadingOrUnloadingProcess:
            break;
    }
}

static bool IsDone(const TrainStopTrigger& stop) {
    const auto* level = TrainLevelManager::Instance();
    // A stop with room left is done as well once the level needs no more of its cargo.
    return stop.isFull || (level && level->IsCargoCompleted(stop.cargoTypeToInteraction));
}

// In the garbage truck edition only a loading stop can be empty. With passengers, a loading stop
// depends on who waits there, an unloading stop on who sits in the player's first unit. Other
// editions leave the question to the choice of a unit.
static bool HasNobodyToServe(const TrainStopTrigger& stop) {
    BusPassengersController* people = stop.myBusPassengersController;
    if (ProjectTypeHelper::Is(GarbageTruckEdition))
        return stop.loadAnimation && (!people || people->GetCurrentGarbageCount() == 0);
    if (!ProjectTypeHelper::Is(WithPassengers)) return false;
    if (stop.loadAnimation) return !people || people->passengersLeft() == 0;
    const RailcarController* unit = PlayersFirstUnit();
    return !unit || unit->busCurrentPassengers() == 0;
}

/// How much more of a cargo the stops take that are awake.
static int CountWanted(TrainGameManager::CargoType cargo) {
    int count = 0;
    if (const auto* level = TrainLevelManager::Instance())
        for (TrainStopTrigger* stop : level->trainStopTriggers)
            if (stop && stop->cargoTypeToInteraction == cargo && !stop->waitingForEnableOnScene)
                count += std::max(stop->railcarsCapacity - stop->railcarsDelivered(), 0);
    return count;
}

/// A wagon for several kinds of cargo takes none that no stop waits for: it could never load the others again.
static bool WouldStayLoaded(const TrainContainer& train, const RailcarController& unit, const TrainStopTrigger& stop) {
    const auto* level = TrainLevelManager::Instance();
    const auto cargo = stop.cargoTypeToInteraction;
    // If the stops want two more and two wagons already carry that cargo, 2 >= 2 turns the third
    // wagon away.
    return stop.loadAnimation && !ServedOncePerStop() && unit.freight.cargoTypes.size() > 1 && level &&
           level->IsCargoOccur(cargo) && train.GetFullRailcarWithCargoCount(cargo) >= CountWanted(cargo);
}

static RailcarController* UnitToServe(const TrainContainer& train, const TrainStopTrigger& stop) {
    // The last argument is true at an unloading stop, where a unit with the cargo on board is
    // needed. Null means that the vehicle has nothing to do here.
    RailcarController* unit = train.GetRailcarWithCargo(stop.cargoTypeToInteraction, !stop.loadAnimation);
    return unit && !WouldStayLoaded(train, *unit, stop) ? unit : nullptr;
}

void TrainContainer::TrainStopTriggerEnter(TrainStopTrigger* stop, bool queued) {
    const bool isBusy = trainLoadState != TrainLoadState::none && trainLoadState != TrainLoadState::driving;
    // The queue has a single place: while it is taken, further stops are dropped, and a full stop
    // does not get in.
    if (!queued && (isBusy || trainStopTriggerInQueue)) {  // the queued one comes first
        if (!trainStopTriggerInQueue && !stop->isFull) trainStopTriggerInQueue = stop;
        return;
    }
    // Reading the flag also clears it, so it holds for one queued stop.
    const bool hasPassedIt = queued && std::exchange(needToReverseOnQueuedStopTrigger, false);
    const bool hasWork = !IsDone(*stop) && !HasNobodyToServe(*stop);
    currentRailcarToLoadUnload = hasWork ? UnitToServe(*this, *stop) : nullptr;
    if (DEBUG_TrainStopTriggerEnter)
        Log::Error(std::string("[EDITOR] TrainStopTriggerEnter") + (queued ? " queued" : "") +
                   (currentRailcarToLoadUnload ? "" : " ::: currentRailcarToLoadUnload is NULL"));
    if (!currentRailcarToLoadUnload) {
        SwitchTrainLoadState(TrainLoadState::driving);
        SwitchTrainMoveState(TrainMoveState::autoAcceleration);
        return;
    }
    // Set only once a unit is found; otherwise the vehicle would back up to a stop without work.
    if (hasPassedIt) inReverseGear = true;
    BeginStop(stop);
}

// At the stop

void TrainContainer::BeginStop(TrainStopTrigger* stop) {
    if (auto* game = TrainGameManager::Instance(); game && MAIN_TRAIN) {
        game->SetLoadingUnloadingMode(true);
        const auto* page = TrainResultPage::Instance();
        if (!stop->loadAnimation && !game->GAME_RECORDING_MODE && page && page->suitcase) page->suitcase->Show();
    }
    // From here NoObstacleAhead leaves the move state alone, and other stops that are touched go
    // to the queue.
    SwitchTrainLoadState(TrainLoadState::loadingOrUnloadingProcess);
    currentTrainStopTrigger = stop;
    stop->RegisterTrainContainer(this);
    // Subscribed once for the whole visit and undone in LoadUnloadEnd. Further units go straight
    // to ApproachStop, so the handler does not run twice for one animation.
    stop->OnAnimEndActionEvent.Subscribe(this, &TrainContainer::CurrentTrainStopAnimEnd);
    ApproachStop();
}

void TrainContainer::ApproachStop() {
    SwitchTrainMoveState(TrainMoveState::slow);
    // Two routines at once would each call StandAtStop and start the animation twice.
    StopRoutine(approachRoutine);
    approachRoutine =
        StartRoutine(CheckDistanceToStopTrigger(currentRailcarToLoadUnload->Host(), currentTrainStopTrigger->Host()));
}

// Arrival means that the unit has just passed the nearest point: distances of 5, 3, 2 and 2.4 end
// the approach at 2.4, if that is within maxAcceptableDistance. Either object may vanish during a
// wait, so both are checked after it. The approach ends in StandAtStop in that case too, and also
// when the passes run out.
Routine TrainContainer::CheckDistanceToStopTrigger(Ref<SceneObject> railcarTrans, Ref<SceneObject> stopTriggerTrans) {
    static constexpr int MaxPasses = 100001;
    stopTriggerBreakingFactor = 0;
    // The first frame counts for nothing: after a change of gear the vehicle still rolls the other way.
    float currentDistance = std::numeric_limits<float>::max();
    int passes = 0;
    for (; passes < MaxPasses; ++passes) {
        const float lastDistance = currentDistance;
        co_await EndOfFrame();
        if (!railcarTrans || !stopTriggerTrans) break;
        currentDistance = Distance(railcarTrans->Position(), stopTriggerTrans->Position());
        if (currentDistance <= targetDistanceBrakeTrigger) RollToStop(currentDistance);
        // Far away it may still come round on the path.
        if (currentDistance > lastDistance && currentDistance <= maxAcceptableDistance) break;
    }
    if (passes == MaxPasses) Log::Error("wd exp");
    if (DEBUG_STOP)
        Log::Error("The railcar has passed the stop trigger. currentDistance = " + std::to_string(currentDistance));
    StandAtStop();
}

void TrainContainer::RollToStop(float distance) {
    // Zero marks the start of braking, so the button is hidden and the sound played as the
    // approach begins and not in each frame.
    if (stopTriggerBreakingFactor == 0) {
        if (controlledByInput) {
            gearShiftBlockInput = false;
            autoInputWhenControllerByInput = true;
            if (auto* game = TrainGameManager::Instance()) game->ShowHideThrottleButton(false);
        }
        if (SfxManager::SfxEnabled()) PlayStopSfx();
    }
    // Grows from 0 to 1 on the way in. With a brake distance of 20, a unit 5 away gets 0.75, and
    // SlowDownAtStop leaves a quarter of the speed.
    stopTriggerBreakingFactor = 1 - distance / targetDistanceBrakeTrigger;
}

void TrainContainer::StandAtStop() {
    autoInputWhenControllerByInput = false;
    SwitchTrainLoadState(TrainLoadState::loadingOrUnloadingProcess);
    SwitchTrainMoveState(TrainMoveState::stop);
    stopTriggerBreakingFactor = 0;
    // A local copy, because LoadUnloadEnd clears the member if the animation ends the stop at
    // once.
    const Ref<TrainStopTrigger> stop = currentTrainStopTrigger;
    if (currentRailcarToLoadUnload && stop) {
        stop->PlayAnim();  // may already end the stop
        currentRailcarToLoadUnload->PlayLoadUnloadAnim(stop);
        auto* achievements = MobileGameServicesManager::Instance();
        if (achievements && !stop->loadAnimation) achievements->RegisterAttempt(1);
    } else if (stop) {
        GetNextRailcarToLoadUnload();  // an upgrade has replaced the unit on the way
    }
    inReverseGear = false;
    SetReverse(false);  // the light too
}

void TrainContainer::CurrentTrainStopAnimEnd() {
    if (DEBUG) Log::Error(":::::::::: CurrentTrainStopAnimEnd :::");
    const bool isLoading = currentTrainStopTrigger->loadAnimation;
    if (isLoading) {
        ShowAdAfterLoading();
        PayForLoadedUnit();
    } else {
        CountUnloadedUnit();
    }
    // Has to come before the next unit is chosen, which replaces this one.
    if (currentRailcarToLoadUnload) currentRailcarToLoadUnload->ActivateAnimationCompletedEvent(isLoading);
    if (auto* game = TrainGameManager::Instance()) game->ShowHideThrottleButton(true);
    // Where a stop is served once, the visit ends here. Otherwise units follow one another until
    // none fits or the stop is done.
    ServedOncePerStop() ? LoadUnloadEnd() : GetNextRailcarToLoadUnload();
}

void TrainContainer::ShowAdAfterLoading() {
    using Placement = TrainGameManager::TrainGameInterstitialPlacement;
    auto* game = TrainGameManager::Instance();
    if (!game) return;
    const Placement placement = game->interstitialPlacement;
    if (placement == Placement::interstitialAfterCargoLoad ||
        placement == Placement::interstitialOnSkipRVAndAfterCargoLoad || placement == Placement::allPlacements)
        game->ShowInterstitialAd();
}

void TrainContainer::PayForLoadedUnit() const {
    auto* wallet = MAIN_TRAIN && !ServedOncePerStop() ? TrainCoinsManager::Instance() : nullptr;
    if (wallet) wallet->AddCoinsForRailcarLoad();
}

void TrainContainer::CountUnloadedUnit() {
    // Counted before the next unit is chosen, so that a stop filled by this one is seen as done.
    if (!ServedOncePerStop()) currentTrainStopTrigger->AddRailcarCargo(1);
    if (currentRailcarToLoadUnload) currentRailcarToLoadUnload->DisableAnimationsObjects(false);
    if (auto* wallet = TrainCoinsManager::Instance()) wallet->AddCoinsForRailcarUnload(true);
}

void TrainContainer::GetNextRailcarToLoadUnload() {
    TrainStopTrigger& stop = *currentTrainStopTrigger;
    currentRailcarToLoadUnload = UnitToServe(*this, stop);
    if (!currentRailcarToLoadUnload || IsDone(stop)) return LoadUnloadEnd();
    // Unlike on the first approach, this state lets NoObstacleAhead set the slow move state again,
    // so the vehicle can go on rolling up after a hindrance.
    SwitchTrainLoadState(TrainLoadState::loadingOrUnloadingDrivingUp);
    ApproachStop();
    if (stop.stopIndicator) stop.stopIndicator->ShowFade();
}

void TrainContainer::LoadUnloadEnd() {
    const Ref<TrainStopTrigger> stop = currentTrainStopTrigger;
    stop->LoadUnloadEnd();
    stop->OnAnimEndActionEvent.Unsubscribe(this, &TrainContainer::CurrentTrainStopAnimEnd);
    // Only an unloading stop shows the result page; after loading, the vehicle drives on at once.
    auto* page = stop->loadAnimation ? nullptr : TrainResultPage::Instance();
    auto* game = TrainGameManager::Instance();
    if (MAIN_TRAIN && page) {
        page->BeforeShowBoard(stop);  // drives on when it closes
    } else {
        if (MAIN_TRAIN && game) game->SetLoadingUnloadingMode(false);
        ContinueDrivingAfterLoadUnload();
    }
    currentTrainStopTrigger = nullptr;
}

// Onwards

void TrainContainer::ContinueDrivingAfterLoadUnload() {
    if (DEBUG_STOP) Log::Error("ContinueDrivingAfterLoadUnload 0");
    SwitchTrainLoadState(TrainLoadState::driving);
    SwitchTrainMoveState(TrainMoveState::autoAcceleration);
    if (auto* camera = TrainCamera::Instance()) {
        camera->UseDefaultIntermediaryTransform();
        camera->UseDefaultLookAtTransform();
        camera->UseDefaultFOV();
    }
    if (trainStopTriggerInQueue) {
        // Ends an earlier wait, so that the queued stop is not entered twice.
        StopRoutine(queueRoutine);
        queueRoutine = StartRoutine(HandleTriggerInQueue());
    }
    if (!MAIN_TRAIN) return;
    if (auto* upgrades = TrainUpgradesManager::Instance()) upgrades->SetMainTrainEngineUpgrade();
    // The distance is measured afresh from each stop.
    distanceTraveled = 0;
}

Routine TrainContainer::HandleTriggerInQueue() {
    // LoadUnloadEnd clears the current stop as its last step. Entering the queued one in the same
    // frame would lose it again.
    co_await NextFrame();
    while (TrainResultPage::IsOnScreen()) co_await NextFrame();
    if (trainStopTriggerInQueue) TrainStopTriggerEnter(trainStopTriggerInQueue, true);
    co_await NextFrame();
    // The place stays taken for one frame more, during which newly touched stops are still turned
    // away.
    trainStopTriggerInQueue = nullptr;
}
