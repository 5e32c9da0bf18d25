#pragma once
#include <limits>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/physics/ConstantForce.h"
#include "engine/physics/Wheel.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RunEnd.h"
#include "game/vehicles/car/TyreMarks.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "game/vehicles/car/VehicleMotion.h"
#include "game/vehicles/car/VehicleSound.h"

class AnimatedObject;
class BoostBar;
class CarDamageController;
class CarPart;
class CarWheelsSteering;
class DistanceManager;
class EasySuspension;
class JumpTrigger;
class ParticlesEnabler;
class RagdollController;
class SfxPlayHandler;

namespace engine {
class Material;
class ParticleSystem;
class Renderer;
}  // namespace engine

/// The player's 3D vehicle and, in many editions, the player's body: it drives down the ramp while the screen is held,
/// jumps, flies on a budget of boost, hits things, lands, brakes and ends the run.
class RearWheelDrive : public engine::Component, public VehicleLayers, public VehicleMotion {
public:
    using AdditionalEvents = VehicleEvents;
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    static constexpr EditionSet VehicleGroup = ProjectTypeHelper::VehicleGroup;
    static constexpr EditionSet Bikes{Edition02, Edition07};
    /// Plain vehicles, without a rider who counts or a track.
    static constexpr EditionSet CarEditions = VehicleGroup.Without(Bikes);
    static constexpr EditionSet OnFootGroup = ProjectTypeHelper::RagdollGroup | ProjectTypeHelper::GliderGroup;

    static inline engine::Static<engine::Ref<RearWheelDrive>> instance;  ///< the last one created
    static inline engine::Static<bool> carStopped{false};                ///< braking has brought it to rest
    static inline engine::Static<bool> firstHitDone{false};         ///< after the jump, while the rider still rides
    static inline engine::Static<engine::Event<>> OnBoostEndEvent;  ///< the flying boost is used up

    // The kind of vehicle, set on its template like all that follows.
    bool itsElectricCar = false, itsAirplane = false, itsSkateboard = false, itsHelicopter = false;
    bool itsMegaRampCar = false;
    bool climbingGame = false;
    bool canUseBoostOnGround = false;
    bool disableAllWheelOnFirstHit = false;
    bool ignoreFrontWheelTurns = false;  ///< brakes straight on
    bool dontVibrateOnBoost = false;
    bool forceDontSlowDownBeforeJump = false;  ///< before the jump it keeps its best speed
    bool useSpeedLimitClamp = false;
    bool ignoreConstantForce = false;
    bool stopEngineSoundOnEndGame = false;  ///< else the engine sound ends with the jump
    bool destroyOnBoostEnd = false;
    bool blackOnDestroy = false;  ///< burnt out in place of gone
    bool INACTIVE = false;        ///< contacts and triggers are ignored
    bool DEBUG = false, SHOW_TRIGGER_DEBUG = false;

    float maxTorque = 300;  ///< newton metres while the player drives
    float maxAngle = 30;    ///< steer angle of the braking turn, degrees; ten times that brakes, newton metres
    float boostMultiplier = 1, boostTimeMultiplier = 1;
    float performanceAccelerationMultiplier = 1;
    float performanceFlyBoostMultiplier = 1;
    float speedLimitValue = 0;  ///< km/h
    float endDelay = 0;         ///< seconds at rest before the run ends
    float breakingDestroyChance = 0.66f;
    bool breakingDetachWheels = false;
    Refs<CarPart> breakingDestroyCarParts;  ///< may fall off when braking starts
    float waterVelocityFactor = 0.25f, waterDragFactor = 2;
    SfxManager::ClipType customJumpSound = SfxManager::ClipType::flag;  ///< the flag's means none
    float customSoundChance = 0.25f;
    engine::Vector2 boostStartSoundPitch{1, 1};
    std::vector<SfxManager::ClipType> destroyClips;

    // Engine sound by its own rules
    bool useCustomPitchValues = false;
    SfxManager::ClipType customPitchEngineSound = SfxManager::ClipType::engineLoop;
    float customMinPitch = 0.1f, customMaxPitch = 2;
    float customSpeedFactorPitch = 0.03f;  ///< for each metre per second forward
    float customEngineSoundVolume = 1;
    bool customChangeAlsoVolume = false;
    bool playCustomPitchEngineAtStart = false;
    float customPitchEngineAtStartFactor = 0.8f;
    bool tryUseGameplayController = false;  ///< follows the track race
    bool useCustomJumpVolumeAndPitch = false;
    engine::Vector2 customJumpVolumeAndPitch{1, 1};
    engine::Ref<SfxPlayHandler> customInputUpSound;  ///< at a release of the screen
    bool useDriftMultiplier = false;
    engine::Vector2 driftMultiplierValues{1, 1.5f};

