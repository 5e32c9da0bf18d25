#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Hides parts of a figure when the level begins.
class TOITOIRagdoll : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> disablePartsOfRigids;

    void OnStart() override;
};
