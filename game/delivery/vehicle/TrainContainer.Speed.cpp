/*
 * Works out how fast a vehicle goes and passes that speed to its units each frame. Upgrade, load
 * and edition give the top speed, and a throttle that eases towards the goal of the current move
 * state scales it. For the main train the stop ahead, the slope, curves and the player's input
 * then change the result one after the other, each working on what the step before has left. The
 * final speed becomes the playback speed of the path animations on which the units ride.
 */
#include "game/delivery/vehicle/TrainContainer.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/driving/DrivingControls.h"
#include "game/delivery/vehicle/RailcarController.h"

using namespace engine;

static constexpr EditionSet Bus{Edition39};
static constexpr EditionSet BusAndGarbageTruck{Edition39, Edition48};

// Top speed

float TrainContainer::SpeedFactorGlobalMultiplier() const {
    const auto* game = TrainGameManager::Instance();
    return speedFactorGlobalMultiplier * (game ? game->globalSpeedMultiplier : 1);
}

float TrainContainer::SpeedFactorIncludingReverse() const {
    // A negative factor plays the path animations backwards, which is how the vehicle reverses.
    return inReverseGear ? -SpeedFactorGlobalMultiplier() : SpeedFactorGlobalMultiplier();
}

float TrainContainer::GetMaxSpeedFactor() const {
    float sum = 0;
    for (const RailcarController* unit : railcars)
        if (unit) sum += unit->maxSpeedFactor;
    // The units' shares are percentages: two engines with 60 and 40 give a factor of 1.
    return 0.01f * sum;
}

// Each rate starts again from its default, so setting the same step twice adds nothing. Step 10
// raises the acceleration by 0.3 and the other three rates by 1.
void TrainContainer::SetEngineUpgrade(int upgrade) {
    maxSpeedFactor = CalculateMaxSpeedFactor(GetMaxSpeedFactor(), upgrade, GetEmptyWagonCount(), GetFullWagonCount());
    accelerationFactor = defaultAccelerationFactor + 0.03f * float(upgrade);
    brakingFactor = defaultBrakingFactor + 0.1f * float(upgrade);
    stopFactor = defaultStopFactor + 0.1f * float(upgrade);
    slowSpeedFactor = defaultSlowSpeedFactor + 0.1f * float(upgrade);
}

/// Special buses are faster.
static float PremiumBusFactor(TrainGameManager::RailcarType type) {
    switch (type) {
        case TrainGameManager::RailcarType::bus_premiumBus1:
            return 1.05f;
        case TrainGameManager::RailcarType::bus_premiumBus2:
            return 1.15f;
        case TrainGameManager::RailcarType::bus_premiumBus3:
            return 1.3f;
        case TrainGameManager::RailcarType::bus_premiumBus4:
            return 1.5f;
        default:
            return 1;
    }
}

static float BusSpeed(int upgrade, RailcarController* unit) {
    const int capacity = unit ? unit->BusCapacity() : 0;
    // A unit without seats counts as empty, which also avoids a division by zero.
    const float fill = capacity < 1 ? 0 : Clamp01(float(unit->busCurrentPassengers()) / float(capacity));
    const float speed = Lerp(0.95f, 5, float(upgrade) / 100) - 0.505f * std::pow(fill, 1.5f);
    // The floor comes before the bonus. At step 0 a full bus gets 0.95 - 0.505 = 0.445, is lifted
    // to 0.5, and a premium factor of 1.5 makes that 0.75.
    return std::fmax(0.5f, speed) * (unit ? PremiumBusFactor(unit->railcarType) : 1);
}

static float PlaneSpeed(int upgrade, const RailcarController* unit) {
    const auto passengers = float(unit ? unit->busCurrentPassengers() : 0);
    // The root makes early steps count most: step 25 already gives half of the range, 0.85 + 0.5 *
    // 1.75 = 1.725. The passengers' part levels off: ten of them cost about 0.46, and no number
    // costs more than 0.505.
    return std::fmax(0.5f,
                     Lerp(0.85f, 2.6f, std::sqrt(float(upgrade) / 100)) - 0.505f * (1 - std::exp(-0.24f * passengers)));
}

