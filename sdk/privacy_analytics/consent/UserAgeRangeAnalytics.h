#pragma once
#include <string>

namespace Quorvane::Privacy::UserAgeRange {

/// Reports the phone's answers about the age.
class UserAgeRangeAnalytics {
public:
    static constexpr const char *GrantedStatus = "Granted", *DeniedStatus = "Denied", *DeclinedStatus = "Declined",
                                *UnknownStatus = "Unknown";

    /// Sends nothing for any other text.
    static void LogAgeComplianceResult(const std::string& statusText, const std::string& reason);
};

}  // namespace Quorvane::Privacy::UserAgeRange
