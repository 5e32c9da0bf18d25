/*
 * Carries the mirror option from its stored value to the objects that depend on it. A flip stores
 * the new value and then raises an event, which calls `Apply` on each listener; the camera also
 * applies it every frame.
 */
#include "game/core/picture/CameraMirror.h"

using namespace engine;

void CameraMirrorController::FlipMirrorCameraInVertically() {
    SetCameraMirrorVerticalEnabled(!CameraMirrorVerticalEnabled());
    CameraVerticallyMirrorEvent.Raise(CameraMirrorVerticalEnabled());
}

void CameraMirrorListener::OnCreate() {
    Apply(CameraMirrorController::CameraMirrorVerticalEnabled());
    CameraMirrorController::CameraVerticallyMirrorEvent.Subscribe(this, &CameraMirrorListener::Apply);
}

void CameraMirror::Apply(bool isMirrored) {
    auto* camera = Get<Camera>();
    if (!camera) return;
    // Starting afresh keeps repeated calls from adding up: a second factor of -1 on x would undo
    // the first.
    camera->ResetProjection();
    if (isMirrored) camera->SetProjection(camera->Projection() * Matrix4::Pose(Matrix3::Scale({-1, 1, 1}), {}));
}

void CameraMirrorObjectEnabler::Apply(bool isMirrored) {
    for (SceneObject* object : normalMirrorVerticallyObjects)
        if (object) object->SetActive(!isMirrored);
    for (SceneObject* object : flippedMirrorVerticallyObjects)
        if (object) object->SetActive(isMirrored);
}

void CameraMirrorObjectScaler::OnCreate() {
    // An empty entry gets a scale too, so that both lists keep the same indices.
    for (const SceneObject* object : mirrorVerticallyObjects)
        defaultScale.push_back(object ? object->LocalScale() : Vector3::One);
    // Comes last because it calls `Apply`, which would find no scales yet and mirror nothing.
    CameraMirrorListener::OnCreate();
}

void CameraMirrorObjectScaler::Apply(bool isMirrored) {
    for (size_t i = 0; i < defaultScale.size(); ++i)
        if (SceneObject* object = mirrorVerticallyObjects[i])
            object->SetLocalScale(defaultScale[i] * Vector3(isMirrored ? -1 : 1, 1, 1));
}

DESCRIBE(CameraMirrorListener, Component) {}
DESCRIBE(CameraMirror, CameraMirrorListener) {}
DESCRIBE(CameraMirrorButton, Component) {
    OPERATIONS(VerticalCameraMirrorClicked);
}
DESCRIBE(CameraMirrorObjectEnabler, CameraMirrorListener) {
    FIELDS(normalMirrorVerticallyObjects, flippedMirrorVerticallyObjects);
}
DESCRIBE(CameraMirrorObjectScaler, CameraMirrorListener) {
    FIELDS(mirrorVerticallyObjects);
}
