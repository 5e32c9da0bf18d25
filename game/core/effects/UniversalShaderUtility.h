#pragma once
#include "engine/core/Static.h"
#include "engine/render/Material.h"

/// The features of the game's own shader.
class UniversalShaderUtility {
public:
    class ShaderFeatureManager {
    public:
        void UpdateMaterialInstance(engine::Material* material) { (void)material; }
    };

    /// The one shared manager.
    static ShaderFeatureManager& FeatureManager() { return manager; }

private:
    static inline engine::Static<ShaderFeatureManager> manager;
};
