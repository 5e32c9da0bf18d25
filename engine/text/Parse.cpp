/*
 * Reads numbers, truth values, dates and time spans, and returns nothing for a text that does not
 * match to its end. ParseNumber strips signs with TakeSigns, collects digits with ReadDigits and
 * hands them to Convert; ParseWhole builds the same Digits from a stricter form and shares
 * Convert. Dates and spans go through a NumberReader, whose steps cut what they have read from the
 * front of its view, so the order of the calls is the grammar and text left over at the end means
 * failure.
 */
#include "engine/text/Parse.h"

#include <charconv>

#include "engine/text/Digits.h"

namespace engine {

namespace {

// Caps an exponent while it is read, so that power cannot overflow an int however many digits
// follow.
constexpr int LargestPower = 10'000;

bool IsBlank(char c) {
    return c == ' ' || (c >= '\t' && c <= '\r');
}
bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

std::string_view Trim(std::string_view text) {
    while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
    return text;
}

bool TakeFront(std::string_view& text, std::string_view part) {
    // An empty part must fail: a locale without a group sign would otherwise keep the loop in
    // ReadDigits going without taking anything.
    if (part.empty() || !text.starts_with(part)) return false;
    text.remove_prefix(part.size());
    return true;
}
bool TakeBack(std::string_view& text, std::string_view part) {
    if (!text.ends_with(part)) return false;
    text.remove_suffix(part.size());
    return true;
}

/// Takes a number's signs from both ends: one sign or a pair of brackets, one currency sign.
/// True for a minus, nothing when they contradict each other.
std::optional<bool> TakeSigns(std::string_view& text) {
    int signs = 0, currencies = 0, opened = 0, closed = 0;
    bool isNegative = false;
    // Takes at most one minus, one plus and one currency sign from one end per call, along with
    // the blanks; the loop below goes on until neither end yields more.
    const auto take = [&](bool (*from)(std::string_view&, std::string_view)) {
        bool isNew = false;
        if (from(text, "-")) isNew = isNegative = ++signs;
        if (from(text, "+")) isNew = ++signs;
        if (from(text, "$") || from(text, "¤")) isNew = ++currencies;
        text = Trim(text);
        return isNew;
    };
    text = Trim(text);
    // Brackets are looked for once and before the other signs, so they must be outermost: "($5)"
    // is -5, "$(5)" is refused.
    if (TakeFront(text, "(")) ++opened;
    if (TakeBack(text, ")")) ++closed;
    while (take(TakeFront) || take(TakeBack)) {
    }
    if (opened != closed || opened + signs > 1 || currencies > 1) return {};
    return isNegative || opened > 0;
}

/// Digits with groups, decimals and an exponent, nothing else.
std::optional<Digits> ReadDigits(std::string_view text, const Locale& locale) {
    Digits number;
    bool hasPoint = false;
    while (!text.empty()) {
        if (IsDigit(text.front())) {
            number.digits += text.front();
            // "1,234.5" collects 12345 with point 4: the value is 0.12345 times ten to the power
            // of point.
            number.point += !hasPoint;
            text.remove_prefix(1);
        } else if (!hasPoint && TakeFront(text, locale.decimal)) {
            hasPoint = true;
        } else if (hasPoint || number.digits.empty() || !TakeFront(text, locale.group)) {
            // A group sign counts only after the first digit and before the point; the distance
            // between two is not checked, so "1,2,3" reads as 123.
            break;
        }
    }
    if (number.digits.empty()) return {};
    if (TakeFront(text, "e") || TakeFront(text, "E")) {
        const bool isNegative = TakeFront(text, "-");
        if (!isNegative) TakeFront(text, "+");
        if (text.empty()) return {};
        int power = 0;
        for (; !text.empty() && IsDigit(text.front()); text.remove_prefix(1))
            power = std::min(power * 10 + (text.front() - '0'), LargestPower);
        number.point += isNegative ? -power : power;
    }
    if (!text.empty()) return {};
    number.Trim();
    return number;
}

template <std::integral T>
std::optional<T> Convert(const Digits& number) {
    // The most digits a value of T can have: 3 for int8_t, 10 for int32_t. Longer numbers are
    // refused before the zeros are added, so a huge exponent builds no huge string.
    constexpr int longest = std::numeric_limits<T>::digits10 + 1;
    // No digits mean zero; returning here, before the sign is used, accepts a negative zero for
    // unsigned types too.
    if (number.digits.empty()) return T(0);
    if (number.point < int(number.digits.size()) || number.point > longest) return {};
    const std::string text =
        (number.isNegative ? "-" : "") + number.digits + std::string(size_t(number.point) - number.digits.size(), '0');
    T value;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}

template <std::floating_point T>
std::optional<T> Convert(const Digits& number) {
    // 123 with point 3 becomes "0.1230e3"; the added 0 keeps a digit behind the point when there
    // are none.
    const std::string text = "0." + number.digits + "0e" + std::to_string(number.point);
    T value = 0;
    const auto error = std::from_chars(text.data(), text.data() + text.size(), value).ec;
    if (error == std::errc::result_out_of_range) {
        // from_chars reports too large and too small alike and leaves value as it was. A positive
        // point means too large; otherwise the number is so close to zero that it becomes 0.
        if (number.point > 0) return {};
        value = 0;
    }
    return number.isNegative ? -value : value;
}

/// Reads numbers of fixed places one after the other.
struct NumberReader {
    std::string_view text;

