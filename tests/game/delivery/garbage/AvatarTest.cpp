/*
 * Checks how an AvatarController turns XP into levels and levels into strength, and how it saves
 * and displays them. Tests call the avatar directly, then read its getters or the widgets hung on
 * its fields. They share one XP curve: 100 to leave level 1, 115 to leave level 2, 133 to leave
 * level 3.
 */
#include <gtest/gtest.h>

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/delivery/garbage/AvatarController.h"
#include "tests/support/Frames.h"

using namespace engine;

static AvatarController* AddAvatar() {
    return SceneObject::Create("Avatar")->Add<AvatarController>();
}

TEST(Avatar, StrengthGrowsInLongerAndLongerBands) {
    auto* avatar = AddAvatar();
    // Strength s lasts s + 1 levels, so it ends at level s * (s + 3) / 2: strength 2 covers 3 to
    // 5, strength 9 covers 45 to 54.
    const int lastLevels[] = {2, 5, 9, 14, 20, 27, 35, 44, 54};
    for (int strength = 1; strength <= 9; ++strength) {
        const int last = lastLevels[strength - 1];
        EXPECT_EQ(avatar->GetStrengthFromLevel(last), strength);
        EXPECT_EQ(avatar->GetStrengthFromLevel(last + 1), strength + 1);
        EXPECT_EQ(avatar->GetMaxLevelForStrength(strength), last);
        EXPECT_EQ(avatar->GetMinLevelForStrength(strength + 1), last + 1);
    }
    EXPECT_EQ(avatar->GetStrengthFromLevel(1000), 10);
    // The capacity caps the strength, and -1 says that no further level can raise it.
    for (const int highest : {0, 1}) {
        avatar->maxCapacity = highest;
        EXPECT_EQ(avatar->GetStrengthFromLevel(60), highest);
        EXPECT_EQ(avatar->GetNextStrengthRequiredLevel(), -1);
    }
}

TEST(Avatar, ExperienceLiftsTheLevelAndIsKept) {
    auto* avatar = AddAvatar();
    // A negative amount changes nothing, so the 215 that follow are exactly 100 + 115 and leave 0
    // XP in level 3.
    avatar->AddXp(-5);
    avatar->AddXp(215);
    EXPECT_EQ(avatar->CurrentAvatarLevel(), 3);
    EXPECT_EQ(avatar->CurrentLevelXp(), 0);
    avatar->AddXp(30);
    avatar->SaveAvatarDataToPrefs();
    // These 30 come after the save and are lost: destroying the avatar does not store them.
    avatar->AddXp(30);
    Destroy(avatar->Host());
    RunFrames(1);
    const auto* next = AddAvatar();
    EXPECT_EQ(next->CurrentAvatarLevel(), 3);
    EXPECT_EQ(next->CurrentLevelXp(), 30);
}

TEST(Avatar, PanelShowsWhatIsMissing) {
    auto* avatar = AddAvatar();
    avatar->levelXpTxt = SceneObject::Create("Xp")->Add<UiText>();
    avatar->nextStrengthProgressTxt = SceneObject::Create("Next")->Add<UiText>();
    avatar->strengthBarChunksParent = SceneObject::Create("Chunks");
    for (int i = 0; i < 3; ++i) SceneObject::Create("Chunk", avatar->strengthBarChunksParent);
    avatar->SetLevelAndXp(3, 0);
    EXPECT_EQ(avatar->levelXpTxt->Text(), "0 / 133");
    // Level 3 has strength 2, hence two lit chunks, and 6 is where strength 3 begins.
    EXPECT_EQ(avatar->nextStrengthProgressTxt->Text(), "LVL 3 / 6");
    EXPECT_TRUE(avatar->strengthBarChunksParent->Child(1)->IsActive());
    EXPECT_FALSE(avatar->strengthBarChunksParent->Child(2)->IsActive());
    avatar->SetLevelAndXp(55, 0);
    EXPECT_EQ(avatar->nextStrengthProgressTxt->Text(), "MAX");
}

TEST(Avatar, LevelBarFillsUpHoldsAndBeginsAgain) {
    auto* avatar = AddAvatar();
    UiImage* bar = SceneObject::Create("Bar")->Add<UiImage>();
    avatar->toNextLevelProgressImage = bar;
    avatar->SetLevelAndXp(1, 80);
    EXPECT_FLOAT_EQ(bar->fill, 0.8f);
    avatar->AddXp(43);  // 23 of 115 in the next level
    // The bar runs to 1, still holds there at 1.1 seconds and stands at 23 / 115 by 1.6.
    RunFor(0.5);
    EXPECT_EQ(bar->fill, 1);
    RunFor(0.6);
    EXPECT_EQ(bar->fill, 1);
    RunFor(0.5);
    EXPECT_FLOAT_EQ(bar->fill, 0.2f);
}
