/*
 * Moves a wheel up and down in its host's space to rest on the ground. LookForGround casts a ray
 * at intervals and keeps the world height of the hit; TargetLocalY turns that into a local height
 * within the suspension travel each frame, and OnUpdate moves the wheel there at positionSpeed.
 */
#include "game/vehicles/wheels/WheelPositionRaycaster.h"

#include "engine/physics/Physics.h"

using namespace engine;

void WheelPositionRaycaster::OnCreate() {
    wheelTransform = Wheel();
    // A timer that starts full makes the first update cast at once instead of waiting for an
    // interval.
    _raycastTimer = raycastInterval;
    if (!wheelTransform) {
        Log::Error("[WheelPositionRaycaster] " + ObjectName() + ": Brak wheelTransform – przypisz child koła!");
        return;
    }
    _neutralLocalY = wheelTransform->LocalPosition().y;
    for (SceneObject* object : reparentAsChilds)
        if (object) object->SetParent(wheelTransform);
}

void WheelPositionRaycaster::OnUpdate() {
    if (!wheelTransform) return;
    _raycastTimer += Clock::FrameTime();
    if (_raycastTimer >= raycastInterval) LookForGround();
    Vector3 place = wheelTransform->LocalPosition();
    const float goal = TargetLocalY();
    place.y = positionSpeed < 0 ? goal : MoveToward(place.y, goal, positionSpeed * Clock::FrameTime());
    wheelTransform->SetLocalPosition(place);
}

void WheelPositionRaycaster::LookForGround() {
    _raycastTimer = 0;
    const Vector3 up = Host()->Up();
    // The ray starts 0.1 above the highest place of the wheel's centre and ends 0.1 below the tyre
    // at its lowest. With travel 0.25 and radius 0.5 it is 1.2 long.
    const auto hit = Physics::Ray(Position() + up * (_neutralLocalY + suspensionTravel + 0.1f), -up,
                                  suspensionTravel * 2 + wheelRadius + 0.2f, groundLayer, Triggers::Ignore);
    _lastHit = hit.has_value();
    if (hit) _lastHitY = hit->point.y;
}

float WheelPositionRaycaster::TargetLocalY() const {
    const float lowest = _neutralLocalY - suspensionTravel;
    // Without ground the wheel hangs at full travel.
    if (!_lastHit) return lowest;
    const Vector3 own = Position();
    // The kept height is a world one, so between casts the wheel still makes up for the host's own
    // movement. A negative sink depth counts as 0.
    const Vector3 axle(own.x, _lastHitY + wheelRadius - std::max(groundSinkDepth, 0.0f), own.z);
    return Clamp(Host()->PointToLocal(axle).y, lowest, _neutralLocalY + suspensionTravel);
}

ENUM(RaycastWheelType, None, FrontLeft, RearLeft, FrontRight, RearRight, FrontLeftMiddle, RearLeftMiddle,
     FrontRightMiddle, RearRightMiddle);
DESCRIBE(WheelPositionRaycaster, Component) {
    FIELDS(wheelTransform, reparentAsChilds, groundLayer, wheelType, wheelRadius, suspensionTravel, groundSinkDepth,
           positionSpeed, raycastInterval);
}