    bool useCustomCenterOfMass = false;
    engine::Vector3 myCenterOfMassBeforeJump;
    engine::Vector3 myCenterOfMass{0, 0.5f, -0.5f};  ///< from the jump on
    bool useOriginCenterOfMassAfterCrash = false;

    // Steering by dragging
    bool useInputRotation = false, useInputRotationFromFirstGame = false;
    bool useRotationOnlyWhenTurn = false, useTurnOnlyForCamera = false;
    float inputRotationSpeed = 1;
    float inputRotationMinMax = 90;  ///< degrees to either side
    bool useInputConstantForce = false;
    float inputConstantForceZ = 0;  ///< degrees a frame while the screen is held
    bool inputConstantBeforeJump = true;
    float minMaxPosAddDiffX = 0;  ///< added to the lane between math gates, metres
    float inputMoveSpeed3 = 10;
    float skidmarkWidth = 0.33f, skidmarkDeltaPosX = 0;
    std::vector<std::string> ignoreSkidMarksOnWheels;  ///< names of wheels

    // Looks and companions
    Refs<AnimatedObject> burningAnims;  ///< the show before the start
    Refs<ParticlesEnabler> burningPartciles;
    engine::Ref<AnimatedObject> flyingAnimation;  ///< a flying character has one: no engine, no wheels in the air
    Refs<engine::ParticleSystem> flyingParticles;
    Refs<AnimatedObject> startAnimations;
    engine::Ref<engine::SceneObject> rideObject;
    Refs<engine::ParticleSystem> ridingParticles;
    engine::Ref<engine::SceneObject> flyParticles;
    Refs<engine::ParticleSystem> exhoustParticles, boostParticles, boostParticlesOnVehicle;
    engine::Ref<engine::Renderer> stopMatRend, stopMatRend2;
    int stopMatIndex = 0;
    engine::Ref<engine::SceneObject> brakeLightsObject;
    Refs<engine::SceneObject> destroyObjects;  ///< shown when it is destroyed
    Refs<CarPart> destroyCarParts;
    engine::Color blackDestroyColor{0.16f, 0.16f, 0.16f, 1};
    engine::Ref<engine::SceneObject> happyEndingObject;
    engine::Ref<engine::SceneObject> capsuleHelper;  ///< hidden at the jump
    engine::Ref<CarDamageController> carDamageController;
    engine::Ref<RagdollController> ragdollController;
    engine::Ref<CarWheelsSteering> wheelSteerScript;
    Refs<engine::SceneObject> destroyWithVehicle;  ///< others add to it

    AdditionalEvents additionalEvents;
    engine::SceneEvent<> OnCarStartEvent, OnCarStopEvent, OnResetTriggeredEvent, OnWaterTriggeredEvent;
    engine::SceneEvent<bool> OnBoostStateChanged;

    // Found out when it is set up
    engine::Ref<engine::SceneObject> trans;
    engine::Ref<engine::Body> rigid;  ///< none in the edition that only follows a track
    engine::Ref<engine::ConstantForce> constForce;
    Refs<engine::Renderer> renderers;
    Refs<engine::Wheel> wheels;
    bool itsWideVehicle = false;
    float dragToRestore = 0, angularDragToRestore = 0;    ///< its own, in force from the start of the run on
    engine::Ref<engine::SceneObject> inputRotationTrans;  ///< turned by dragging
    engine::Ref<DistanceManager> distanceManager;
    engine::Ref<BoostBar> boostBar;

    // The run
    bool isSelected = false;
    bool afterJump = false, flying = false;
    bool addFlyingBoost = false;
    bool afterJumpWithDelay = false, afterFirstHit = false;
    bool landing = false, braking = false;
    bool isEnded = false, waitForEndGameplay = false, hasReseted = false;
    bool isOnWaterHit = false;
    int undestroyableSemafor = 0;  ///< above 0 nothing damages it
    int currentDistance = 0;       ///< metres
    float currentDistanceFloat = 0;
    engine::Vector3 startHopPos;  ///< where the player was at the jump
    float torque = 0;
    bool allWheelsInAir = false;
    bool isBraking = false;

    // Steering by the finger
    float inputRotationZ = 0;
    float currentMouseDelta = 0, currentMouseFixedDelta = 0;
    bool useInputAngularVelocity = false;
    float inputAngularVelocitySpeed = 1, inputAngularVelocityLimit = 10;

    // The current vehicle, for everybody; neutral without one.
    static engine::Vector2 BoostStartSoundPitch();
    /// 1 while the budget was never filled.
    static float AvailableBoostTimeNormalized();
    static void SetCollisionsIgnore(bool ignore, const Refs<engine::Collider>& colliders);
    static void SetMaxTorque(float torque);

