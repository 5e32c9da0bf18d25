#pragma once
#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

/// Steers the player's vehicle across the recorded road, along which its racer carries it: the finger sets a place to
/// the side, the vehicle glides there and turns its nose into the movement.
class TransformMoveOnInput : public engine::Component {
public:
    /// How far to each side and how quickly the player steers; areas of the road change it.
    struct Band {
        float moveRangeMinMax, speedMultiplier;
    };

    static inline engine::Static<bool> CanMove{false};  ///< some vehicle is steered this way
    static inline engine::Static<engine::Event<TransformMoveOnInput*>> OnInitEvent;
    /// Where the vehicle is to go and where it is, each as share of the range, and its turn; in each frame of steering.
    static inline engine::Static<engine::Event<float, float, float>> OnTargetAndCurrentAndRotateFactorsEvent;

    bool useViewport = true;             ///< goes where the finger is; else the finger drags it
    float useViewportPercentage = 0.7f;  ///< middle part of the screen's width that spans the range
    float moveRangeMinMax = 5;           ///< metres to each side

    // Shares of the way to the target per second
    float moveSpeed = 10, moveSpeedViewport = 5;  ///< dragged, and going to the finger
    float globalMoveSpeedMultiplier = 1;
    float movePowFactor = 1;
    bool useMoveTowards = false;  ///< evenly: the speeds are metres per second
    float moveTowardsSpeedFactor = 1;
    bool moveUseLocalSpeed = false;  ///< the curve below reads the speed to the side
    /// How far a drag leads, by metres per second.
    engine::Curve moveByVelocity = engine::Curve::Flat({{0, 0}, {5, 0}, {10, 0.1f}, {15, 0.25f}, {20, 0.5f}, {25, 1}});
    /// Share of all speeds, by metres per second.
    engine::Curve multipierByVelocity = engine::Curve::Flat({{0, 0.25f}, {75, 0.8f}, {200, 0.8f}});
    float multipierByVelocityMultiplier = 1;

    bool canRotate = true;  ///< off where the racer turns the vehicle
    bool rotUseLocalSpeed = false;
    engine::Curve rotByVelocity = engine::Curve::Linear(0, 1, 1, 1);
    float rotateFactor = 5;
    float rotateRangeMinMin = 15;  ///< degrees to each side
    float rotateSpeed = 24, rotateRestoreSpeed = 14;
    float globalRotSpeedMultiplier = 1;
    bool useAxisZ = false;  ///< leans too
    float multiplierAxisZ = 0.5f;

    // Not settings
    float externalMoveSpeedFactor = 1;  ///< slower in a jump on the road
    float levelMoveSpeedFactor = 1;

    bool isMoveAvailable() const { return isEnabled; }
    bool isRotateAvailable() const { return isEnabled && canRotate; }

    static bool IsPointerOverUiElement();
    static engine::Vector2 MousePos();  ///< pixels
    /// Shares of the screen; the width counts as the part in use.
    engine::Vector2 MouseViewportPos() const;
    void InputDown(bool ignoreCheckPointerDown);
    void InputUp() { wasInputDown = false; }

    bool isInCustomArea() const { return customArea; }
    /// In such an area the vehicle follows its target also without a finger.
    void SetInCustomArea(bool on);
    Band CurrentBand() const { return {moveRangeMinMax, globalMoveSpeedMultiplier}; }
    /// At once; ends a change that runs.
    void SetBand(Band band);
    /// Over the metres that `mover` drives; for none at once. Counts as an area meanwhile, and after it if it stays
    /// one.
    void ChangeBand(Band to, engine::SceneObject* mover, float way, bool staysInArea = false);

    float GetSpeedMultiplier() const { return multipierByVelocity.Evaluate(lastSpeed) * multipierByVelocityMultiplier; }
    float GetMoveMultiplier() const { return moveByVelocity.Evaluate(moveUseLocalSpeed ? lastLocalSpeed : lastSpeed); }
    float GetRotMultiplier() const { return rotByVelocity.Evaluate(rotUseLocalSpeed ? lastLocalSpeed : lastSpeed); }
    static float DeltaTime() { return engine::Clock::SmoothFrameTime(); }

    void OnCreate() override;
    void OnEnable() override { CanMove = true; }
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void GameplayStart();
    void Stop();
    bool ReadInput();
    void SetTarget();
    void Follow();
    float NextPosition(float x) const;
    void MeasureSpeeds();
    void Turn();
    void Remember();
    void Tell() const;
    engine::Routine LerpByTargetDistance(Band to, engine::Ref<engine::SceneObject> mover, float way, bool staysInArea);

    bool isEnabled = false;
    bool customArea = false;
    bool wasInputDown = false;          ///< a drag is in progress
    float lastMousePosX = 0;            ///< pixels
    float currentMouseFixedDeltaX = 0;  ///< of this frame; 1080 = the screen's width
    float moveTarget = 0;               ///< metres from the middle
    float rotateTarget = 0;             ///< degrees
    float positionFixedDelta = 0;       ///< metres to the side in this frame
    engine::Vector3 lastPosition, lastLocalPosition;
    float lastSpeed = 0, lastLocalSpeed = 0;  ///< metres per second
};
