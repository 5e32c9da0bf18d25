/*
 * Takes a vehicle through its visit to the stop and keeps the delivered count in the settings
 * store. A visit runs through RegisterTrainContainer, PlayAnim, AnimEndSignalSendToTrainContainer
 * and LoadUnloadEnd; isReady is down from the first to the last. The end signal comes from the
 * stop's own animation, polled in OnUpdate, or from outside. AddRailcarCargo stores the count,
 * refreshes the indicator and raises OnCompleted when the capacity is reached, a check that passes
 * over loading stops.
 */
#include "game/delivery/stops/TrainStopTrigger.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/delivery/stops/BusPassengersController.h"
#include "game/delivery/stops/StopDisplays.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/level/scenery/MeshFader.h"

using namespace engine;

static constexpr EditionSet TrainAndTruck{Edition34, Edition37};

/// The stop in this level and pass.
static std::string StopId(const TrainStopTrigger& stop) {
    // Joins object name, level, pass and cargo number: a stop named Quay in level 4, pass 0, with
    // cargo value 2 gives "Quay_4_0_2". Two stops that agree in all four would share one count,
    // and renumbering CargoType would lose the stored ones.
    const auto* game = TrainGameManager::Instance();
    if (!game) return "";
    return stop.ObjectName() + "_" + std::to_string(game->currentLevelIndex()) + "_" +
           std::to_string(game->currentLoopLevelIndex()) + "_" + std::to_string(int(stop.cargoTypeToInteraction));
}

/// Stored: a level that was left half done must not wait again for an event that has passed.
static std::string AwakeKey(const TrainStopTrigger& stop) {
    return StopId(stop) + "_awake";
}

void TrainStopTrigger::OnStart() {
    // Comes first because isReady and the hidden object below both depend on
    // waitingForEnableOnScene, which a stored waking clears.
    if (waitingForEnableOnScene && SettingsStore::GetInt(AwakeKey(*this)) == 1) EnableOnScene();
    TakeForcedCapacity();
    isFull = HasReachedCapacity();
    ShowDelivered();
    WatchAnimation(false);
    isReady = !waitingForEnableOnScene;
    if (waitingForEnableOnScene && disableWhenWaitingForEnableOnScene)
        disableWhenWaitingForEnableOnScene->SetActive(false);
    PlaceExitSensor();
}

// The forced number is applied last and so wins: quick play with 5 forced railcars gives 5,
// without them 1. Loading stops keep their value.
void TrainStopTrigger::TakeForcedCapacity() {
    const auto* game = TrainGameManager::Instance();
    if (loadAnimation || !game) return;
    if (game->GAME_QUICK_PLAY_THROUGH_MODE) railcarsCapacity = 1;
    if (game->FORCE_TARGET_RAILCARS > 0) railcarsCapacity = game->FORCE_TARGET_RAILCARS;
}

void TrainStopTrigger::PlaceExitSensor() {
    const auto* game = TrainGameManager::Instance();
    if (!game || !game->detectStopTriggerFix) return;
    SceneObject* sensor = Copy(game->detectStopTriggerFix, Host());
    sensor->SetLocalPosition(Vector3::Zero);
    sensor->SetLocalScale(Vector3::One);
}

void TrainStopTrigger::EnableOnScene() {
    if (waitingForEnableOnScene) SettingsStore::SetInt(AwakeKey(*this), 1);
    waitingForEnableOnScene = false;
    isReady = true;
    if (disableWhenWaitingForEnableOnScene) disableWhenWaitingForEnableOnScene->SetActive(true);
}

// Clears the store only; a count already read into _railcarsDelivered stays in this object.
void TrainStopTrigger::ForgetStored() const {
    SettingsStore::Delete(AwakeKey(*this));
    if (!loadAnimation) SettingsStore::Delete(StoreKey());
    if (myBusPassengersController) SettingsStore::Delete(myBusPassengersController->GetMyPrefsID());
}

// What was delivered

std::string TrainStopTrigger::StoreKey() const {
    return loadAnimation ? "" : StopId(*this);
}

// Reads the store at the first call and answers from memory after that. HasReachedCapacity calls
// back into this method, which ends there because the count is set before.
int TrainStopTrigger::railcarsDelivered() {
    if (_railcarsDelivered < 0) {
        _railcarsDelivered = std::max(SettingsStore::GetInt(StoreKey()), 0);  // a damaged file may hold anything
        isFull = HasReachedCapacity();
    }
    return _railcarsDelivered;
}

// Saves before raising OnCompleted, so listeners find the new count in the store. For an unloading
// stop, a call that leaves the count at or above the capacity raises it again: with a capacity of
// 3, going from 2 to 3 and from 3 to 4 both do. A lower count does not clear isFull.
void TrainStopTrigger::SetRailcarsDelivered(int count) {
    _railcarsDelivered = count;
    SettingsStore::SetInt(StoreKey(), count);
    if (HasReachedCapacity()) {
        isFull = true;
        OnCompleted.Raise();
    }
    ShowDelivered();
}

bool TrainStopTrigger::HasReachedCapacity() {
    return !loadAnimation && railcarsDelivered() >= railcarsCapacity;
}

void TrainStopTrigger::ShowDelivered() {
    if (completedIndicator) completedIndicator->SetValues(railcarsDelivered(), railcarsCapacity);
}

// OnCompleted is raised inside the first line, so its listeners still see
// railcarsDeliveredSinceLastResult without this delivery.
void TrainStopTrigger::AddRailcarCargo(int cargoAmount) {
    SetRailcarsDelivered(railcarsDelivered() + cargoAmount);
    railcarsDeliveredSinceLastResult += cargoAmount;
}

