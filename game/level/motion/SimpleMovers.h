#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

/// Goes to the mirror image of its place across x = 0.
class MoveObject2D : public engine::Component {
public:
    float speed = 0;  ///< metres per second
    engine::Vector3 targetPos, currentPos;

    void OnStart() override;
    void OnUpdate() override;
};

/// Swings about its own x axis.
class ObstacleRotate : public engine::Component {
public:
    float angleDiff = 20;      ///< degrees to either side
    float speed = 1;           ///< half swings per second
    float deltaStartTime = 0;  ///< half swings that it is ahead
    engine::Quaternion defLocRot;
    float animTime = 0;

    void OnStart() override { defLocRot = Host()->LocalRotation(); }
    void OnUpdate() override;
};

/// Moves away once by a vector.
class TranslateScript : public engine::Component {
public:
    engine::Vector3 translateVector;
    bool translateOnGameplay = false;  ///< from the start of the run
    float speed = 1;                   ///< share of the way per second
    engine::Vector3 pos0, pos1;
    float translateFactor = 0;

    void OnStart() override;
    void OnUpdate() override;
};

/// Moves between two local places along a curve.
class LocalPositionAnimation : public engine::Component {
public:
    bool startOnEnable = false;
    engine::Vector3 startPos, endPos;
    float duration = 0;  ///< seconds
    engine::Curve curve;
    bool allow = false;
    float currTime = 0;

    void OnStart() override { allow = startOnEnable; }
    void OnUpdate() override;
};
