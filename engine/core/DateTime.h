#pragma once
#include <cstdint>

namespace engine {

/// A length of time to 100 ns.
struct TimeSpan {
    static constexpr int64_t PerSecond = 10'000'000;

    int64_t ticks = 0;

    static constexpr TimeSpan Seconds(double seconds) { return {int64_t(seconds * PerSecond)}; }
    constexpr double TotalSeconds() const { return double(ticks) / PerSecond; }
    constexpr double TotalDays() const { return TotalSeconds() / 86400; }
    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    constexpr TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
};

/// A date with its time of day to 100 ns. Compared by the written date, whatever the zone.
struct DateTime {
    int64_t ticks = 0;   ///< 100 ns since the first day of year 1
    int16_t offset = 0;  ///< minutes that its zone is ahead of UTC

    static constexpr int64_t UnixStart = 621'355'968'000'000'000;

    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int fraction = 0);
    /// Seconds since 1970.
    static constexpr DateTime Unix(double seconds) { return {UnixStart + int64_t(seconds * TimeSpan::PerSecond)}; }
    constexpr double UnixSeconds() const { return double(ticks - UnixStart) / TimeSpan::PerSecond; }

    struct Parts {
        int year, month, day, hour, minute, second;
        int fraction;  ///< of a second, in 100 ns
        int weekday;   ///< Sunday 0
    };
    Parts Split() const;

    constexpr bool operator==(const DateTime& o) const { return ticks == o.ticks; }
    constexpr auto operator<=>(const DateTime& o) const { return ticks <=> o.ticks; }
    constexpr DateTime operator+(TimeSpan span) const { return {ticks + span.ticks, offset}; }
    constexpr DateTime operator-(TimeSpan span) const { return {ticks - span.ticks, offset}; }
    constexpr TimeSpan operator-(const DateTime& o) const { return {ticks - o.ticks}; }
};

}  // namespace engine
