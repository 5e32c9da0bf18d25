/*
 * Reads three comma-separated lists and deals currencies and prices out to the characters in their
 * present order. Coins and gems climb their own ladders, so an entry of one currency doesn't use
 * up a step of the other. Whatever can't be read ends the whole run with a logged error.
 */
#include <algorithm>
#include <ranges>
#include <stdexcept>

#include "engine/text/Parse.h"
#include "game/characters/roster/CharacterManager.h"

// Price ladders, for those who edit the scene.

using namespace engine;

using Currency = OutfitEnums::OutfitCurrencyEnum;

namespace Game::Character {

/// What stands between the commas.
template <class Read>
static auto ReadList(const std::string& list, Read read) {
    std::vector<typename std::invoke_result_t<Read, std::string_view>::value_type> values;
    for (const auto part : std::views::split(list, ',')) {
        const std::string_view text(part.begin(), part.end());
        const auto value = read(text);
        if (!value) throw std::invalid_argument("can't read \"" + std::string(text) + "\"");
        values.push_back(*value);
    }
    // Step relies on this: the size less one would wrap around for an empty list.
    if (values.empty()) throw std::invalid_argument("an empty list");
    return values;
}

/// The last value goes on for ever.
template <class T>
static T Step(const std::vector<T>& ladder, size_t index) {
    return ladder[std::min(index, ladder.size() - 1)];
}

void CharacterManager::EDITOR_FillPrices() try {
    const auto readCurrency = [](std::string_view text) { return Parse<Currency>(text, true); };
    const auto currencies = ReadList(outfitTypes, readCurrency);
    // All lists are read before an entry is touched, so a mistake in one leaves the old prices
    // whole.
    const auto forCoins = ReadList(coinsPrices, ParseWhole<int>), forGems = ReadList(gemsPrices, ParseWhole<int>);
    size_t coins = 0, gems = 0;
    for (size_t i = 0; i < characters.size(); ++i) {
        CharaterParameters& entry = characters[i];
        entry.currency = Step(currencies, i);
        // With the default lists the first four cost 0, 0, 2000 and 10000 coins, the fifth 100
        // gems and the sixth, as gems repeats, 800 gems.
        entry.price = entry.currency == Currency::gems ? Step(forGems, gems++) : Step(forCoins, coins++);
    }
    // Sorts by the new prices and replaces those of promoted apps by their rank.
    Prepare();
} catch (const std::exception& failure) {
    Log::Error(std::string("[ZENTOR] [CharacterManager] [EDITOR_FillPrices] Error: ") + failure.what());
}

}  // namespace Game::Character
