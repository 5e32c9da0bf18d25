#pragma once
#include <array>
#include <string>
#include <vector>

#include "game/delivery/TrainGameManager.h"

class RailcarController;
class TrainStopTrigger;
class TruckParticlesController;

/// A delivery vehicle: its children are the units, which ride a path baked into the level. Each frame it works out one
/// speed for all of them. One vehicle is the player's, the others are traffic.
class TrainContainer : public engine::Component {
public:
    using RailcarType = TrainGameManager::RailcarType;
    using CargoType = TrainGameManager::CargoType;
    enum class TrainMoveState : int32_t { none, autoAcceleration, slow, braking, stop };
    enum class TrainLoadState : int32_t {
        none,
        driving,
        loadingOrUnloadingProcess,   ///< braking to a stop or standing there with cargo to handle
        loadingOrUnloadingDrivingUp  ///< bringing the next unit to the stop
    };
    struct Pose {
        engine::Vector3 position;
        engine::Quaternion rotation;
    };

    bool DEBUG = false;  ///< logs every switch of a state
    float planePitchInput = 0, planeYawInput = 0;
    bool createTrainOnStart = true;                             ///< from the children that stand there
    bool MAIN_TRAIN = false;                                    ///< the player's vehicle
    engine::Ref<engine::SceneObject> railcarAnimationTemplate;  ///< its clip "Anim" runs along the path
    float speedFactorGlobalMultiplier = 1;
    float accelerationFactor = 0.33f;  ///< rates at which the throttle eases to its goal
    float brakingFactor = 1;           ///< traffic behind another vehicle
    float stopFactor = 2;
    float maxSpeedFactor = 1;
    float slowSpeedFactor = 0.3f;  ///< throttle of slow traffic
    float lowSpeedTutorialTrigger = 0.4f;
    float initAnimationNormalizedTime = 0;  ///< where on the path the units start
    TrainMoveState trainMoveState = TrainMoveState::none;
    TrainLoadState trainLoadState = TrainLoadState::none;
    bool useRaycast = true;          ///< the first unit looks ahead for stops and vehicles
    bool controlledByInput = false;  ///< by the throttle button; else it drives itself
    float minThrottle = 0;           ///< input left when the throttle is released
    bool stopBeforeFirstThrottle = false;
    bool waitForFirstThrottle = true;
    bool gearShiftBlockInput = false;
    bool autoInputWhenControllerByInput = false;  ///< drives as if the throttle were held
    float inputFactor = 0;                        ///< 0..1
    bool addSpacingBetweenRailcars = false;       ///< random gaps between the units
    float minSpaceLength = 0, maxSpaceLength = 0;
    bool DEBUG_TrainStopTriggerEnter = false, DEBUG_STOP = false;
    float targetDistanceBrakeTrigger = 5;  ///< from the stop
    float maxAcceptableDistance = 20;      ///< beyond it a growing distance doesn't mean that the stop was passed
    float currentLoadFactor = 0;           ///< 0..1, for the gauge and the engine's volume

    float currentSpeed = 0;                                ///< of this frame: playback speed on the path
    float currentTurnAngle = 0, currentTurnAngleRaw = 0;   ///< degrees, at the first unit
    std::vector<engine::Ref<RailcarController>> railcars;  ///< front to back
    float throttle = 0;
    /// The scene's values, which upgrades build on.
    float defaultAccelerationFactor = 0, defaultBrakingFactor = 0, defaultStopFactor = 0, defaultMaxSpeedFactor = 0,
          defaultSlowSpeedFactor = 0;
    float currentNormalizedSlopeFactor = 0, targetNormalizedSlopeFactor = 0;  ///< -1..1, below 0 uphill
    engine::Ref<TruckParticlesController> truckParticlesController;
    std::array<int, size_t(RailcarType::_LENGTH)> railcarsTypesCount{};
    float currentInitAnimationNormalizedTime = 0;  ///< where the units of a rebuilt vehicle start
    float lastCurrentSpeed = 0;
    float distanceTraveled = 0;  ///< since driving last resumed
    engine::Vector3 nowPosition, lastPosition;
    float currentSlowdownFactor = 0;  ///< in turns
    float currentEngineLoopVolume = 0;
    float currentSpeedInterpolated = 0;
    bool tryToShowLowSpeedTutorial = false;
    int emptyWagonsCount = 0, fullWagonsCount = 0;
    bool needToReverseOnQueuedStopTrigger = false, inReverseGear = false;
    engine::Ref<TrainStopTrigger> trainStopTriggerInQueue, currentTrainStopTrigger;
    engine::Ref<RailcarController> currentRailcarToLoadUnload;
    float stopTriggerBreakingFactor = 0;  ///< 0..1 on the way to the stop
    float offroadFactor = 0, slowDownFactor = 0, targetOffroadFactor = 0, targetSlowDownFactor = 0;

