/*
 * Turns the markers below a parent into a spline and answers where lanes, the start and the
 * nearest path are. Creation builds the spline only if none is stored; the search for the nearest
 * path rebuilds it for every path with markers. The remaining methods move, rename or reorder the
 * markers and leave the spline as it is until it is created again.
 */
#include "game/racing/paths/RacePath.h"

#include "game/racing/paths/PathPoint.h"

using namespace engine;

void RacePath::OnCreate() {
    Ins = this;
    halfRoadWidth = laneWidth * lanes * 0.5f;
    if (wayPointsParent && spline.IsEmpty()) CreateSpline();
}

Vector3 RacePath::GetPoint(const SceneObject& marker) {
    return PathPoint::DropOnRoad(marker.Position());
}

void RacePath::GetWaypoints() {
    if (!wayPointsParent) return;
    // The spline can be created repeatedly, and without clearing the points would pile up.
    ptss.clear();
    wayPoints.clear();
    for (SceneObject* marker : PathPoint::MarkersBelow(*wayPointsParent)) {
        const auto* settings = marker->Get<PathPoint>();
        ptss.push_back(marker);
        wayPoints.push_back(settings ? settings->GetPoint() : GetPoint(*marker));
    }
}

void RacePath::CreateSpline() {
    GetWaypoints();
    std::vector<Vector3> none;
    // Two waypoints come back as three, because the constructor repeats the second in the given
    // list; ptss keeps two.
    spline = HermitSpline(wayPointsParent ? wayPoints : none, 1000);
    // 15 m along the way: 0.05 on a path of 300 m.
    startProgress = spline.delta * 15;
    startPosition = spline.GetPoint(startProgress, 0.001f) + Vector3(0, 0.5f, 0) + startPositionOffset;
}

/// In lane widths to the right.
static float LaneMiddle(int lanes, int lane) {
    switch (lanes) {
        case 2:
            return lane == 0 ? -0.5f : 0.5f;
        case 3:
            return lane == 0 ? -1 : lane == 1 ? 0 : 1;
        case 4:
            // Lanes 0 to 3 lie at -1.5, -0.5, 0.5 and 1.5.
            return lane >= 0 && lane < 4 ? lane - 1.5f : 0;
        default:
            return 0;
    }
}

Vector3 RacePath::GetOffset(int lane, float progress) const {
    // With three lanes of 4 m, lane 0 is 4 m to the left.
    return spline.GetRight(progress) * (laneWidth * LaneMiddle(lanes, lane));
}

std::optional<RacePoint> RacePath::FindClosestPath(const Vector3& position) {
    std::optional<RacePoint> nearest;
    for (RacePath* path : FindAll<RacePath>()) {
        if (path->wayPointsParent) path->CreateSpline();  // else the stored curve is all there is
        if (path->spline.IsEmpty()) continue;
        const auto [point, progress] = path->spline.FindClosest(position, 3);
        // Of equally near paths the one found first stays.
        if (nearest && Distance(position, point) >= Distance(position, nearest->point)) continue;
        nearest = {path, point, Quaternion::Look(path->spline.GetForward(progress, 0.001f)), progress};
    }
    return nearest;
}

void RacePath::ClampWaypoints() {
    if (!wayPointsParent) return;
    for (SceneObject* marker : PathPoint::MarkersBelow(*wayPointsParent)) {
        const auto* settings = marker->Get<PathPoint>();
        if (!settings) continue;
        const Vector3 place = settings->GetPoint();
        // A marker that ignores the ray or finds no road gets its own position back. Without this
        // check each call would lift it by another 0.2 m.
        if (Distance(marker->Position(), place) > 0.00001f) marker->SetPosition(place + Vector3(0, 0.2f, 0));
    }
}

static void NumberNames(const std::vector<SceneObject*>& markers) {
    for (size_t i = 0; i < markers.size(); ++i) markers[i]->name = std::to_string(i);
}

void RacePath::Rename() {
    if (wayPointsParent) NumberNames(PathPoint::MarkersBelow(*wayPointsParent));
}

void RacePath::Reverse() {
    // The parent is in this list too: with three markers it is named 3.
    if (wayPointsParent) NumberNames(PathPoint::ReverseOrder(*wayPointsParent));
}

DESCRIBE(RacePath, Component) {
    FIELDS(wayPointsParent, laneWidth, lanes, startPositionOffset, wayPoints, ptss, spline, startPosition,
           startProgress);
    OPERATIONS(GetWaypoints, CreateSpline, ClampWaypoints, Rename, Reverse);
}
