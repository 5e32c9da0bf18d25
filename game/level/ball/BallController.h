#pragma once
#include "engine/core/Static.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneEvent.h"
#include "game/level/Refs.h"

class AudioClipPlayer;

/// A ball that the player's character kicks. It bounces with sound, leaves marks and may burst at the end of the run.
class BallController : public engine::Component {
public:
    static inline engine::Static<engine::Event<int>> OnChoosedBall;  ///< its id
    static inline engine::Static<int> CurrentID{0};

    engine::SceneEvent<> OnKickEvent;
    int ballID = 0;
    engine::Ref<engine::SceneObject> smuga;  ///< streak, left behind by a very fast ball
    engine::Ref<engine::Body> rigidBody;     ///< none: the own one
    engine::Ref<AudioClipPlayer> bounceAudio, kickAudio;
    engine::LayerMask collLayerMask;        ///< what counts as ground
    float startGameDelay = 1;               ///< seconds before the camera moves to the ball
    bool waitUpdateTillBallJumped = false;  ///< nothing happens before the kick
    bool useSkidmark = false;               ///< marks on the ground

    engine::Ref<engine::SceneObject> startCameraTarget;  ///< what the camera looks at before the ball starts
    // Offsets of the camera from the ball, metres
    bool changeStartPositionCameraOffset = false;
    engine::Vector3 startPositionCameraOffset;
    bool changeCameraOffsetOnJump = false;
    engine::Vector3 cameraOffsetOnJump{0, 4, -4};

    // The spin that the kick gives
    bool addStartAngularVelocity = false;
    bool changeRotationOnJump = false;
    engine::Vector3 onJumpRotation;  ///< degrees
    bool randAngularVelocity = true;
    float startMaxAngularMgn = 10;  ///< radians per second
    engine::Vector3 minStartAngularVelocity, maxStartAngularVelocity;

    bool useShattered = false;
    Refs<engine::Body> shatteredVersion;  ///< the pieces

    float cameraDistanceFactor = 0;  ///< 1..2.5, larger while the ball rolls
    bool isGrounded = false;         ///< as found by the last physics step
    bool isBallJumped = false;       ///< has been kicked

    /// It is the chosen one.
    void Initialize();
    void OnStartGame();
    /// The kick.
    void OnStartJump();
    bool CheckGround() const;

    void OnCreate() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    bool IsWaiting() const { return waitUpdateTillBallJumped && !isBallJumped; }
    engine::Routine StartGameCoro();
    void Spin();
    void ComeToRest();
    void MoveCamera();
    void ReleaseStreak();
    void LeaveMark();
    bool MarkGround();
    void OnDoEndGame();

    engine::Ref<engine::Collider> collider;
    int skidemarkID = -1;                 ///< last mark; -1 begins a new trail
    int streakNoGround = 0;               ///< frames without ground since the trail last broke
    double ballAudioBouncingDelay = 0;    ///< level time up to which bounces are silent
    float ballAudioBouncingInterval = 0;  ///< seconds since the last bounce sound
    float lowVelocityStreak = 0;          ///< seconds at less than 5 m/s
    float onGroundStreak = 0;             ///< seconds
};
