#pragma once
#include <array>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/economy/roster/NewCarCounterManager.h"

class AnimatedObject;
class ParticlesEnabler;
class PlayerInSight;
class RagdollController;

/// The camera of every 3D run: a rig that follows the player and turns through the phases of the run, with the camera
/// on a child object. The child looks along the rig's down axis, so a rig pitch of -60 looks at the player from behind.
class CameraMove : public Utils::SceneSingleton<CameraMove> {
public:
    enum class State : int32_t {
        start,
        downhill,
        beforeJump,
        jump,
        flying,
        landing,
        finish,
        startLiveOps,
        closeToTarget,
        afterClick
    };
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    static constexpr const char* MainCameraTag = "MainCamera";
    static constexpr float amplitude = 0.225f;  ///< of the camera's shake, degrees

    static inline engine::Static<bool> BlockRotateInput{false};  ///< a control is held that must not turn the camera
    static inline engine::Static<float> ZoomIn{1}, ZoomOut{1};   ///< multiply the camera's offset
    static inline engine::Static<float> AutoRotationSpeed{1};    ///< set by each level

    // Offsets of the camera from the rig, metres
    engine::Vector3 deltaVector0;     ///< downhill, at rest
    engine::Vector3 deltaVector1;     ///< downhill, at speed; the main one
    bool inGameUseDeltaVec2 = false;  ///< the next one counts once a run was started
    engine::Vector3 deltaVector2;
    bool useReviewVectorDelta = false;  ///< unless the stored setting says otherwise
    engine::Vector3 reviewVectorDelta1{0, 4, -3}, reviewVectorDelta2{0, 6, -2.5f};
    engine::Vector3 additionalDeltaVectorLiveOps, additionalDeltaVectorCloseToTarget;
    engine::Vector3 flyingAndLandingTargetDelta{0, 24, 0};
    bool useSeparateLandingTargetDelta = false;
    engine::Vector3 separateLandingTargetDelta{0, 24, 0};
    engine::Vector3 edition04FinishTargetDelta{0, 10, 0};
    engine::Vector3 customDeltaVector;  ///< added by the track race

    // Rotations of the rig, degrees. At its start the rig replaces some of them in the editions of
    // `ApplyEditionPresets`; what their scenes say has no effect. A level changes them with `CameraParameters`.
    engine::Vector3 rotationEuler0{-55, 5, 0}, rotationEuler1{-60, 5, 0};  ///< at rest and at speed
    float velocityMagnitudeRotationFactor = 0.1f;  ///< share of "at speed" for each metre per second
    bool rotationZeroZ = false;                    ///< at the start the player's roll is left out
    bool useCustomStartCameraRotation = false;
    engine::Vector3 customStartCameraRotationEuler;
    engine::Vector3 rotationEulerLiveOps{-45, -60, 0}, rotationEulerCloseToTarget;
    engine::Vector3 finishTargetRotationEuler{-30, 75, 0};
    engine::Vector3 flyingAndLandingTargetRotationEuler{-60, 75, 0};
    float finishRotateCameraSpeed = 40;  ///< degrees per second around the finish; replaced as those above
    bool disableAutoRotation = false;    ///< the flight doesn't circle, it turns to a fixed yaw

    // Following
    engine::Vector3 deltaPos{0, 0, 1};   ///< from the player to where the rig goes; none in races
    float endDeltaPosY = -1.5f;          ///< its height at the level's end
    float deltaPositionFlying = 3;       ///< rise at the start of a rider's flight, metres
    float cameraMoveSmoothTime = 0.05f;  ///< seconds
    bool setCameraSmoothTimeOnJump = false;
    float cameraMoveSmoothTimeOnJump = 5;
    bool useLerpUpdatePosMethod = false;  ///< eases in place of the spring
    bool useLerpSimpleSpeed = false;
    float CameraLerpSpeed = 1;
    bool disableUseLerpOnJump = false;
    bool updatePos = true, updateRot = true;  ///< off: frozen