    bool IsSelected() const { return isSelected; }
    engine::SceneObject* Trans() const { return trans; }
    engine::Body* Rigid() const { return rigid; }
    const Refs<engine::Wheel>& Wheels() const { return wheels; }
    engine::ConstantForce* ConstForce() const { return constForce; }
    bool IsBreakingEnabled() const { return braking; }
    bool IsAfterJump() const { return afterJump; }
    bool AfterFirstHit() const { return afterFirstHit; }
    bool IsUsingInputConstantForce() const { return useInputConstantForce; }
    bool IsOnWaterHit() const { return isOnWaterHit; }
    float targetInputRotation() const { return inputRotationZ; }
    float targetInputRotationNorm() const;  ///< 0..1 from limit to limit
    float boostTimeNormalized() const;
    /// Where the player is: the rider, else the vehicle.
    engine::Vector3 RunnerPosition() const;
    engine::Vector3 RunnerVelocity() const;
    /// The rider has left it.
    bool HasRagdoll() const;
    /// The rider's body once it has left the vehicle.
    engine::Body* VehicleOrRagdollRigid() const;
    engine::Bounds GetRendererBounds() const;
    bool CanUseRotateForCam() const { return useTurnOnlyForCamera; }
    bool CanUseTurnOnInput() const;
    bool CanUseRotateOnInput() const;
    float MinMaxPosDiffX() const;
    SfxManager::ClipType engineClipType() const;
    SfxManager::ClipType boostStartClip() const;
    SfxManager::ClipType flyLoopClip() const;
    bool IsCustomJumpSoundDue() const;
    bool IsGrounded() const;
    bool InputGetMouseButton() const;
    bool InputGetMouseButtonDown() const;
    bool InputGetMouseButtonUp() const;

    // Looks and colliders
    float SetExhoustParticles(float fill);
    float SetBoostParticles(float fill);
    void SetBrakeMatColor(const engine::Color& color);
    void SetBurningAnimation(bool state);
    void SetFlyingAnimation(bool state);
    void SetRidingParticles(bool state);
    void GrabAllColliders();
    void SetCollisions(bool ignore, const Refs<engine::Collider>& colliders);
    void DisableAllWheels();
    /// For whoever switches the vehicle off: its wheels would go on as they were told last.
    void BrakeWheels() const;
    void TryRevertCenterOfMass();
    void SetInputConstantForceState(bool state);
    void SetInputConstantForceState(bool state, float z);
    void TryDisableInputConstantForce();

    // Life of the vehicle and its run
    void Init(const NewCarCounterManager::CarSettings& settings);
    void SelectCar();
    void SetParameters(const CarParameterManager::CarParameters& parameters);
    void GameplayStart();
    void GameplayStop();
    void Jump();
    void EnableBoost();
    void DisableBoost();
    void EnableWaterVelocity(const engine::Vector3& hitPoint);
    void EnableBraking();
    void DoEndGame(bool withFlag);
    bool SceneWin();
    void TeleportAtTheEnd();
    void PrepareForShredd(const engine::Vector3& shredderPos, const engine::Quaternion& shredderRot);
    /// What is left of whatever the shredder takes.
    static engine::Routine ShredderParticles(engine::Vector3 position, engine::Quaternion rotation);
    bool CanUseSoftReset() const;
    void TrySoftResetGameplay();
    void SoftResetGameplay(bool destroyCar);
    void SlingshotShoot(int power);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;

private:
    DESCRIBED;
    friend class RunEnd;

    /// Toys: they land once, and lay their tyre marks farther ahead.
    static constexpr EditionSet ToyCars{Edition12, Edition14, Edition15, Edition18, Edition22, Edition26, Edition32};
    /// The wheels notice the landing.
    static constexpr EditionSet LandsOnWheels{Edition15, Edition32};

    // The rider; none in the edition whose rider only decorates the vehicle.
    RagdollController* Rider() const;
    bool IsRiderRagdoll() const;
    void ThrowOffRider(bool asPhysicsRagdoll);

    // Setting up
    void FindBody();
    void PrepareParticles();
    void PrepareWheels();
    void PrepareBrakeLights();
    engine::SceneObject* MakeInputRotation();
    void ReleaseBody();
    void StartConstantForce();
    bool UsesCustomCenterOfMass() const;

    // Steps of a frame
    void HandOverCamera();
    void StartDrag();
    void LimitSpeed();
    void SampleSpeed();
    void FollowFlight();
    void FollowRide();
    void ReadInput();
    void MoveInLane();
    void TurnByDrag();
    void BurnBoost();
    void MeasureMegaRamp();
    void DriveWheels();
    void NoticeGround();
    void LeaveSkidMarks();
    void SteerPitch();
    void AccelerateOnRamp();
    void LandOnWheels();
    double TimeSinceJump() const;

