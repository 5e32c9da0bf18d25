#pragma once
#include <cstdint>
#include <vector>

#include "engine/math/Color.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/core/flow/SceneSingleton.h"

struct CorvalloRaritySettings {
    struct RarityAdvantage {
        float speedPercent = 0, jumpPercent = 0;
        int earningsPercent = 0;
    };
};

/// The runner race.
class CorvalloManager : public Utils::SceneSingleton<CorvalloManager> {
public:
    enum class Rarity : int32_t { Common, Uncommon, Rare, Epic, Legendary };

    std::vector<Rarity> skinRarity;  ///< by roster index

    ThirdPersonController* CurrentPlayerController() { return nullptr; }
    Rarity GetRarity(int index) const {
        return index >= 0 && index < int(skinRarity.size()) ? skinRarity[index] : Rarity::Common;
    }
    engine::Color GetRarityColor(int) const { return engine::Color::White; }
    CorvalloRaritySettings::RarityAdvantage GetRarityAdvantage(int) const { return {}; }
};
