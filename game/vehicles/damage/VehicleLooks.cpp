// Small components that make vehicles look right.
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CenterOfMass.h"
#include "game/vehicles/damage/CloneRotation.h"
#include "game/vehicles/damage/RaycastWheelPos.h"
#include "game/vehicles/damage/RearLights.h"
#include "game/vehicles/damage/TrackScroll.h"

using namespace engine;

// Eases towards a point above the ground under raycastPos. With no ground hit the ground counts as
// height 0, so a distance of 0.5 then gives a target height of 0.5.
void RaycastWheelPos::OnUpdate() {
    const auto ground = Physics::Ray(raycastPos, Vector3::Down);
    const float height = (ground ? ground->point.y : 0) + distance;
    SetPosition(Lerp(Position(), {raycastPos.x, height, raycastPos.z}, Clock::FrameTime() * lerpSpeed));
}

// Rotation is copied in world space, but height in local space, so both objects need parents with
// matching heights. Local x and z stay as they are.
void CloneRotation::OnUpdate() {
    if (!target) return;
    SetRotation(target->Rotation());
    Vector3 place = Host()->LocalPosition();
    place.y = target->LocalPosition().y;
    Host()->SetLocalPosition(place);
}

// The position is taken relative to this object's direct parent, so it is meant for a marker
// placed straight under the body.
void CenterOfMass::OnCreate() {
    if (auto* body = Above<Body>()) body->centreOfMass = Host()->LocalPosition();
}

void RearLights::OnUpdate() {
    const auto* vehicle = Get<RearWheelDrive>();
    if (!vehicle) return;
    for (SceneObject* light : lights)
        if (light) light->SetActive(vehicle->isBraking);
}

void TrackScroll::OnUpdate() {
    auto* shown = Get<Renderer>();
    Material* material = shown ? shown->OwnMaterial() : nullptr;
    if (!material) return;
    const Vector2 offset(float(-Clock::Time() * scrollspeed), 0);
    // Both maps get the same offset, or the bumps would slide over the colours.
    material->SetOffset("_MainTex", offset);
    material->SetOffset("_BumpMap", offset);
}

DESCRIBE(RaycastWheelPos, Component) {
    FIELDS(distance, lerpSpeed);
}
DESCRIBE(CloneRotation, Component) {
    FIELDS(target);
}
DESCRIBE(CenterOfMass, Component) {}
DESCRIBE(RearLights, Component) {
    FIELDS(lights);
}
DESCRIBE(TrackScroll, Component) {
    FIELDS(scrollspeed);
}
