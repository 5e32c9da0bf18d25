#pragma once
#include <string>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ConstantForce.h"
#include "engine/scene/Component.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/vehicles/intro/AnimationSeq.h"

class DontGoThroughThings;
class RearWheelDrive;
namespace engine {
class Camera;
class ClipPlayer;
class ParticleSystem;
class Trail;
}  // namespace engine
namespace Game::Character {
class CharacterContaigner;
}

/// The rider. It joins two copies of one figure: the rig, moved by clips, which sits on the vehicle and can also fly as
/// one body, and a hidden ragdoll of physics bodies with the same bones. At the end of its flight the ragdoll takes
/// over pose and speed of the rig. The vehicle drives it.
class RagdollController : public engine::Component {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    /// The rider sits in a ramp vehicle. Not 08 and 19, whose vehicles go by themselves.
    static constexpr EditionSet DrivenGroup = ProjectTypeHelper::VehicleGroup.Without({Edition08, Edition19});
    static constexpr EditionSet WithoutHitPoints = DrivenGroup | ProjectTypeHelper::SeatedGliders;
    static constexpr EditionSet RaceGroup = ProjectTypeHelper::RacingGroup | EditionSet{Edition33};

    static inline engine::Static<engine::Ref<RagdollController>> Ins;  ///< the current rider, or none
    static inline engine::Static<bool> firstHitDone{false};            ///< it has touched something
    /// Told after the instance's own.
    static inline engine::Static<engine::Event<>> OnStartJumpEvent, OnRagdollFirstHitEvent;

    engine::Event<> onStartJumpActon;  ///< it jumps or is launched
    engine::Event<> onHitAction;       ///< every contact of its own body, not only the first

    // The two figures
    bool useCharacterManager = false;      ///< the ragdoll comes with the character that is loaded
    engine::Ref<engine::ClipPlayer> anim;  ///< the rig; without one every switch goes straight to the ragdoll
    engine::Ref<engine::SceneObject> ragdollObject;
    engine::Ref<engine::Body> ragdollMainRigid, ragdollChest, ragdollHead;  ///< the last two may be missing
    bool ragdollFix = false;          ///< the ragdoll is shown before it takes over the pose
    bool noCopyPosToRagdoll = false;  ///< it keeps the pose it was built in

    // The vehicle
    engine::Ref<engine::Body> vehicleRigid;
    engine::Ref<RearWheelDrive> rearWheelDrive;
    engine::Ref<engine::SceneObject> vehicleTrans, vehicleTrans2;  ///< its pieces in the rider's tree, handed back

    // Clips
    float speedStartAnim = 1;
    bool useUpAndDownAnim = true;
    float speedUpAndDownAnim = 1;
    float rideLoopCrossFadeDur = -1;  ///< seconds; 0 or less: the usual
    bool rideLoopQueue = true;        ///< "RideLoop" waits for the clip before it
    bool USEIdleAnimations = true;
    bool flyWaveHands = false;

    // The launch
    bool USEOnTapAnimation = false;
    std::string onTapAnimation;
    float kickDelay = 0;  ///< seconds from the tap clip to the launch
    bool USEScareAnimation = false;
    bool USE_AnimationSeqOnTap = false;
    std::vector<AnimationSeq> animationsSeqOnTap;  ///< used up while it plays
    bool vibrateOnJump = false;
    bool addRagdollMoreTorque = false;   ///< spins the limbs
    float startRagdollMaxAngular = 100;  ///< radians per second

    // The flight
    bool ignoreConstantForce = false;                              ///< no forces in flight
    engine::Vector3 fallingConstantForce, flyingConstantForce;     ///< newtons, world axes
    float performanceFlyBoostMultiplier = 1, boostMultiplier = 1;  ///< of the flying force
    bool hardMode = false;                                         ///< rolling pushes it sideways
    bool rollsWithFinger = false;                                  ///< to the side of the drag; else to the other
    Refs<engine::ParticleSystem> particlesAfterJump, particlesOnInput;

