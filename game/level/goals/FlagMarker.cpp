#include "game/level/goals/FlagMarker.h"

#include "game/core/audio/SfxManager.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void FlagMarker::Show(const Vector3& pos, SceneObject* parent) {
    if (auto* sfx = SfxManager::Instance()) sfx->PlaySound(SfxManager::ClipType::flag);
    particles->Emit(50);
    const auto* camera = CameraMove::Instance();
    Host()->SetPose(pos, Quaternion::Euler(0, camera ? camera->Host()->Angles().y : 0, 0));
    Host()->SetParent(parent);
    anim->Play();
    boxCollider->isTrigger = false;
    rigidbody->kinematic = true;
}

DESCRIBE(FlagMarker, Component) {
    FIELDS(anim, particles, boxCollider, rigidbody);
}
