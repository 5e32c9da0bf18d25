#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

/// How rare a skin is; `CorvalloManager::Rarity` to all others.
enum class CorvalloRarity : int32_t { Common, Uncommon, Rare, Epic, Legendary };

/// What a skin is better at, drawn from the ranges of its rarity: the same on every device and in every run.
class CorvalloRaritySettings : public engine::Component {
public:
    /// Whole percents.
    struct RarityAdvantage {
        int speedPercent = 0, jumpPercent = 0, earningsPercent = 0;

        std::string ToString() const;
        bool operator==(const RarityAdvantage&) const = default;
    };

    /// Whole percents, both ends included and in any order.
    struct RarityAdvantageRange {
        CorvalloRarity rarity = CorvalloRarity::Common;
        int minSpeed = 0, maxSpeed = 10;
        int minJump = 0, maxJump = 10;
        int minEarnings = 0, maxEarnings = 10;

        static int Hash(int a, int b);
        RarityAdvantage GenerateDeterministic(int seed) const;
    };

    int globalSeed = 12345;
    std::vector<RarityAdvantageRange> rarityRanges = std::vector<RarityAdvantageRange>(5);  ///< by rarity

    static int CombineSeeds(int a, int b);
    /// Nothing for a rarity without a range.
    std::optional<RarityAdvantage> GetAdvantage(CorvalloRarity rarity, int contextSeed = 0) const;
};
