/*
 * Drops waypoint markers onto the road with a downward ray and collects the markers of a path in
 * order. The order is depth first, and reversing works on that same list.
 */
#include "game/racing/paths/PathPoint.h"

using namespace engine;

std::optional<Hit> PathPoint::GetRay(const Vector3& position, std::initializer_list<std::string_view> layerNames,
                                     float above) {
    // The ray is 1000 m long from its raised start, so from 500 m above it reaches 500 m below the
    // marker.
    return Physics::Ray(position + Vector3::Up * above, Vector3::Down, 1000, Layers::Mask(layerNames));
}

Vector3 PathPoint::DropOnRoad(const Vector3& position, float above) {
    const auto hit = GetRay(position, {"Road"}, above);
    return hit ? Vector3(position.x, hit->point.y, position.z) : position;
}

Vector3 PathPoint::GetPoint() const {
    return noRay || ignore ? Position() : DropOnRoad(Position(), onlyDown ? 100 : FarAbove);
}

static void AddBelow(const SceneObject& parent, std::vector<SceneObject*>& markers) {
    for (SceneObject* child : parent.Children()) {
        // An inactive object takes everything below it out of the path as well.
        if (!child->IsActiveSelf()) continue;
        markers.push_back(child);
        AddBelow(*child, markers);
    }
}

std::vector<SceneObject*> PathPoint::MarkersBelow(const SceneObject& parent) {
    std::vector<SceneObject*> markers;
    AddBelow(parent, markers);
    return markers;
}

std::vector<SceneObject*> PathPoint::ReverseOrder(SceneObject& parent) {
    std::vector<SceneObject*> order = MarkersBelow(parent);
    std::ranges::reverse(order);
    // Being last, the parent gets the highest index.
    order.push_back(&parent);
    for (size_t i = 0; i < order.size(); ++i) order[i]->SetIndex(int(i));
    return order;
}

DESCRIBE(PathPoint, PathMarker) {
    FIELDS(onlyDown, noRay, ignore);
}
