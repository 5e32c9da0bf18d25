#pragma once
#include <optional>

#include "engine/scene/Component.h"

/// Takes over another object's angles, each axis from whichever axis is wished.
class CopyRotation : public engine::Component {
public:
    enum class Axis : int32_t { None, X, Y, Z };

    static constexpr float EPS = 0.0005f;  ///< degrees; smaller changes are not written

    engine::Ref<engine::SceneObject> source;
    bool useLocalSpace = false;
    Axis mapToX = Axis::X, mapToY = Axis::Y, mapToZ = Axis::Z;  ///< `None` keeps the own angle
    float multiplier = 1;                                       ///< also of the kept ones
    bool useLateUpdate = true;

    void ApplyRotation();
    static float GetMappedAngle(Axis axis, const engine::Vector3& src, float fallback);
    /// Into [0, 360).
    static float Normalize360(float angle);

    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    std::optional<engine::Vector3> lastApplied;
};
