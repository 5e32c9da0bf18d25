#include "game/level/goals/FlagMarker.h"

#include "game/core/audio/SfxManager.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void FlagMarker::Show(const Vector3& pos, SceneObject* parent) {
    if (auto* sfx = SfxManager::Instance()) sfx->PlaySound(SfxManager::ClipType::flag);
    particles->Emit(50);
    const auto* camera = CameraMove::Instance();
    Host()->SetPose(pos, Quaternion::Euler(0, camera ? camera->Host()->Angles().y : 0, 0));
    // A rail is stretched far more in length than in width and would pull a turned flag askew.
    SceneObject* holder = SceneObject::Create("Flag holder", parent);
    const Vector3 scale = parent ? parent->WorldScale() : Vector3::One;
    holder->SetLocalScale({1 / scale.x, 1 / scale.y, 1 / scale.z});
    Host()->SetParent(holder);
    anim->Play();
    boxCollider->isTrigger = false;
    rigidbody->kinematic = true;
}

DESCRIBE(FlagMarker, Component) {
    FIELDS(anim, particles, boxCollider, rigidbody);
}
