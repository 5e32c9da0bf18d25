/*
 * Plays a fixed list of entries made from a pattern string. The list never changes after
 * construction; only the index moves.
 */
#pragma once
#include <vector>

#include "sdk/ads/selectors/IPatternPlayer.h"
#include "sdk/ads/selectors/PatternEntry.h"

namespace Quorvane::Advertisements::Selectors {

/// Plays a pattern of letters. An empty one plays as "m".
class PatternEntryPlayer : public IPatternPlayer<PatternEntry> {
public:
    static constexpr const char *DefaultName = "Default", *PayerName = "Payer";

    PatternEntryPlayer(std::string name, std::string patternString, bool loop);

    const std::string& PatternString() const { return patternString; }

    // Needs no range check, since the list is never empty and SetIndex keeps the index inside it.
    PatternEntry CurrentStep() const override { return entries[index]; }
    std::string Name() const override { return name; }
    bool Loop() const override { return loop; }
    int Index() const override { return index; }
    void SetIndex(int newIndex) override;
    // Like AdvanceStep it goes through SetIndex, so listeners hear of it and the limits hold.
    void Reset() override { SetIndex(0); }
    void AdvanceStep() override { SetIndex(index + 1); }

private:
    const std::string name;
    std::string patternString;  ///< in lower case
    const bool loop;
    std::vector<PatternEntry> entries;
    int index = 0;
};

}  // namespace Quorvane::Advertisements::Selectors
