#pragma once
#include "game/characters/runner_race/CorvalloManager.h"

namespace engine {
class UiText;
}

/// Shows a skin's rarity with its advantages.
class CorvalloRarityBadge : public engine::Component {
public:
    using Texts = std::vector<engine::Ref<engine::UiText>>;

    std::vector<engine::Ref<engine::SceneObject>> rarityBadges;  ///< by rarity
    Texts speed, jump, earnings;                                 ///< all texts of a list show the same

    void SetRarityBadge(const CorvalloRaritySettings::RarityAdvantage& rarityAdvantage, CorvalloManager::Rarity rarity);
};
