#pragma once
#include "engine/scene/Component.h"

/// Faces the main camera.
class LookAtCamera : public engine::Component {
public:
    bool invert = false;  ///< shows it the back
    engine::Vector3 up{0, 1, 0};

    void OnUpdate() override;
};
