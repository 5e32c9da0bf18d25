/*
 * Shows one child of variantParent, hides the others and then announces the choice. The event
 * waits for OnStart, so that listeners which subscribe in their OnCreate can hear it.
 */
#include "game/level/variants/LevelVariants.h"

#include "game/core/levels/LevelSelectController.h"
#include "game/level/variants/LevelVariantText.h"

using namespace engine;

int LevelVariants::VariantCount() {
    if (_vc < 0) _vc = variantParent->ChildCount();
    return _vc;
}

int LevelVariants::CurrentVariant() {
    if (_curr >= 0) return _curr;
    auto* levels = LevelSelectController::Instance();
    // With 3 variants an index of 5 becomes 2; with none, the inner minimum is -1 and the result
    // 0.
    _curr = std::max(std::min(levels ? levels->CurrentVariantIndex() : 0, VariantCount() - 1), 0);
    return _curr;
}

void LevelVariants::OnCreate() {
    SceneSingleton::OnCreate();
    for (SceneObject* variant : variantParent->Children()) {
        // The list's size is the index of this child, so the comparison must come before the
        // append.
        variant->SetActive(int(variants.size()) == CurrentVariant());
        variants.emplace_back(variant);
    }
}

void LevelVariants::OnStart() {
    OnLevelVariantStart.Raise(CurrentVariant(), VariantCount());
}

DESCRIBE(LevelVariants, Component) {
    FIELDS(variantParent);
}
