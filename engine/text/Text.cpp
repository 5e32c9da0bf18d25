/*
 * Converts text between UTF-8, UTF-16 and code points, and cuts, measures and hashes it. EachPoint
 * reads UTF-8 and Append writes it; the conversions are built from these two and ICU's macros.
 * Both put U+FFFD in place of what is not valid, so damaged input does not make a conversion fail.
 * Decode is the way in for raw bytes whose encoding is not yet known.
 */
#include "engine/text/Text.h"

#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace engine {

namespace {

/// Calls `take` for each code point.
template <class Take>
void EachPoint(std::string_view text, Take take) {
    for (int32_t i = 0, length = int32_t(text.size()); i < length;) {
        UChar32 c;
        U8_NEXT_OR_FFFD(text.data(), i, length, c);
        take(char32_t(c));
    }
}

void Append(std::string& text, char32_t c) {
    // U8_APPEND_UNSAFE checks nothing, so surrogates and values above 10FFFF must be replaced
    // first; what is left takes at most four bytes.
    const bool isValid = c <= 0x10FFFF && !U_IS_SURROGATE(c);
    char bytes[4];
    int32_t length = 0;
    U8_APPEND_UNSAFE(bytes, length, isValid ? c : char32_t(0xFFFD));
    text.append(bytes, size_t(length));
}

/// The code points that fit into n units whole; `units` counts those of one.
template <class Units>
std::string Cut(std::string_view text, size_t n, Units units) {
    // Moves on only behind a code point that fitted, as break skips the loop's end = i. With n =
    // 2, "a" followed by a character of two units gives just "a".
    int32_t end = 0;
    for (int32_t i = 0, length = int32_t(text.size()); i < length; end = i) {
        UChar32 c;
        U8_NEXT_OR_FFFD(text.data(), i, length, c);
        if (units(c) > n) break;
        n -= units(c);
    }
    return std::string(text.substr(0, size_t(end)));
}

/// Bytes as numbers of two or four each; some left over at the end are a damaged one.
template <class Unit>
std::basic_string<Unit> Units(std::string_view bytes, bool isBigEndian) {
    std::basic_string<Unit> units;
    for (size_t i = 0; i + sizeof(Unit) <= bytes.size(); i += sizeof(Unit)) {
        uint32_t unit = 0;
        // The bytes 41 00 give 0x0041 in little order and 0x4100 in big order.
        for (size_t k = 0; k < sizeof(Unit); ++k)
            unit |= uint32_t(uint8_t(bytes[i + k])) << (8 * (isBigEndian ? sizeof(Unit) - 1 - k : k));
        units += Unit(unit);
    }
    if (bytes.size() % sizeof(Unit) != 0) units += Unit(0xFFFD);
    return units;
}

}  // namespace

std::string Text::Decode(std::string_view bytes) {
    using namespace std::string_view_literals;
    // mark must be a view with its length: two of the marks hold zero bytes, at which a plain C
    // string would end.
    const auto after = [&](std::string_view mark) { return bytes.substr(mark.size()); };
    // The 32-bit marks first: the little one begins like its 16-bit sister.
    for (const auto& [mark, isBigEndian] : {std::pair("\xFF\xFE\0\0"sv, false), std::pair("\0\0\xFE\xFF"sv, true)})
        if (bytes.starts_with(mark)) return FromPoints(Units<char32_t>(after(mark), isBigEndian));
    for (const auto& [mark, isBigEndian] : {std::pair("\xFF\xFE"sv, false), std::pair("\xFE\xFF"sv, true)})
        if (bytes.starts_with(mark)) return FromUtf16(Units<char16_t>(after(mark), isBigEndian));
    std::string text;
    text.reserve(bytes.size());
    // Text that is UTF-8 already is still written anew, which replaces its damaged bytes.
    EachPoint(bytes.starts_with("\xEF\xBB\xBF") ? bytes.substr(3) : bytes, [&](char32_t c) { Append(text, c); });
    return text;
}

std::u32string ToPoints(std::string_view text) {
    std::u32string points;
    points.reserve(text.size());
    EachPoint(text, [&](char32_t c) { points += c; });
    return points;
}

std::string FromPoints(std::u32string_view points) {
    std::string text;
    text.reserve(points.size());
    for (char32_t c : points) Append(text, c);
    return text;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    EachPoint(text, [&](char32_t c) {
        // U+1F600 becomes the two units D83D and DE00.
        if (c > 0xFFFF) units += U16_LEAD(c);
        units += c > 0xFFFF ? char16_t(U16_TRAIL(c)) : char16_t(c);
    });
    return units;
}

std::string FromUtf16(std::u16string_view units) {
    std::string text;
    text.reserve(units.size());
    for (size_t i = 0; i < units.size();) {
        UChar32 c;
        U16_NEXT(units.data(), i, units.size(), c);
        Append(text, char32_t(c));  // half a pair becomes U+FFFD
    }
    return text;
}

size_t Length16(std::string_view text) {
    size_t length = 0;
    EachPoint(text, [&](char32_t c) { length += U16_LENGTH(c); });
    return length;
}

std::string Cut16(std::string_view text, size_t n) {
    return Cut(text, n, [](UChar32 c) { return size_t(U16_LENGTH(c)); });
}

std::string CutPoints(std::string_view text, size_t n) {
    return Cut(text, n, [](UChar32) { return size_t(1); });
}

int32_t Hash32(std::string_view text) {
    // Unsigned, so that overflow wraps round in a defined way. The single unit "a" gives (5381 *
    // 33) ^ 97 = 177604 in the first hash and leaves the second at 5381. Other start values,
    // factors or an other order of units would change results that are already stored.
    uint32_t hashes[2] = {5381, 5381};  // of the units at even and odd places
    size_t place = 0;
    for (char16_t unit : ToUtf16(text)) {
        uint32_t& hash = hashes[place++ % 2];
        hash = (hash * 33) ^ unit;
    }
    return int32_t(hashes[0] + hashes[1] * 1566083941u);
}

}  // namespace engine
