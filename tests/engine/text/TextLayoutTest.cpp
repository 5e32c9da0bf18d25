/*
 * Lays out short texts with the built-in font and checks where the glyphs land, which lines they
 * form and how they look. Expected widths aren't written as numbers but summed from the same font
 * by WidthOf, so the tests hold for whatever advances the font has. LinesOf turns the placed
 * glyphs back into strings, which makes wrapping, reading order and tags easy to compare.
 */
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/text/Text.h"

using namespace engine;

namespace {

// Blanks count here as well, although they leave no glyph in a layout. The size must be the one
// given to LayOut, or the two widths can't match.
float WidthOf(std::string_view text, int size = 20) {
    float width = 0;
    for (char32_t c : ToPoints(text)) width += float(Font::BuiltIn()->Measure(c, size)->advance);
    return width;
}

/// What stands on each line, without blanks.
std::vector<std::string> LinesOf(const TextLayout& layout) {
    // A new string starts whenever the height of the baseline changes, so this relies on glyphs
    // coming line by line. A line without glyphs leaves no entry; use the layout's own line count
    // where that matters.
    std::vector<std::string> lines;
    float baseline = -1;
    for (const PlacedGlyph& glyph : layout.glyphs) {
        if (glyph.position.y != baseline) lines.emplace_back();
        baseline = glyph.position.y;
        lines.back() += FromPoints({&glyph.character, 1});
    }
    return lines;
}

using Lines = std::vector<std::string>;

}  // namespace

TEST(TextLayout, WidthIsTheSumOfAdvances) {
    const TextLayout layout = LayOut("AV To\nx", {.size = 20});
    EXPECT_EQ(layout.width, WidthOf("AV To"));
    EXPECT_EQ(layout.lines, 2);
    EXPECT_FLOAT_EQ(layout.height, Font::BuiltIn()->lineHeight / 16 * 20 * 2);
    // The blank has no glyph, so index 2 is the T, yet the blank's advance still moves it.
    EXPECT_EQ(layout.glyphs[2].position.x, WidthOf("AV "));
    EXPECT_EQ(LinesOf(layout), (Lines{"AVTo", "x"}));
}

TEST(TextLayout, WrapsAtBlanksAndBreaksOnlyWhatIsTooWide) {
    // The box is exactly as wide as two words: a line that just fits must not be broken.
    const float box = WidthOf("one two");
    EXPECT_EQ(LinesOf(LayOut("one two three", {.size = 20, .box = {box, 0}, .wrap = true})),
              (Lines{"onetwo", "three"}));
    EXPECT_EQ(LinesOf(LayOut("one two three", {.size = 20, .box = {box, 0}})), (Lines{"onetwothree"}));
    // The long word first moves to a line of its own and is then cut into 4, 4 and 2 letters.
    const Lines broken = LinesOf(LayOut("a mmmmmmmmmm", {.size = 20, .box = {WidthOf("mmmm"), 0}, .wrap = true}));
    EXPECT_EQ(broken, (Lines{"a", "mmmm", "mmmm", "mm"}));
    // Even where no letter fits, each line takes one, so wrapping comes to an end.
    EXPECT_EQ(LayOut("ab", {.size = 20, .box = {1, 0}, .wrap = true}).lines, 2);
}

TEST(TextLayout, CentredLinesAreEven) {
    // Three words fit on the first line. Left alignment fills it and leaves "a" alone, while
    // centring moves "six" down to even out the two lines.
    const float box = WidthOf("one two six");
    const auto lines = [&](Align align) {
        return LinesOf(LayOut("one two six a", {.size = 20, .align = align, .box = {box, 0}, .wrap = true}));
    };
    EXPECT_EQ(lines(Align::Left), (Lines{"onetwosix", "a"}));
    EXPECT_EQ(lines(Align::Center), (Lines{"onetwo", "sixa"}));
}

