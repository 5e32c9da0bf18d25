#include "game/delivery/vehicle/TrainContainer.h"

#include <algorithm>
#include <limits>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/road/WaysideThing.h"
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
    return stop.isFull || (level && level->IsCargoCompleted(stop.cargoTypeToInteraction));
}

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
    return stop.loadAnimation && !ServedOncePerStop() && unit.freight.cargoTypes.size() > 1 && level &&
           level->IsCargoOccur(cargo) && train.GetFullRailcarWithCargoCount(cargo) >= CountWanted(cargo);
}

static RailcarController* UnitToServe(const TrainContainer& train, const TrainStopTrigger& stop) {
    RailcarController* unit = train.GetRailcarWithCargo(stop.cargoTypeToInteraction, !stop.loadAnimation);
    return unit && !WouldStayLoaded(train, *unit, stop) ? unit : nullptr;
}

static bool Serves(const TrainStopTrigger& stop, const TrainContainer& train) {
    return !IsDone(stop) && !HasNobodyToServe(stop) && UnitToServe(train, stop);
}

bool TrainContainer::LacksWagonAhead() const {
    return std::ranges::any_of(stops, [this](const TrainStopTrigger* stop) {
        return IsNear(stop) && stop->loadAnimation && GetRailcarWithCargoCount(stop->cargoTypeToInteraction) == 0;
    });
}

float TrainContainer::ReactionDistance() const {
    constexpr float timeToReact = 1.6f;  // seconds until the brakes take over
    return targetDistanceBrakeTrigger + timeToReact * metresPerSpeed * currentSpeed;
}

float TrainContainer::MetresToRollIn() const {
    if (!controlledByInput || inReverseGear || autoInputWhenControllerByInput) return -1;
    const float soon = ReactionDistance();
    const auto metresTo = [&](const TrainStopTrigger& stop, const RailcarController* unit) {
        if (!unit) return -1.0f;
        const float front = Distance(FirstUnit()->Position(), stop.Position());  // what the driver sees
        return front < perfectBeforeStop || Distance(unit->Position(), stop.Position()) < soon ? front : -1;
    };
    if (trainLoadState == TrainLoadState::loadingOrUnloadingProcess) {
        const bool rolls = trainMoveState == TrainMoveState::slow && stopTriggerBreakingFactor == 0;
        return rolls && currentTrainStopTrigger ? metresTo(*currentTrainStopTrigger, currentRailcarToLoadUnload) : -1;
    }
    if (trainLoadState != TrainLoadState::driving) return -1;
    for (const TrainStopTrigger* stop : stops)
        if (IsNear(stop) && Serves(*stop, *this))
            if (const float metres = metresTo(*stop, UnitToServe(*this, *stop)); metres >= 0) return metres;
    return -1;
}

bool TrainContainer::IsTimeToTell() const {
    constexpr float timeToRead = 0.2f;  // seconds
    const float metres = MetresToRollIn();
    return metres >= 0 &&
           (perfectBeforeStop <= 0 || metres < perfectBeforeStop + timeToRead * metresPerSpeed * currentSpeed);
}

static void HappenAt(const Component& place, WaysideThing* thing) {
    if (thing) thing->HappenAt(place.Position(), place.Rotation());
}

/// The next one straight ahead, as far as a plane must know of it before it goes down.
const TrainStopTrigger* TrainContainer::StopOnTheWay() const {
    constexpr float soon = 210, straight = 0.9f;  // metres, cosine
    const RailcarController* unit = FirstUnit();
    const TrainStopTrigger* next = nullptr;
    float nearest = soon;
    for (const TrainStopTrigger* stop : stops) {
        if (!unit || !stop) continue;
        const Vector3 way = stop->Position() - unit->Position();
        const float metres = way.Length();
        if (metres >= nearest || Dot(way, unit->Host()->Forward()) < straight * metres) continue;
        nearest = metres;
        next = stop;
    }
    return next;
}

bool TrainContainer::PassesNextStop() const {
    const TrainStopTrigger* stop = StopOnTheWay();
    return stop && !Serves(*stop, *this);
}

