#pragma once
#include "engine/physics/Body.h"
#include "engine/scene/Component.h"

/// A ragdoll of physics bodies only, without a rider's rules.
class RagdollSimpleController : public engine::Component {
public:
    bool canTriggerWin = false;
    engine::Ref<engine::Body> mainRigid;

    /// Freezes the ragdoll for the shredder.
    void PrepareForShredd(const engine::Vector3& position, const engine::Quaternion& rotation, bool pullParts) {
        (void)position, (void)rotation, (void)pullParts;
    }
};
