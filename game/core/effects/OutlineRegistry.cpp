/*
 * Gives outlined materials small ids and writes those ids into the renderers that use them, for
 * the stencil to tell outlines apart. Register looks through a renderer's materials, takes or
 * finds an id in the materials table and remembers the renderer. Unregister clears the renderer's
 * id but leaves the material's slot taken. FreeUnusedIds then empties the slots that no registered
 * renderer needs, so it has to run after the renderers have been unregistered.
 */
#include "game/core/effects/OutlineRegistry.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "game/core/effects/OutlineTracker.h"
#include "game/core/effects/UniversalShaderUtility.h"

using namespace engine;

namespace {

// Starts from the renderer's present values, so that values other than these three stay. Id 0
// takes the mark away: reference and pass both become 0.
void WriteId(Renderer& renderer, int id) {
    constexpr int Replace = 2;  // what the stencil does where the renderer is drawn
    ShaderValues values = renderer.GetValues();
    values.Set("_OutlineId", double(id));
    values.Set("_OutlineStencilRef", double(id));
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

void OutlineRegistry::Register(Renderer& renderer) {
    if (!renderer.IsOn()) return;
    int id = 0;
    for (Material* material : renderer.Materials())
        if (IsOutlined(material))
            if (const int assigned = GetOrAssignId(*material)) id = assigned;  // the last one counts
    if (!id) return;
    WriteId(renderer, id);
    renderers[renderer.Id()] = &renderer;
    renderer.Host()->GetOrAdd<OutlineTracker>();
}

bool OutlineRegistry::Unregister(Renderer& renderer) {
    if (!renderers.Remove(renderer.Id())) return false;
    WriteId(renderer, 0);
    return true;
}

// The id is the material's index in the table, and 0 stands for a material without one.
int OutlineRegistry::IdOf(const Material& material) const {
    const auto found = std::ranges::find_if(materials, [&](const auto& one) { return one == &material; });
    return found == materials.end() ? 0 : int(found - materials.begin());
}

int OutlineRegistry::GetOrAssignId(Material& material) {
    if (const int known = IdOf(material)) return known;
    // Slot 0 is skipped because id 0 means no outline. The lowest free slot wins: with 1 and 3
    // taken, the next material gets 2.
    const auto free = std::find(materials.begin() + 1, materials.end(), nullptr);
    if (free == materials.end()) {
        Log::Warning("[UniversalOutlineEffect] Max 255 materials.");
        return 0;
    }
    *free = &material;
    return int(free - materials.begin());
}

std::vector<int> OutlineRegistry::FreeUnusedIds() {
    // A material without an id marks entry 0, which does no harm as the loop below starts at 1.
    std::array<bool, IdCount> isUsed{};
    for (const auto& [key, renderer] : renderers)
        if (renderer)
            for (const Material* material : renderer->Materials())
                if (IsOutlined(material)) isUsed[IdOf(*material)] = true;
    std::vector<int> freed;
    for (int id = 1; id < IdCount; ++id)
        if (materials[id] && !isUsed[id]) {
            materials[id] = nullptr;
            freed.push_back(id);
        }
    return freed;
}
