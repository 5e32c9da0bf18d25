#pragma once
#include <cstdint>
#include <string>

namespace Utils {

/// Time stamps and countdowns.
class TimeUtils {
public:
    /// Whole seconds since 1970 UTC; from 2038 on the largest number.
    static int32_t GetNowSeconds();
    /// mm:ss, from an hour on hh:mm:ss.
    static std::string GetTimeString(int sec);
};

}  // namespace Utils
