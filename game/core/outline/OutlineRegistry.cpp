/*
 * Keeps a table from small numbers to outlined materials and a map of the renderers that use them.
 * Registering a renderer finds or hands out a number for its material and writes it into the
 * renderer's shader values; unregistering writes 0 back. Numbers are not freed by unregistering
 * itself, so a cleanup has to follow it.
 */
#include "game/core/outline/OutlineRegistry.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "game/core/outline/OutlineTracker.h"
#include "game/core/outline/UniversalShaderUtility.h"

using namespace engine;

namespace {

void SetIdOnRenderer(Renderer& renderer, int id) {
    constexpr int Replace = 2;  // what the stencil does where the renderer is drawn
    ShaderValues values = renderer.GetValues();
    values.Set("_OutlineId", double(id));
    values.Set("_OutlineStencilRef", double(id));
    // Number 0 also resets the stencil operation, so the same function undoes a registration.
    values.Set("_OutlineStencilPass", double(id ? Replace : 0));
    renderer.SetValues(values);
}

}  // namespace

bool OutlineRegistry::IsOutlined(const Material* material) {
    return material && material->HasKeyword(UniversalShaderUtility::ShaderOutlineKeyword) &&
           material->GetFloat(UniversalShaderUtility::OutlineEnabledParam) > 0.5f;
}

bool OutlineRegistry::IsOutlined(const Renderer& renderer) {
    return std::ranges::any_of(renderer.Materials(), [](const Ref<Material>& one) { return IsOutlined(one.Get()); });
}

void OutlineRegistry::TryRegisterRenderer(Renderer& renderer) {
    if (!renderer.IsOn()) return;
    int id = 0;
    for (Material* material : renderer.Materials())
        if (IsOutlined(material))
            if (const int assigned = GetOrAssignId(*material)) id = assigned;  // the last one counts
    // Without a number the renderer stays out of the map, be it for want of an outlined material
    // or of a free slot.
    if (!id) return;
    SetIdOnRenderer(renderer, id);
    _outlinedRenderers[renderer.Id()] = &renderer;
    renderer.Host()->GetOrAdd<OutlineTracker>();
}

bool OutlineRegistry::UnregisterRenderer(Renderer& renderer) {
    if (!_outlinedRenderers.Remove(renderer.Id())) return false;
    SetIdOnRenderer(renderer, 0);
    return true;
}

int OutlineRegistry::IdOf(const Material& material) const {
    const auto found = std::ranges::find_if(_idToMat, [&](const auto& one) { return one == &material; });
    return found == _idToMat.end() ? 0 : int(found - _idToMat.begin());
}

int OutlineRegistry::GetOrAssignId(Material& material) {
    if (const int known = IdOf(material)) return known;
    // The search starts at slot 1 because slot 0 stays empty: its index is the answer for "no
    // number".
    const auto free = std::find(_idToMat.begin() + 1, _idToMat.end(), nullptr);
    if (free == _idToMat.end()) {
        Log::Warning("[UniversalOutlineEffect] Max 255 materials.");
        return 0;
    }
    *free = &material;
    return int(free - _idToMat.begin());
}

// Marks the numbers still in use, then frees the rest. If two renderers share number 3, it
// survives the first one's removal and is freed after the second's.
std::vector<int> OutlineRegistry::CleanupUnusedMaterialIds() {
    std::array<bool, IdCount> isUsed{};
    for (const auto& [key, renderer] : _outlinedRenderers)
        if (renderer)
            for (const Material* material : renderer->Materials())
                if (IsOutlined(material)) isUsed[IdOf(*material)] = true;
    std::vector<int> freed;
    for (int id = 1; id < IdCount; ++id)
        if (_idToMat[id] && !isUsed[id]) {
            _idToMat[id] = nullptr;
            freed.push_back(id);
        }
    return freed;
}
