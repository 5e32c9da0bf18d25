#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/racing/match/PlayerParamsClass.h"

namespace engine {
class AudioClip;
class CharacterController;
class StatePlayer;
struct ClipEvent;
}  // namespace engine
class CorvalloManager;
class RagdollRuntime;
class RunnerInputs;

/// A runner of the runner race: the player's, or one that finds its way itself. Input only turns the body; the runner
/// runs where the body faces, or backward.
class ThirdPersonController : public engine::Component {
public:
    enum class AINavigationMode : int32_t { RaycastBased, CapsuleCastBased };
    using Clips = std::vector<engine::Ref<engine::AudioClip>>;

    // Speeds in metres per second
    float MoveSpeed = 2;
    float SprintSpeed = 5.335f;
    float SpeedChangeRate = 10;  ///< share of the missing speed gained per second
    float JumpHeight = 1.2f;     ///< metres
    float Gravity = -15;
    float JumpTimeout = 0.5f;                               ///< seconds on the ground before the next jump
    float FallTimeout = 0.15f;                              ///< seconds in the air before it looks like a fall
    float GroundedOffset = -0.14f, GroundedRadius = 0.28f;  ///< of the sphere that feels the ground, from the feet
    engine::LayerMask GroundLayers = engine::LayerMask::None;

    engine::Ref<engine::AudioClip> LandingAudioClip, jumpAudioClip;
    Clips contactAudioClips, stumbleAudioClips;
    float FootstepAudioVolume = 0.5f;  ///< of landings

    engine::Ref<RagdollRuntime> ragdollController;  ///< none: the own one
    bool allowToRespawn = true;
    bool opponentAI = false;
    std::string characterTag = "Character";  ///< of runners' bones
    std::string stumbleTag = "Stumble";      ///< of what runners fall over

    // How it finds its way; metres
    AINavigationMode aiNavigationMode = AINavigationMode::RaycastBased;
    float _aiHeightOffset = 0.95f;
    float _aiForwardCheckDistance = 2.5f;
    float _aiGroundCheckDistance = 1;
    float _aiRaySpacing = 0.75f;
    float _aiTurnSpeed = 3;  ///< share of a turn lost per second once the way is clear

    // The run
    bool Grounded = true;
    bool ragdolled = false;
    bool allowMove = false;      ///< from the end of the countdown on
    bool finishReached = false;  ///< for good
    bool IsLevelEnd = false;     ///< it has won its way to the goal
    float finishTime = 0;        ///< seconds of the race clock
    int myID = 0;                ///< 0: the player; from 1: those that run by themselves
    int AIPathVariant = 0;
    PlayerParamsClass playerParams;
    engine::Event<int, int> OnPositionChangeEvent;  ///< old and new place; the old one is -1 at first

    // Moving
    void BlockJump(bool block) { allowJumpAI = !block; }
    void EnableSprint(bool enable) { _canSprint = enable; }
    /// Launches the runner; blocked input stays as it is until the landing.
    void Bounce(float forceMultiplier, bool blockInput);
    engine::Vector3 GetVelocity() const;
    static float ApplyDeadzoneAndCurve(float value, float deadzone, float expo);
    // Called by clips.
    void OnFootstep(const engine::ClipEvent& event);
    void OnLand(const engine::ClipEvent& event);

    // Finding the way
    /// x toward the world's x, y toward its z.
    engine::Vector2 GetAIInput();
    void TryJumpByAI();
    void AIForceJump() { TryJumpByAI(); }
    engine::Vector3 GetDirectionToClosestWaypointInFrontOfAITransform();
    engine::Vector3 GetPositionOfClosestWaypointBehindOfAITransform() const;
    /// A turn of 1 steers 45 degrees to the right, -1 to the left.
    static engine::Vector2 ConvertLocalInputToWorld(const engine::Vector3& forwardDir, float turnDirection);

