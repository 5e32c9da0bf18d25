#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class Line;
}

/// A line on the road that leads the player's vehicle along the race path.
class Trajectory : public engine::Component {
public:
    engine::Ref<engine::Line> lineRenderer, altLineRenderer;
    float lineSegmentSize = 0.3f;  ///< metres between nodes
    int maxVisibleSegments = 20;
    int pathCheckNodeAhead = 12, pathCheckNodeBehind = 5;  ///< where the next nearest node is looked for
    engine::Color matNormalColor, altMatNormalColor;

    void Initialize(std::vector<engine::Vector3> points);

    void OnStart() override;
    void OnUpdate() override;

private:
    int FindNearestNode(const engine::Vector3& playerPos) const;
    void Redraw();

    std::vector<engine::Vector3> nodes;
    int nearestNodeIndex = 0;
    engine::Color currentColor = engine::Color::Clear, altCurrentColor = engine::Color::Clear;
};