    // Looking at something
    bool lookAtTarget = false;  ///< the camera itself turns to the player
    float lookAtSpeed = 2;
    engine::Vector3 lookAtOffset;  ///< degrees
    bool useCustomTargetUp = false;
    bool disableCustomTargetOnFinish = true;

    // What the player can do before the run
    bool rotateOnInput = false, rotateOnInputUpDown = false;
    float rotateInputSpeed = 100;  ///< degrees for a drag over the whole screen
    engine::Vector2 rotateMinMaxX{-45, 45}, rotateMinMaxY{-45, 45};
    bool useFovOnInput = false;
    float targetFovOnInput = 125;

    // Effects
    float shakeForceMultiplier = 1;
    float shakeAplitudeMultiplier = 1;       ///< below 1 counts as 1
    float shakeAplitudeMultiplierTrans = 1;  ///< of the rig's shake, degrees; below 1 counts as 1
    std::vector<State> statesWithAvoidingCameraPenetration{State::afterClick, State::downhill, State::flying,
                                                           State::jump, State::landing};
    Refs<AnimatedObject> additionalCameraAnims;
    Refs<ParticlesEnabler> speedParticles, snowParticles;
    engine::Ref<engine::SceneObject> blackPlane;  ///< covers the picture

    // The run
    State cameraState = State::start;
    engine::Ref<engine::Camera> cam;
    engine::Ref<engine::SceneObject> target;  ///< the followed object
    engine::Ref<engine::Body> targetRigid;    ///< whose speed drives the framing
    float targetFieldOfView = 60;             ///< what the camera eases to, degrees
    float speed = 0;                          ///< of the rig's turns

    engine::Camera* Cam() const { return cam; }
    /// After a win only `finish` is taken.
    void SetState(State state);

    // Placing
    void UpdatePosMethod();
    void HardSetPositionToTarget();
    void HardSetPositionTo(const engine::Vector3& position);
    void SetPositionForGameplayAfterRevive();
    void SetFinishTargetCameraPos(const engine::Vector3& position);
    void SetFinishTargetCameraRot(const engine::Quaternion& rotation);
    void SetCustomLookAtTarget(bool on, const engine::Vector3& position, const engine::Vector3& up);
    /// A popup takes the finger.
    static bool IsCovered();
    void CustomDeltaVecPosX(const engine::Vector3& offset) { customDeltaVector = offset; }
    bool UseReviewVectorDelta();
    /// The offset of the running phases.
    engine::Vector3 GetDeltaVector1();

    // Effects
    bool Shake() const { return shake; }
    void SetShake(bool on);
    void EnableShakeTime(float seconds);
    void StopAndRevertFovInput();
    void DoAnimSpeed(float targetSpeed);
    void StopAnimSpeed();
    void ForceCameraFOV(float fieldOfView, bool immediately, float blackSeconds);
    void SetBlackScreen(bool on);
    void SetAdditionalCameraAnims(bool on, bool disableLoop);
    void SetSpeedParticles(bool on);
    void SetSnowParticles(bool on);

    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    DESCRIBED;

    // Editions whose camera eases to its offset from the rig by itself.
    static constexpr EditionSet RigOffset{Edition00, Edition01, Edition03, Edition05, Edition08, Edition10,
                                          Edition13, Edition16, Edition18, Edition19, Edition30};

    // Setting up
    void ApplyEditionPresets();
    void FindCamera();
    void SelectedCar(const NewCarCounterManager::CarSettings& settings);
    void GameInited();
    void ReadReviewSetting();
    void LevelLoaded(const std::string& name, bool success, const std::vector<engine::SceneObject*>& roots);

    // Entering a phase
    void EnterStart();
    void EnterDownhill();
    void EnterJump();
    void EnterFlying();
    void EnterLanding();
    void EnterFinish();
    void LeaveGround();
    void SetView(float fieldOfView) { defaultTargetFieldOfView = targetFieldOfView = fieldOfView; }
    void SetSpeeds(float turn, float view, float offset);
    void SetRestingView();
    void EndFovInput();
    void DropCustomTarget();
    static bool IsWide();
    static bool IsWideOrLiveOps();
    static bool IsNarrowEdition16();

