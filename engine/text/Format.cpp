/*
 * Fills values into patterns and writes single values as text. PatternReader walks through a
 * pattern once and passes the value of each placeholder to ToText, where Writer picks the way of
 * writing by the type held. Numbers become decimal Digits first, so rounding works on the digits
 * one would read, not on the binary value. The finished digits, dates and spans go to the
 * functions in engine::detail.
 */
#include "engine/text/Format.h"

#include <charconv>

#include "engine/text/FormatParts.h"
#include "engine/text/Text.h"

namespace engine {

namespace {

// Bounds both numbers of a placeholder, the index and the width, so a pattern can't ask for
// endless padding.
constexpr size_t LargestWidth = 10'000;

using Whole = FormatValue::Whole;

// The magnitude is taken as an unsigned number, so the smallest int64_t works, and a large
// unsigned value is not mistaken for a negative one. 1200 becomes "12" with the point at 4.
Digits DigitsOf(const Whole& whole) {
    const bool isNegative = whole.isSigned && whole.value < 0;
    Digits number{std::to_string(isNegative ? 0 - uint64_t(whole.value) : uint64_t(whole.value)), 0, isNegative};
    number.point = int(number.digits.size());
    number.Trim();
    return number;
}

/// The shortest digits that read back as the same number.
template <std::floating_point T>
Digits DigitsOf(T value) {
    // Scientific form always has one digit before the point, so the point starts at 1 and the
    // exponent moves it: "1.2345e+03" gives "12345" with the point at 4, which is 1234.5. NaN and
    // infinity have no exponent to read, so Writer has to answer them before it calls this.
    std::array<char, 64> buffer;
    char* end = std::to_chars(buffer.begin(), buffer.end(), std::abs(value), std::chars_format::scientific).ptr;
    const std::string_view text(buffer.data(), size_t(end - buffer.data()));  // "1.2345e+03"
    const size_t exponent = text.find('e');
    Digits number{std::string(text.substr(0, exponent)), 1, std::signbit(value)};
    std::erase(number.digits, '.');
    number.point += std::stoi(std::string(text.substr(exponent + 1)));
    number.Trim();
    return number;
}

/// A letter of `letters` and at most two digits, whose number is given back: D2, x4.
std::optional<size_t> WidthOf(std::string_view spec, std::string_view letters) {
    size_t width = 0;
    if (spec.empty() || spec.size() > 3 || letters.find(spec[0]) == letters.npos) return {};
    // A letter alone leaves nothing to parse, so `end` is already the end of the spec and the
    // width is 0. "Day" stops at the "a" and gives nothing, which lets the caller read it as a
    // pattern.
    const auto [end, error] = std::from_chars(spec.data() + 1, spec.data() + spec.size(), width);
    return end == spec.data() + spec.size() ? std::optional(width) : std::nullopt;
}

std::string HexText(const Whole& whole, size_t width, bool isUpper) {
    // A negative value was widened to 64 bits, and the mask takes it back to its own size: an
    // int32_t of -1 gives "ffffffff". Eight bytes are a case of their own because a shift by 64 is
    // undefined.
    const uint64_t bits = whole.bytes == 8 ? ~0ull : (1ull << (whole.bytes * 8)) - 1;
    std::array<char, 16> digits;
    char* end = std::to_chars(digits.begin(), digits.end(), uint64_t(whole.value) & bits, 16).ptr;
    std::string text(digits.begin(), end);
    if (text.size() < width) text.insert(0, width - text.size(), '0');
    return isUpper ? Upper(text, Locale::Invariant()) : text;
}

// One overload for each kind of value that FormatValue can hold. For none, bool, text and spans
// the spec has no effect.
struct Writer {
    std::string_view spec;
    const Locale& locale;

