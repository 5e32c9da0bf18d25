#pragma once
#include "engine/physics/Body.h"

/// Keeps a body from getting faster than it may.
class ClampVelocity : public engine::Component {
public:
    float maxMagnitude = 0;  ///< metres per second

    engine::Ref<engine::Body> rigid;

    void OnCreate() override { rigid = Get<engine::Body>(); }
    void OnUpdate() override;
};
