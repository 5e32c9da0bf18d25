#pragma once
#include <array>
#include <unordered_set>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/render/Renderer.h"

/// Which renderers are outlined, and the small number of each material that asks for it.
/// Renderers of one material share its number; it is written into their values for the mask's shader.
class OutlineRegistry {
public:
    static constexpr int IdCount = 256;  ///< 0 stands for no outline

    static bool IsOutlined(const engine::Material* material);
    static bool IsOutlined(const engine::Renderer& renderer);

    /// Nothing for a renderer that is off or has no outlined material.
    void TryRegisterRenderer(engine::Renderer& renderer);
    /// False when it was not registered.
    bool UnregisterRenderer(engine::Renderer& renderer);
    /// Frees the numbers that no registered renderer needs any more, and names them.
    std::vector<int> CleanupUnusedMaterialIds();

    const engine::Map<uint32_t, engine::Ref<engine::Renderer>>& Renderers() const { return _outlinedRenderers; }
    /// Null for a free number.
    const engine::Material* MaterialOf(int id) const { return _idToMat[id]; }
    /// 0 when it has none.
    int IdOf(const engine::Material& material) const;

    std::unordered_set<uint32_t> _knownRendererIds;  ///< renderers looked at, outlined or not

private:
    int GetOrAssignId(engine::Material& material);

    engine::Map<uint32_t, engine::Ref<engine::Renderer>> _outlinedRenderers;
    std::array<engine::Ref<engine::Material>, IdCount> _idToMat;
};
