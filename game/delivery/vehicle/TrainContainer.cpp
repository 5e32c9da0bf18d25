/*
 * Prepares a vehicle, switches its two states and hands reverse lights, landing gear and sounds on
 * to its units. OnCreate keeps the scene's values and registers the player's vehicle before it
 * builds the units. The load state limits the move state: while a stop is served, braking is
 * refused. Sounds are set when the player's vehicle is built and again each time the audio switch
 * raises its event.
 */
#include "game/delivery/vehicle/TrainContainer.h"

#include "engine/core/Log.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/vehicle/RailcarController.h"

using namespace engine;

void TrainContainer::OnCreate() {
    // A missing setting reads as 1, so the tutorial is due until another value is stored.
    if (MAIN_TRAIN) tryToShowLowSpeedTutorial = SettingsStore::GetInt(LowSpeedTutorialKey(), 1) == 1;
    currentInitAnimationNormalizedTime = initAnimationNormalizedTime;
    // Taken before the units are built, since building the player's vehicle already applies the
    // engine upgrade.
    defaultAccelerationFactor = accelerationFactor;
    defaultBrakingFactor = brakingFactor;
    defaultStopFactor = stopFactor;
    defaultMaxSpeedFactor = maxSpeedFactor;
    defaultSlowSpeedFactor = slowSpeedFactor;
    if (auto* game = TrainGameManager::Instance(); game && MAIN_TRAIN) game->RegisterAsMainTrain(this);
    // Comes last, so that the start position, the defaults and the registration are in place when
    // the units are initialised.
    if (createTrainOnStart) CreateTrain();
}

void TrainContainer::OnStart() {
    SfxManager::SwitchAudioStateEvent.Subscribe(this, &TrainContainer::HandleSwitchAudio);
}

// States

void TrainContainer::SwitchTrainMoveState(TrainMoveState toState) {
    // Asking for the current state again is harmless and isn't logged.
    if (toState == trainMoveState) return;
    // Logged before the check below, so a refused switch to braking shows up in the log too.
    if (DEBUG)
        Log::Error("Switch move TrainMoveState ::: prevState = " + NameOf(trainMoveState) +
                   ", toState = " + NameOf(toState) + "(current trainLoadState = " + NameOf(trainLoadState) + ")");
    const bool isServed = trainLoadState == TrainLoadState::loadingOrUnloadingProcess ||
                          trainLoadState == TrainLoadState::loadingOrUnloadingDrivingUp;
    // Only braking is refused at a stop: a standing vehicle asked to brake keeps `stop`, while
    // autoAcceleration still gets through and lets it leave.
    if (toState != TrainMoveState::braking || !isServed) trainMoveState = toState;
}

void TrainContainer::SwitchTrainLoadState(TrainLoadState toState) {
    if (toState == trainLoadState) return;
    if (DEBUG)
        Log::Error("Switch LOAD TrainLoadState ::: prevState = " + NameOf(trainLoadState) +
                   ", toState = " + NameOf(toState) + "(current trainMoveState = " + NameOf(trainMoveState) + ")");
    trainLoadState = toState;
}

void TrainContainer::SetOffroadFactor(float factor, float newSlowDownFactor) {
    // Sets the goals only; `offroadFactor` and `slowDownFactor` in use are left alone here.
    targetOffroadFactor = factor;
    targetSlowDownFactor = newSlowDownFactor;
}

void TrainContainer::SetReverse(bool reverse) {
    // Other kinds of vehicle ignore the call, whether it sets the reverse gear or clears it.
    if (!ServedOncePerStop()) return;
    inReverseGear = reverse;
    if (auto* unit = FirstUnit()) unit->UpdateCarLights(RailcarController::CarLightsType::reverse, reverse);
}

void TrainContainer::SetAircraftLandingGearAnim(bool show) {
    if (auto* unit = FirstUnit()) unit->SetAircraftLandingGearAnim(show);
}

// Sounds

void TrainContainer::SetAudioSfxState(bool enable) {
    // A unit may lack either loop or both, so each is checked by itself.
    for (const RailcarController* unit : railcars) {
        if (!unit) continue;
        for (AudioSource* loop : {unit->sounds.mySfxLoop.Get(), unit->sounds.myEngineLoop.Get()})
            if (loop) enable ? loop->Play() : loop->Stop();
    }
    const auto* game = TrainGameManager::Instance();
    const RailcarController* first = FirstUnit();
    // The blinker sound belongs to the game manager and not to a unit, so traffic must leave it
    // alone. It plays only if sounds are on and the first unit's indicator is lit; otherwise it is
    // stopped.
    if (AudioSource* blinker = MAIN_TRAIN && first && game ? game->blinkerLoopSound.Get() : nullptr)
        enable && first->IsIndicatorOn() ? blinker->Play() : blinker->Stop();
}

/// Behind the options, where the switch is, the vehicle stays silent.
void TrainContainer::HandleSwitchAudio() {
    const auto* boards = BoardManager::Instance();
    // A scene without a board manager counts as driving.
    const bool isDriving = !boards || boards->CurrentBoardIs(BoardManager::Board::playMenu);
    SetAudioSfxState(isDriving && SfxManager::SfxEnabled());
}

void TrainContainer::PlayStopSfx() {
    // Returns at the first unit that has a stop sound, so one sound plays for the whole vehicle.
    for (const RailcarController* unit : railcars)
        if (unit && unit->sounds.myStopSfx) return unit->sounds.myStopSfx->Play();
}

ENUM(TrainContainer::TrainMoveState, none, autoAcceleration, slow, braking, stop);
ENUM(TrainContainer::TrainLoadState, none, driving, loadingOrUnloadingProcess, loadingOrUnloadingDrivingUp);
DESCRIBE(TrainContainer, Component) {
    FIELDS(DEBUG, createTrainOnStart, MAIN_TRAIN, railcarAnimationTemplate, speedFactorGlobalMultiplier,
           accelerationFactor, brakingFactor, stopFactor, maxSpeedFactor, slowSpeedFactor, lowSpeedTutorialTrigger,
           initAnimationNormalizedTime, trainMoveState, trainLoadState, useRaycast, controlledByInput, minThrottle,
           stopBeforeFirstThrottle, waitForFirstThrottle, gearShiftBlockInput, autoInputWhenControllerByInput,
           addSpacingBetweenRailcars, minSpaceLength, maxSpaceLength, DEBUG_TrainStopTriggerEnter, DEBUG_STOP,
           targetDistanceBrakeTrigger, maxAcceptableDistance, currentLoadFactor);
    OPERATIONS(SetReverse, SetAircraftLandingGearAnim);
}
