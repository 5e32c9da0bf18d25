/*
 * Writes dates, times of day and time spans as text. DateText swaps a one-letter spec for a full
 * pattern, or hands "T" to ICU, then cuts the pattern into runs of equal characters, which Part
 * turns into digits or returns as they stand. SpanText takes no pattern and works from the ticks
 * of the span.
 */
#include <unicode/datefmt.h>
#include <unicode/locid.h>
#include <unicode/timezone.h>

#include "engine/text/FormatParts.h"
#include "engine/text/Text.h"

namespace engine::detail {

namespace {

// The sign is taken from the whole offset, because less than an hour leaves 0 hours: -30 gives
// "-00:30", 330 gives "+05:30".
std::string Zone(int minutes) {
    const int length = std::abs(minutes);
    return (minutes < 0 ? "-" : "+") + Padded(uint64_t(length / 60), 2) + ":" + Padded(uint64_t(length % 60), 2);
}

/// The time of day as the locale says it, with plain blanks.
std::string LongTime(DateTime date, const Locale& locale) {
    UErrorCode error = U_ZERO_ERROR;
    icu::Locale icu = icu::Locale::forLanguageTag(locale.name.c_str(), error);
    // Keeps the digits 0 to 9 where the locale has its own.
    icu.setKeywordValue("numbers", "latn", error);
    const std::unique_ptr<icu::DateFormat> format(icu::DateFormat::createTimeInstance(icu::DateFormat::kMedium, icu));
    // ICU does nothing more once the code holds a failure, so one check covers both calls above.
    // The spare pattern is not "T", so DateText does not come back here.
    if (U_FAILURE(error) || !format) return DateText(date, "HH:mm:ss", locale);
    format->adoptTimeZone(icu::TimeZone::getGMT()->clone());  // the date is written as it stands
    icu::UnicodeString text;
    format->format(UDate(date.UnixSeconds() * 1000), text);
    for (char16_t blank : {u'\x202F', u'\xA0'}) text.findAndReplace(blank, icu::UnicodeString(u' '));
    std::string result;
    return text.toUTF8String(result);
}

/// One run of equal letters of a pattern.
std::string Part(const DateTime& date, char letter, size_t length) {
    const DateTime::Parts parts = date.Split();
    // Cut, not rounded: a fraction of 1234567 with "fff" gives "123".
    if (letter == 'f' && length <= 7) return Padded(uint64_t(parts.fraction), 7).substr(0, length);
    if (letter == 'z' && length == 3) return Zone(date.offset);
    if (letter == 'y' && length == 4) return Padded(uint64_t(parts.year), 4);
    if (length == 2) {
        switch (letter) {
            case 'y':
                return Padded(uint64_t(parts.year % 100), 2);
            case 'M':
                return Padded(uint64_t(parts.month), 2);
            case 'd':
                return Padded(uint64_t(parts.day), 2);
            case 'H':
                return Padded(uint64_t(parts.hour), 2);
            case 'm':
                return Padded(uint64_t(parts.minute), 2);
            case 's':
                return Padded(uint64_t(parts.second), 2);
        }
    }
    // Separators, the T between date and time, and runs of other lengths are written unchanged.
    return std::string(length, letter);
}

}  // namespace

std::string DateText(DateTime date, std::string_view spec, const Locale& locale) {
    if (spec == "T") return LongTime(date, locale);
    if (spec == "s") spec = "yyyy-MM-ddTHH:mm:ss";
    if (spec == "o") spec = "yyyy-MM-ddTHH:mm:ss.fffffffzzz";
    if (spec.empty()) spec = "MM/dd/yyyy HH:mm:ss";
    std::string text;
    for (size_t i = 0; i < spec.size();) {
        // In the last run the search finds nothing, and min turns that into the end of the
        // pattern. "MM/dd" falls into "MM", "/" and "dd".
        const size_t end = std::min(spec.find_first_not_of(spec[i], i), spec.size());
        text += Part(date, spec[i], end - i);
        i = end;
    }
    return text;
}

std::string SpanText(TimeSpan span) {
    constexpr uint64_t second = TimeSpan::PerSecond, day = second * 86400;
    // Negated as an unsigned number, so that the smallest int64_t has a magnitude too.
    const uint64_t ticks = span.ticks < 0 ? 0 - uint64_t(span.ticks) : uint64_t(span.ticks);
    std::string text = span.ticks < 0 ? "-" : "";
    if (ticks >= day) text += std::to_string(ticks / day) + ".";
    // What is left after whole days: 93784 seconds are written as "1.02:03:04".
    const uint64_t seconds = ticks % day / second;
    text += Padded(seconds / 3600, 2) + ":" + Padded(seconds / 60 % 60, 2) + ":" + Padded(seconds % 60, 2);
    if (ticks % second != 0) text += "." + Padded(ticks % second, 7);
    return text;
}

}  // namespace engine::detail
