/*
 * Cuts a string into measured words, looks for line breaks that let them stay large in the label's
 * box, and joins them again. GetLogicalTextStructure measures each word once, WrapText tries ever
 * shorter lines on the result, and BuildText writes out the chosen paragraph. Words are shared by
 * pointer, so a try copies no strings. Breaks are made in logical order; visual order serves only
 * for measuring. Lengths stay in font advances until CalculateBounds turns them into the label's
 * units.
 */
#include "sdk/foundation/localization/WordLayout.h"

#include <algorithm>
#include <cmath>
#include <regex>

#include "engine/text/Text.h"
#include "sdk/foundation/localization/TextUtility.h"

using Quorvane::Utility::TextUtility;

namespace Quorvane::Localization::Internal {

/// <b>, </color>, <color="#ff0000">, <size=20>
static const std::regex RichTextRegex(R"(</?\w+>|<\w+=("?#\w+"?|\d+)>)");

// One object serves all paragraphs, which is possible because words are constant once stored.
static const auto NewLine = std::make_shared<const Word>(Word{.isNewLine = true});

// Label and font are held by reference and must outlive the layout. The width of a space is
// measured only here, so a new font, size or style calls for a new layout.
WordLayout::WordLayout(const ILocalizedLabel& label, float lineHeight)
    : label(label),
      font(*label.Font()),
      lineHeight(lineHeight),
      spaceLength(font.Measure(U' ', label.FontSize(), label.FontStyle()).value_or(engine::GlyphSize()).advance) {}

Paragraph WordLayout::GetLogicalTextStructure(const std::string& text) const {
    Paragraph paragraph;
    const std::u32string characters = engine::ToPoints(text);
    for (std::u32string_view rest = characters;;) {
        const size_t end = rest.find_first_of(U"\r\n");
        AddLine(paragraph, rest.substr(0, end));
        if (end == rest.npos) return paragraph;
        // A carriage return with its line feed counts as one break. "a\r\nb\n" gives the lines
        // "a", "b" and an empty one: three lines with two new-line words between them.
        rest.remove_prefix(end + (rest.substr(end, 2) == U"\r\n" ? 2 : 1));
        paragraph.words.push_back(NewLine);
    }
}

void WordLayout::AddLine(Paragraph& paragraph, std::u32string_view line) const {
    constexpr std::u32string_view inclusiveWordSplitChars = U"\uFF0C\u3002\u3001";  // they stay with their word
    constexpr std::u32string_view exclusiveWordSplitChars = U" \f";
    int words = 0, length = 0;
    const auto add = [&](std::u32string_view characters, bool appendSpace) {
        // Several spaces in a row leave empty pieces between them, which are skipped, so the run
        // shrinks to one space.
        if (characters.empty()) return;
        const auto word = Measure(characters, appendSpace);
        paragraph.words.push_back(word);
        paragraph.longestWordLength = std::max(paragraph.longestWordLength, word->advance);
        length += word->advance;
        ++words;
    };
    size_t start = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (inclusiveWordSplitChars.find(line[i]) != line.npos) {
            // The mark itself goes into the word, and no space follows, because the text had none
            // there.
            add(line.substr(start, i + 1 - start), false);
            start = i + 1;
        } else if (exclusiveWordSplitChars.find(line[i]) != line.npos) {
            add(line.substr(start, i - start), true);
            start = i + 1;
        }
    }
    add(line.substr(start), true);
    ++paragraph.lines;
    // An empty line has no words and gives a negative sum, which the maximum discards.
    paragraph.longestLineLength = std::max(paragraph.longestLineLength, length + spaceLength * (words - 1));
}

/// By the shapes that its letters will have.
std::shared_ptr<const Word> WordLayout::Measure(std::u32string_view characters, bool appendSpace) const {
    auto word = std::make_shared<Word>();
    word->rawLogicalString = engine::FromPoints(characters);
    word->appendSpace = appendSpace;
    word->isNonWhitespace = !std::ranges::all_of(characters, TextUtility::IsWhitespace);
    // A blank word, such as a lone tab, keeps an advance of 0 and is passed over in bounds and
    // wrapping.
    if (!word->isNonWhitespace) return word;

    std::string shown = word->rawLogicalString;
    // Tags take no room when drawn, so they are removed for measuring, but rawLogicalString keeps
    // them.
    if (label.SupportRichText()) shown = std::regex_replace(shown, RichTextRegex, "");
    if (TextUtility::IsAnyCharacterRightToLeft(shown)) shown = TextUtility::ToVisualOrder(shown);
    for (const char32_t c : engine::ToPoints(shown)) {
        const auto glyph = font.Measure(c, label.FontSize(), label.FontStyle());
        // A character that the font cannot measure adds no length.
        if (!glyph) continue;
        word->advance += glyph->advance;
        word->maxHeight = std::max(word->maxHeight, glyph->height);
    }
    return word;
}

engine::Vector2 WordLayout::CalculateBounds(const Paragraph& paragraph) const {
    int longest = 0, length = 0;
    for (const auto& word : paragraph.words) {
        if (word->isNewLine)
            length = 0;
        else if (word->isNonWhitespace)
            length += word->advance + (length > 0 ? spaceLength : 0);
        longest = std::max(longest, length);
    }
    // Scales the line height from the font's own size to the label's. A height of 20 at own size
    // 16 gives 40 at size 32, so three lines take 120, before line spacing and pixel scale.
    const float height = lineHeight / float(font.ownSize) * float(label.FontSize()) * float(paragraph.lines);
    return engine::Vector2(float(longest), height * label.LineSpacing()) * label.FontPixelScale();
}

float WordLayout::GetResizeScale(const Paragraph& paragraph) const {
    if (paragraph.lines == 0) return 0;
    const engine::Vector2 size = CalculateBounds(paragraph);
    // The tighter side decides. A text of 20 by 4 in a box of 10 by 5 gives 0.5 for the width and
    // 1.25 for the height, so the scale is 0.5.
    return std::min({1.0f, label.MaximumHeight() / size.y, label.MaximumWidth() / size.x});
}

FittedText WordLayout::WrapText(const Paragraph& paragraph, int maxWrapLines) const {
    constexpr int step = 6;  // by which the lines get shorter from try to try
    FittedText best{GetResizeScale(paragraph), paragraph};
    if (best.scale >= 1) return best;

    // With a longest word of 40 this is 40 / 6 + 1 = 7, so the eighth smaller scale since the last
    // gain ends the search.
    const int allowedFailures = paragraph.longestWordLength / step + 1;
    int failures = 0;
    int targetLength = paragraph.longestLineLength - step;
    // Targets stay above the longest word, so each word fits on a line of its own.
    while (targetLength > paragraph.longestWordLength + step) {
        Paragraph candidate = GetWrappedText(paragraph, targetLength);
        // Shorter targets would not need fewer lines, so the search can stop here.
        if (maxWrapLines > 0 && candidate.lines > maxWrapLines) break;
        const float scale = GetResizeScale(candidate);
        // Continues below the length really reached, since targets in between would give the same
        // breaks. If target 200 yields a longest line of 170, the next target is 164. Each round
        // takes off at least one step, so the loop ends.
        targetLength = std::min(candidate.longestLineLength, targetLength) - step;
        if (scale < best.scale && ++failures > allowedFailures) break;
        if (scale <= best.scale) continue;
        best = {scale, std::move(candidate)};
        if (scale >= 1) break;
        failures = 0;
    }
    return best;
}

// Fills each line with as many words as fit and keeps the breaks of the source. The target must be
// at least the longest word, or a line would be ended before it holds anything. Blank words are
// left out, and longestWordLength stays 0, so every try has to start from the source.
Paragraph WordLayout::GetWrappedText(const Paragraph& source, int targetLength) const {
    Paragraph wrapped;
    wrapped.words.reserve(source.words.size() + 10);
    wrapped.lines = source.words.empty() ? 0 : 1;
    int length = 0, space = 0;
    const auto endLine = [&] {
        wrapped.words.push_back(NewLine);
        ++wrapped.lines;
        length = space = 0;
    };
    for (const auto& word : source.words) {
        if (word->isNewLine) {
            endLine();
        } else if (word->isNonWhitespace) {
            // With target 100 and spaces of 5, words of 50 and 40 share a line, as 40 + 50 + 5 =
            // 95. A word of 30 would make 130 and starts the next line, where length and space are
            // 0 again.
            if (word->advance + length + space > targetLength) endLine();
            wrapped.words.push_back(word);
            length += space + word->advance;
            space = word->appendSpace ? spaceLength : 0;
            wrapped.longestLineLength = std::max(wrapped.longestLineLength, length);
        }
    }
    return wrapped;
}

std::string WordLayout::BuildText(const Paragraph& paragraph) {
    // Only the start of the first word counts; a new-line word there has no characters and gives
    // left to right.
    const bool rightToLeft =
        !paragraph.words.empty() && TextUtility::IsCharacterRAndAlCat(paragraph.words.front()->rawLogicalString, 0);
    std::string text;
    bool needsSpace = false;
    for (const auto& word : paragraph.words) {
        // The mark after each break makes a line run from right to left even if it begins with a
        // Latin word. A space still due from the word before is dropped at the break.
        if (word->isNewLine)
            text += rightToLeft ? "\n\u200F" : "\n";
        else
            text += (needsSpace ? " " : "") + word->rawLogicalString;
        needsSpace = word->appendSpace;
    }
    return text;
}

}  // namespace Quorvane::Localization::Internal