void TrainContainer::TellThatItPasses() const {
    const auto* game = TrainGameManager::Instance();
    const TrainStopTrigger* stop = StopOnTheWay();
    if (game && stop && stop->loadAnimation && !IsDone(*stop) && !HasNobodyToServe(*stop))
        HappenAt(*FirstUnit(), game->fullNotice);  // far from the vehicle it would be over at once
}

void TrainContainer::TrainStopTriggerEnter(TrainStopTrigger* stop, bool queued) {
    const bool isBusy = trainLoadState != TrainLoadState::none && trainLoadState != TrainLoadState::driving;
    if (!queued && (isBusy || trainStopTriggerInQueue)) {  // the queued one comes first
        if (!trainStopTriggerInQueue && !stop->isFull) trainStopTriggerInQueue = stop;
        return;
    }
    const bool hasPassedIt = queued && std::exchange(needToReverseOnQueuedStopTrigger, false);
    const bool hasWork = !IsDone(*stop) && !HasNobodyToServe(*stop);
    currentRailcarToLoadUnload = hasWork ? UnitToServe(*this, *stop) : nullptr;
    if (DEBUG_TrainStopTriggerEnter)
        Log::Error(std::string("[EDITOR] TrainStopTriggerEnter") + (queued ? " queued" : "") +
                   (currentRailcarToLoadUnload ? "" : " ::: currentRailcarToLoadUnload is NULL"));
    if (!currentRailcarToLoadUnload) {
        constexpr float awayFromLastStop = 30;  // metres; who has just loaded there knows
        const bool passesIt =
            MAIN_TRAIN && !IsInTheAir() && hasWork && stop->loadAnimation && distanceTraveled > awayFromLastStop;
        if (const auto* game = TrainGameManager::Instance(); game && passesIt) HappenAt(*stop, game->fullNotice);
        SwitchTrainLoadState(TrainLoadState::driving);
        SwitchTrainMoveState(TrainMoveState::autoAcceleration);
        return;
    }
    if (hasPassedIt) inReverseGear = true;
    BeginStop(stop);
}

Routine TrainContainer::LoadNewUnit(Ref<RailcarController> unit) {
    constexpr float within = 45;  // metres
    while (DrivingBoard::IsAnyOpen()) co_await NextFrame();
    co_await NextFrame();  // the unit has taken its place
    const bool isOnItsWay = trainLoadState == TrainLoadState::none || trainLoadState == TrainLoadState::driving;
    if (!unit || !isOnItsWay || trainStopTriggerInQueue) co_return;
    for (TrainStopTrigger* stop : FindAll<TrainStopTrigger>()) {
        const Vector3 way = stop->Position() - unit->Position();
        if (!stop->loadAnimation || !stop->IsReady() || way.Length() > within || !Serves(*stop, *this)) continue;
        needToReverseOnQueuedStopTrigger = Dot(way, unit->Host()->Forward()) < 0;
        TrainStopTriggerEnter(stop, true);
        autoInputWhenControllerByInput = controlledByInput;
        co_return;
    }
}

// At the stop

/// Whoever serves the guests sees the stop; the vehicle goes the rest of the way by itself.
void TrainContainer::LeaveCabin() {
    auto* service = ProjectTypeHelper::Is(CabinServiceEditions) ? CabinServiceManager::Instance() : nullptr;
    if (!service || !service->popupAnim || !service->popupAnim->show) return;
    service->HideBoard(false);
    autoInputWhenControllerByInput = controlledByInput;
}

void TrainContainer::BeginStop(TrainStopTrigger* stop) {
    if (MAIN_TRAIN) LeaveCabin();
    if (auto* game = TrainGameManager::Instance(); game && MAIN_TRAIN) {
        game->SetLoadingUnloadingMode(true);
        const auto* page = TrainResultPage::Instance();
        if (!stop->loadAnimation && !game->GAME_RECORDING_MODE && page && page->suitcase) page->suitcase->Show();
    }
    SwitchTrainLoadState(TrainLoadState::loadingOrUnloadingProcess);
    currentTrainStopTrigger = stop;
    stop->RegisterTrainContainer(this);
    stop->OnAnimEndActionEvent.Subscribe(this, &TrainContainer::CurrentTrainStopAnimEnd);
    ApproachStop();
}

