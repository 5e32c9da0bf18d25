/*
 * Checks how a pattern text turns into steps, how a player moves through them with and without a
 * loop, and how the config node cleans the texts typed into it.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "sdk/ads/selectors/PatternEntryPlayer.h"
#include "sdk/ads/selectors/PatternSelectorConfigNode.h"

using namespace Quorvane::Advertisements::Selectors;

static std::string Play(PatternEntryPlayer& player, int steps) {
    std::string letters;
    for (int i = 0; i < steps; ++i, player.AdvanceStep())
        letters += PatternEntryExtensions::GetChar(player.CurrentStep());
    return letters;
}

TEST(PatternEntryPlayer, PlaysAnyTextAndEndsAsToldTo) {
    // In "BOxc" the B and the O both play as b and the unknown x as i, with a journal entry. At
    // the end a loop returns to the first step, while a single run repeats its last; an empty
    // pattern plays m.
    const struct {
        const char *pattern, *looping, *once;
    } cases[] = {
        {"cMm", "cmmcm", "cmmmm"},
        {"BOxc", "bbicb", "bbicc"},
        {"", "mmmmm", "mmmmm"},
    };
    for (const auto& [pattern, looping, once] : cases) {
        PatternEntryPlayer endless("Default", pattern, true), single("Payer", pattern, false);
        EXPECT_EQ(Play(endless, 5), looping);
        EXPECT_EQ(Play(single, 5), once);
    }
    EXPECT_TRUE(engine::Journal::Has("Invalid pattern entry character \"x\"."));
}

TEST(PatternEntryPlayer, PutsAStoredPositionOfAnotherPatternIntoItsOwn) {
    const struct {
        bool loop;
        int stored, taken;
    } cases[] = {{false, 7, 2}, {true, 7, 0}, {true, 2, 2}, {false, -3, 0}};
    for (const auto& [loop, stored, taken] : cases) {
        PatternEntryPlayer player("Payer", "cmm", loop);
        // Three steps allow 0 to 2: a stored 7 goes to the last step without a loop and to 0 with
        // one, and -3 goes to 0.
        player.SetIndex(stored);
        EXPECT_EQ(player.Index(), taken) << stored;
    }
}

TEST(PatternSelectorConfig, KeepsOnlyLettersOfPatterns) {
    PatternSelectorConfigNode node;
    node.selectorConfigManual.defaultPattern = "mXc!";
    node.selectorConfigManual.payerPattern = "zz";
    // Lowers the case first, as the journal's "mxc!" shows, then drops what is no pattern letter.
    // From "zz" nothing is left, and "m" takes its place.
    node.OnValidate();
    EXPECT_EQ(node.selectorConfigManual.defaultPattern, "mc");
    EXPECT_EQ(node.selectorConfigManual.payerPattern, "m");
    EXPECT_TRUE(engine::Journal::Has("mxc! contained invalid characters"));
}
