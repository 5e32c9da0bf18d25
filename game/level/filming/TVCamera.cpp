/*
 * Places a camera relative to what the gameplay camera follows. When SetCamera is told to ride,
 * the camera becomes a child of that object and this component turns itself off. When told to
 * trail, the camera has no parent and OnLateUpdate eases it towards the offset.
 */
#include "game/level/filming/TVCamera.h"

#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

/// What the gameplay camera follows; null when there is nothing.
static SceneObject* Followed() {
    const auto* gameplay = CameraMove::Instance();
    return gameplay ? gameplay->target : nullptr;
}

void TVCamera::SetCamera(bool lerp, const Vector3& delta, float speed) {
    lerpSpeed = speed;
    cam->SetEnabled(true);
    trans->SetParent(lerp ? nullptr : Followed());
    if (lerp) {
        lerpTargetDelta = delta;
        trans->SetRotation({});
    } else {
        trans->SetLocalPose(delta, {});
    }
    SetEnabled(lerp);
}

void TVCamera::OnLateUpdate() {
    const SceneObject* target = Followed();
    if (!target) return;
    // The offset turns with the target, so the camera swings round when the target does.
    lerpTargetPos = target->PointToWorld(lerpTargetDelta);
    // At speed 12 and a frame of 1/60 s it covers a fifth of the remaining way.
    trans->SetPosition(Lerp(trans->Position(), lerpTargetPos, lerpSpeed * Clock::FrameTime()));
    trans->LookAt(target->Position());
}

DESCRIBE(TVCamera, Component) {
    FIELDS(trans, cam, lerpSpeed);
}