    // Its own camera, which takes over in flight
    engine::Ref<engine::Camera> cameraFPV;
    float cameraDelayFPV = 0.25f;           ///< seconds of real time
    float cameraTransitionTimeFPV = 0.75f;  ///< seconds

    // The run. The stages are only ever switched on; the next run loads the scene anew.
    bool ragdollEnabled = false;          ///< it has left the vehicle, or is about to
    bool animatedRagdollEnabled = false;  ///< the rig flies as one body
    bool physicRagdollEnabled = false;    ///< the ragdoll has taken over
    bool isRunningStage = false;          ///< it still runs up on foot
    bool isRunning = false;               ///< and is moving
    bool isIgnoreStartingVelocity = false;
    float currentMouseDelta = 0;  ///< horizontal drag while flying, pixels

    /// Of the body that moves it now.
    engine::Vector3 position() const;
    engine::Vector3 velocity() const;
    /// Its own object, later the ragdoll's main body.
    engine::SceneObject* Target() const { return target; }
    const engine::Vector3& StartingVelocity() const { return startingVelocity; }
    float fallingAngleX() const { return flyWaveHands ? 30 : 60; }  ///< degrees
    float flyingAngleX() const { return flyWaveHands ? -60 : 0; }   ///< degrees

    // Start, jump and launch
    void StartDriving();
    void SetBoostParameters();
    void HandleJump();
    void JumpRagdoll();
    void SetIgnoreStartVelocity(bool ignore) { isIgnoreStartingVelocity = ignore; }
    void SetRelativeForceTorque(bool useRelative) { useRelativeForceTorque = useRelative; }
    /// Drawn anew for each axis; metres and radians per second.
    void SetCustomAddForce(const engine::Vector3& min, const engine::Vector3& max);
    void SetCustomAddTorque(const engine::Vector3& min, const engine::Vector3& max);
    void RunningStartEnd();
    void SetParametersAnim();
    void SetVelocity(float boostFactor);

    // Leaving the vehicle
    void EnableRagdoll(bool enablePhysicRagdoll);
    void EnablePhysicRagdoll();
    static void DoHitVibration(const engine::Body& rigid);
    void EnableWaterVelocity();
    void SetWholeRagdollVelocity(const engine::Vector3& velocity);
    void SetAnimTransScale(float scale);

    // Control in flight
    void SetFlying(bool state, bool force);
    void SetInputParticles(bool state);
    void CheckUpVelocity();
    void SetConstantForce(const engine::Vector3& force);

    void EnableCameraFPV();
    void DisableCameraFPV();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    DESCRIBED;

    /// The ragdoll is seen from the start, keeps its way and is not thrown about.
    static constexpr EditionSet ShowsRagdoll{Edition29, Edition36};

    // Setting up
    void CharacterLoaded(Game::Character::CharacterContaigner* container);
    void StartInvoked();
    void PrepareRagdoll();
    void WatchRagdoll();
    void PrepareConstantForce();
    void PrepareTrails();
    engine::Interpolation OwnInterpolation() const;

    // Start, jump and launch
    void PlayRide();
    static bool HasTrails();
    void ShowTrails();
    void QueueFlyingLoop();
    void StartIntoFlight();
    void TellJump();
    void ReadFlyingBoost();
    void ReadHeroBoost();
    void ReadLevelUpgrades();
    engine::Routine SetHandsInAfterStartCor();
    engine::Routine JumpRagdollCor();
    engine::Routine PlayTapClip();
    engine::Routine PlayIntro();
    engine::Routine AnimationSequenceCoro();
    engine::Routine StopWaving();
    void LeaveRunUp();
    void Release();
    void SetLaunchVelocity();
    void ThrowAllBones();
    void ThrowWithCustomTorque();
    void Push(engine::Body* body, const engine::Vector3& velocity) const;
    void Spin(engine::Body* body, const engine::Vector3& spin) const;
    void SpinHard(engine::Body* body, float most, const engine::Vector3& direction) const;

