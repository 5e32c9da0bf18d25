#pragma once
#include <optional>

#include "engine/core/Static.h"
#include "game/level/Refs.h"
#include "game/racing/paths/HermitSpline.h"

class RacePath;

/// A place on the path that was nearest.
struct RacePoint {
    engine::Ref<RacePath> path;
    engine::Vector3 point;
    engine::Quaternion rotation;  ///< looks along the path
    float progress = 0;
};

/// The road of a level: markers dropped on its surface and the curve through them.
/// What a scene doesn't store of them is made when the path is created.
class RacePath : public engine::Component {
public:
    static inline engine::Static<engine::Ref<RacePath>> Ins;  ///< the scene's path, or none

    engine::Ref<engine::SceneObject> wayPointsParent;  ///< of the markers
    float laneWidth = 5;                               ///< metres
    int lanes = 2;
    engine::Vector3 startPositionOffset;

    std::vector<engine::Vector3> wayPoints;
    Refs<engine::SceneObject> ptss;  ///< the markers they were made of
    HermitSpline spline;             ///< through the waypoints
    engine::Vector3 startPosition;   ///< of a race on this path
    float startProgress = 0;
    float halfRoadWidth = 0;  ///< metres

    /// From the middle of the road to the middle of a lane.
    engine::Vector3 GetOffset(int lane, float progress) const;
    /// Nothing without a path.
    static std::optional<RacePoint> FindClosestPath(const engine::Vector3& position);

    // For scene editing.
    void GetWaypoints();
    void CreateSpline();
    void ClampWaypoints();
    void Rename();
    void Reverse();
    static engine::Vector3 GetPoint(const engine::SceneObject& marker);

    void OnCreate() override;
};