// Serving a vehicle

void TrainStopTrigger::RegisterTrainContainer(TrainContainer* train) {
    isReady = false;
    currentTrainContainer = train;
    if (auto* camera = TrainCamera::Instance(); camera && myCameraForcedTransform) {
        SceneObject* lookAt = myCameraForcedTransformLookAtTransform;
        camera->UseForceIntermediaryTransform(myCameraForcedTransform);
        camera->UseForcesLookAtTransform(lookAt ? lookAt : Host());
        if (ProjectTypeHelper::Is(TrainAndTruck)) camera->UseForcedFOV(75);
    }
    WatchAnimation(false);
    if (stopIndicator) stopIndicator->ShowFade();
}

// Enabling goes along with the flag, so OnUpdate runs just while there is an animation to watch.
void TrainStopTrigger::WatchAnimation(bool on) {
    checkAnimEnd = on;
    SetEnabled(on);
}

void TrainStopTrigger::PlayAnim() {
    if (stopIndicator) stopIndicator->HideFade();
    if (animToPlay) {
        if (animToPlay->IsPlaying()) animToPlay->Stop();
        // Set at each start, because an early end leaves the state running at double speed.
        if (ClipState* state = currentAnimToPlayState()) state->speed = animToPlaySpeed;
        animToPlay->Play();
    }
    allowEndSignal = true;  // an empty truck has nothing to do and ends it inside the event
    OnAnimStartEvent.Raise();
    // Without an animation the end signal must come from outside. If the event above has already
    // ended the work, the later signal from OnUpdate is dropped by allowEndSignal.
    if (animToPlay) WatchAnimation(true);
}

bool TrainStopTrigger::UseAnim() const {
    return bool(animToPlay);
}

ClipState* TrainStopTrigger::currentAnimToPlayState() {
    if (_currentAnimToPlayState || !animToPlay) return _currentAnimToPlayState;
    const AnimationClip* clip = animToPlay->defaultClip;
    if (!clip && !animToPlay->clips.empty()) clip = animToPlay->clips.front();
    if (clip) _currentAnimToPlayState = animToPlay->State(clip->name);
    return _currentAnimToPlayState;
}

void TrainStopTrigger::OnUpdate() {
    if (!checkAnimEnd) return;
    const ClipState* state = currentAnimToPlayState();
    const bool isOver = !animToPlay || !animToPlay->IsPlaying();
    // With a factor of 0.6 and a clip of 5 seconds the end comes at 3 seconds of clip time, while
    // the clip itself plays on.
    const bool endsEarlier =
        earlierAnimEndFactor > 0 && state && state->Time() >= state->Length() * earlierAnimEndFactor;
    if (!isOver && !endsEarlier) return;
    WatchAnimation(false);
    AnimEndSignalSendToTrainContainer();
}

void TrainStopTrigger::AnimEndSignalSendToTrainContainer() {
    // The animation and outside callers may both report the end; the first report after PlayAnim
    // counts and later ones return here.
    if (!allowEndSignal) return;
    allowEndSignal = false;
    OnAnimEndEvent.Raise();
    OnAnimEndActionEvent.Raise();
    ShowTutorials();
    if (railcarsDelivered() == 1) OnFirstRailcarDelivered.Raise();
    if (ClipState* state = currentAnimToPlayState(); state && earlierAnimEndFactor > 0)
        state->speed = 2 * animToPlaySpeed;
    RailcarController* unit = currentTrainContainer ? currentTrainContainer->FirstUnit() : nullptr;
    if (unit && ServedOncePerStop()) unit->EnableBusDoorsAnim(false);
}

void TrainStopTrigger::ShowTutorials() {
    auto* tutorial = TrainGameTutorial::Instance();
    if (!tutorial) return;
    if (showBusUpgradeSeatsTutorial) tutorial->ShowBusUpgradeTutorial();
    if (onFirstRailcarDeliveredShowSecondHopperTutorial && railcarsDelivered() == 1) tutorial->HopperSecondTutorial(2);
}

// Reopens the stop, though IsReady still refuses vehicles while isFull is set. OnCompleted came
// with the delivery itself; the event here waits until the unit is finished.
void TrainStopTrigger::LoadUnloadEnd() {
    isReady = true;
    if (auto* tutorial = TrainGameTutorial::Instance(); tutorial && showGet250TutorialOnAnimationsEnd)
        tutorial->TryShowGet250Tutorial();
    if (railcarsDelivered() >= railcarsCapacity) OnCompletedAfterUnloadCompleted.Raise();
}

DESCRIBE(TrainStopTrigger, Component) {
    FIELDS(railcarsCapacity, waitingForEnableOnScene, showGet250TutorialOnAnimationsEnd,
           disableWhenWaitingForEnableOnScene, cargoTypeToInteraction, animToPlay, targetPointTransform,
           animToPlaySpeed, loadUnloadRailcarAnimPlaySpeed, loadAnimation, myCameraForcedTransform,
           myCameraForcedTransformLookAtTransform, OnAnimStartEvent, OnAnimEndEvent, OnCompleted,
           OnCompletedAfterUnloadCompleted, completedIndicator, OnFirstRailcarDelivered,
           onFirstRailcarDeliveredShowSecondHopperTutorial, showBusUpgradeSeatsTutorial,
           forceWagonCargoAnimLocalRotation, forcedWagonCargoAnimLocalRotation, stopIndicator, earlierAnimEndFactor);
    OPERATIONS(EnableOnScene, AnimEndSignalSendToTrainContainer, AddRailcarCargo);
}