float TrainContainer::CalculateMaxSpeedFactor(float locomotivesSpeedFactor, int upgrade, int emptyWagons,
                                              int fullWagons) const {
    const auto* game = TrainGameManager::Instance();
    if (!game) return locomotivesSpeedFactor;
    // Passengers and type come from the first unit of the main train, whichever vehicle asks.
    RailcarController* unit = game->mainTrain ? game->mainTrain->FirstUnit() : nullptr;
    float speed;
    if (ProjectTypeHelper::Is(BusAndGarbageTruck)) {
        speed = BusSpeed(upgrade, unit);
    } else if (ProjectTypeHelper::Is(CabinServiceEditions)) {
        speed = PlaneSpeed(upgrade, unit);
    } else {
        // Upgrades make up for load, but the first term is capped at the engines' own factor. With
        // a load of 2, a step equal to k gives (1 + 1) / 2, just the full factor. The term with u
        // lies outside the cap and still adds speed beyond it.
        const float load = game->a * float(fullWagons) + game->b * float(emptyWagons) + game->c;
        speed = std::fmin(locomotivesSpeedFactor, (float(upgrade) / game->k + 1) * locomotivesSpeedFactor / load) +
                game->u * float(upgrade) * SpeedFactorGlobalMultiplier();
    }
    const auto& additional = game->additionalMaxSpeedValuePerUpgrade;
    // A step beyond the end of the table adds nothing.
    return size_t(upgrade) < additional.size() ? speed + additional[size_t(upgrade)] : speed;
}

// Each frame

void TrainContainer::OnUpdate() {
    const auto* game = TrainGameManager::Instance();
    if (!game) return;
    EaseTerrain();
    EaseThrottle();
    // Rebuilt from scratch in every frame, so the cuts and boosts below do not pile up from one
    // frame to the next.
    currentSpeed = maxSpeedFactor * throttle;
    if (MAIN_TRAIN) {
        SlowDownAtStop();
        ShowLowSpeedTutorial();
        ApplySlope(*game);
        SlowDownInTurns(*game);
        ApplyDriveInput(*game);
    }
    DriveUnits(*game);
    if (MAIN_TRAIN) {
        UpdateGauges(*game);
        MeasureDistance();
    }
}

void TrainContainer::EaseTerrain() {
    // A share of the remaining gap, so terrain takes hold slowly: about 28 percent of the gap is
    // closed after one second.
    const float share = 0.33f * Clock::FrameTime();
    offroadFactor = Lerp(offroadFactor, targetOffroadFactor, share);
    slowDownFactor = Lerp(slowDownFactor, targetSlowDownFactor, share);
}

void TrainContainer::EaseThrottle() {
    const auto ease = [&](float goal, float rate) { throttle = Lerp(throttle, goal, rate * Clock::FrameTime()); };
    switch (trainMoveState) {
        case TrainMoveState::none:
            break;
        case TrainMoveState::autoAcceleration:
            ease(1, accelerationFactor);
            break;
        // The player's vehicle keeps its throttle: stops and traffic slow it down by other means.
        case TrainMoveState::slow:
            ease(MAIN_TRAIN ? 1 : slowSpeedFactor, accelerationFactor);
            break;
        case TrainMoveState::braking:
            MAIN_TRAIN ? ease(1, accelerationFactor) : ease(0, brakingFactor);
            break;
        case TrainMoveState::stop:
            // RollToStop has already slowed the player's vehicle, so at a stop its throttle drops
            // to zero at once. While driving it eases out like that of the others.
            if (MAIN_TRAIN && trainLoadState != TrainLoadState::driving)
                throttle = 0;
            else
                ease(0, stopFactor);
            break;
    }
}

void TrainContainer::SlowDownAtStop() {
    // The lower bound of 0.1 keeps the vehicle creeping: CheckDistanceToStopTrigger ends the
    // approach when the unit has passed the nearest point, which a vehicle at rest would not
    // reach.
    if (trainMoveState == TrainMoveState::slow) currentSpeed *= Clamp(1 - stopTriggerBreakingFactor, 0.1f, 1.0f);
}