    bool Take(char c) { return TakeFront(text, {&c, 1}); }
    /// So many digits; -1 when they are not there.
    int Number(size_t width) {
        int number = -1;
        if (text.size() < width || !std::ranges::all_of(text.substr(0, width), IsDigit)) return -1;
        std::from_chars(text.data(), text.data() + width, number);
        text.remove_prefix(width);
        return number;
    }
    /// Behind a point: 1 to 7 decimals of a second in 100 ns, further ones are dropped. 0 without a point.
    int Fraction() {
        if (!Take('.')) return 0;
        if (text.empty() || !IsDigit(text.front())) return -1;
        int fraction = 0;
        // ".25" gives 2 * 1,000,000 + 5 * 100,000 = 2,500,000. After seven digits unit is 0, so
        // further ones are read but add nothing.
        for (int unit = TimeSpan::PerSecond / 10; !text.empty() && IsDigit(text.front());
             text.remove_prefix(1), unit /= 10)
            fraction += (text.front() - '0') * unit;
        return fraction;
    }
    /// hh:mm[:ss[.fffffff]] in 100 ns; -1 when it is no time of day.
    int64_t TimeOfDay() {
        const int hour = Number(2);
        const int minute = Take(':') ? Number(2) : -1;
        if (hour < 0 || hour > 23 || minute < 0 || minute > 59) return -1;
        int second = 0, fraction = 0;
        // A fraction is read only behind seconds; "10:20.5" leaves ".5" over, which the callers
        // refuse.
        if (Take(':')) {
            second = Number(2);
            fraction = Fraction();
            if (second < 0 || second > 59 || fraction < 0) return -1;
        }
        return (hour * 3600 + minute * 60 + second) * TimeSpan::PerSecond + fraction;
    }
};

}  // namespace

template <class T>
std::optional<T> ParseNumber(std::string_view text, const Locale& locale) {
    const std::optional<bool> isNegative = TakeSigns(text);
    std::optional<Digits> number = isNegative ? ReadDigits(text, locale) : std::nullopt;
    if (!number) return {};
    number->isNegative = *isNegative;
    return Convert<T>(*number);
}

template <std::integral T>
std::optional<T> ParseWhole(std::string_view text) {
    text = Trim(text);
    const bool isNegative = TakeFront(text, "-");
    if (!isNegative) TakeFront(text, "+");
    if (text.empty() || !std::ranges::all_of(text, IsDigit)) return {};
    Digits number{std::string(text), int(text.size()), isNegative};
    number.Trim();
    return Convert<T>(number);
}

std::optional<bool> ParseBool(std::string_view text) {
    const std::string word = Lower(Trim(text), Locale::Invariant());
    return word == "true" ? std::optional(true) : word == "false" ? std::optional(false) : std::nullopt;
}

std::optional<DateTime> ParseDate(std::string_view text) {
    NumberReader reader{Trim(text)};
    const bool isAmerican = reader.text.size() > 2 && reader.text[2] == '/';
    const char between = isAmerican ? '/' : '-';
    int year = isAmerican ? 0 : reader.Number(4);
    if (!isAmerican && !reader.Take(between)) return {};
    const int month = reader.Number(2);
    const int day = reader.Take(between) ? reader.Number(2) : -1;
    if (isAmerican) year = reader.Take(between) ? reader.Number(4) : -1;
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                           std::chrono::day(unsigned(day))};
    // ok() refuses days that the month lacks, such as 30 February, before DateTime::Of gets them.
    if (year < 1 || !date.ok()) return {};

