#pragma once
#include "engine/scene/Component.h"

/// Turns its object about its own axes by the same angle each frame while enabled.
class RotateConstant : public engine::Component {
public:
    float angleSpeed = -0.5f;  ///< degrees per frame
    engine::Vector3 axis1{0, 0, 1};
    bool randSpeed = false;  ///< drawn once
    bool randSign = true;    ///< to either side, with a drawn speed
    float minSpeed = 2, maxSpeed = 5;
    bool randStartPos = false;
    engine::Vector2 minMaxStartPos{0, 360};  ///< degrees

    void OnCreate() override;
    void OnUpdate() override;
};