std::string TrainContainer::LowSpeedTutorialKey() {
    return "tryToShowLowSpeedTutorial" + std::to_string(LevelSelectController::CurrentLevelIndex());
}

void TrainContainer::ShowLowSpeedTutorial() {
    // The bus edition counts as accelerating in every move state.
    const bool isAccelerating = trainMoveState == TrainMoveState::autoAcceleration || ProjectTypeHelper::Is(Bus);
    if (!tryToShowLowSpeedTutorial || maxSpeedFactor > lowSpeedTutorialTrigger || !isAccelerating ||
        trainLoadState != TrainLoadState::driving)
        return;
    // Used up at the first match, even on later levels where no tutorial appears. The stored
    // setting changes only after one has been shown.
    tryToShowLowSpeedTutorial = false;
    const int level = LevelSelectController::CurrentLevelIndex();
    auto* tutorial = TrainGameTutorial::Instance();
    if (level > 1 || !tutorial) return;
    level == 0 ? tutorial->ShowSpeedTutorialLevel0(6) : tutorial->ShowSpeedTutorialLevel1(6);
    SettingsStore::SetInt(LowSpeedTutorialKey(), 0);
}

void TrainContainer::ApplySlope(const TrainGameManager& game) {
    currentNormalizedSlopeFactor =
        Lerp(currentNormalizedSlopeFactor, targetNormalizedSlopeFactor, 0.66f * Clock::FrameTime());
    const float slope = currentNormalizedSlopeFactor;
    // Negative slopes slow the vehicle and positive ones speed it up, given positive factors;
    // between -0.05 and 0.05 nothing changes. A slope of -0.2 with a factor of 0.5 takes away 10
    // percent.
    if (slope < -0.05f) currentSpeed += slope * currentSpeed * game.slopeUpFactor;
    if (slope > 0.05f) currentSpeed += slope * currentSpeed * game.slopeDownFactor;
}

void TrainContainer::SlowDownInTurns(const TrainGameManager& game) {
    // The effect is full at 35 degrees and squared below, so gentle curves cost little: 17.5
    // degrees gives 0.5, which counts as 0.25. The cap of 0.6 leaves at least 40 percent of the
    // speed.
    const float turn = Clamp01(std::fabs(currentTurnAngleRaw) / 35);
    const float goal = Clamp(turn * turn * game.t * Clock::FrameTime() * 60, 0.0f, 0.6f);
    // Slowing down for a curve works three times as fast as recovering after it.
    const float rate = currentSlowdownFactor < goal ? 6 : 2;
    currentSlowdownFactor = Lerp(currentSlowdownFactor, goal, rate * Clock::FrameTime());
    currentSpeed -= currentSlowdownFactor * currentSpeed;
}

/// Takes hold and lets go as quickly at every frame rate.
void TrainContainer::ApplyDriveInput(const TrainGameManager& game) {
    constexpr float take = 16.0f / 60;  // shares of the way per second
    // Squared and divided by 60 where it is used: 36 / 60 = 0.6 per second on the road, but 256 /
    // 60, about 4.3, at an off-road factor of 1. Rough ground thus stops a vehicle much sooner
    // once the throttle is released.
    const float release = 6 + 10 * offroadFactor;
    if (!controlledByInput) {
        // Added to a speed that is rebuilt each frame, so holding gives a steady boost and not a
        // growing one.
        if (Input::Pointer().held && !game.loadingUnloadingMode) currentSpeed += 0.12f;
        return;
    }
    const float time = Clock::FrameTime();
    // RollToStop sets the automatic input, which keeps the vehicle rolling up to the stop while
    // the button is hidden. It also works when a change of gear blocks the player's input.
    if ((game.ThrottleButtonDown() && !gearShiftBlockInput) || autoInputWhenControllerByInput) {
        gearShiftBlockInput = false;
        waitForFirstThrottle = false;
        inputFactor = Lerp(inputFactor, 1, take * time);
    } else if (waitForFirstThrottle && stopBeforeFirstThrottle) {
        inputFactor = 0;
    } else {
        inputFactor = Lerp(inputFactor, minThrottle, release * release / 60 * time);
    }
    currentSpeed *= inputFactor * (1 - slowDownFactor);
}

