/*
 * Changes the letter case of texts, strips their blanks and finds out which way they run. Where
 * single characters matter, the text is decoded to code points and encoded again afterwards, so no
 * character is cut in the middle. The direction tests all rest on one sorted table, and
 * ToVisualOrder uses them to choose the base direction. Nothing is kept between calls.
 */
#include "sdk/foundation/localization/TextUtility.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Describe.h"
#include "engine/text/Text.h"

using engine::FromPoints;
using engine::ToPoints;

namespace Quorvane::Utility {

namespace {

const std::string RightToLeftMark = "\u200F";

// Both ends belong to the range, so a single character has first equal to last.
struct Range {
    char32_t first, last;
};

/// Sorted. Later additions to the character set do not belong to them: texts and pictures of old depend on it.
constexpr Range RightToLeft[] = {
    {0x05BE, 0x05BE},   {0x05C0, 0x05C0},   {0x05C3, 0x05C3},   {0x05C6, 0x05C6},   {0x05D0, 0x05EA},
    {0x05F0, 0x05F4},   {0x0608, 0x0608},   {0x060B, 0x060B},   {0x060D, 0x060D},   {0x061B, 0x061B},
    {0x061E, 0x064A},   {0x066D, 0x066F},   {0x0671, 0x06D5},   {0x06E5, 0x06E6},   {0x06EE, 0x06EF},
    {0x06FA, 0x070D},   {0x0710, 0x0710},   {0x0712, 0x072F},   {0x074D, 0x07A5},   {0x07B1, 0x07B1},
    {0x07C0, 0x07EA},   {0x07F4, 0x07F5},   {0x07FA, 0x07FA},   {0x0800, 0x0815},   {0x081A, 0x081A},
    {0x0824, 0x0824},   {0x0828, 0x0828},   {0x0830, 0x083E},   {0x0840, 0x0858},   {0x085E, 0x085E},
    {0x200F, 0x200F},   {0xFB1D, 0xFB1D},   {0xFB1F, 0xFB28},   {0xFB2A, 0xFB36},   {0xFB38, 0xFB3C},
    {0xFB3E, 0xFB3E},   {0xFB40, 0xFB41},   {0xFB43, 0xFB44},   {0xFB46, 0xFBC1},   {0xFBD3, 0xFD3D},
    {0xFD50, 0xFD8F},   {0xFD92, 0xFDC7},   {0xFDF0, 0xFDFC},   {0xFE70, 0xFE74},   {0xFE76, 0xFEFC},
    {0x10800, 0x10805}, {0x10808, 0x10808}, {0x1080A, 0x10835}, {0x10837, 0x10838}, {0x1083C, 0x1083C},
    {0x1083F, 0x10855}, {0x10857, 0x1085F}, {0x10900, 0x1091B}, {0x10920, 0x10939}, {0x1093F, 0x1093F},
    {0x10A00, 0x10A00}, {0x10A10, 0x10A13}, {0x10A15, 0x10A17}, {0x10A19, 0x10A33}, {0x10A40, 0x10A47},
    {0x10A50, 0x10A58}, {0x10A60, 0x10A7F}, {0x10B00, 0x10B35}, {0x10B40, 0x10B55}, {0x10B58, 0x10B72},
    {0x10B78, 0x10B7F}};

}  // namespace

std::string TextUtility::ToCase(std::string_view text, TextCaseFormat format, const Culture& culture) {
    switch (format) {
        case TextCaseFormat::Raw:
            return std::string(text);
        case TextCaseFormat::UpperCase:
            return engine::Upper(text, culture);
        case TextCaseFormat::LowerCase:
            return engine::Lower(text, culture);
        case TextCaseFormat::SentenceCase:
            return ToSentenceCase(text, culture);
        case TextCaseFormat::TitleCase:
            return ToTitleCase(text, culture);
    }
    // Reached when a number outside the enumeration was cast to the format, for example a stored
    // one.
    throw std::out_of_range("format: Unsupported TextCaseFormat");
}

// Each sentence gets a capital at its first character that is not blank, and the rest is lowered.
// With a full stop as delimiter, " hello. WORLD " is trimmed, then "hello" gives "Hello", the stop
// is copied, and " WORLD" keeps its leading blank and gives " World": "Hello. World".
std::string TextUtility::ToSentenceCase(std::string_view text, char32_t delimiter, const Culture& culture) {
    const std::u32string given = ToPoints(text);
    const auto begin = std::ranges::find_if_not(given, IsWhitespace);
    // The search from the back stops at begin, so a text of blanks alone leaves an empty range and
    // gives an empty string.
    const auto end = std::find_if_not(given.rbegin(), std::make_reverse_iterator(begin), IsWhitespace).base();

    std::string result;
    for (auto sentence = begin; sentence != end;) {
        const auto stop = std::find(sentence, end, delimiter);
        const auto letter = std::find_if_not(sentence, stop, IsWhitespace);
        // A sentence of blanks alone is dropped while its delimiter stays: "a. .b" becomes "A..B".
        if (letter != stop) {
            result += FromPoints({sentence, letter});
            result += engine::Upper(FromPoints({letter, letter + 1}), culture);
            result += engine::Lower(FromPoints({letter + 1, stop}), culture);
        }
        sentence = stop;
        if (stop != end) result += FromPoints({stop, ++sentence});
    }
    return result;
}

std::string TextUtility::ToTitleCase(std::string_view text, const Culture& culture) {
    // Lowered first, so that the title step starts from small letters whatever case the text came
    // in.
    return engine::Title(engine::Lower(text, culture));
}

bool TextUtility::IsCharacterRAndAlCat(char32_t c) {
    // Finds the first range that ends at or after the character; the character is inside if that
    // range also begins at or before it. 0x05D5 lands in 0x05D0 to 0x05EA and matches, 0x05C1
    // lands on 0x05C3 and does not. This needs the table sorted and free of overlaps.
    const Range* range = std::ranges::lower_bound(RightToLeft, c, {}, &Range::last);
    return range != std::end(RightToLeft) && range->first <= c;
}

bool TextUtility::IsCharacterRAndAlCat(std::string_view text, size_t position) {
    const std::u16string units = engine::ToUtf16(text);
    if (position >= units.size()) return false;
    // Two units are taken because a character above 0xFFFF, such as 0x10800, fills two in UTF-16;
    // only the first character decoded counts.
    const std::u32string character = ToPoints(engine::FromUtf16(std::u16string_view(units).substr(position, 2)));
    return IsCharacterRAndAlCat(character.front());
}

bool TextUtility::IsAnyCharacterRightToLeft(std::string_view text) {
    return std::ranges::any_of(ToPoints(text), [](char32_t c) { return IsCharacterRAndAlCat(c); });
}

std::string TextUtility::ToVisualOrder(const std::string& text) {
    // The first character alone decides: a text that begins with a Latin letter gets no mark, even
    // if Hebrew follows.
    return engine::VisualOrder(IsCharacterRAndAlCat(text, 0) ? RightToLeftMark + text : text);
}

bool TextUtility::IsWhitespace(char32_t c) {
    // No-break blanks such as 0xA0 and 0x202F count, the zero-width space 0x200B does not.
    return (c >= 0x09 && c <= 0x0D) || c == 0x20 || c == 0x85 || c == 0xA0 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000;
}

std::string TextUtility::RemoveWhitespaces(std::string_view text) {
    std::u32string kept = ToPoints(text);
    std::erase_if(kept, IsWhitespace);
    return FromPoints(kept);
}

std::string TextUtility::Truncate(std::string_view text, size_t maxChars) {
    return engine::Cut16(text, maxChars);
}

ENUM(TextCaseFormat, Raw, UpperCase, LowerCase, SentenceCase, TitleCase);

}  // namespace Quorvane::Utility
