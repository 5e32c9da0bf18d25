#pragma once
#include "engine/core/Static.h"
#include "engine/math/Curve.h"
#include "engine/physics/Body.h"

class RearWheelDrive;

/// Steers the vehicle sideways while it drives and flies: a drag or a slider sets a place within a band around the
/// middle of the track, and the vehicle slides there and turns its nose into the movement.
class RigidMoveOnInput : public engine::Component {
public:
    static inline engine::Static<engine::Event<RigidMoveOnInput*>> OnInitEvent;
    static inline engine::Static<engine::Event<>> OnStartSteeringEvent, OnStopSteeringEvent;
    /// Target, place and turn, as shares of their limits and as they are; raised each frame.
    static inline engine::Static<engine::Event<float, float, float>> OnTargetAndCurrentFactorEvent,
        OnTargetAndCurrentValueEvent;
    static inline engine::Static<bool> CanMove{false};  ///< some vehicle is steered this way

    float globalMultiplier = 1;
    /// Share of all speeds below, by the vehicle's own speed.
    engine::Curve multipierByVelocity = engine::Curve::Flat({{0, 0.25f}, {75, 0.8f}, {200, 0.8f}});
    bool forceAngularVelocityToZero = true;      ///< turns on the ground only, and calms the spin there
    bool resetInputOnOppositeDirection = false;  ///< a change of direction begins a new drag

    /// How quickly the target follows finger or slider, by the vehicle's speed.
    engine::Curve moveByVelocity = engine::Curve::Flat({{0, 0}, {5, 0}, {10, 0.1f}, {15, 0.25f}, {20, 0.5f}, {25, 1}});
    float globalMoveSpeedMultiplier = 1;
    bool useViewportOffset = true;         ///< the target follows the whole drag; else each frame's part of it
    float viewportPercentToMaxPos = 0.2f;  ///< share of the screen's width that leads to the edge
    float moveSpeedViewport = 5, moveFactorSpeedSlider = 8, moveSpeedSlider = 5;
    bool useBeforeJump = true, moveInAir = true, moveInAirWhenBoost = true;
    float moveRangeMinMax = 5;  ///< metres to either side
    float moveSpeed = 10;

    float globalRotSpeedMultiplier = 1;
    bool rotUseMoveInsteadPos = false;  ///< turns with the target in place of the vehicle
    bool rotateInAir = false, rotInAirWhenBoost = true;
    float rotateFactor = 5, rotateSpeed = 24, rotateRestoreSpeed = 14;
    float rotateRangeMinMin = 15;  ///< degrees to either side
    bool useAxisZ = false;         ///< leans too
    float multiplierAxisZ = 0.5f;
    bool fallsOnWheels = false;  ///< never stands on its nose or tail

    float moveTarget = 0, sliderMoveTarget = 0;  ///< metres from the middle
    float slideGoal = 0;                         ///< of this frame, on its way to the target
    float rotateTarget = 0;                      ///< degrees
    bool isForcingAngularVelocity = false;       ///< turns the vehicle in this frame
    engine::Ref<RearWheelDrive> rwd;

    void GameplayStart();
    void GameplayStop();
    bool useOnlySlider() const { return isSliderOnly; }
    void UseOnlySlider(bool on) { isSliderOnly = on; }
    /// -1..1 from edge to edge.
    void SetValueFromSlider(float value);
    void InputDown();
    void InputUp() { wasInputDown = false; }
    bool isMoveAvailable() const;
    bool isRotateAvailable() const;
    engine::Vector2 MousePos() const;
    engine::Vector2 MouseViewportPos() const;
    float GetMoveMultiplier(const engine::Body& body) const {
        return moveByVelocity.Evaluate(body.Velocity().Length());
    }
    float GetSpeedMultiplier(const engine::Body& body) const {
        return multipierByVelocity.Evaluate(body.Velocity().Length()) * globalMultiplier;
    }

    void OnCreate() override;
    void OnEnable() override { CanMove = true; }
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    DESCRIBED;

    bool HasJumped() const;
    bool HasEnded();
    bool ReadInput();
    void FollowInput();
    void Slide();
    void Turn();
    void TurnBody(float share);
    bool IsStandingOnEnd() const;
    void Tell();

    bool isSliderOnly = false;
    bool wasInputDown = false;
    bool isInputGoRight = false;
    float startMousePosX = 0, lastMousePosX = 0;  ///< pixels
    float currentMouseViewportDeltaX = 0;         ///< whole drag as share of the screen's width
    float currentMouseFixedDeltaX = 0;            ///< of this frame; 1080 = the screen's width
    float lastMoveTarget = 0, moveTargetFixedDelta = 0;
    float lastPosition = 0, positionFixedDelta = 0;
    float targetFactor = 0, positionFactor = 0, rotateTargetFactor = 0;  ///< as last told
    // Where the body was asked to move and turn to. Several frames may pass before a physics step takes it there.
    float slideStart = 0;
    engine::Quaternion turnStart, turnGoal;
};