void TrainContainer::DriveUnits(const TrainGameManager& game) {
    const float playbackSpeed = currentSpeed * SpeedFactorIncludingReverse();
    emptyWagonsCount = fullWagonsCount = 0;
    for (RailcarController* unit : railcars) {
        if (!unit) continue;
        if (unit->isAWheelVehicle && unit->IsLocomotive()) unit->offroadFactor = offroadFactor;
        // All copies of the path get the same speed, so axles and units keep their distance in
        // time along it.
        for (ClipState* path : unit->onPath.animationStates)
            if (path) path->speed = playbackSpeed;
        if (unit->lean.rotateBodyAtAcceleration) unit->SetBodyRotate(currentSpeed - lastCurrentSpeed);
        unit->SetWheelsSpeed(playbackSpeed);
        // Needs the speed of the last frame, so it has to run before lastCurrentSpeed is
        // overwritten below.
        if (unit == FirstUnit()) UpdateBrakeLight(game);
        if (MAIN_TRAIN) UpdateUnitSounds(*unit);
        if (!unit->IsLocomotive()) ++(unit->railcarIsLoaded ? fullWagonsCount : emptyWagonsCount);
        lastCurrentSpeed = currentSpeed;  // so only the first unit leans
    }
}

void TrainContainer::UpdateBrakeLight(const TrainGameManager& game) {
    if (!ProjectTypeHelper::Is(BusAndGarbageTruck)) return;
    const bool isFaster = currentSpeed - lastCurrentSpeed > 0;
    // An even speed with the throttle released counts as braking too, so the light stays on at a
    // standstill.
    const bool isBraking = !isFaster && (!game.ThrottleButtonDown() || game.loadingUnloadingMode);
    FirstUnit()->UpdateCarLights(RailcarController::CarLightsType::stop, isBraking);
}

void TrainContainer::UpdateUnitSounds(RailcarController& unit) {
    const float speed = currentSpeed;
    if (unit.sounds.mySfxLoop) unit.sounds.mySfxLoop->pitch = std::fabs(speed) > 0.1f ? speed : 0;
    if (!unit.sounds.myEngineLoop) return;
    unit.sounds.myEngineLoop->pitch =
        Clamp(unit.sounds.engineIdlePitchBaseValue + speed * unit.sounds.engineIdlePitchMultiplierValue +
                  speed * offroadFactor * 2.5f,
              unit.sounds.engineIdlePitchMinValue, unit.sounds.engineIdlePitchMaxValue);
    // Load and climbing both make the engine louder: full load on a slope of -1 gives 1 + 0.5 +
    // 0.5 = 2. At low speed the volume returns to 1.
    const float volume =
        std::fabs(speed) > 0.3f ? 1 + 0.5f * currentLoadFactor - 0.5f * currentNormalizedSlopeFactor : 1;
    currentEngineLoopVolume = Lerp(currentEngineLoopVolume, volume, 2 * Clock::FrameTime());
    unit.sounds.myEngineLoop->volume = currentEngineLoopVolume * unit.sounds.engineVolume;
}

void TrainContainer::UpdateGauges(const TrainGameManager& game) {
    currentSpeedInterpolated = Lerp(currentSpeedInterpolated, currentSpeed, 6 * Clock::FrameTime());
    if (game.speedIndicator) game.speedIndicator->SetValue(currentSpeedInterpolated * 100);
    if (game.loadIndicator) game.loadIndicator->SetValue(currentLoadFactor * 100);
}

void TrainContainer::MeasureDistance() {
    const auto* unit = FirstUnit();
    if (!unit) return;
    nowPosition = unit->Position();
    // Summed frame by frame, so it follows the path and not the straight line. The first frame has
    // no earlier position and adds nothing.
    if (hasLastPosition) distanceTraveled += Distance(nowPosition, lastPosition);
    lastPosition = nowPosition;
    hasLastPosition = true;
}
