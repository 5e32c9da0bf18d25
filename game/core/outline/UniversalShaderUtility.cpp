/*
 * Decides which features of the game's shader a material gets within its cost limit. The manager
 * reads a material's settings into its feature table, sums the costs and drops features in order
 * of rising value until the limit is met. Nothing reaches the material's keywords until
 * SetAllKeywords writes the result, so reading and optimizing have to come before it. The table,
 * flags and blend mode are kept between calls and describe the material read last.
 */
#include "game/core/outline/UniversalShaderUtility.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/render/Renderer.h"

using namespace engine;
using Utility = UniversalShaderUtility;
using Manager = Utility::ShaderFeatureManager;
using Name = Utility::FeatureName;

// Several names share one bit, as the three colour modes do. Lighting and fog names have no bit
// and give None, so toggling them leaves the mask as it is.
Utility::FeatureFlags Utility::NameToFlag(Name name) {
    switch (name) {
        case Name::Color:
        case Name::VertexColor:
        case Name::ColorAndVertexColor:
            return Color;
        case Name::MainTexture:
            return MainTexture;
        case Name::NormalMap:
            return NormalMap;
        case Name::CubemapReflection:
        case Name::SkyboxReflection:
            return CubeReflection;
        case Name::Outline:
            return Outline;
        case Name::Tint:
            return Tint;
        default:
            return None;
    }
}

bool Utility::IsUsingMobileUniversalShader(const Material& material) {
    const Shader* shader = material.GetShader();
    return shader && shader->name == ShaderName;
}

bool Utility::IsFeatureEnabled(const Material& material, FeatureFlags feature) {
    // The mask tells what was asked for, not whether the manager later dropped the feature for its
    // cost.
    if (IsUsingMobileUniversalShader(material)) return material.GetInt("_FeatureMask") & feature;
    Log::Error("This material doesn't use mobile universal shader!");
    return false;
}

// Looks at the first material of each renderer only, and lists a material once for every renderer
// that uses it.
std::vector<Material*> Utility::FindAllValidMaterials() {
    std::vector<Material*> found;
    for (const Renderer* renderer : FindAll<Renderer>()) {
        Material* material = renderer->FirstMaterial();
        if (material && IsUsingMobileUniversalShader(*material)) found.push_back(material);
    }
    return found;
}

// Each row holds cost, value, fallback and keyword. Replacing BlinnPhong by its fallback Lambert,
// for example, lowers the cost from 130 to 120.
Manager::ShaderFeatureManager()
    : shaderFeatures{{Name::LightingUnlit, {100, -1, Name::None, "LIGHTING_UNLIT"}},
                     {Name::LightingVertexLit, {110, -1, Name::None, "LIGHTING_VERTEXLIT"}},
                     {Name::LightingLambert, {120, -1, Name::None, "LIGHTING_LAMBERT"}},
                     {Name::LightingBlinnPhong, {130, 70, Name::LightingLambert, "LIGHTING_BLINNPHONG"}},
                     {Name::LightingOrenNayar, {140, 70, Name::LightingLambert, "LIGHTING_ORENNAYAR"}},
                     {Name::Color, {10, -2, Name::None, ShaderColorKeyword}},
                     {Name::VertexColor, {10, -2, Name::None, "USE_VC"}},
                     {Name::ColorAndVertexColor, {10, -2, Name::None, "USE_COLOR_AND_VC"}},
                     {Name::MainTexture, {50, -3, Name::None, "USE_TEXTURE"}},
                     {Name::NormalMap, {100, 50, Name::None, "USE_BUMPMAP"}},
                     {Name::CubemapReflection, {50, 30, Name::None, "USE_REFLECTIONS"}},
                     {Name::SkyboxReflection, {40, 30, Name::None, "USE_SKYBOX"}},
                     {Name::Fog, {10, -1, Name::None, "DISABLE_FOG"}},
                     {Name::VerticalFog, {10, 20, Name::None, "USE_VERTICAL_FOG"}},
                     {Name::Outline, {20, 10, Name::None, ShaderOutlineKeyword}},
                     {Name::Tint, {5, 5, Name::None, ShaderTintKeyword}}} {}

void Manager::UpdateMaterialInstance(Material* material) {
    currentMaterial = material;
    // Reading must come before optimizing, since it marks the enabled features and clears what an
    // earlier optimization decided. With a null material it returns at once and the old table
    // stays.
    ReadFeatures();
    if (material) OptimizeToLod(material->GetInt("_LodLimit"));
}

