#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

/// Keeps wheels that are only for show on the ground below them.
class WheelPositionAdjuster : public engine::Component {
public:
    Refs<engine::SceneObject> wheelTransforms;  ///< heights count in their parents' axes
    float wheelDiameter = 1;                    ///< metres; a little less from the start on, so that they sink in
    float wheelMaxUpPosLocal = 0.25f;           ///< highest place of a wheel
    engine::LayerMask groundLayer = engine::Layers::Mask({"Ground"});

    std::vector<engine::Vector3> initialStartPositions;  ///< where the look down begins, in the parent's axes

    void OnStart() override;
    void OnUpdate() override;

private:
    void Adjust(engine::SceneObject& wheel, const engine::Vector3& start) const;
};
