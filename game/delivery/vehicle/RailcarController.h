#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneEvent.h"
#include "game/delivery/TrainGameManager.h"

class ControlSurfaceAnimator;
class ModelSteerOffset;
class PlaneManualFlight;
class PlaneThrottleButton;
class RotateFromSpeed;
class TrainContainer;
class TrainStopTrigger;
namespace engine {
class AudioClip;
class ClipPlayer;
class ClipState;
class MeshRenderer;
class Renderer;
class Text3D;
}  // namespace engine

/// One unit of a delivery vehicle: engine, wagon, truck, trailer, bus, plane or ship. It rides between two copies of
/// the vehicle's path animation, one for each of its anchor points.
class RailcarController : public engine::Component {
public:
    using RailcarType = TrainGameManager::RailcarType;
    using CargoType = TrainGameManager::CargoType;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using ClipPlayers = std::vector<engine::Ref<engine::ClipPlayer>>;
    enum class CarLightsType : int32_t { right, left, stop, reverse };

    // Settings

    /// The body, and the two axles or bogies on which it stands.
    struct Chassis {
        engine::Ref<engine::SceneObject> railwayMeshTransform;  ///< the body that leans, bumps and rises
        engine::Ref<engine::MeshRenderer> overridedMesh;        ///< measured in place of the body's own
        float lengthModificatorInMeters = 0;
        float positionYCorrection = 0;
        Objects railwayAnchorPoints;  ///< front and rear axle or bogie
        bool updateAnchorPointsRotation = true;
        bool updateRailcarLeanRotation = true;  ///< only the roll comes from the path, else the whole rotation
        bool disableFrontWheelsIfIsFirstTrailerAfterLocomotive = false;
        bool rotateRearAxleWheelVehicle = false;            ///< the rear axle takes the whole rotation of the path
        engine::Ref<engine::SceneObject> busBendTransform;  ///< rear part of an articulated bus
    };
    /// Between a trailer and the unit before it.
    struct Towbar {
        engine::Ref<engine::SceneObject> wheelVehicleTowbar;
        engine::Ref<engine::SceneObject> wheelVehicleTowbarBlendshapeObject;  ///< bendable part
        engine::Ref<engine::SceneObject>
            parentForNextRailcarTowbarBlendshapeObject;  ///< the next unit's part hangs there
        engine::Vector3 wheelVehicleTowbarBlendshapeObjectLocalRotationAfterParent{-90, 180, 0};
    };
    struct WheelMotion {
        engine::Ref<engine::ClipPlayer> overridedWheelAnim;  ///< else the unit's own
        float wheelsSpeedFactorMultiplier = 1;
        float addConstantWheelSpeed = 0;
        engine::Ref<engine::ClipPlayer> turningAnimation;  ///< steering pose; optional
        std::string turningAnimationClipName = "Turning";
    };
    /// How the body leans when the vehicle changes its speed or direction.
    struct Lean {
        bool rotateBodyAtAcceleration = false;
        float forwardRotationAngle = 1.7f;  ///< degrees, at full acceleration or braking
        float sidewaysRotationAngle = 10;   ///< degrees, in curves
        float bodyRotateFactor = 33, bodyRotateLerpFactor = 3;
        float bodyRotateSidewaysFactor = 0;  ///< 0: no roll
    };
    struct Freight {
        std::vector<CargoType> cargoTypes;  ///< what it can carry
        ClipPlayers loadUnloadAnims;        ///< one for each of `cargoTypes`, with clips "Load" and "Unload"
        engine::Ref<engine::ClipPlayer> loadUnloadAnimObjectAlwaysEnabled;
        bool disableCargoUnloadAnimObjectAtAnimEnd = true;
        engine::SceneEvent<> OnLoadingStarted, OnUnloadingStarted, OnLoadingCompleted, OnUnloadingCompleted;
    };
    struct Seats {
        std::vector<int> busPassengersPerUpgrade;  ///< seats after each step
        Objects busEnterSlots;                     ///< where passengers get on and off
        Objects passengersObjects;                 ///< one is shown for each passenger on board
        engine::Ref<engine::Text3D> busPassengersInfoText;
    };
    struct Doors {
        engine::Ref<engine::ClipPlayer> busDoorsAnim, busDoorsAdditionalAnim;  ///< clips "Open" and "Close"
        engine::Ref<engine::AudioClip> busDoorOpenClip, busDoorCloseClip;
        engine::Ref<engine::SceneObject> guyCameraTargetTransform;  ///< the eyes of who gets off
        engine::Ref<engine::Renderer> guyRenderer;
    };
    struct Sounds {
        bool automaticallyAddAudioSources = false;
        engine::Ref<engine::AudioSource> mySfxLoop, myEngineLoop, myStopSfx, hornAudioSource;
        engine::Ref<engine::AudioClip> sfxLoopClip, engineLoopClip, stopSfxClip;
        std::vector<engine::Ref<engine::AudioClip>> hornClips;
        float hornClipsVolume = 1, engineVolume = 1;
        float engineIdlePitchBaseValue = 0.3f, engineIdlePitchMultiplierValue = 0.5f, engineIdlePitchMinValue = 0.5f,
              engineIdlePitchMaxValue = 1.5f;
    };
    struct Plane {
        engine::Ref<PlaneManualFlight> planeManualFlight;
        float fallRate = 1, riseRate = 1, maxUpOffset = 5;
        engine::Ref<engine::ClipPlayer> aircraftLandingGearAnim;  ///< clips "Show" and "Hide"
    };
    struct Ship {
        engine::Ref<ModelSteerOffset> modelSteerOffset;
        std::vector<engine::Ref<RotateFromSpeed>> vehicleRotators;
        std::vector<engine::Ref<ControlSurfaceAnimator>> vehicleSteerAnimators;
    };

