/*
 * Each frame a ray goes down from a start point fixed at the beginning, and the wheel's height is
 * set by the hit.
 */
#include "game/level/scenery/WheelPositionAdjuster.h"

#include "engine/physics/Physics.h"

using namespace engine;

void WheelPositionAdjuster::OnStart() {
    // Uses the full diameter, before it shrinks below. With the defaults this is 0.25 - 0.5 =
    // -0.25, so the ray begins a quarter metre under the wheel's first place.
    const Vector3 up = Vector3::Up * (wheelMaxUpPosLocal - wheelDiameter / 2);
    for (SceneObject* wheel : wheelTransforms)
        initialStartPositions.push_back(wheel ? wheel->LocalPosition() + up : Vector3());
    wheelDiameter -= 0.02f;
}

void WheelPositionAdjuster::OnUpdate() {
    for (size_t i = 0; i < initialStartPositions.size(); ++i)
        if (wheelTransforms[i]) Adjust(*wheelTransforms[i], initialStartPositions[i]);
}

void WheelPositionAdjuster::Adjust(SceneObject& wheel, const Vector3& start) const {
    const SceneObject* frame = wheel.Parent();
    if (!frame) return;
    const auto ground = Physics::Ray(frame->PointToWorld(start), -frame->Up(), wheelDiameter, groundLayer);
    // Without ground in reach the wheel keeps its last height.
    if (!ground) return;
    Vector3 place = wheel.LocalPosition();
    place.y = std::min(frame->PointToLocal(ground->point).y + wheelDiameter / 2, wheelMaxUpPosLocal);
    wheel.SetLocalPosition(place);
}

DESCRIBE(WheelPositionAdjuster, Component) {
    FIELDS(wheelTransforms, wheelDiameter, wheelMaxUpPosLocal, groundLayer);
}
