/*
 * Switches on the badge of a rarity and writes the advantages above zero into their texts, without
 * clearing what was shown before.
 */
#include "game/characters/runner_race/CorvalloRarityBadge.h"

#include "engine/ui/UiText.h"

using namespace engine;

/// No advantage is no news.
static void WritePercent(const CorvalloRarityBadge::Texts& texts, int percent) {
    if (percent <= 0) return;
    for (const auto& text : texts) text->SetText("+" + std::to_string(percent) + "%");
}

void CorvalloRarityBadge::SetRarityBadge(const CorvalloRaritySettings::RarityAdvantage& rarityAdvantage,
                                         CorvalloManager::Rarity rarity) {
    // at() throws for a rarity without a badge, before any text is written.
    rarityBadges.at(size_t(rarity))->SetActive(true);
    WritePercent(speed, rarityAdvantage.speedPercent);
    WritePercent(jump, rarityAdvantage.jumpPercent);
    WritePercent(earnings, rarityAdvantage.earningsPercent);
}

DESCRIBE(CorvalloRarityBadge, Component) {
    FIELDS(rarityBadges, speed, jump, earnings);
}
