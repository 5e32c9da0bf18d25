/*
 * Puts the markers before the current variant at their end and the rest at their start, then
 * enables the animation of the current one. An Init must come before Show, as it picks
 * currentVariantIndex, by which Begin places the markers.
 */
#include "game/level/variants/LevelVariantBar.h"

#include "game/core/levels/LevelSelectController.h"

using namespace engine;

void LevelVariantBar::Init(bool isDone, int levelVariantIndex) {
    currentVariantIndex = isDone ? levelVariantIndex : levelVariantIndex - 1;  // one that was missed is no step
    Begin(isDone);
}

// Picks the last marker whose start is reached: 4 markers start at 0, 0.25, 0.5 and 0.75, so a
// progress of 0.5 gives index 2.
void LevelVariantBar::Init(bool isDone, float progress01) {
    const int count = int(targetAnims.size());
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
    for (int i = 0; i < count; ++i)
        i < currentVariantIndex ? targetAnims[i]->SetEndPosition() : targetAnims[i]->SetStartPosition();
}

void LevelVariantBar::Show(float delay) {
    if (delay > 0.001f)
        CallAfter(delay, &LevelVariantBar::ShowDeleyed);
    else
        ShowDeleyed();
}

// An index of -1, as after missing variant 0, moves nothing.
void LevelVariantBar::ShowDeleyed() {
    if (currentVariantIndex >= 0 && currentVariantIndex < int(targetAnims.size()))
        targetAnims[currentVariantIndex]->Enable();
}

DESCRIBE(LevelVariantBar, Component) {
    FIELDS(levelImages, targetAnims);
}