    // Leaving the vehicle
    void HandBackVehiclePieces();
    engine::Routine Detach();
    engine::Routine Tilt();
    void JumpOff();
    void SetRigidRagdoll();
    void TakeOverPose();
    void ShowRagdoll();
    void HandOverVelocity();
    engine::Routine ReleaseGuard();
    std::vector<engine::Body*> MovingBodies() const;
    void SetSolid(bool solid);

    // Contacts
    void NoteFirstContact();
    void SwitchAtContact();
    void MarkGround(const engine::Contact& contact) const;
    engine::Routine Land();
    void GlideOut(const engine::Vector3& landingVelocity, float share);

    // Idle, run-up and flight
    void InitKiwaDoGraczaInterval();
    void PlayIdle();
    void Running();
    void FlyOrWait();
    void Fly();
    void FlyInRace();
    void ReadInput();
    void TurnToward(const engine::Quaternion& attitude, float rateFactor = 1);
    void PlayFlyingClips();
    void PlayFallingClips();
    void LimitSpeed();

    engine::Routine CorEnableCameraFPV();
    void TakeOverMainCamera();
    void MoveCameraFPV();

    /// Sets a clip's speed whatever the time scale; a missing clip is passed over.
    void SetClipSpeed(const char* name, float speed) const;
    bool HasClip(const char* name) const;
    bool IsClipPlaying(const char* name) const;

    engine::Ref<engine::Body> rigid;         ///< moves the whole rig in flight
    engine::Ref<engine::Collider> collider;  ///< a volume until it has left the vehicle
    engine::Ref<engine::SceneObject> target;
    Refs<engine::SceneObject> ragdollChilds, animationChilds;  ///< the same bones in the same order
    Refs<engine::Body> ragdollChildsRigids;
    Refs<engine::Trail> trails;
    engine::Ref<engine::ConstantForce> constantForce;
    engine::Ref<DontGoThroughThings> dontGoThroughThings;

    // Launch
    engine::Vector3 startingVelocity;
    bool useRelativeForceTorque = false;  ///< along each body's own axes
    bool isCustomAddTorque = false, isCustomAddForce = false;
    engine::Vector3 customAddTorque, customAddForce;
    bool ragdollHit = false;  ///< the one contact that counts has happened

    // Idle and run-up
    int kiwaDoGraczaInterval = 0, idleAnimCounter = 0;  ///< -1: never greets
    float runningSpeed = 0;                             ///< 0..1.1
    engine::Vector3 runUpVelocity;                      ///< metres per second

    // Flight
    bool bFlying = false;                                                 ///< the player holds
    bool bypasFirstFlyingChange = true;                                   ///< the first change to flying plays no clip
    int inputParticlesState = -1;                                         ///< -1 none yet, 0 off, 1 on
    float mouseDownPosX = 0;                                              ///< pixels
    float delayRotationAfterStart = 0.66f, delayInputAfterStart = 1.33f;  ///< seconds left
    float targetRotationLerpSpeed = 2, currentRotationLerpSpeed = 0;      ///< share per second
    engine::Quaternion fallingRotation;
    engine::Vector3 flyingRotationEuler;  ///< its z follows the drag
    engine::Vector3 colliderSizeFlying, colliderSizeFalling;
    float maxUpVelocity = 0;  ///< climbing faster, it is no longer pushed up; metres per second

    // Own camera
    engine::Curve cameraFactorCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    engine::Vector3 cameraInputPositionFPV{0, 0.7f, 0};  ///< while the player holds
    engine::Vector3 targetCameraRotationFPV;             ///< degrees
    float defaultFieldOfViewFPV = 0;
    bool isAnimatingCameraFPV = false;
};
