#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/ui/UiText.h"
#include "game/characters/runner_race/CorvalloRarityBadge.h"

using namespace engine;
using Rarity = CorvalloManager::Rarity;
using Range = CorvalloRaritySettings::RarityAdvantageRange;

TEST(Rarity, SkinsKeepTheirAdvantagesForEver) {
    EXPECT_EQ(Range::Hash(0, 0), -3556877);
    EXPECT_EQ(CorvalloRaritySettings::CombineSeeds(12345, 0), 399032);

    auto* settings = SceneObject::Create("Rarity")->Add<CorvalloRaritySettings>();
    settings->rarityRanges[2] = {Rarity::Rare, 8, 3, 5, 5, 0, 1000000};
    EXPECT_EQ(settings->GetAdvantage(Rarity::Common)->ToString(), "Speed 2%, Jump 5%, Earnings 6%");
    EXPECT_EQ(settings->GetAdvantage(Rarity::Rare, 1)->ToString(), "Speed 5%, Jump 5%, Earnings 13744%");
    EXPECT_FALSE(settings->GetAdvantage(Rarity(5)));
    EXPECT_TRUE(Journal::Has("Brak zdefiniowanego zakresu dla rarity: 5"));
}

TEST(Rarity, BadgeShowsOnlyRealAdvantages) {
    auto* badge = SceneObject::Create("Badge")->Add<CorvalloRarityBadge>();
    UiText* texts[3];
    for (UiText*& text : texts) {
        text = SceneObject::Create("Text")->Add<UiText>();
        text->SetText("-");
    }
    badge->speed = {texts[0]};
    badge->jump = {texts[1]};
    badge->earnings = {texts[2]};
    badge->rarityBadges = {SceneObject::Create("Common"), SceneObject::Create("Uncommon")};
    badge->rarityBadges[1]->SetActive(false);
    badge->SetRarityBadge({0, 4, 0}, Rarity::Uncommon);
    EXPECT_TRUE(badge->rarityBadges[1]->IsActive());
    EXPECT_EQ(texts[0]->Text() + texts[1]->Text() + texts[2]->Text(), "-+4%-");
}