    bool DEBUG = false;  ///< logs measures and what the unit sees ahead
    RailcarType railcarType = RailcarType::notAssigned;
    bool isAPlaneVehicle = false, isABoatVehicle = false;
    bool isAWheelVehicle = false;  ///< a road unit with front wheels that steer
    float maxSpeedFactor = 0;      ///< its share of the vehicle's top speed, in percent
    float rayLength = 15;          ///< how far the first unit looks ahead
    Chassis chassis;
    Towbar towbar;
    WheelMotion wheelMotion;
    Lean lean;
    Freight freight;
    Seats seats;
    Doors doors;
    Sounds sounds;
    Plane plane;
    Ship ship;

    // Run state

    /// The unit's copies of the path, one for each anchor point.
    struct OnPath {
        Objects animationPoints;
        ClipPlayers animations;
        std::vector<engine::Ref<engine::ClipState>> animationStates;
        float initialDistanceBetweenAnchorPoints = 0;
        float animationPoints_PrevToCurrent_optimalDistance = 0;
    };
    struct CarLights {
        engine::Ref<engine::SceneObject> right, left, stop, reverse;
    };

    engine::Ref<TrainContainer> tc;
    OnPath onPath;

    // Its place in the vehicle
    bool isFirstRailcar = false;
    bool useRaycast = false;
    engine::Ref<RailcarController> nextRailcar, prevRailcar;
    float railcarLengthInMeters = 0, additionalSpaceToPrevRailcar = 0;
    engine::Ref<engine::SceneObject> prevRailcarTowbarJoint;

    // On board
    bool railcarIsLoaded = false;  ///< full
    CargoType currentLoadedCargoType = CargoType::none;
    int _busCurrentPassengers = 0;

    // Wheels and steering
    engine::Ref<engine::ClipPlayer> rotateWheelAnim;
    engine::Ref<engine::ClipState> rotateWheelAnimState, turningAnimationState;
    Objects frontWheelsParents, wheelsToRotateManually;
    bool disableFirstAnchorObject = false;  ///< the front axle is hidden
    float currentWheelSpeed = 0;
    float offroadFactor = 0;
    float steerAngle = 0;  ///< of a plane or ship
    engine::Ref<PlaneThrottleButton> ptb;

    // The body
    float defaultBodyLocalPosY = 0, currentBumpHeight = 0;
    engine::Vector3 currentPlaneUpDelta;  ///< of the plane's body: x drift, y height

    CarLights carLights;
    engine::Ref<engine::AudioSource> busDoorAudioSource;

