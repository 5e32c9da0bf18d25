/*
 * Checks how the chosen variant of a level reaches the screen. LevelVariants leaves one child of
 * its parent active and announces it to LevelVariantText, while LevelVariantBar turns a result
 * into the index of a step. Indexes count from 0 and the text counts from 1, so index 1 of three
 * reads TARGET 2/3.
 */
#include <gtest/gtest.h>

#include "game/core/levels/LevelSelectController.h"
#include "game/level/variants/LevelVariantBar.h"
#include "game/level/variants/LevelVariantText.h"
#include "game/level/variants/LevelVariants.h"
#include "tests/support/StartedRun.h"

using namespace engine;

TEST(LevelVariants, OneIsShownAndAnnounced) {
    MainScene().Open();
    auto* text = SceneObject::Create("Text");
    auto* line = text->Add<LevelVariantText>();
    line->variantTxt = text->Add<UiText>();
    SceneObject* level = SceneObject::Create("Variants");
    // Inactive until its three children exist and the wanted index is set; activating it then
    // starts the choice.
    level->SetActive(false);
    auto* variants = level->Add<LevelVariants>();
    variants->variantParent = level;
    for (int i = 0; i < 3; ++i) SceneObject::Create("Variant", level);
    LevelSelectController::Instance()->SetCurrentVariantIndex(1);
    level->SetActive(true);
    RunFrames(1);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(level->Child(i)->IsActive(), i == variants->CurrentVariant());
    EXPECT_EQ(line->variantTxt->Text(), "TARGET " + std::to_string(variants->CurrentVariant() + 1) + "/3");
}

TEST(LevelVariants, BarShowsTheStepThatIsNext) {
    MainScene().Open();
    auto* bar = SceneObject::Create("Bar")->Add<LevelVariantBar>();
    for (int i = 0; i < 4; ++i) bar->targetAnims.emplace_back(SceneObject::Create("Step")->Add<AnimatedObject>());
    // With four steps the indexes are 0 to 3. Half of the progress gives 0.5 * 4 = 2, and a full
    // bar reaches 3 when the level is done but stays at 2 when it is not.
    const struct {
        bool isDone;
        float progress;
        int step;
    } cases[] = {{false, 0.5f, 2}, {false, 1, 2}, {true, 1, 3}, {false, 0, 0}};
    for (const auto& [isDone, progress, step] : cases) {
        bar->Init(isDone, progress);
        EXPECT_EQ(bar->currentVariantIndex, step);
    }
    // The int matters: Init(false, 1) gives 0 here, while the float 1 above gave 2. Changing the
    // type of either loop variable would change what is tested.
    for (const int missed : {0, 1, 3}) {
        bar->Init(false, missed);
        EXPECT_EQ(bar->currentVariantIndex, missed - 1) << "played and not finished";
    }
}