    // Racing
    int CurrentPlaceIndex() const { return _currentPlaceIndex < 0 ? 0 : _currentPlaceIndex; }  ///< 1 = first, 0 = none
    void SetCurrentPlaceIndex(int place);
    void PlyerNameChanged(const std::string& playerName) { playerParams.nick = playerName; }
    /// The root of the bones; null without a ragdoll.
    engine::SceneObject* HipTransform();
    void PlayStumbleSfx();
    /// Back to a safe point of the course.
    void Respawn();
    void DelayedOpponentRespawn(float delay) { CallAfter(delay, &ThirdPersonController::Respawn); }
    double GetLastRespawnTime() const { return _lastRespawnTime; }  ///< game time
    /// The goal has been entered.
    void OnAnimStop(bool gameWinStatus);

    void OnCreate() override { staticIndex = 0; }  // a new field of runners; they take their numbers at the start
    void OnEnable() override { SwitchAnimator(true); }
    void OnDisable() override { SwitchAnimator(false); }
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void OnControllerHit(engine::Collider& other) override;

private:
    void SwitchAnimator(bool on);
    engine::Vector3 Centre() const;
    void PlayHere(engine::AudioClip* clip, float volume = 1) const;

    void FeelGround();
    void Land();
    void JumpAndFall();
    bool StartJump();
    void Move();
    void ReadInput();
    void TurnToInput();
    void Animate();

    /// Where to turn, -1 to 1.
    float TurnByRays();
    float TurnBySweeps();
    float TurnOnGround(const engine::Vector3& centre, float length, bool isClear, bool isGroundAhead);
    float TurnInAir(const engine::Vector3& centre, bool isClear, bool isGroundAhead);
    bool IsSideClear(const engine::Vector3& origin, float side) const;
    bool IsFree(const engine::Vector3& centre, const engine::Vector3& direction, float length) const;
    bool CanJumpSoon() const { return _canAttemptJump && _jumpTimeoutDelta <= 0; }

    void TakeIdentity();
    void ReportProgress();
    void CheckIfStuck();
    void StartAfresh();
    engine::Routine EndRun();

    static inline engine::Static<int> staticIndex{0};  ///< runners that have taken a number

    engine::Ref<engine::StatePlayer> _animator;
    engine::Ref<engine::CharacterController> _controller;
    engine::Ref<RunnerInputs> _input;
    engine::Ref<engine::SceneObject> _hipTransform;
    int _animIDSpeed = 0, _animIDGrounded = 0, _animIDJump = 0, _animIDFreeFall = 0, _animIDMotionSpeed = 0;

    float _speed = 0;
    float _verticalVelocity = 0;
    float _rotationVelocity = 0;  ///< degrees per second
    float _jumpTimeoutDelta = 0, _fallTimeoutDelta = 0;
    float _inJumpEndTime = 0;  ///< seconds left in which leaving the ground counts as the jump
    bool allowJumpAI = false;
    bool inJump = false;
    bool _wasGrounded = true;
    bool _canSprint = true;
    bool bounceBlockInput = false;
    engine::Vector2 moveInput;
    float inputMagnitude = 0;
    engine::Vector2 _moveInputSmoothed, _moveInputSmoothVel;

    std::vector<engine::Ref<engine::SceneObject>> _waypoints;
    int targetWaypointIndexInFrontOfAI = 0;
    engine::Vector3 forwardAI;  ///< where it looks, smoothed
    float _aiTurnDirection = 0;
    double aiTurnTime = 0;  ///< of the last choice of a side; 0: none
    int _jumpAttempts = 0;  ///< since the last landing
    bool _canAttemptJump = true;
    int _preferredAirTurnDirection = 0;
    bool disableInput = false;

    engine::Ref<CorvalloManager> countedBy;  ///< the race that it takes part in
    int _currentPlaceIndex = -1;
    int updateProgressBarCounter = 0;
    engine::Vector3 _lastPosition;
    float _stuckTimer = 0;
    double _lastRespawnTime = 0;
    double lastContactTime = 0, allowNextStumbleSfxTime = 0;
    int lastStumbleIndex = -1;
};