void Manager::ReadFeatures(const Material* material) {
    if (!material) material = currentMaterial;
    if (!material) return;
    featureFlags = material->GetInt("_FeatureMask");
    blendMode = BlendMode(material->GetInt("_BlendMode"));
    const auto has = [this](FeatureFlags flag) { return (featureFlags & flag) != 0; };

    const auto lighting = LightingMode(material->GetInt("_LightMode"));
    // The mode equals at most one of these, so no two lighting keywords are enabled together.
    SetFeatureEnabled(Name::LightingUnlit, lighting == LightingMode::Unlit);
    SetFeatureEnabled(Name::LightingVertexLit, lighting == LightingMode::VertexLit);
    SetFeatureEnabled(Name::LightingLambert, lighting == LightingMode::Lambert);
    SetFeatureEnabled(Name::LightingBlinnPhong, lighting == LightingMode::BlinnPhong);
    SetFeatureEnabled(Name::LightingOrenNayar, lighting == LightingMode::OrenNayar);

    const auto color = ColorMode(material->GetInt("_ColorMode"));
    // A custom colour of plain white is treated as no colour, which saves its cost.
    const bool isColored = material->GetColor("_Color") != engine::Color::White;
    SetFeatureEnabled(Name::Color, color == ColorMode::Custom && has(Color) && isColored);
    SetFeatureEnabled(Name::VertexColor, color == ColorMode::Vertex && has(Color));
    SetFeatureEnabled(Name::ColorAndVertexColor, color == ColorMode::CustomAndVertex && has(Color));

    // A normal map counts only with the per-pixel lighting modes; for unlit or vertex-lit
    // materials it is left out even if its bit and texture are set.
    const bool isLitPerPixel = lighting != LightingMode::Unlit && lighting != LightingMode::VertexLit;
    SetFeatureEnabled(Name::MainTexture, material->GetTexture("_MainTex") && has(MainTexture));
    SetFeatureEnabled(Name::NormalMap, material->GetTexture("_BumpMap") && has(NormalMap) && isLitPerPixel);

    const auto reflection = ReflectionSource(material->GetInt("_ReflMode"));
    // The mode, the bit and the texture are all needed here, whereas the skybox reflection below
    // needs no texture of the material.
    SetFeatureEnabled(Name::CubemapReflection,
                      reflection == ReflectionSource::Cubemap && material->GetTexture("_Cube") && has(CubeReflection));
    SetFeatureEnabled(Name::SkyboxReflection, reflection == ReflectionSource::Skybox && has(CubeReflection));

    SetFeatureEnabled(Name::Fog, material->GetInt("_FogDisabled") != 0);
    SetFeatureEnabled(Name::VerticalFog,
                      VerticalFogMode(material->GetInt("_VerticalFogMode")) == VerticalFogMode::Enabled);
    SetFeatureEnabled(Name::Outline, has(Outline));
    SetFeatureEnabled(Name::Tint, has(Tint));
}

// Goes from the lowest value up and drops features while the total is above the limit. Take
// BlinnPhong 130, main texture 50, normal map 100 and outline 20, 300 in all, with a limit of 200.
// The texture is kept for its negative value, the outline goes (280), then the normal map (180),
// and BlinnPhong stays. With a limit of 170 BlinnPhong goes too and Lambert comes in: 180 - 130 +
// 120 = 170.
void Manager::OptimizeToLod(int maximumLod) {
    std::vector<ShaderFeature*> enabled;
    for (auto& [name, feature] : shaderFeatures)
        if (feature.isEnabled) enabled.push_back(&feature);
    std::ranges::stable_sort(enabled, {}, &ShaderFeature::qualityImpact);

    int total = MaxCurrentLod();
    for (ShaderFeature* feature : enabled) {
        // Negative values sort first but are kept even above the limit, so the total can stay too
        // high when nothing else is left to drop.
        feature->isUsed = total <= maximumLod || feature->qualityImpact < 0;
        if (feature->isUsed) continue;
        total -= feature->lodImpact;
        if (feature->fallbackFeature == Name::None) continue;
        ShaderFeature& fallback = At(feature->fallbackFeature);
        // The fallback becomes used without being enabled, so MaxCurrentLod does not count it and
        // its cost is added to the total here.
        fallback.isUsed = true;
        total += fallback.lodImpact;
    }
}

