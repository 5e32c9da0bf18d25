#pragma once
#include "engine/render/Material.h"

namespace engine {

/// What the renderer's programs need to know of a surface: worked out from the values of a renderer, its material, the
/// shader and the scene.
struct SurfaceLook {
    Shader::Program program = Shader::Program::Lit;
    Color color = Color::White;
    Ref<Texture> texture;
    Vector2 offset, scale{1, 1};
    float tileMetres = 0;        ///< the picture lies over the world, once in so many metres; 0: it follows the form
    float alphaCut = 0;          ///< less alpha is not drawn
    int source = 1, target = 0;  ///< blending: 0 zero, 1 one, 5 source alpha, 10 one minus source alpha
    bool writesDepth = true;
    bool isBeforeAll = false;  ///< drawn over what lies nearer, but in right order with its like
    int queue = 2000;

    bool IsBlended() const { return target != 0; }

    /// Without a material: grey.
    static SurfaceLook Of(const Material* material, const ShaderValues& overrides, const ShaderValues& global);
    /// For sprites, texts and effects without a material.
    static SurfaceLook Plain();
};

}  // namespace engine
