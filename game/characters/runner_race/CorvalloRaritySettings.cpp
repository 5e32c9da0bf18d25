/*
 * Draws a skin's percents from the range of its rarity, so that equal seeds and settings give
 * equal numbers. GetAdvantage picks the range, mixes the global seed with the caller's and hands
 * the result to the range, which hashes it with its rarity and seeds a fresh generator. No state
 * outlives a call, but a changed constant, seed or order of draws changes what skins are worth.
 */
#include "game/characters/runner_race/CorvalloRaritySettings.h"

#include <algorithm>
#include <array>

#include "engine/text/Format.h"

using namespace engine;

namespace {

/// Knuth's subtractive generator. What players have seen of their skins hangs on each of its numbers.
class SubtractiveRandom {
public:
    explicit SubtractiveRandom(int seed) {
        // INT32_MIN has no positive counterpart in an int, so INT32_MAX stands in for it.
        int last = 161803398 - (seed == INT32_MIN ? INT32_MAX : std::abs(seed)), next = 1;
        table[55] = last;
        for (int i = 1; i < 55; ++i) {
            // 21 and 55 share no factor, so the steps 21, 42, 8 and so on fill places 1 to 54 once
            // each.
            const int place = 21 * i % 55;
            table[place] = next;
            next = Difference(last, next);
            last = table[place];
        }
        for (int pass = 0; pass < 4; ++pass)
            for (int i = 1; i <= 55; ++i) table[i] = Difference(table[i], table[1 + (i + 30) % 55]);
    }

    /// Both ends included.
    int Between(int a, int b) {
        const auto [low, high] = std::minmax(a, b);
        // The quotient stays below 1, so high + 1 is never reached: from 2 to 5, a quotient of
        // 0.75 gives 2 + 3 = 5. Working in double keeps wide ranges from overflowing.
        return int(low + int64_t(double(Next()) / Modulus * (double(high) + 1 - low)));
    }

private:
    static constexpr int Modulus = INT32_MAX;

    /// It may wrap around before it is made positive.
    static int Difference(int a, int b) {
        // Unsigned, since signed overflow would be undefined.
        const int difference = int(uint32_t(a) - uint32_t(b));
        return difference < 0 ? difference + Modulus : difference;
    }

    int Next() {
        first = first % 55 + 1;
        second = second % 55 + 1;
        // The cap keeps the draw below Modulus, on which Between relies.
        return table[first] = std::min(Difference(table[first], table[second]), Modulus - 1);
    }

    std::array<int, 56> table{};  // from 1 on
    int first = 0, second = 21;
};

}  // namespace

std::string CorvalloRaritySettings::RarityAdvantage::ToString() const {
    return Format("Speed {0}%, Jump {1}%, Earnings {2}%", speedPercent, jumpPercent, earningsPercent);
}

int CorvalloRaritySettings::RarityAdvantageRange::Hash(int a, int b) {
    uint32_t h = uint32_t(a) + 0x9E3779B9;
    h ^= h >> 16;
    h *= 0x85EBCA6B;
    h ^= h >> 13;
    h *= 0xC2B2AE35;
    return int(h ^ (uint32_t(b) + 0x95A0E3C6 + (h << 6) + (h >> 2)));
}

CorvalloRaritySettings::RarityAdvantage CorvalloRaritySettings::RarityAdvantageRange::GenerateDeterministic(
    int seed) const {
    SubtractiveRandom random(Hash(seed, int(rarity)));
    RarityAdvantage advantage;
    // Each draw moves the generator on, even where both ends are equal, so the order of these
    // three is part of the result.
    advantage.speedPercent = random.Between(minSpeed, maxSpeed);
    advantage.jumpPercent = random.Between(minJump, maxJump);
    advantage.earningsPercent = random.Between(minEarnings, maxEarnings);
    return advantage;
}

int CorvalloRaritySettings::CombineSeeds(int a, int b) {
    // Wraps in unsigned arithmetic. Seeds 12345 and 3 give 382695 + 16337 + 3 = 399035.
    return int(uint32_t(b) + uint32_t(a) * 31 + 16337);
}

std::optional<CorvalloRaritySettings::RarityAdvantage> CorvalloRaritySettings::GetAdvantage(CorvalloRarity rarity,
                                                                                            int contextSeed) const {
    if (int(rarity) < 0 || int(rarity) >= int(rarityRanges.size())) {
        Log::Error("Brak zdefiniowanego zakresu dla rarity: " + NameOf(rarity));
        return std::nullopt;
    }
    // The position in the list chooses the range; the range's own rarity field only enters the
    // hash.
    return rarityRanges[int(rarity)].GenerateDeterministic(CombineSeeds(globalSeed, contextSeed));
}

ENUM(CorvalloRarity, Common, Uncommon, Rare, Epic, Legendary);
DESCRIBE(CorvalloRaritySettings::RarityAdvantageRange) {
    FIELDS(rarity, minSpeed, maxSpeed, minJump, maxJump, minEarnings, maxEarnings);
}
DESCRIBE(CorvalloRaritySettings, Component) {
    FIELDS(globalSeed, rarityRanges);
}
