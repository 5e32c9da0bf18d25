#pragma once
#include <optional>
#include <string_view>

#include "engine/physics/Physics.h"
#include "game/racing/paths/PathMarker.h"

/// Says how a waypoint finds its place on the road.
class PathPoint : public PathMarker {
public:
    static constexpr float FarAbove = 500;  ///< metres from which markers are dropped

    bool onlyDown = false;  ///< on a road at most 100 m above it
    bool noRay = false;     ///< stays where it is
    bool ignore = false;    ///< stays as well

    engine::Vector3 GetPoint() const;

    /// Straight down on the surface of some layers; none within 1000 m: nothing.
    static std::optional<engine::Hit> GetRay(const engine::Vector3& position,
                                             std::initializer_list<std::string_view> layerNames,
                                             float above = FarAbove);
    /// Where a marker meets the road; its own position when there is none.
    static engine::Vector3 DropOnRoad(const engine::Vector3& position, float above = FarAbove);

    /// The markers of a path from top to bottom: all active objects below their parent.
    static std::vector<engine::SceneObject*> MarkersBelow(const engine::SceneObject& parent);
    /// The last marker comes first; gives them, and then their parent, in the new order.
    static std::vector<engine::SceneObject*> ReverseOrder(engine::SceneObject& parent);
};
