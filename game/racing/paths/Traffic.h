#pragma once
#include "game/level/Refs.h"
#include "game/racing/paths/HermitSpline.h"
#include "game/racing/paths/TrafficVehicle.h"

/// Vehicles that go round on a path of their own. What a scene doesn't store of them is made when it is created.
class Traffic : public engine::Component {
public:
    Refs<TrafficVehicle> carTemplates;
    int maxVehicles = 5;
    engine::Ref<engine::SceneObject> wayPointsParent;  ///< of the markers
    float speedMultiplier = 0.5f;                      ///< metres for each physics step
    bool repositioningOnStart = false;                 ///< spreads them anew each time
    bool forceVectorUp = false;                        ///< vehicles stay upright on slopes

    Refs<TrafficVehicle> vehicles;
    Refs<engine::SceneObject> wayPoints;
    HermitSpline spline;

    /// At random, apart from each other where there is room.
    void Repositioning();

    // For scene editing.
    void CreateTraffic();
    void CreateSpline();
    void ShuffleCars();
    void RemoveCars();
    void Reverse();
    void ClampWaypoints();

    void OnCreate() override;
    void OnStart() override;

private:
    float DrawProgress(TrafficVehicle& vehicle) const;
    bool IsFree(const engine::Vector3& place, TrafficVehicle& vehicle) const;
};
