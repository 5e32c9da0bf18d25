/*
 * Collects the objects below both roots with the same filter, which drops inactive ones and
 * effects, and copies the pose of the animated list onto the ragdoll's.
 */
#include "game/characters/ragdoll/RagdollHelper.h"

#include "game/characters/ragdoll/Bones.h"

using namespace engine;

static bool IsLeftOut(const SceneObject& object) {
    return !object.IsActiveSelf() || Bones::IsEffect(object);
}

void RagdollHelper::SetRigidRagdoll() {
    Bones::CopyPose(Bones::Below(*animTransform, IsLeftOut), Bones::Below(*rigidTransform, IsLeftOut));
}

DESCRIBE(RagdollHelper, Component) {
    FIELDS(animTransform, rigidTransform);
    OPERATIONS(SetRigidRagdoll);
}
