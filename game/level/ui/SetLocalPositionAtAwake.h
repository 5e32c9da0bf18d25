#pragma once
#include "engine/scene/Component.h"

/// Puts its object in place when the scene begins, wherever it was left while the screen was laid out.
class SetLocalPositionAtAwake : public engine::Component {
public:
    engine::Vector3 awakeLocalPos;

    void OnCreate() override { Host()->SetLocalPosition(awakeLocalPos); }
};
