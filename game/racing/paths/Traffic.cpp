/*
 * Builds a curve from marker objects and sets copies of template vehicles on it. The curve has to
 * exist before the cars, because placing a car reads its length and points. Creation makes both
 * only when no curve was stored, and the start of the scene may then spread the cars at random.
 */
#include "game/racing/paths/Traffic.h"

#include "game/racing/paths/PathPoint.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

void Traffic::OnCreate() {
    if (wayPointsParent && spline.IsEmpty()) CreateTraffic();
}

void Traffic::OnStart() {
    if (repositioningOnStart) Repositioning();
}

void Traffic::Repositioning() {
    if (spline.IsEmpty()) return;
    for (const auto& vehicle : vehicles) {
        if (!vehicle) continue;
        vehicle->Host()->SetParent(Host());
        vehicle->Initialize(this, spline, speedMultiplier, DrawProgress(*vehicle), forceVectorUp);
    }
}

float Traffic::DrawProgress(TrafficVehicle& vehicle) const {
    float progress = 0;
    // Gives up after 100 draws and keeps the last one, so a crowded curve can't hang the loop;
    // vehicles may then overlap.
    for (int draws = 0; draws < 100; ++draws) {
        progress = Random::Shared().Value();
        if (IsFree(spline.GetPoint(progress, 0.001f), vehicle)) break;
    }
    return progress;
}

// Half of both sizes plus a gap of 3.5: vehicles of 4 and 6 need 5 + 3.5 = 8.5 between their
// positions. Vehicles that haven't been moved yet count where they stand.
bool Traffic::IsFree(const Vector3& place, TrafficVehicle& vehicle) const {
    return std::ranges::none_of(vehicles, [&](const Ref<TrafficVehicle>& other) {
        return other && other != &vehicle &&
               Distance(place, other->Position()) < (vehicle.MaxSize() + other->MaxSize()) * 0.5f + 3.5f;
    });
}

// Scene editing

void Traffic::CreateTraffic() {
    CreateSpline();
    ShuffleCars();
}

void Traffic::CreateSpline() {
    wayPoints.clear();
    std::vector<Vector3> places;
    if (wayPointsParent)
        for (SceneObject* marker : PathPoint::MarkersBelow(*wayPointsParent)) {
            // A marker with no road hit keeps its place but still becomes a point of the curve.
            if (const auto road = PathPoint::GetRay(marker->Position(), {"Road"}))
                marker->SetPosition(road->point + Vector3(0, 0.1f, 0));
            wayPoints.push_back(marker);
            places.push_back(marker->Position());
        }
    spline = HermitSpline(places, 1000);
}

void Traffic::ShuffleCars() {
    RemoveCars();
    for (int i = 0; i < maxVehicles; ++i) {
        const auto picked = Quorvane::PickRandom(carTemplates);
        if (!picked || !*picked) continue;
        TrafficVehicle* vehicle = Copy(*picked, Host());
        // Even spacing that stops short of 1: five vehicles get 0, 0.2, 0.4, 0.6 and 0.8. A
        // skipped template leaves its place empty.
        vehicle->Initialize(this, spline, speedMultiplier, float(i) / maxVehicles, forceVectorUp);
        vehicles.push_back(vehicle);
    }
    if (repositioningOnStart) Repositioning();
}

void Traffic::RemoveCars() {
    for (const auto& vehicle : vehicles)
        if (vehicle) Destroy(vehicle->Host());
    vehicles.clear();
}

void Traffic::Reverse() {
    if (wayPointsParent) PathPoint::ReverseOrder(*wayPointsParent);
}

// Moves the markers only; the curve keeps its shape until CreateSpline runs. Unlike there, the
// Default layer counts too and markers aren't lifted by 0.1.
void Traffic::ClampWaypoints() {
    if (!wayPointsParent) return;
    for (SceneObject* marker : PathPoint::MarkersBelow(*wayPointsParent))
        if (const auto hit = PathPoint::GetRay(marker->Position(), {"Road", "Default"}))
            marker->SetPosition(hit->point);
}

DESCRIBE(Traffic, Component) {
    FIELDS(carTemplates, maxVehicles, wayPointsParent, speedMultiplier, repositioningOnStart, forceVectorUp, vehicles,
           wayPoints, spline);
    OPERATIONS(Repositioning, CreateTraffic, CreateSpline, ShuffleCars, RemoveCars, Reverse, ClampWaypoints);
}
