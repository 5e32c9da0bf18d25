/*
 * Raises bone injuries and points and reads what the HUD makes of them in colours and texts.
 * PlacedHud builds the HUD with its images and runs a frame. Injuries reach it through the static
 * BoneInjuredEvent and gather in the static damagedBones, while Refreshe brings the display up to
 * date with that state and with the score.
 */
#include "game/level/ui/BrokenBoneHud.h"

#include <gtest/gtest.h>

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/characters/ragdoll/RagdollSkeleton.h"
#include "game/economy/scoring/PointsManager.h"
#include "tests/support/Boards.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

/// Twelve bones, of which two are the skull.
struct PlacedHud {
    Screen screen;
    BrokenBoneHud* hud;

    PlacedHud() {
        hud = Placed<BrokenBoneHud>(Element("Hud", screen), [&](BrokenBoneHud& all) {
            for (int i = 0; i < 12; ++i)
                all.bones.push_back({i ? BoneTypes(i) : BoneTypes::Skull, Element("Bone", screen).With<UiImage>()});
            all.damageValueText = Element("Damage", screen).With<UiText>();
            // The bonus has a frame of its own, which is hidden and shown as a whole.
            all.bonusValueText = Element("Bonus", Element("Frame", screen)).With<UiText>();
        });
        RunFrames(1);
    }
    std::string Damage() const { return hud->damageValueText->Text(); }
    Color ColorOf(int bone) const { return hud->bones[bone].image->color; }
};

}  // namespace

TEST(BrokenBoneHud, ABoneBlinksOnceAndStaysBroken) {
    PlacedHud placed;
    EXPECT_EQ(placed.Damage(), "0%");
    // With the list taken out, the share would be a division by zero; the text must stay at 0%.
    const auto bones = std::exchange(placed.hud->bones, {});
    placed.hud->Refreshe();
    EXPECT_EQ(placed.Damage(), "0%");
    placed.hud->bones = bones;
    for (BoneTypes bone : {BoneTypes::Skull, BoneTypes::Ribs, BoneTypes::Skull})
        RagdollSkeleton::BoneInjuredEvent.Raise(bone);
    // The repeated skull counts once: 2 of 12 is 16.7, cut to 16. Three would give 25%.
    EXPECT_EQ(placed.Damage(), "16%");
    // Game time stands still from here, so the blinking must run on real time.
    Clock::SetTimeScale(0);
    int changes = 0;
    Color before = placed.ColorOf(0);
    // A hundred frames of 0.02 make two seconds, enough for the blinking to end on red.
    for (int i = 0; i < 100; ++i) {
        RunFrames(1, 0.02);
        if (placed.ColorOf(0) != before) ++changes;
        before = placed.ColorOf(0);
    }
    EXPECT_EQ(changes, 14) << "seven times to white and back, however slow the game runs";
    EXPECT_EQ(placed.ColorOf(0), Color::Red);
    // The event coloured one of the two skull images; Refreshe colours the other.
    EXPECT_EQ(placed.ColorOf(1), Color::White);
    placed.hud->Refreshe();
    EXPECT_EQ(placed.ColorOf(1), Color::Red) << "the other half of the skull";

    placed.hud->Host()->SetActive(false);
    // A switched off HUD does not listen, so the spine must not be added later.
    RagdollSkeleton::BoneInjuredEvent.Raise(BoneTypes::Spine);
    placed.hud->Host()->SetActive(true);
    EXPECT_EQ(placed.Damage(), "16%") << "nobody saw it";
    Destroy(placed.hud);
    RunFrames(1);
    // The list is static and would carry the injuries over to the next HUD.
    EXPECT_TRUE(BrokenBoneHud::damagedBones.empty());
}

TEST(BrokenBoneHud, ShowsTheBonusForHits) {
    SmallEconomy economy;
    economy.objects = R"({"name": "Points", "components": [{"type": "PointsManager"}]})";
    economy.Open();
    PlacedHud placed;
    const SceneObject* frame = placed.hud->bonusValueText->Host()->Parent();
    EXPECT_FALSE(frame->IsActive());
    SmallEconomy::Upgrades().currentParameters.coinsMultiplier = 1.5f;
    PointsManager::Instance()->currentPoints[size_t(PointsManager::PointsType::hit)] = 1250;
    placed.hud->Refreshe();
    // The 1250 points are multiplied by the coin factor of 1.5.
    EXPECT_EQ(placed.hud->bonusValueText->Text(), "+1875");
    EXPECT_TRUE(frame->IsActive());
}
