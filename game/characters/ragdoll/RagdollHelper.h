#pragma once
#include "engine/scene/Component.h"

/// Gives a ragdoll the pose of an animated figure of the same build.
class RagdollHelper : public engine::Component {
public:
    engine::Ref<engine::SceneObject> animTransform, rigidTransform;  ///< the roots of both

    void SetRigidRagdoll();
};
