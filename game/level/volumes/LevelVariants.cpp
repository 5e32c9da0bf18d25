/*
 * Shows one child of variantParent out of several and announces its index and the count, which a
 * text turns into a line. LevelVariants settles the index while it is created and raises
 * OnLevelVariantStart only in OnStart, so a text that subscribed in its own OnCreate hears it. The
 * bar stands apart from that event: one of the Init calls picks its index, Begin sets the marks,
 * and Show afterwards starts the mark at that index.
 */
#include "game/level/volumes/LevelVariants.h"

#include "game/core/levels/LevelSelectController.h"
#include "game/level/volumes/LevelVariantBar.h"
#include "game/level/volumes/LevelVariantText.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

int LevelVariants::VariantCount() {
    if (_vc < 0) _vc = variantParent->ChildCount();
    return _vc;
}

int LevelVariants::CurrentVariant() {
    if (_curr >= 0) return _curr;
    auto* levels = LevelSelectController::Instance();
    // The upper bound goes first, so a parent without children gives min(0, -1) = -1 and then 0.
    // Index 7 with 3 variants gives 2.
    _curr = std::max(std::min(levels ? levels->CurrentVariantIndex() : 0, VariantCount() - 1), 0);
    return _curr;
}

void LevelVariants::OnCreate() {
    SceneSingleton::OnCreate();
    for (SceneObject* variant : variantParent->Children()) {
        // variants.size() is the index of this child, so the comparison must come before the child
        // is added.
        variant->SetActive(int(variants.size()) == CurrentVariant());
        variants.emplace_back(variant);
    }
}

void LevelVariants::OnStart() {
    OnLevelVariantStart.Raise(CurrentVariant(), VariantCount());
}

// The bar of the result page

void LevelVariantBar::Init(bool isDone, int levelVariantIndex) {
    currentVariantIndex = levelVariantIndex;
    Begin(isDone);
}

void LevelVariantBar::Init(bool isDone, float progress01) {
    const int count = int(targetAnims.size());
    // The last mark whose share is reached wins: 0.5 with four marks passes 0, 0.25 and 0.5, which
    // gives index 2.
    for (int i = 0; i < count; ++i)
        if (progress01 >= float(i) / float(count)) currentVariantIndex = i;
    Begin(isDone);
}

void LevelVariantBar::Begin(bool isDone) {
    isLevelDone = isDone;
    for (UiImage* image : levelImages)
        if (image) image->sprite = LevelSelectController::Instance()->GetNextLevelSprite();
    const int count = int(targetAnims.size());
    if (!isDone && currentVariantIndex == count - 1) --currentVariantIndex;  // the last one is not done yet
    // Marks before the current one stand finished; the current one waits at its start for Show.
    for (int i = 0; i < count; ++i)
        i < currentVariantIndex ? targetAnims[i]->SetEndPosition() : targetAnims[i]->SetStartPosition();
}

void LevelVariantBar::Show(float delay) {
    if (delay > 0.001f)
        CallAfter(delay, &LevelVariantBar::ShowDeleyed);
    else
        ShowDeleyed();
}

void LevelVariantBar::ShowDeleyed() {
    if (currentVariantIndex >= 0 && currentVariantIndex < int(targetAnims.size()))
        targetAnims[currentVariantIndex]->Enable();
}

// The line that says it

void LevelVariantText::OnCreate() {
    LevelVariants::OnLevelVariantStart.Subscribe(this, &LevelVariantText::UpdateText);
}

void LevelVariantText::UpdateText(int currentVariant, int variantsCount) {
    using Utils::Localizations::LocalizeString;
    variantTxt->SetText(LocalizeString::GetStringFormat(
        "target_counter", "TARGET {0}/{1}", {std::to_string(currentVariant + 1), std::to_string(variantsCount)}));
}

DESCRIBE(LevelVariants, Component) {
    FIELDS(variantParent);
}
DESCRIBE(LevelVariantBar, Component) {
    FIELDS(levelImages, targetAnims);
}
DESCRIBE(LevelVariantText, Component) {
    FIELDS(variantTxt);
}
