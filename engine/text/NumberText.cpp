/*
 * Turns decimal numbers, held as a string of digits with the place of the point, into text.
 * NumberText reads the spec and picks the way: a letter with up to two digits is rounded here and
 * goes to Fixed, while a spec of another shape is taken as a Pattern, which rounds for itself.
 * PlainNumber needs no spec and chooses between Fixed and WithExponent by the size of the number.
 * Fixed and WithExponent do not round, so the digits must be final when they get there.
 */
#include "engine/core/FormatError.h"
#include "engine/text/FormatParts.h"

namespace engine::detail {

namespace {

constexpr int SmallestPlain = -5, LargestPlain = 15;  // powers of ten between which no exponent is written

// The sign is left to the caller. The digits 1234 with point 3 give power 2 and so "1.234E+02".
std::string WithExponent(const Digits& number, const Locale& locale) {
    std::string text(1, number.digits[0]);
    if (number.digits.size() > 1) text += locale.decimal + number.digits.substr(1);
    const int power = number.point - 1;
    return text + (power < 0 ? "E-" : "E+") + Padded(uint64_t(std::abs(power)), 2);
}

std::string Fixed(const Digits& number, int decimals, bool hasGroups, const Locale& locale) {
    std::string text = number.isNegative ? "-" : "";
    // Starting no lower than power 0 gives numbers below one their leading zero. A group sign
    // follows powers 6, 3 and so on, but not the last whole digit.
    for (int power = std::max(number.point, 1) - 1; power >= -decimals; --power) {
        if (power == -1) text += locale.decimal;
        text += number.At(power);
        if (hasGroups && power > 0 && power % 3 == 0) text += locale.group;
    }
    return text;
}

/// A pattern of 0 (a digit), # (a digit unless it would be an empty one), a point, commas (groups of three) and
/// signs that stand for themselves.
class Pattern {
public:
    explicit Pattern(std::string_view pattern) : pattern(pattern), point(std::min(pattern.find('.'), pattern.size())) {
        for (char sign : pattern.substr(0, point)) {
            // From the first 0 on each place counts, also a later #: "#,##0" has four places and
            // needs one digit, "0##" needs three.
            if (sign == '0' || leastWhole > 0) leastWhole += IsDigit(sign);
            places += IsDigit(sign);
            hasGroups |= sign == ',';
        }
        for (char sign : pattern.substr(point)) {
            decimals += IsDigit(sign);
            if (sign == '0') leastDecimals = decimals;
        }
    }

    std::string Write(Digits number, const Locale& locale) const {
        number.Round(decimals);
        const int whole = std::max(number.point, leastWhole);
        const int shownDecimals = std::max(int(number.digits.size()) - number.point, leastDecimals);
        std::string text = number.isNegative ? "-" : "";
        int next = whole - 1;  // power of ten of the digit to be written
        // Digits for which the pattern has no place stand before the first one.
        const auto writeDownTo = [&](int power) {
            for (; next >= power; --next) {
                text += number.At(next);
                if (hasGroups && next > 0 && next % 3 == 0) text += locale.group;
            }
        };
        int place = places;
        for (size_t i = 0; i < pattern.size(); ++i) {
            if (i == point) {
                writeDownTo(0);
                if (shownDecimals > 0) text += locale.decimal;
            } else if (!IsDigit(pattern[i])) {
                if (pattern[i] != ',') text += pattern[i];
            } else if (i < point) {
                // With "#,##0.00", 1234567.5 has next = 6 at the first place, which stands for
                // power 3, so four digits are written at once; 5 has next = 0 and writes nothing
                // until the last place.
                writeDownTo(--place);
            } else if (-next <= shownDecimals) {
                text += number.At(next--);
            }
        }
        return text;
    }

private:
    static bool IsDigit(char sign) { return sign == '0' || sign == '#'; }

    std::string_view pattern;
    size_t point;
    int places = 0, leastWhole = 0;  ///< before the point
    int decimals = 0, leastDecimals = 0;
    bool hasGroups = false;
};

}  // namespace

std::string Padded(uint64_t number, size_t width) {
    std::string text = std::to_string(number);
    if (text.size() < width) text.insert(0, width - text.size(), '0');
    return text;
}

std::string PlainNumber(const Digits& number, bool mayHaveExponent, const Locale& locale) {
    if (number.digits.empty()) return "0";
    // 0.00001 has point -4 and stays plain, 0.000001 becomes 1E-06; fifteen whole digits stay
    // plain, 10^15 becomes 1E+15.
    if (mayHaveExponent && (number.point - 1 < SmallestPlain || number.point > LargestPlain))
        return (number.isNegative ? "-" : "") + WithExponent(number, locale);
    return Fixed(number, std::max(int(number.digits.size()) - number.point, 0), false, locale);
}

std::string NumberText(Digits number, std::string_view spec, const Locale& locale) {
    const char kind = spec[0];
    const std::string_view count = spec.substr(1);
    const bool isStandard = std::isalpha(uint8_t(kind)) && count.size() <= 2 &&
                            std::ranges::all_of(count, [](char c) { return c >= '0' && c <= '9'; });
    if (!isStandard) return Pattern(spec).Write(std::move(number), locale);

    const int decimals = count.empty() ? 2 : std::stoi(std::string(count));
    // Moving the point two places multiplies by 100 and must come before the rounding: 0.12345
    // with P1 becomes 12.345 and then 12.3%.
    if (kind == 'P' && !number.digits.empty()) number.point += 2;
    number.Round(decimals);
    switch (kind) {
        case 'N':
            return Fixed(number, decimals, true, locale);
        case 'F':
            return Fixed(number, decimals, false, locale);
        case 'P':
            return Fixed(number, decimals, true, locale) + "%";
        default:
            throw FormatError("Unknown number format \"" + std::string(spec) + "\"");
    }
}

}  // namespace engine::detail
