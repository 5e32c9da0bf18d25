#pragma once
#include <optional>

#include "engine/scene/Component.h"

/// Measures how fast its object turns.
class RotateAngularValues : public engine::Component {
public:
    bool useLocalRotation = true;
    float smoothing = 0.33f;  ///< share of the last value that stays in the next one
    bool useSmoothDeltaTime = true;

    /// Degrees per second in the object's own frame.
    const engine::Vector3& AngularVelocity() const { return angularVelocity; }

    void OnEnable() override { previousRotation.reset(); }
    void OnUpdate() override;

private:
    std::optional<engine::Quaternion> previousRotation;
    engine::Vector3 angularVelocity;
};