void TrainContainer::ApproachStop() {
    SwitchTrainMoveState(TrainMoveState::slow);
    slidesPastStop = false;
    StopRoutine(approachRoutine);
    approachRoutine =
        StartRoutine(CheckDistanceToStopTrigger(currentRailcarToLoadUnload->Host(), currentTrainStopTrigger->Host()));
}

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
        // Far away it may still come round on the path.
        const bool isPast = currentDistance > lastDistance && currentDistance <= maxAcceptableDistance;
        if (!slidesPastStop && currentDistance <= targetDistanceBrakeTrigger) RollToStop(currentDistance);
        if (!slidesPastStop && isPast) break;
        if (slidesPastStop && !SlidePastStop(currentDistance, isPast))
            currentDistance = std::numeric_limits<float>::max();
    }
    if (passes == MaxPasses) Log::Error("wd exp");
    if (DEBUG_STOP)
        Log::Error("The railcar has passed the stop trigger. currentDistance = " + std::to_string(currentDistance));
    StandAtStop();
}

void TrainContainer::RollToStop(float distance) {
    if (stopTriggerBreakingFactor == 0) {
        if (controlledByInput) {
            gearShiftBlockInput = false;
            const bool isBroughtIn = std::exchange(autoInputWhenControllerByInput, true);
            if (auto* game = TrainGameManager::Instance()) {
                hasHeldOn = !isBroughtIn && game->ThrottleButtonDown();
                const bool isHard = hasHeldOn && game->hardStop && IsWarnedOfStops();
                if (isHard) PlaySfx(SfxClipType::burnout);
                const bool isOnTheWay = trainLoadState == TrainLoadState::loadingOrUnloadingProcess;
                slidesPastStop = isHard && !game->cruiseControllOn && game->overrun > 0 && MAIN_TRAIN && isOnTheWay &&
                                 !inReverseGear;
                game->ShowHideThrottleButton(false);
            }
        }
        if (SfxManager::SfxEnabled()) PlayStopSfx();
    }
    stopTriggerBreakingFactor = 1 - distance / targetDistanceBrakeTrigger;
}

bool TrainContainer::SlidePastStop(float distance, bool isPast) {
    constexpr float mostBraking = 0.7f, carefully = 0.35f;
    const float whole = targetDistanceBrakeTrigger + TrainGameManager::Instance()->overrun;
    const float way = targetDistanceBrakeTrigger + (isPast ? distance : -distance);
    stopTriggerBreakingFactor = mostBraking * way / whole;
    if (way < whole) return true;
    JudgeRollingIn();
    slidesPastStop = false;
    stopTriggerBreakingFactor = 0;
    throttle = std::fmin(throttle, carefully);
    inReverseGear = true;
    SetReverse(true);  // the light too
    return false;
}

void TrainContainer::JudgeRollingIn() {
    constexpr int mostInARow = 3;
    const auto* game = TrainGameManager::Instance();
    const bool isDriven = MAIN_TRAIN && controlledByInput && !inReverseGear;
    const bool isOnTheWay = trainLoadState == TrainLoadState::loadingOrUnloadingProcess;  // not from unit to unit
    if (!game || !isDriven || !isOnTheWay || !currentTrainStopTrigger) return;
    if (hasLetGoInTime && hasLetGoEarly && game->earlyPraise) {
        HappenAt(*currentTrainStopTrigger, game->earlyPraise);
    } else if (hasLetGoInTime) {
        perfectInARow = std::min(perfectInARow + 1, mostInARow);
        if (game->rollingInPraise) game->rollingInPraise->inARow = perfectInARow;
        HappenAt(*currentTrainStopTrigger, game->rollingInPraise);
    } else if (hasHeldOn && IsWarnedOfStops()) {
        perfectInARow = 0;
        HappenAt(*currentTrainStopTrigger, game->hardStop);
    }
}