int Manager::MaxCurrentLod() const {
    int sum = 0;
    for (const auto& [name, feature] : shaderFeatures)
        if (feature.isEnabled) sum += feature.lodImpact;
    return sum;
}

void Manager::SetFeatureEnabled(Name name, bool state) {
    At(name).isEnabled = state;
    // Setting both flags wipes the result of the last optimization, including a fallback that was
    // switched on by it.
    At(name).isUsed = state;
}

// Turns the value into a rank in which features that are never dropped come out high: 70 stays 70,
// while -3 becomes 300.
int Manager::GetFeatureQualitySortingValue(Name name) const {
    const int impact = At(name).qualityImpact;
    return impact >= 1 ? impact : -100 * impact;
}

// What dropping the feature really saves when its fallback steps in: 140 - 120 = 20 for OrenNayar.
// Without a fallback the answer is 0, not the full cost.
int Manager::GetFallbackLodDifference(Name name) const {
    const ShaderFeature& feature = At(name);
    return feature.fallbackFeature == Name::None ? 0 : feature.lodImpact - At(feature.fallbackFeature).lodImpact;
}

void Manager::SetFeatureToggleValue(Name name, bool state) {
    const int flag = NameToFlag(name);
    // With the outline's bit 16, a mask of 3 becomes 19 when switched on and 3 again when switched
    // off. The feature table does not follow until ReadFeatures runs again.
    featureFlags = state ? featureFlags | flag : featureFlags & ~flag;
    if (currentMaterial) currentMaterial->SetInt("_FeatureMask", featureFlags);
}

// A material given here receives the features, mask and blend mode read last, even if they came
// from another material.
void Manager::SetAllKeywords(Material* material) {
    if (!material) material = currentMaterial;
    if (!material) return;
    SetupMaterialWithBlendMode(*material, blendMode);
    for (const auto& [name, feature] : shaderFeatures) SetKeyword(*material, name);
    material->SetInt("_FeatureMask", featureFlags);
    // The mask above keeps the wish for an outline, while this value tells whether it survived the
    // optimization.
    material->SetInt("_OutlineUsed", IsFeatureUsed(Name::Outline));
}

void Manager::SetupMaterialWithBlendMode(Material& material, BlendMode newBlendMode) {
    enum BlendFactor { Zero = 0, One = 1, SourceAlpha = 5, OneMinusSourceAlpha = 10 };
    struct Look {
        const char* tag;
        BlendFactor source, target;
        bool writesDepth;
        const char* keyword;
        int queue;  ///< -1: the shader's own
    };
    static constexpr Look looks[] = {{"", One, Zero, true, "", -1},
                                     {"TransparentCutout", One, Zero, true, "_ALPHATEST_ON", 2450},
                                     {"Transparent", SourceAlpha, OneMinusSourceAlpha, false, "_ALPHABLEND_ON", 3000},
                                     {"Transparent", One, OneMinusSourceAlpha, false, "_ALPHAPREMULTIPLY_ON", 2450}};
    // The mode was cast from a material's integer, so it may lie outside the table; the material
    // then keeps its settings.
    if (newBlendMode < BlendMode::Opaque || newBlendMode > BlendMode::Transparent) return;

    const Look& look = looks[int(newBlendMode)];
    material.SetTag("RenderType", look.tag);
    material.SetInt("_SrcBlend", look.source);
    material.SetInt("_DstBlend", look.target);
    material.SetInt("_ZWrite", look.writesDepth);
    // Goes through all three, so that the keyword of an earlier mode does not stay on beside the
    // new one.
    for (const std::string_view keyword : {"_ALPHATEST_ON", "_ALPHABLEND_ON", "_ALPHAPREMULTIPLY_ON"})
        if (keyword == look.keyword)
            material.EnableKeyword(keyword);
        else
            material.DisableKeyword(keyword);
    const int shift = material.Has("_RenderQueueDiff") ? material.GetInt("_RenderQueueDiff") : 0;
    // A shift of 10 moves queue 2450 to 2460. Opaque materials pass -1 on as it is, because a
    // shift would turn it into a real queue number.
    material.SetRenderQueue(look.queue < 0 ? -1 : look.queue + shift);
}

void Manager::SetKeyword(Material& material, Name name) const {
    const ShaderFeature& feature = At(name);
    // Follows isUsed and not isEnabled, so a dropped feature loses its keyword and a fallback gets
    // one.
    if (feature.isUsed)
        material.EnableKeyword(feature.shaderKeyword);
    else
        material.DisableKeyword(feature.shaderKeyword);
}