    // One frame
    void FollowFlightProgress();
    bool FramePhase();
    void Turn();
    void LookAt(const engine::Vector3& point, const engine::Vector3& up);
    void EaseView();
    void ShowPlayer();

    // Framing the phases
    void FrameStart();
    void OffsetAtStart();
    bool CanTurnByDrag() const;
    void TurnByDrag();
    void FrameDownhill();
    void FrameAfterClick();
    void FrameLiveOps();
    void FrameCloseToTarget();
    engine::Vector3& FlightDelta();
    void FrameFlight();
    void FrameFlightOfPlane();
    void FrameFlightOfFlyer();
    void FrameFlightOfVehicle();
    void SteerPitch();
    void CircleSlower();
    void SettleCircle(float degreesPerSecond);
    void FrameFlying();
    void RiseWith(RagdollController& rider);
    void LeanWith(const RagdollController& rider);
    void LeanWith(const RearWheelDrive& vehicle);
    void FrameFinish();
    void FrameFinishAtPlayer();
    void FrameFinishAtPoint();
    void CircleFinish();

    /// 0 at rest, 1 at speed.
    float SpeedShare() const;
    engine::Vector3 RotationAtSpeed() const;
    float Heading() const;
    void EaseOffset(const engine::Vector3& goal, float share);
    // The working rotation becomes the goal, as one in the world or relative to the player.
    void AimInWorld();
    void AimFromTarget();
    /// The working rotation without its heading, which the player's own rotation has already.
    engine::Vector3 Tilt() const;
    void AimAlongTarget();

    // Effects
    void BuildShakes();
    void ShakeOnce();
    bool IsObstacle(const engine::Collider& other) const;
    engine::Routine ShakeTimeCor(float seconds);
    engine::Routine SetFovOnInput();
    engine::Routine AnimSpeed(float targetSpeed);
    engine::Routine BlackBlink(float seconds);
    engine::Routine ResetTriggerRotate();

    engine::Ref<engine::SceneObject> camTrans;
    int _urvd = -1;  ///< the stored review setting; -1 = not read yet

    float defaultTargetFieldOfView = 60;  ///< of the phase
    float speedFieldOfViewChange = 0;
    float camLocalPosSpeed = 1;
    bool useCustomLookAtTarget = false;
    engine::Vector3 customLookAtTargetPos, customLookAtTargetPosUp;

    engine::Vector3 currentTargetPosition;        ///< where the rig goes
    engine::Vector3 currentVelocityRef;           ///< of the rig
    engine::Vector3 targetCamTransLocalPosition;  ///< where the camera goes in the editions of `RigOffset`
    engine::Vector3 currentRotationEuler;
    engine::Quaternion targetRotation;
    engine::Vector3 finishTargetCameraPos;
    float currentTargetRotationIncrement = 0;       ///< way around the player, degrees
    float currentTargetRotationIncrementDelta = 0;  ///< degrees per second
    float flyingXAngle = 0, flyingZAngle = 0;
    float flyingStateDelta = 0;  ///< metres risen

    bool isJumpPos = false, isEndPosAvailable = false, isCloserFieldOfView = false;
    engine::Vector3 jumpPos, endPos;
    float posFactor_0_1 = 0;  ///< way from the take-off to the level's end
    bool useFovTargetCurve = false;
    engine::Curve fovTargetCurve;

    engine::Vector2 lastMouseViewportPos;
    engine::Vector3 inputRotateAdd;

    engine::Ref<PlayerInSight> sight;
    bool shake = false;
    engine::Quaternion defTransRot;
    std::array<engine::Quaternion, 5> shakeRotationDelta;       ///< ways in which the camera shakes
    std::array<engine::Quaternion, 7> shakeRotationDeltaTrans;  ///< and the rig
    size_t currentShakeDeltaIndex = 0;
    int triggerCount = 0;
    engine::Vector3 triggerRotateAdd;  ///< levels the camera while it is in the ground
};

/// Where the scene has this camera.
inline void SetCameraState(CameraMove::State state) {
    if (CameraMove* camera = CameraMove::Instance()) camera->SetState(state);
}
