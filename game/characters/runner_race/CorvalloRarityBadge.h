#pragma once
#include "engine/scene/Component.h"
#include "game/characters/runner_race/CorvalloManager.h"

/// Shows a skin's rarity with its advantages.
class CorvalloRarityBadge : public engine::Component {
public:
    void SetRarityBadge(const CorvalloRaritySettings::RarityAdvantage& advantage, CorvalloManager::Rarity rarity) {
        (void)advantage, (void)rarity;
    }
};
