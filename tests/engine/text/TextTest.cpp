/*
 * Checks how bytes become UTF-8 text, how text is measured and cut in UTF-16 units, what its hash
 * is and how right-to-left text is put in display order. Each test compares whole strings or fixed
 * numbers.
 */
#include "engine/text/Text.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace std::string_literals;

TEST(Text, DecodesByItsMark) {
    // The s suffix keeps zero bytes, at which a plain literal would end. The UTF-32 mark FF FE 00
    // 00 begins like the UTF-16 one, so the longer has to be tried first.
    const std::pair<std::string, std::string> cases[] = {
        {"plain ż", "plain ż"},
        {"\xEF\xBB\xBFż", "ż"},
        {"\xFF\xFE\x7C\x01\x3D\xD8\x00\xDE"s, "ż😀"},
        {"\xFE\xFF\x01\x7C"s, "ż"},
        {"\xFF\xFE\x00\x00\x7C\x01\x00\x00"s, "ż"},
        {"\x00\x00\xFE\xFF\x00\x01\xF6\x00"s, "😀"},
        {"a\xC5 b\xFF", "a\uFFFD b\uFFFD"},
        {"\xFF\xFE\x00\xD8\x41"s, "\uFFFD\uFFFD"},  // half a pair, then half a unit
        {"", ""},
    };
    for (const auto& [bytes, text] : cases) EXPECT_EQ(Text::Decode(bytes), text);
}

TEST(Text, CountsUtf16UnitsAndNeverSplitsAPair) {
    const std::string text = "aż😀b";
    EXPECT_EQ(Length16(text), 5u);
    // The index is the limit: at 3 the emoji's two units don't fit, so the cut stays at 2.
    const std::string cuts[] = {"", "a", "aż", "aż", "aż😀", "aż😀b", "aż😀b"};
    for (size_t n = 0; n < std::size(cuts); ++n) EXPECT_EQ(Cut16(text, n), cuts[n]);
    EXPECT_EQ(CutPoints(text, 3), "aż😀");
    EXPECT_EQ(FromUtf16(ToUtf16(text)), text);
}

TEST(Text, HashIsTheSameEverywhere) {
    EXPECT_EQ(Hash32(""), 371857150);
    EXPECT_EQ(Hash32("Box"), 1502599537);
    EXPECT_EQ(Hash32("Level/Props//Box"), 163948400);
}

TEST(Text, VisualOrder) {
    // Numbers keep their digit order and brackets are mirrored, so "(אב)" still opens and closes
    // properly.
    const std::pair<std::string, std::string> cases[] = {
        {"", ""},
        {"Level 12 (a)", "Level 12 (a)"},
        {"e\u0301", "é"},
        {"שלום 12 (אב)", "(בא) 12 םולש"},
        {"אב\r\nab\nגד", "בא\r\nab\nדג"},
        {"\u200F1 אב", "בא 1"},  // a mark gives the direction and is gone
        {"ab אב", "ab בא"},
        {"\u0633\u0644\u0627\u0645", "\uFEE1\uFEFC\uFEB3"},  // the pair lam, alef becomes one character
        {"\u0628\u064E\u062A", "\uFE96\uFE91\u064E"},        // a vowel mark stays behind its letter
    };
    for (const auto& [logical, visual] : cases) EXPECT_EQ(VisualOrder(logical), visual) << logical;
}
