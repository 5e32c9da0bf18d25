/*
 * Three independent ways to turn an object each frame: towards a target or the main camera, along
 * its own movement, and along the line between two points. The first may hide its object for a
 * while and sets itself up when that time is over.
 */
#include "game/level/motion/LookAtTarget.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void LookAtTarget::OnCreate() {
    if (objectActivationDelay <= 0) return Initialize();
    Host()->SetActive(false);
    // The delayed call has to show the object again, and the setup waits for it too.
    CallAfter(objectActivationDelay, &LookAtTarget::EnableObject);
}

void LookAtTarget::EnableObject() {
    Host()->SetActive(true);
    Initialize();
}

void LookAtTarget::Initialize() {
    // Looked up even with a custom target, because `OnUpdate` falls back to the camera whenever
    // that target is null.
    if (const Camera* camera = Camera::Main()) mainCamera = camera->Host();
    if (customTarget || mainCamera) return;
    Log::Error(Describe() + " has neither a target nor a main camera to look at.");
    SetEnabled(false);
}

void LookAtTarget::OnUpdate() {
    const SceneObject* target = customTarget ? customTarget : mainCamera;
    // An object has no direction to its own position, as when the main camera carries this
    // component.
    if (!target || target == Host()) return;
    Host()->LookAt(target->Position());
    // `LookAt` sets the rotation anew each frame, so the offset doesn't add up.
    Host()->Turn(rotateOffset);
}

void LookAtDirection::OnCreate() {
    lastPos = Position();
    dir = Host()->Forward();
}

void LookAtDirection::OnUpdate() {
    // The direction is the one measured in the frame before. In the first frame it is the object's
    // own forward from `OnCreate`.
    if (dir != Vector3::Zero)  // at rest it stays as it is
        SetRotation(Blend(Rotation(), Quaternion::Look(dir), 2 * Clock::SmoothFrameTime()));
    dir = Position() - lastPos;
    lastPos = Position();
}

void LookAtDoubleSide::OnUpdate() {
    const auto* vehicle = Get<RearWheelDrive>();
    // The object looks from `b` towards `a`, and the vehicle's up direction settles the roll.
    if (vehicle && a && b) SetRotation(Quaternion::Look(a->Position() - b->Position(), vehicle->Host()->Up()));
}

DESCRIBE(LookAtTarget, Component) {
    FIELDS(customTarget, rotateOffset, objectActivationDelay);
}
DESCRIBE(LookAtDirection, Component) {}
DESCRIBE(LookAtDoubleSide, Component) {
    FIELDS(a, b);
}
