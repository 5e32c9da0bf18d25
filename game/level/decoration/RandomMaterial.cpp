/*
 * Draws a look at random and puts it on a set of renderers. RandomizeMaterial starts a routine
 * that first waits for the props whose looks are borrowed, then gathers the renderers and either
 * fills single slots or takes a whole set. The result stays in usedMaterials, where other props
 * can fetch it.
 */
#include "game/level/decoration/RandomMaterial.h"

#include <algorithm>

#include "engine/math/Random.h"

using namespace engine;

const Refs<Material>& RandomMaterial::MaterialList::SharedMaterials() const {
    return overrideSharedMaterials ? overrideSharedMaterials->usedMaterials : sharedMaterials;
}

Material* RandomMaterial::MaterialList::GetRandomMaterialForIndex() const {
    const Refs<Material>& all = SharedMaterials();
    if (useAsRandomListForIndex < 0 || all.empty()) return nullptr;
    return all[Random::Shared().Range(0, int(all.size()))];
}

void RandomMaterial::ColorizedRenderer::Colorize(const Color& color) const {
    for (const auto& renderer : rends) {
        if (!renderer) continue;
        const Refs<Material>& own = renderer->OwnMaterials();
        for (int i = 0; i < int(own.size()); ++i)
            if ((index < 0 || i == index) && own[i]) own[i]->SetColor("_Color", color);
    }
}

void RandomMaterial::OnEnable() {
    if (!isInited) RandomizeMaterial();  // hidden before the look was drawn
}

void RandomMaterial::RandomizeMaterial() {
    // A draw that is still waiting is dropped, so that two never run side by side.
    StopRoutines();
    StartRoutine(Draw());
}

void RandomMaterial::Init() {
    // The flag is set even when renderers were named by hand, since others wait for it. A second
    // call changes nothing.
    if (std::exchange(isInited, true) || !rends.empty()) return;
    for (Renderer* renderer : changeAlsoChilds ? AllBelow<Renderer>() : GetAll<Renderer>()) rends.push_back(renderer);
}

Routine RandomMaterial::Draw() {
    for (size_t i = 0; i < materials.size(); ++i)
        while (materials[i].overrideSharedMaterials && !materials[i].overrideSharedMaterials->isInited)
            co_await NextFrame();
    // There is no further wait after this, so borrowers that see the flag also find the finished
    // look.
    Init();
    const auto fillsSlot = [](const MaterialList& list) { return list.useAsRandomListForIndex >= 0; };
    // One list with a slot is enough to choose this way; lists meant as whole sets are then passed
    // over.
    if (std::ranges::any_of(materials, fillsSlot))
        FillSlots();
    else
        TakeWholeSet();
}

void RandomMaterial::FillSlots() {
    if (rends.empty()) return;
    // The first renderer's materials are the base: slots without a draw keep them, and all
    // renderers get the same result.
    Refs<Material> look = rends.front()->Materials();
    for (const MaterialList& list : materials) {
        const int slot = list.useAsRandomListForIndex;
        if (slot < 0 || slot >= int(look.size())) continue;
        if (Material* drawn = list.GetRandomMaterialForIndex()) look[slot] = drawn;
        // Only the slot of the first list is recorded. Its material gives the tint and is what
        // borrowers see, so the order of the lists matters.
        if (&list == &materials.front()) usedMaterials = {look[slot]};
    }
    Show(look);
    if (usedMaterials.empty() || !usedMaterials.front()) return;
    for (const ColorizedRenderer& tinted : rendsToColorize) tinted.Colorize(usedMaterials.front()->GetColor("_Color"));
}

void RandomMaterial::TakeWholeSet() {
    if (materials.empty()) return;
    usedMaterials = materials[Random::Shared().Range(0, int(materials.size()))].SharedMaterials();
    // An empty set leaves the renderers as they were.
    if (!usedMaterials.empty()) Show(usedMaterials);
}

void RandomMaterial::Show(const Refs<Material>& look) const {
    for (const auto& renderer : rends)
        if (renderer) renderer->SetMaterials(look);
}

DESCRIBE(RandomMaterial::MaterialList) {
    FIELDS(useAsRandomListForIndex, overrideSharedMaterials, sharedMaterials);
}
DESCRIBE(RandomMaterial::ColorizedRenderer) {
    FIELDS(index, rends);
}
DESCRIBE(RandomMaterial, Component) {
    FIELDS(changeAlsoChilds, rends, materials, rendsToColorize);
    OPERATIONS(RandomizeMaterial);
}
