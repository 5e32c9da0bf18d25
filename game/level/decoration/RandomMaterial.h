#pragma once
#include "engine/render/Renderer.h"
#include "game/level/Refs.h"

/// Gives a prop one of several looks: a whole set of materials, or another one in single slots. Props can share a look.
class RandomMaterial : public engine::Component {
public:
    /// Candidates for one slot, or one whole set.
    struct MaterialList {
        int useAsRandomListForIndex = -1;                     ///< slot to fill; below 0: a whole set
        engine::Ref<RandomMaterial> overrideSharedMaterials;  ///< whose look to take instead of the own materials
        Refs<engine::Material> sharedMaterials;

        const Refs<engine::Material>& SharedMaterials() const;
        /// Null for a whole set.
        engine::Material* GetRandomMaterialForIndex() const;
    };

    /// Tinted like the material that was drawn.
    struct ColorizedRenderer {
        int index = 0;  ///< of the material; below 0: all
        Refs<engine::Renderer> rends;

        void Colorize(const engine::Color& color) const;
    };

    bool changeAlsoChilds = false;  ///< when no renderers are named
    Refs<engine::Renderer> rends;   ///< its own when empty
    std::vector<MaterialList> materials;
    std::vector<ColorizedRenderer> rendsToColorize;  ///< only when slots are filled

    bool isInited = false;                 ///< others may take its look
    Refs<engine::Material> usedMaterials;  ///< what was drawn

    /// Draws anew.
    void RandomizeMaterial();
    void Init();

    void OnCreate() override { RandomizeMaterial(); }
    void OnEnable() override;

private:
    engine::Routine Draw();
    void FillSlots();
    void TakeWholeSet();
    void Show(const Refs<engine::Material>& look) const;
};