    DateTime result = DateTime::Of(year, month, day);
    if (reader.Take('T') || reader.Take(' ')) {
        const int64_t time = reader.TimeOfDay();
        if (time < 0) return {};
        result.ticks += time;
        const bool isWest = reader.Take('-');
        if (isWest || reader.Take('+')) {
            const int hours = reader.Number(2);
            const int minutes = reader.Take(':') ? reader.Number(2) : -1;
            if (hours < 0 || hours > 14 || minutes < 0 || minutes > 59) return {};
            // The sign covers the minutes too: -05:30 is -330. ticks keep the clock time as
            // written.
            result.offset = int16_t((hours * 60 + minutes) * (isWest ? -1 : 1));
        } else {
            reader.Take('Z');
        }
    }
    return reader.text.empty() ? std::optional(result) : std::nullopt;
}

std::optional<TimeSpan> ParseSpan(std::string_view text) {
    constexpr int64_t day = 86400 * TimeSpan::PerSecond;
    NumberReader reader{Trim(text)};
    const bool isNegative = reader.Take('-');
    int64_t ticks = 0;
    const size_t digits = std::min(reader.text.find_first_not_of("0123456789"), reader.text.size());
    // Leading digits are days when a point or nothing follows: "5" and "1.02:03" have days,
    // "02:03" begins with hours.
    const bool hasDays = digits == reader.text.size() || reader.text[digits] == '.';
    if (hasDays) {
        const auto days = ParseWhole<uint32_t>(reader.text.substr(0, digits));
        // Leaves a whole day of room below the largest int64_t, so that adding the time of day and
        // turning the sign cannot overflow.
        if (!days || *days > std::numeric_limits<int64_t>::max() / day - 1) return {};
        ticks = *days * day;
        reader.text.remove_prefix(digits);
    }
    if (!hasDays || reader.Take('.')) {
        const int64_t time = reader.TimeOfDay();
        if (time < 0) return {};
        ticks += time;
    }
    return reader.text.empty() ? std::optional(TimeSpan{isNegative ? -ticks : ticks}) : std::nullopt;
}

// The header only declares the templates, so each type that callers use needs a line here, or
// linking fails. PARSE_WHOLE also provides ParseNumber for its type.
#define PARSE_FLOATING(T) template std::optional<T> ParseNumber<T>(std::string_view, const Locale&);
#define PARSE_WHOLE(T) PARSE_FLOATING(T) template std::optional<T> ParseWhole<T>(std::string_view);
PARSE_FLOATING(float)
PARSE_FLOATING(double)
PARSE_FLOATING(long double)
PARSE_WHOLE(int8_t)
PARSE_WHOLE(uint8_t)
PARSE_WHOLE(int16_t)
PARSE_WHOLE(uint16_t)
PARSE_WHOLE(int32_t)
PARSE_WHOLE(uint32_t)
PARSE_WHOLE(int64_t)
PARSE_WHOLE(uint64_t)

}  // namespace engine