    engine::SceneObject* trans() const { return Host(); }
    float SpeedFactorGlobalMultiplier() const;
    float SpeedFactorIncludingReverse() const;

    void SetEngineUpgrade(int upgrade);
    float GetMaxSpeedFactor() const;
    int GetEmptyWagonCount() const;
    int GetFullWagonCount() const;
    float CalculateMaxSpeedFactor(float locomotivesSpeedFactor, int upgrade, int emptyWagons, int fullWagons) const;

    /// The only writers of the states.
    void SwitchTrainMoveState(TrainMoveState toState);
    void SwitchTrainLoadState(TrainLoadState toState);

    void CreateTrain();
    void CreateTrain(const std::vector<RailcarType>& railcarsID);
    void DestroyTrain();
    void Append(RailcarType type);

    void SetAudioSfxState(bool enable);
    void HandleSwitchAudio();
    void PlayStopSfx();

    /// Null for an empty vehicle.
    RailcarController* FirstUnit() const;
    int GetRailcarCount(RailcarType type) const;
    RailcarController* GetRailcarWithType(RailcarType type, bool fullOrEmpty) const;
    int GetRailcarWithTypeCount(RailcarType type, bool fullOrEmpty) const;
    int GetRailcarWithCargoCount(CargoType cargo) const;
    int GetFullRailcarWithCargoCount(CargoType cargo) const;
    /// The first unit that can be unloaded (full) or loaded (empty).
    RailcarController* GetRailcarWithCargo(CargoType cargo, bool fullOrEmpty) const;
    void MarkFirstRailcarAsLoaded(CargoType cargo);

    /// A share of the way from the first unit to the last, or the unit of that index.
    Pose GetCameraPositionAndRotation(float factor) const;
    Pose GetCameraPositionAndRotation(int index) const;
    engine::Vector3 GetCameraPosition(float factor) const { return GetCameraPositionAndRotation(factor).position; }
    engine::Vector3 GetCameraPosition(int index) const { return GetCameraPositionAndRotation(index).position; }

    void SetOffroadFactor(float factor, float newSlowDownFactor);
    void SetReverse(bool reverse);
    void SetAircraftLandingGearAnim(bool show);

    // At the stops.
    void TrainStopTriggerEnter(TrainStopTrigger* stop, bool queued);
    void NoObstacleAhead();
    void CurrentTrainStopAnimEnd();
    void GetNextRailcarToLoadUnload();
    void LoadUnloadEnd();
    void ContinueDrivingAfterLoadUnload();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    /// The new last child; null for a kind that the catalogue lacks.
    engine::SceneObject* CopyTemplate(RailcarType type) const;
    void AddUnit(RailcarController* unit);
    /// Panels and top speed depend on the units.
    static void UnitsChanged();

    // The steps of a frame
    void EaseTerrain();
    void EaseThrottle();
    void SlowDownAtStop();
    void ShowLowSpeedTutorial();
    void ApplySlope(const TrainGameManager& game);
    void SlowDownInTurns(const TrainGameManager& game);
    void ApplyDriveInput(const TrainGameManager& game);
    void DriveUnits(const TrainGameManager& game);
    void UpdateBrakeLight(const TrainGameManager& game);
    void UpdateUnitSounds(RailcarController& unit);
    void UpdateGauges(const TrainGameManager& game);
    void MeasureDistance();

    /// Of the selected level.
    static std::string LowSpeedTutorialKey();

    bool hasLastPosition = false;

    // At the stops
    void BeginStop(TrainStopTrigger* stop);
    /// Brings the unit to serve to the stop point.
    void ApproachStop();
    void RollToStop(float distance);
    void StandAtStop();
    void ShowAdAfterLoading();
    /// Of a train or truck; passengers and trash pay where they are brought.
    void PayForLoadedUnit() const;
    void CountUnloadedUnit();
    engine::Routine CheckDistanceToStopTrigger(engine::Ref<engine::SceneObject> railcarTrans,
                                               engine::Ref<engine::SceneObject> stopTriggerTrans);
    engine::Routine HandleTriggerInQueue();

    engine::RoutineHandle approachRoutine, queueRoutine;
};