    engine::SceneObject* trans() const { return Host(); }
    void Init(TrainContainer* _tc, int mySiblingIndex, bool _useRaycast);
    void UpdateRailcarPositionAndRotation();
    float CalculateMeshLength();
    void UpdateAnimation0_PointStartPosition();
    void UpdateAnimation1_PointStartPosition();

    /// An engine unit.
    bool IsLocomotive() const {
        return railcarType >= RailcarType::gold_express && railcarType <= RailcarType::locomotive;
    }
    bool IsCompatibleWithCargo(CargoType cargo) const;
    engine::ClipPlayer* GetLoadUnloadAnim(CargoType cargo) const;
    int BusCapacity();
    int BusMaxUpgradeCapacity() const;
    int busCurrentPassengers() const { return _busCurrentPassengers; }
    void SetBusCurrentPassengers(int count);
    float GetPlaneSteerAngle();
    static float NormalizeAngle(float angle) { return angle > 180 ? angle - 360 : angle; }
    static float CalculateSidewaysRotationFactor(float input);
    static float CalculateSidewaysRotation(float maxBodyRotationAngle, float currentPathRotationFactor,
                                           float currentVehicleSpeedFactor);

    void SetWheelsSpeed(float speedFactor);
    /// `factor`: the change of speed in this frame.
    void SetBodyRotate(float factor);
    void UpdateFalling();
    void SetTurnAnim(float turn);
    void SetBump(float bumpHeight);

    // Cargo.
    void PlayLoadUnloadAnim(TrainStopTrigger* stop);
    void MarkAsLoaded(CargoType cargo);
    void DisableAnimationsObjects(bool atInit);
    void ActivateAnimationStartedEvent(bool loadingAnim);
    void ActivateAnimationCompletedEvent(bool loadingAnim);

    // Passengers and doors.
    void SetBusPassengers(int passengers);
    /// For a level that is left half done: nobody else waits to be delivered.
    void StorePassengers() const;
    static int StoredPassengers();
    void UpdateBusPassengersText();
    void AddPassengerObject();
    void DecPassengerObject();
    void RestorePassengerObjects(int passengersCount);
    void EnableBusDoorsAnim(bool open);

    // Seats: one step for the whole game, that of the player's vehicle.
    int CurrentBusIndex();
    void SetCurrentBusIndex(int index);
    /// False when this vehicle has no further step; it is back at the first one then.
    bool UpgradeBus();
    int GetCurrentBusUpgrade() { return CurrentBusIndex(); }
    int GetMaxBusUpgrade() const;
    bool IsBusUpgradeMaxed();
    void SetCurrentUpgrade(int upgrade);

    void UpdateCarLights(CarLightsType type, bool state);
    bool IsIndicatorOn() const;
    void InitAudioSources();
    void PlayHorn();
    void SetAircraftLandingGearAnim(bool show);

    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    DESCRIBED;

    // Set-up
    void StartTurningAnimation();
    void FindWheels();
    void CopyPath();
    void KeepDistanceToPrevious();
    void HideFrontAxle();
    void FindCarLights();
    void HangTowbarOnPrevious();
    void PrepareBus();
    /// Moves this copy of the path back until `distance()` has reached the goal, then a little forward again.
    /// Gives the phase (1, 2) that never got there, or 0.
    template <class Distance>
    int FindPathTime(size_t copy, double startTime, float goal, Distance distance);
    /// How far an anchor stands from the unit's middle.
    float AnchorOffset(size_t anchor) const;

    // Each frame
    void UpdateRaycastForward();
    void TurnTrailerAxles();
    void TurnRoadAxles();
    void TurnBogies();
    void ReadTurnAngle(const engine::SceneObject& wheel);
    void LeanSideways();
    void UpdateBump();
    void UpdateShipParts();
    /// The player's, which leads the looks of all.
    const TrainContainer& MainTrain() const;

    engine::AudioSource* PrepareSource(engine::Ref<engine::AudioSource>& source, engine::AudioClip* clip, bool loop);

    engine::Vector3 bodyAngles;  ///< of the leaning body
    float _lastInput = 0;
    int _currentBusIndex = 0;
};