    void ShowSpeed(float metresPerSecond) const;

    bool IsDragging() const;
    void HoldBrake();
    void Accelerate();
    void Coast();
    void Drag();
    void StartBoostByPress();
    void SetBrakeLights(bool on);

    float BrakeTorque() const { return maxAngle * 10; }
    void DriveWheel(engine::Wheel& wheel) const;
    void ApplyWheelForce(engine::Wheel& wheel);
    void PoseWheel(const engine::Wheel& wheel, engine::SceneObject* visible) const;
    void CountDrift();

    // Jump and flight
    void EnterRampEnd();
    void EnterDownhill();
    void JumpAt(JumpTrigger& ramp);
    void LeaveRamp();
    void ReadFlightSettings();
    void FreezeRotation();
    void EndEngineSound();
    void DropWheels();
    void StartBoostSound();
    void EndBoostBudget();
    void StiffenSuspension();
    void GetUp();
    engine::Routine GetJumpSpeed();
    engine::Routine RestoreRigidbodyConstraints(int constraints, float delay);

    // Contacts
    bool IsIgnored(const engine::SceneObject& other) const;
    void CountHit(const engine::Contact& contact);
    void StopAirTime() const;
    static void ScoreHit(engine::SceneObject& other, const engine::Contact& contact);
    void EndFlightControls();
    void BrakeAfterLanding();
    bool PlayHitSound(float mass);
    float GetHitSoundVolume() const;
    static void DoHitVibration(const engine::Body& other);
    engine::Routine EnableDamageCollisions(float delay);
    engine::Routine ModifyAngularDragCor();

    void CalculateDistance();

    // Early end
    void EndFlight();
    void ShowEnd(bool destroyCar);
    void DestroyVehicle();
    void Blacken(engine::Renderer& renderer) const;
    void TryEnterWater();

    VehicleSound sound{*this};
    TyreMarks tyreMarks;
    RunEnd runEnd{*this};

    bool awaked = false;
    Refs<engine::SceneObject> wheelsTrans;  ///< the visible wheels
    bool useWheelTrans = true;              ///< every wheel has a visible one
    engine::Ref<engine::Material> myStopMat, myStopMat2;
    engine::Color stopMatColorOn, stopMatColorOff;
    engine::Color exhoustParticlesColor, boostParticlesColor;
    engine::Ref<EasySuspension> easySuspension;
    float defaultDampingRatio = 0, defaultNaturalFrequency = 0;
    bool haveMoreBoost = false;
    float moreBoostFactor = 1;
    bool canUseTurnOnInputForGameLoop = false;
    Refs<engine::Collider> allColliders;
    bool isSpeedometerAvailable = false;
    engine::Vector3 myOriginCenterOfMass;
    bool myOriginCenterOfMassReverted = false;

    bool forceInput = false;  ///< the screen counts as held
    bool allowBoost = false;  ///< the push on the ramp and just after the jump
    bool allowInputBoost = true;
    bool brakingCorEnabled = false, forceBraking = false;
    bool brakin = false;  ///< brake lights
    double jumpTime = 0;  ///< unscaled
    double jumpGameTime = 0;

    // Speeds of the frame, metres per second
    engine::Vector3 currentRigidbodyVelocity;
    float currentRigidbodySpeedMagnitudeMS = 0;
    float currentRigidbodyForwardSpeedMagnitudeMS = 0;
    float minRigidVelocityMagnitude = 0;  ///< best speed before the jump
    float driftMultiplierValue = 1;

    float currentAngle = 0;   ///< of the front wheels
    float boostVelocity = 1;  ///< m/s² on the ground, m/s each 1/60 s in the air
    float boostVelocityScaleFactor = 1, targetAccelerationBoost = 0;
    float targetFlyBoost = 0;                                     ///< m/s²
    float targetFlyingBoostTime = 0, currentFlyingBoostTime = 0;  ///< the budget and what is left of it, seconds
    double boostUseLastTime = 0;                                  ///< real time
    float exhoustParticlesFactor = 0;

    float startMousePosX = 0, lastMousePosX = 0;
    bool isInputGoRight = false;
    engine::Vector3 inputRotationEuler, turnForce;
    engine::Vector3 inputMoveFactor, inputMoveTarget;
    double inputConstantDisableIgnoreTime = 0;
    bool isUsedInputAngularVelocity = false;
    float inputMaxRot = -1;
    engine::Vector3 angularVelocity;

    float groundedTime = 0;
    float distanceToTarget = std::numeric_limits<float>::infinity();
    double intervalGrounded = 0;  ///< real time of the next look
    double lastParticleShow = 0, allowNextHitSoundTime = 0;
    float particleMinInterwal = 0.033f;  ///< seconds
    std::vector<float> burningSpeeds;    ///< of the burning animations, as set
};
