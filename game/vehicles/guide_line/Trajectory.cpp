/*
 * Draws the stretch of a smoothed path that lies just ahead of the current vehicle. The waypoints
 * are smoothed into nodes once, and each frame looks for the node nearest to the vehicle. The line
 * is refilled only when that node changes, while the colours ease towards their goals in each
 * frame that has a vehicle.
 */
#include "game/vehicles/guide_line/Trajectory.h"

#include "engine/render/effects/Line.h"
#include "game/racing/paths/RacePath.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/guide_line/LineSmoother.h"

using namespace engine;

void Trajectory::OnStart() {
    if (const RacePath* path = RacePath::Ins) Initialize(path->wayPoints);
}

void Trajectory::Initialize(std::vector<Vector3> points) {
    currentColor = matNormalColor;
    // The points came by value, so raising them by one unit leaves the race path's own waypoints
    // alone.
    for (Vector3& point : points) point.y += 1;
    nearestNodeIndex = 0;
    nodes = LineSmoother::SmoothLine(points, lineSegmentSize);
    if (lineRenderer) lineRenderer->points.assign(nodes.size(), {});  // placed when the vehicle moves on
}

static void EaseColor(Line* line, Color& color, const Color& goal) {
    // At 60 frames a second this closes a quarter of the remaining gap per frame.
    color = Lerp(color, goal, Clock::FrameTime() * 15);
    if (Material* material = line ? line->OwnMaterial() : nullptr) material->SetColor("_Color", color);
}

void Trajectory::OnUpdate() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle) return;
    if (const int nearest = FindNearestNode(vehicle->Position()); nearest != nearestNodeIndex) {
        nearestNodeIndex = nearest;
        Redraw();
    }
    EaseColor(lineRenderer, currentColor, matNormalColor);
    EaseColor(altLineRenderer, altCurrentColor, altMatNormalColor);
}

/// The first node always competes.
int Trajectory::FindNearestNode(const Vector3& playerPos) const {
    if (nodes.empty()) return 0;
    int nearest = 0;
    const int end = std::min(int(nodes.size()), nearestNodeIndex + pathCheckNodeAhead);
    // From node 20, with 12 ahead and 5 behind, nodes 15 to 31 are compared, besides node 0.
    for (int i = std::max(1, nearestNodeIndex - pathCheckNodeBehind); i < end; ++i)
        if (Distance(playerPos, nodes[i]) < Distance(playerPos, nodes[nearest])) nearest = i;
    return nearest;
}

void Trajectory::Redraw() {
    const auto first = nodes.begin() + nearestNodeIndex;
    // Near the end fewer nodes remain: from node 90 of 100 only 10 are drawn, not 20.
    const auto count = std::min<ptrdiff_t>(nodes.end() - first, maxVisibleSegments);
    if (lineRenderer) lineRenderer->points.assign(first, first + count);
    if (altLineRenderer) altLineRenderer->points.clear();
}

DESCRIBE(Trajectory, Component) {
    FIELDS(lineRenderer, altLineRenderer, lineSegmentSize, maxVisibleSegments, pathCheckNodeAhead, pathCheckNodeBehind,
           matNormalColor, altMatNormalColor);
}
