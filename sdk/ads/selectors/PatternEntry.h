#pragma once

namespace Quorvane::Advertisements::Selectors {

/// One step of a pattern: the kind of provider that the next ad comes from.
enum class PatternEntry {
    Invalid,         ///< i, and every letter that isn't one of these
    Mediation,       ///< m
    CrossPromotion,  ///< c
    Bidding          ///< b or o
};

struct PatternEntryExtensions {
    /// Either case; an unknown letter is logged.
    static PatternEntry ToPatternEntry(char letter);
    /// Throws std::out_of_range for numbers that are no entry.
    static char GetChar(PatternEntry entry);
};

}  // namespace Quorvane::Advertisements::Selectors
