#pragma once
#include <string>
#include <variant>
#include <vector>

#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Drawing steps that a camera runs in order once it has drawn what it sees. They begin in its own picture.
class CommandList : public Asset {
public:
    struct SetTargetStep {
        Ref<RenderTexture> texture;
    };
    struct ClearTargetStep {
        Color color;
        bool depth;
    };
    struct DrawStep {
        Ref<Renderer> renderer;
        int part;  ///< of the mesh
        Ref<Material> material;
        int pass;
    };
    using Step = std::variant<SetTargetStep, ClearTargetStep, DrawStep>;

    void Clear() { steps.clear(); }
    void SetTarget(RenderTexture* texture) { steps.push_back(SetTargetStep{texture}); }
    void ClearTarget(const Color& color, bool depth = true) { steps.push_back(ClearTargetStep{color, depth}); }
    void Draw(Renderer* renderer, int part, Material* material, int pass = 0) {
        steps.push_back(DrawStep{renderer, part, material, pass});
    }
    const std::vector<Step>& Steps() const { return steps; }

private:
    std::vector<Step> steps;
};

}  // namespace engine
