#pragma once
#include "engine/scene/Component.h"

/// Turns its object to where it moves.
class LookAtForward : public engine::Component {
public:
    float rotationLerpSpeed = 3;        ///< share of the turn per second
    float tresholdPosToSetRot = 0.01f;  ///< metres that count as a movement

    void OnCreate() override { lastPos = Position(); }
    void OnUpdate() override;

private:
    engine::Vector3 lastPos;  ///< after the last movement that counted
};