    std::string operator()(std::monostate) const { return ""; }
    std::string operator()(bool value) const { return value ? "True" : "False"; }
    std::string operator()(const std::string& value) const { return value; }
    std::string operator()(DateTime value) const { return detail::DateText(value, spec, locale); }
    std::string operator()(TimeSpan value) const { return detail::SpanText(value); }
    std::string operator()(const Whole& value) const {
        const Digits number = DigitsOf(value);
        if (spec.empty()) return detail::PlainNumber(number, false, locale);
        // The letter specs are tried before the spec counts as a pattern. D3 turns into the
        // pattern "000", and D alone into "0".
        if (const auto width = WidthOf(spec, "xX")) return HexText(value, *width, spec[0] == 'X');
        if (const auto width = WidthOf(spec, "D"))
            return detail::NumberText(number, std::string(std::max<size_t>(*width, 1), '0'), locale);
        return detail::NumberText(number, spec, locale);
    }
    template <std::floating_point T>
    std::string operator()(T value) const {
        if (std::isnan(value)) return "NaN";
        if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
        // The longest kind stands for exact decimal amounts.
        if (spec.empty()) return detail::PlainNumber(DigitsOf(value), !std::is_same_v<T, long double>, locale);
        return detail::NumberText(DigitsOf(value), spec, locale);
    }
};

/// Reads a pattern from its beginning to its end.
class PatternReader {
public:
    PatternReader(std::string_view pattern, const std::vector<FormatValue>& values, const Locale& locale)
        : pattern(pattern), values(values), locale(locale) {}

    std::string Read() {
        std::string text;
        while (at < pattern.size()) {
            const char c = pattern[at++];
            // `at` is already behind `c`. "{{{0}}}" is read as a doubled brace, a placeholder and
            // another doubled brace. Other letters may be doubled as well, but for them the second
            // one is not skipped.
            const bool isDoubled = at < pattern.size() && pattern[at] == c;
            if ((c != '{' && c != '}') || isDoubled) {
                text += c;
                at += c == '{' || c == '}';
            } else if (c == '{') {
                // The filled-in text is not read again, so braces inside a value stay as they are.
                text += Placeholder();
            } else {
                Fail("a lone brace");
            }
        }
        return text;
    }

private:
    // Reads from behind the opening brace to past the closing one. "{0,5}" puts 42 behind three
    // blanks, "{0,-5}" puts the blanks after it.
    std::string Placeholder() {
        const size_t index = Number();
        if (index >= values.size()) Fail("value " + std::to_string(index) + " is not given");
        size_t width = 0;
        bool isLeft = false;
        if (Take(',')) {
            SkipBlanks();
            isLeft = Take('-');
            width = Number();
        }
        std::string_view spec;
        if (Take(':')) {
            // A spec ends at the next brace of either kind, so it can't contain one; an opening
            // brace there makes the check below fail.
            const size_t end = std::min(pattern.find_first_of("{}", at), pattern.size());
            spec = pattern.substr(at, end - at);
            at = end;
        }
        if (!Take('}')) Fail("a brace is not closed");
        std::string text = ToText(values[index], spec, locale);
        const size_t length = width > 0 ? Length16(text) : 0;
        // Text longer than the width is not cut, and the test keeps the unsigned subtraction from
        // wrapping.
        if (length < width) text.insert(isLeft ? text.size() : 0, width - length, ' ');
        return text;
    }

    size_t Number() {
        size_t number = 0;
        const char* begin = pattern.data() + at;
        // Takes digits only, with no sign, which is why Placeholder takes the minus before. Having
        // no digits, overflow and a number above the limit all end in Fail.
        const auto [end, error] = std::from_chars(begin, pattern.data() + pattern.size(), number);
        if (error != std::errc() || number > LargestWidth) Fail("a number is missing");
        at += size_t(end - begin);
        SkipBlanks();
        return number;
    }
    bool Take(char c) {
        const bool isThere = at < pattern.size() && pattern[at] == c;
        at += isThere;
        return isThere;
    }
    void SkipBlanks() {
        while (Take(' ')) {
        }
    }
    [[noreturn]] void Fail(const std::string& why) const {
        throw FormatError("Text \"" + std::string(pattern) + "\" can't be filled in: " + why);
    }

    std::string_view pattern;
    const std::vector<FormatValue>& values;
    const Locale& locale;
    size_t at = 0;
};

}  // namespace

// Held as text, so a spec does not change a character.
FormatValue::FormatValue(char32_t value) : held(FromPoints({&value, 1})) {}

std::string ToText(const FormatValue& value, std::string_view spec, const Locale& locale) {
    return std::visit(Writer{spec, locale}, value.held);
}

std::string FormatList(std::string_view pattern, const std::vector<FormatValue>& values, const Locale& locale) {
    return PatternReader(pattern, values, locale).Read();
}

}  // namespace engine
