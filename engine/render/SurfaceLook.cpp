/*
 * Boils the values of a renderer, its material, the shader and the scene down to one SurfaceLook.
 * Of starts from the shader's program and blending and then lets single values such as "_SrcBlend"
 * or "_ZWrite" replace them, so the order of its steps matters. Values does the lookups; Plain
 * goes without them and takes a fixed look blended by alpha.
 */
#include "engine/render/SurfaceLook.h"

namespace engine {

namespace {

/// Looks a value up where it counts first: renderer, material, shader, scene.
class Values {
public:
    Values(const Material& material, const ShaderValues& overrides, const ShaderValues& global)
        : material(material), shader(material.GetShader()), overrides(overrides), global(global) {}

    const Shader* GetShader() const { return shader; }

    template <class T>
    const T* Find(Map<std::string, T> ShaderValues::*kind, PropertyId id) const {
        if (const T* found = (overrides.*kind).Find(id.Name())) return found;
        if (const T* found = (material.Values().*kind).Find(id.Name())) return found;
        // A property that the shader lists doesn't take the scene's value: null sends the getters
        // on to the shader's default. Only unlisted names reach the scene.
        return Listed(id) ? nullptr : (global.*kind).Find(id.Name());
    }
    const ShaderProperty* Listed(PropertyId id) const { return shader ? shader->properties.Find(id.Name()) : nullptr; }

    Color GetColor(PropertyId id) const {
        if (const Color* found = Find(&ShaderValues::colors, id)) return *found;
        const ShaderProperty* listed = Listed(id);
        return listed ? listed->color : Color::White;
    }
    float GetNumber(PropertyId id, float otherwise) const {
        if (const double* found = Find(&ShaderValues::numbers, id)) return float(*found);
        const ShaderProperty* listed = Listed(id);
        return listed ? float(listed->number) : otherwise;
    }

private:
    const Material& material;
    const Shader* shader;
    const ShaderValues &overrides, &global;
};

/// A tint that is switched on covers the surface by its alpha; else it dyes it.
Color Tinted(const Color& color, const Color& tint, bool covers) {
    // Covering keeps the alpha of the colour, while dyeing multiplies the alphas as well.
    return covers ? Lerp(color, tint, tint.a).WithAlpha(color.a) : color * tint;
}

/// The picture of a ring fades on its way round, so that a cut leaves the part open that its angle names.
float RingCut(float openDegrees) {
    constexpr float lowest = 0.002f;  // what the picture leaves empty stays unseen
    // 90 degrees give a cut of 0.25; 0 degrees give 0.002 instead of 0.
    return std::max(openDegrees / 360, lowest);
}

void SetBlend(SurfaceLook& look, Shader::Blend blend) {
    // None keeps the opaque defaults of the look: source 1, target 0, depth written.
    if (blend == Shader::Blend::None) return;
    look.source = 5;
    look.target = blend == Shader::Blend::Alpha ? 10 : 1;
    look.writesDepth = false;
}

}  // namespace

SurfaceLook SurfaceLook::Of(const Material* material, const ShaderValues& overrides, const ShaderValues& global) {
    static const PropertyId color = "_Color", tintColor = "_TintColor", tint = "_Tint", picture = "_MainTex",
                            cut = "_Cutoff", source = "_SrcBlend", target = "_DstBlend", depth = "_ZWrite",
                            alpha = "_Alpha", alphaModifier = "AlphaModifierText", ring = "_Arc2", depthTest = "_ZTest",
                            tileMetres = "_TileMetres";
    constexpr float always = 8;
    SurfaceLook look;
    if (!material) {
        look.color = Color::Grey;
        return look;
    }
    const Values values(*material, overrides, global);
    if (const Shader* shader = values.GetShader()) {
        look.program = shader->program;
        SetBlend(look, shader->blend);
    }
    look.queue = material->RenderQueue();
    // A colour found nowhere is white, so dyeing with it changes nothing.
    look.color = Tinted(values.GetColor(color), values.GetColor(tintColor), material->HasKeyword("USE_TINT")) *
                 values.GetColor(tint);
    look.color.a *= values.GetNumber(alpha, 1) * values.GetNumber(alphaModifier, 1);
    if (const ShaderValues::Picture* found = values.Find(&ShaderValues::pictures, picture)) {
        look.texture = found->texture;
        look.offset = found->offset;
        look.scale = found->scale;
        look.tileMetres = values.GetNumber(tileMetres, 0);
    }
    if (material->HasKeyword("_ALPHATEST_ON")) look.alphaCut = values.GetNumber(cut, 0.5f);
    // Stands after the alpha test because the angle of a ring replaces the cutoff.
    if (values.Listed(ring)) look.alphaCut = RingCut(values.GetNumber(ring, 0));
    // What the shader's blending chose is the fallback. With neither a value nor a listed
    // property, a shader that blends by alpha keeps 5 here and 10 for the target.
    look.source = int(values.GetNumber(source, float(look.source)));
    // The program doesn't multiply by alpha, so the blending has to.
    if (look.source == 1 && material->HasKeyword("_ALPHAPREMULTIPLY_ON")) look.source = 5;
    look.target = int(values.GetNumber(target, float(look.target)));
    // The flag goes in as 0 or 1 when no value is found; any number but 0 turns depth writing on.
    look.writesDepth = values.GetNumber(depth, look.writesDepth) != 0;
    // A missing value reads as 0, which differs from 8, so the surface is then tested against
    // depth as usual.
    look.isBeforeAll = values.GetNumber(depthTest, 0) == always;
    return look;
}

SurfaceLook SurfaceLook::Plain() {
    SurfaceLook look;
    look.program = Shader::Program::Unlit;
    look.queue = 3000;
    SetBlend(look, Shader::Blend::Alpha);
    return look;
}

}  // namespace engine
