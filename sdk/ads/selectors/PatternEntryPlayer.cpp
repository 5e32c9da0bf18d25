/*
 * Translates pattern letters to entries and back, and moves a player along the result. The
 * constructor turns the whole string into entries once, and every later move goes through
 * SetIndex, which keeps the index in range and tells the listeners.
 */
#include "sdk/ads/selectors/PatternEntryPlayer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Enums.h"
#include "engine/storage/SmallLetters.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::Selectors {

ENUM(PatternEntry, Invalid, Mediation, CrossPromotion, Bidding);

PatternEntry PatternEntryExtensions::ToPatternEntry(char letter) {
    switch (letter) {
        case 'm':
        case 'M':
            return PatternEntry::Mediation;
        case 'c':
        case 'C':
            return PatternEntry::CrossPromotion;
        case 'b':
        case 'B':
        case 'o':
        case 'O':
            return PatternEntry::Bidding;
        default:
            Log::ErrorFormat("Invalid pattern entry character \"{0}\".", letter);
            return PatternEntry::Invalid;
    }
}

// Bidding always gives 'b', so a pattern written with 'o' doesn't come back letter for letter.
char PatternEntryExtensions::GetChar(PatternEntry entry) {
    switch (entry) {
        case PatternEntry::Invalid:
            return 'i';
        case PatternEntry::Mediation:
            return 'm';
        case PatternEntry::CrossPromotion:
            return 'c';
        case PatternEntry::Bidding:
            return 'b';
    }
    throw std::out_of_range("entry");
}

PatternEntryPlayer::PatternEntryPlayer(std::string name, std::string patternString, bool loop)
    : name(std::move(name)), patternString(engine::SmallLetters(std::move(patternString))), loop(loop) {
    // CurrentStep and SetIndex both need at least one entry.
    if (this->patternString.empty()) {
        Log::Warning("[PatternSelector] null pattern string provided, using \"m\" as a fallback.");
        this->patternString = "m";
    }
    // An unknown letter keeps its place as Invalid: "mxc" gives Mediation, Invalid,
    // CrossPromotion.
    for (const char letter : this->patternString) entries.push_back(PatternEntryExtensions::ToPatternEntry(letter));
}

void PatternEntryPlayer::SetIndex(int newIndex) {
    const int count = int(entries.size());
    // With 3 entries, 3 or more gives 0 if the pattern loops, else 2; -1 gives 0.
    if (newIndex < count)
        index = std::max(newIndex, 0);
    else
        index = loop ? 0 : count - 1;
    // Raised even if the index is the same as before, as on the last step without a loop.
    OnStepChanged.Raise();
}

}  // namespace Quorvane::Advertisements::Selectors
