#pragma once
#include "engine/render/Renderer.h"
#include "game/level/Refs.h"

/// Tints the surfaces of a thing that the player can use now, and gives them their own look back.
class MaterialTint {
public:
    static constexpr const char* TintKeyword = "USE_TINT";

    struct MaterialState {
        engine::Ref<engine::Material> material;
        bool tintKeywordEnabled = false;
        engine::Color tintColor = engine::Color::Clear;
    };

    /// The look to go back to.
    void Record(const Refs<engine::Renderer>& renderers);
    static void Show(const Refs<engine::Renderer>& renderers, const engine::Color& color);
    void Hide(const Refs<engine::Renderer>& renderers) const;

private:
    std::vector<MaterialState> originalMaterialStates;
};
