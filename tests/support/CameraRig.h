#pragma once
#include "game/vehicles/cameras/CameraMove.h"
#include "tests/support/Boards.h"

/// The gameplay camera as the main scene has it: a rig with the camera on its child, looking down at the rig.
/// It has started and follows `target`.
inline CameraMove* PlaceCamera(engine::Body* target) {
    engine::SceneObject* rig = engine::SceneObject::Create("Camera rig");
    engine::SceneObject* child = engine::SceneObject::Create("Camera", rig);
    child->SetLocalPose({0, 16, 0}, engine::Quaternion::Euler(90, 0, 0));
    child->Add<engine::Camera>();
    auto* camera = Placed<CameraMove>(rig, [](CameraMove& move) {
        move.deltaVector0 = {0, 12, 0};
        move.deltaVector1 = move.deltaVector2 = {0, 16, 0};
        move.additionalDeltaVectorCloseToTarget = {0, 10, 0};
        move.rotationEulerCloseToTarget = {-60, 40, 0};
        move.additionalDeltaVectorLiveOps = {0, 14, 0};
    });
    camera->targetRigid = target;
    camera->target = target ? target->Host() : nullptr;
    RunFrames(1);
    camera->SetEnabled(true);
    return camera;
}