void TrainContainer::StandAtStop() {
    JudgeRollingIn();
    autoInputWhenControllerByInput = false;
    SwitchTrainLoadState(TrainLoadState::loadingOrUnloadingProcess);
    SwitchTrainMoveState(TrainMoveState::stop);
    stopTriggerBreakingFactor = 0;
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
    isLoading ? ShowAdAfterLoading() : CountUnloadedUnit();
    if (currentRailcarToLoadUnload) currentRailcarToLoadUnload->ActivateAnimationCompletedEvent(isLoading);
    if (auto* game = TrainGameManager::Instance()) game->ShowHideThrottleButton(true);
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

void TrainContainer::CountUnloadedUnit() {
    if (!ServedOncePerStop()) currentTrainStopTrigger->AddRailcarCargo(1);
    if (currentRailcarToLoadUnload) currentRailcarToLoadUnload->DisableAnimationsObjects(false);
    if (auto* wallet = TrainCoinsManager::Instance()) wallet->AddCoinsForRailcarUnload(true);
    const auto* game = TrainGameManager::Instance();
    if (game && game->shortStops && !ServedOncePerStop() && currentTrainStopTrigger->isFull) UnloadSurplus();
}

/// What nobody waits for any more is paid as well.
void TrainContainer::UnloadSurplus() {
    const auto cargo = currentTrainStopTrigger->cargoTypeToInteraction;
    auto* wallet = TrainCoinsManager::Instance();
    if (CountWanted(cargo) > 0) return;
    while (RailcarController* unit = GetRailcarWithCargo(cargo, true)) {
        unit->PlayLoadUnloadAnim(currentTrainStopTrigger);
        if (wallet) wallet->AddCoinsForRailcarUnload(true);
    }
}

void TrainContainer::GetNextRailcarToLoadUnload() {
    TrainStopTrigger& stop = *currentTrainStopTrigger;
    currentRailcarToLoadUnload = UnitToServe(*this, stop);
    if (!currentRailcarToLoadUnload || IsDone(stop)) return LoadUnloadEnd();
    constexpr float briskly = 0.6f;  // nobody has anything to do meanwhile
    SwitchTrainLoadState(TrainLoadState::loadingOrUnloadingDrivingUp);
    const auto* game = TrainGameManager::Instance();
    if (MAIN_TRAIN && game && game->shortStops) throttle = std::fmax(throttle, briskly);
    ApproachStop();
    if (stop.stopIndicator) stop.stopIndicator->ShowFade();
}

void TrainContainer::LoadUnloadEnd() {
    const Ref<TrainStopTrigger> stop = currentTrainStopTrigger;
    stop->LoadUnloadEnd();
    stop->OnAnimEndActionEvent.Unsubscribe(this, &TrainContainer::CurrentTrainStopAnimEnd);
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
        StopRoutine(queueRoutine);
        queueRoutine = StartRoutine(HandleTriggerInQueue());
    }
    if (!MAIN_TRAIN) return;
    if (auto* upgrades = TrainUpgradesManager::Instance()) upgrades->SetMainTrainEngineUpgrade();
    distanceTraveled = 0;
    hasLetGoInTime = hasLetGoEarly = hasHeldOn = false;
    rollsOnUntil = Clock::Time();
    // It was brought in, and stands until the driver wants to go on.
    const auto* game = TrainGameManager::Instance();
    if (game && game->throttleGrip > 0 && !game->ThrottleButtonDown()) inputFactor = 0;
}

Routine TrainContainer::HandleTriggerInQueue() {
    co_await NextFrame();
    while (TrainResultPage::IsOnScreen()) co_await NextFrame();
    if (trainStopTriggerInQueue) TrainStopTriggerEnter(trainStopTriggerInQueue, true);
    co_await NextFrame();
    trainStopTriggerInQueue = nullptr;
}
