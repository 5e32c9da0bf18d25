#pragma once
#include <cstdint>
#include <string>

namespace Utils {

/// Time stamps and countdowns.
class TimeUtils {
public:
    /// Whole seconds since 1970 UTC; from 2038 on the largest number.
    static int32_t GetNowSeconds();
    /// Until `interval` seconds after the stamp.
    static int32_t GetSecondsLeft(int32_t stamp, int32_t interval) {
        return interval - (GetNowSeconds() - stamp);  // in this order also the largest stamp stays in range
    }
    /// mm:ss, from an hour on hh:mm:ss.
    static std::string GetTimeString(int sec);
};

}  // namespace Utils
