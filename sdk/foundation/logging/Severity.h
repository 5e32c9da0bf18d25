#pragma once
#include <cstdint>

namespace Quorvane::FilteredLogger {

/// A message has one of Info, Warning and Error; settings combine them.
enum class Severity : int32_t { None = 0, Info = 1, Warning = 2, Error = 4, All = 7 };

/// What masks start with: every severity there will ever be.
inline constexpr Severity EverySeverity = Severity(0x7fffffff);

constexpr Severity operator&(Severity a, Severity b) {
    return Severity(int32_t(a) & int32_t(b));
}
constexpr Severity operator|(Severity a, Severity b) {
    return Severity(int32_t(a) | int32_t(b));
}

}  // namespace Quorvane::FilteredLogger
