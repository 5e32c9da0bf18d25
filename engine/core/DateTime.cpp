/*
 * Converts between ticks and calendar parts by counting days from 1970 and ticks within the day.
 * Neither direction applies a zone: Of leaves the offset at 0, and Split gives the date as
 * written.
 */
#include "engine/core/DateTime.h"

#include <chrono>

namespace engine {

using namespace std::chrono;

static constexpr int64_t TicksPerDay = TimeSpan::PerSecond * 86400;

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second, int fraction) {
    const sys_days date =
        std::chrono::year(year) / std::chrono::month(unsigned(month)) / std::chrono::day(unsigned(day));
    const int64_t seconds = hour * 3600 + minute * 60 + second;
    return {UnixStart + date.time_since_epoch().count() * TicksPerDay + seconds * TimeSpan::PerSecond + fraction};
}

DateTime::Parts DateTime::Split() const {
    // Rounds down, where plain division would round towards zero. One tick before 1970 gives day
    // -1 and a rest of one tick less than a day, so the rest is never negative.
    const int64_t days =
        (ticks - UnixStart >= 0 ? ticks - UnixStart : ticks - UnixStart - TicksPerDay + 1) / TicksPerDay;
    const int64_t rest = ticks - UnixStart - days * TicksPerDay;
    const sys_days date{std::chrono::days(days)};
    const year_month_day split(date);
    const int seconds = int(rest / TimeSpan::PerSecond);
    return {int(split.year()),
            int(unsigned(split.month())),
            int(unsigned(split.day())),
            seconds / 3600,
            seconds / 60 % 60,
            seconds % 60,
            int(rest % TimeSpan::PerSecond),
            int(weekday(date).c_encoding())};
}

}  // namespace engine
