#pragma once
#include <vector>

#include "engine/physics/Body.h"

/// Loose pieces of a figure, such as a hat, that fly off at the first hit of a bone.
class RagdollElement : public engine::Component {
public:
    engine::Ref<engine::Body> mainRigid;  ///< whose speed they take along
    std::vector<engine::Ref<engine::Body>> detachElements;

    void OnStart() override;

private:
    void BoneHit();
};
