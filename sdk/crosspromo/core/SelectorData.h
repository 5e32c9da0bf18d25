#pragma once
#include <cstdint>
#include <string>

namespace Quorvane::CrossPromo {

/// How the advertisements choose between their sources, as the server sends it with a unit's queue.
struct SelectorData {
    static constexpr const char* InitialDefaultPattern = "mmmm";
    static constexpr const char* InitialPayerPattern = "mcm";

    std::string adUnit;
    std::string defaultPattern = InitialDefaultPattern;
    bool payerPatternOn = false;
    std::string payerPattern = InitialPayerPattern;
    bool ecpmOn = false;
    float ecpmThreshold = 0;  ///< USD for a thousand impressions
    int32_t timeoutMs = 0;
    bool loopPayerPattern = false;
    bool persistData = true;
    bool useOpenRtbInNoFill = true;
    float openRtbBidFloor = 0;

    /// What differs from the initial patterns, for log lines.
    std::string ToString() const;
};

}  // namespace Quorvane::CrossPromo
