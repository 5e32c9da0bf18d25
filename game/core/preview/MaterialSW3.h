#pragma once
#include <vector>

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

/// Changes the material of its renderer with the space key.
class MaterialSW3 : public engine::Component {
public:
    std::vector<engine::Ref<engine::Material>> mats;
    int next = 0;

    void OnUpdate() override;
};
