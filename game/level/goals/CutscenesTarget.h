#pragma once
#include "engine/core/Static.h"
#include "engine/physics/Body.h"

/// Marks the ragdoll that a cutscene copies.
class CutscenesTarget : public engine::Component {
public:
    static inline engine::Static<engine::Ref<CutscenesTarget>> Ins;  ///< the one created last

    engine::Ref<engine::SceneObject> ragdoll;
    engine::Ref<engine::Body> pelvis;
    engine::Ref<engine::Body> rigidAnchor;  ///< where it hangs

    void OnCreate() override { Ins = this; }
};
