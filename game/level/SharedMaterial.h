#pragma once
#include "engine/render/Renderer.h"
#include "game/level/Refs.h"

/// The first renderer's own material, which all of them show from now on: one write changes them all. Null for none.
inline engine::Material* ShareMaterial(const Refs<engine::Renderer>& renderers) {
    engine::Material* shared = nullptr;
    for (engine::Renderer* renderer : renderers) {
        if (!renderer) continue;
        if (!shared) {
            shared = renderer->OwnMaterial();
            continue;
        }
        std::vector<engine::Ref<engine::Material>> materials = renderer->Materials();
        materials.resize(std::max<size_t>(materials.size(), 1));
        materials.front() = shared;
        renderer->SetMaterials(std::move(materials));
    }
    return shared;
}