TEST(TextLayout, PutsArabicInOrderUnlessItIs) {
    for (const char* text : {"وصلت 3", "السماء 3"}) {
        // Text already put in visual order must not be turned round a second time, so both calls
        // have to agree. The number ends the sentence and therefore stands leftmost.
        const Lines shown = LinesOf(LayOut(VisualOrder(text), {.size = 20}));
        EXPECT_EQ(LinesOf(LayOut(text, {.size = 20})), shown);
        EXPECT_TRUE(shown.front().starts_with("3")) << shown.front();
    }
}

TEST(TextLayout, AlignsInTheBoxOrAboutTheOrigin) {
    const float width = WidthOf("Hi"), height = LayOut("Hi", {.size = 20}).height;
    const auto first = [](Align align, Vector2 box) {
        return LayOut("Hi", {.size = 20, .align = align, .box = box}).glyphs[0].position;
    };
    // The first glyph's height includes the way down to its baseline, so the other cases are
    // measured from this corner. Here y grows downwards: the bottom has the larger value.
    const Vector2 corner = first(Align::TopLeft, {200, 100});
    EXPECT_EQ(corner.x, 0);
    EXPECT_EQ(first(Align::BottomRight, {200, 100}), corner + Vector2(200 - width, 100 - height));
    EXPECT_EQ(first(Align::Center, {0, 0}), corner + Vector2(-width / 2, -height / 2));
}

TEST(TextLayout, CutsAndShrinksToTheBox) {
    const float height = LayOut("a", {.size = 20}).height;
    // Two and a half lines of room keep two, as only whole lines stay.
    EXPECT_EQ(LayOut("a\nb\nc", {.size = 20, .box = {0, height * 2.5f}, .cutOverflow = true}).lines, 2);

    const Vector2 box{WidthOf("one two three") / 2, 1000};
    const TextLayout fitted = LayOut("one two three", {.size = 20, .box = box, .bestFit = true});
    EXPECT_LT(fitted.size, 20);
    EXPECT_LE(fitted.width, box.x);
    // One size more would be too wide, so the size found is the largest that fits. The next check
    // shows that best fit never enlarges.
    EXPECT_GT(WidthOf("one two three", fitted.size + 1), box.x);
    EXPECT_EQ(LayOut("one", {.size = 20, .box = box, .bestFit = true}).size, 20);
}

TEST(TextLayout, TagsChangeTheLook) {
    const TextLayout layout =
        LayOut("a<color=#FF000080><b>b<size=40>c</size></b>d</color>e", {.size = 20, .color = {0, 0, 0, 0.5f}});
    // The test must stop here if the count is wrong, as the next line reads five glyphs.
    ASSERT_EQ(layout.glyphs.size(), 5u);
    const auto& [a, b, c, d, e] = *reinterpret_cast<const std::array<PlacedGlyph, 5>*>(layout.glyphs.data());
    EXPECT_EQ(a.color, Color(0, 0, 0, 0.5f));
    EXPECT_EQ(b.style, FontStyle::Bold);
    EXPECT_EQ(c.size, 40);
    EXPECT_EQ(d.style, FontStyle::Normal);
    EXPECT_EQ(d.color.r, 1);
    // The tag's alpha of 80 hex, about 0.5, is multiplied by the text's own 0.5.
    EXPECT_NEAR(d.color.a, 0.25f, 0.01f);
    EXPECT_EQ(e.color, a.color);

    // Tags that are unknown, malformed or don't match stay visible as text. In the last one the
    // innermost open tag is i, so only "</b>" is left over.
    for (const std::string text : {"<color=reddish>", "1<2>3", "</b>", "<b", "<size=0>", "<b><i></b>"})
        EXPECT_NE(LinesOf(LayOut(text, {})).at(0).find(text == "<b><i></b>" ? "</b>" : text), std::string::npos)
            << text;
    EXPECT_EQ(LinesOf(LayOut("<b>x</b>", {.richText = false})), (Lines{"<b>x</b>"}));
}
