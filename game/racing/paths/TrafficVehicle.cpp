/*
 * Keeps a vehicle at a progress value on its loop's curve and moves it on in each physics step.
 * Initialize has to come first, since it sets the loop and the speed that the steps use.
 */
#include "game/racing/paths/TrafficVehicle.h"

#include "engine/render/Renderer.h"
#include "game/racing/paths/Traffic.h"

using namespace engine;

void TrafficVehicle::Initialize(Traffic* loop, const HermitSpline& spline, float speedPerStep, float startProgress,
                                bool upright) {
    traffic = loop;
    speed = speedPerStep;
    forceVectorUp = upright;
    lenght = spline.length;
    // OnPhysicsStep divides lenght by t to get the speed back: 400 at 0.5 makes t 800, and 400 /
    // 800 is 0.5 again.
    t = lenght / speed;
    SetVehicle(startProgress);
}

void TrafficVehicle::SetVehicle(float newProgress) {
    progress = newProgress;
    if (!traffic || traffic->spline.IsEmpty()) return;
    const HermitSpline& way = traffic->spline;
    const Vector3 forward = way.GetForward(progress, 0.001f);
    // Dropping y from the direction keeps the heading but takes out the pitch.
    Host()->SetPose(way.GetPoint(progress, 0.001f),
                    forceVectorUp ? Quaternion::Look(Normalized(Vector3(forward.x, 0, forward.z)), vectorUp)
                                  : Quaternion::Look(forward, way.GetUp(progress)));
}

void TrafficVehicle::OnPhysicsStep() {
    if (!traffic || traffic->spline.IsEmpty()) return;
    SetVehicle(progress + traffic->spline.delta * (lenght / t));
    // The pose is already set, so the jump to the start shows in the next step.
    if (progress >= 1) progress = 0;
}

float TrafficVehicle::MaxSize() {
    // 0 stands for not measured yet, so an object without size is measured again on each call.
    if (maxSize == 0) {
        const Vector3 size = GetBounds(*Host()).Size();
        maxSize = std::max({size.x, size.y, size.z});
    }
    return maxSize;
}

Bounds TrafficVehicle::GetBounds(const SceneObject& object) {
    const auto seen = object.AllBelow<Renderer>(Inactive::Include);
    if (seen.empty()) return {};
    // Starting from a real box matters: an empty one would stretch the result to the origin.
    Bounds all = seen.front()->WorldBounds();
    for (const Renderer* renderer : seen) all.Include(renderer->WorldBounds());
    return all;
}

DESCRIBE(TrafficVehicle, Component) {
    FIELDS(traffic, progress, speed, t, lenght, forceVectorUp, vectorUp);
}
