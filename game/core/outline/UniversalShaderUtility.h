#pragma once
#include <string_view>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Static.h"
#include "engine/render/Material.h"

/// The features of the game's own shader: their names, what they cost, and which of them a material can afford.
class UniversalShaderUtility {
public:
    static constexpr const char* ShaderName = "CustomMobile/Universal";
    static constexpr const char* ShaderColorKeyword = "USE_COLOR";
    static constexpr const char* ShaderOutlineKeyword = "USE_OUTLINE";
    static constexpr const char* ShaderTintKeyword = "USE_TINT";
    static constexpr const char* OutlineEnabledParam = "_OutlineEnabled";
    static constexpr const char* OutlineColorParam = "_OutlineColor";
    static constexpr const char* OutlineWidthParam = "_OutlineWidth";
    static constexpr const char* OutlineFadeParam = "_OutlineFade";
    static constexpr const char* TintColorParam = "_TintColor";

    enum class BlendMode { Opaque, Cutout, Fade, Transparent };
    enum class LightingMode { Unlit, VertexLit, Lambert, BlinnPhong, OrenNayar };
    enum class ColorMode { Custom, Vertex, CustomAndVertex };
    enum class FogMode { Enabled, Disabled };
    enum class VerticalFogMode { Off, Enabled };
    enum class ReflectionSource { Cubemap, Skybox };
    /// Bits of the material's "_FeatureMask".
    enum FeatureFlags : int {
        None = 0,
        Color = 1,
        MainTexture = 2,
        NormalMap = 4,
        CubeReflection = 8,
        Outline = 16,
        Tint = 32
    };
    enum class FeatureName {
        None,
        LightingUnlit,
        LightingVertexLit,
        LightingLambert,
        LightingBlinnPhong,
        LightingOrenNayar,
        Color,
        VertexColor,
        ColorAndVertexColor,
        MainTexture,
        NormalMap,
        CubemapReflection,
        SkyboxReflection,
        Fog,  ///< stands for fog switched off
        VerticalFog,
        Outline,
        Tint
    };

    /// Reads which features a material has and drops the least valuable ones until it costs no more than it may.
    class ShaderFeatureManager {
    public:
        struct ShaderFeature {
            int lodImpact = 0;      ///< cost
            int qualityImpact = 0;  ///< value; below 0: never dropped
            FeatureName fallbackFeature = FeatureName::None;
            const char* shaderKeyword = "";
            bool isEnabled = false;  ///< the material has it
            bool isUsed = false;     ///< and can afford it
        };

        ShaderFeatureManager();

        /// Changes only what is known here; `SetAllKeywords` writes to a material.
        void UpdateMaterialInstance(engine::Material* material);
        /// None: the current material; so too below.
        void ReadFeatures(const engine::Material* material = nullptr);
        void OptimizeToLod(int maximumLod);
        int MaxCurrentLod() const;

        // A name must be that of a feature.
        void SetFeatureEnabled(FeatureName name, bool state);
        bool IsFeatureEnabled(FeatureName name) const { return At(name).isEnabled; }
        bool IsFeatureUsed(FeatureName name) const { return At(name).isUsed; }
        int GetFeatureLodImpact(FeatureName name) const { return At(name).lodImpact; }
        int GetFeatureQualityImpact(FeatureName name) const { return At(name).qualityImpact; }
        int GetFeatureQualitySortingValue(FeatureName name) const;
        int GetFallbackLodDifference(FeatureName name) const;

        bool GetFeatureToggleValue(FeatureName name) const { return featureFlags & NameToFlag(name); }
        void SetFeatureToggleValue(FeatureName name, bool state);

        void SetAllKeywords(engine::Material* material = nullptr);
        static void SetupMaterialWithBlendMode(engine::Material& material, BlendMode newBlendMode);
        void SetKeyword(engine::Material& material, FeatureName name) const;

    private:
        const ShaderFeature& At(FeatureName name) const { return *shaderFeatures.Find(name); }
        ShaderFeature& At(FeatureName name) { return *shaderFeatures.Find(name); }

        engine::Map<FeatureName, ShaderFeature> shaderFeatures;  ///< in the order of the names
        int featureFlags = 0;
        BlendMode blendMode = BlendMode::Opaque;
        engine::Ref<engine::Material> currentMaterial;
    };

    /// The one shared manager.
    static ShaderFeatureManager& FeatureManager() { return manager; }

    static FeatureFlags NameToFlag(FeatureName name);
    static bool IsUsingMobileUniversalShader(const engine::Material& material);
    static bool IsFeatureEnabled(const engine::Material& material, FeatureFlags feature);
    /// The shared materials of the scene that use the shader.
    static std::vector<engine::Material*> FindAllValidMaterials();

private:
    static inline engine::Static<ShaderFeatureManager> manager;
};
