/*
 * Remembers the tint keyword and colour of materials, paints them with a tint and later puts the
 * remembered values back. Record has to run before the first Show, or the tint itself would be
 * kept as the original look.
 */
#include "game/delivery/garbage/MaterialTint.h"

#include <algorithm>

using namespace engine;

static const PropertyId& TintColorId() {
    static const PropertyId id = "_TintColor";
    return id;
}

template <class Call>
static void ForEachMaterial(const Refs<Renderer>& renderers, Call call) {
    for (Renderer* renderer : renderers)
        if (renderer)
            for (Material* material : renderer->OwnMaterials())
                if (material) call(*material);
}

static void Paint(Material& material, const Color& color, bool usesKeyword) {
    if (material.Has(TintColorId())) material.SetColor(TintColorId(), color);
    usesKeyword ? material.EnableKeyword(MaterialTint::TintKeyword)
                : material.DisableKeyword(MaterialTint::TintKeyword);
}

void MaterialTint::Record(const Refs<Renderer>& renderers) {
    ForEachMaterial(renderers, [this](Material& material) {
        const Color color = material.Has(TintColorId()) ? material.GetColor(TintColorId()) : Color::Clear;
        // Entries are appended; for a material recorded twice, Hide finds the older one.
        originalMaterialStates.push_back({&material, material.HasKeyword(TintKeyword), color});
    });
}

void MaterialTint::Show(const Refs<Renderer>& renderers, const Color& color) {
    ForEachMaterial(renderers, [&](Material& material) {
        // A material without the colour property keeps its keyword untouched too.
        if (material.Has(TintColorId())) Paint(material, color, true);
    });
}

void MaterialTint::Hide(const Refs<Renderer>& renderers) const {
    ForEachMaterial(renderers, [this](Material& material) {
        const auto isOf = [&](const MaterialState& state) { return state.material == &material; };
        const auto known = std::ranges::find_if(originalMaterialStates, isOf);
        // A material that was not recorded, such as one swapped in later, gets the default state:
        // keyword off and a clear colour.
        const MaterialState state = known == originalMaterialStates.end() ? MaterialState() : *known;
        Paint(material, state.tintColor, state.tintKeywordEnabled);
    });
}
