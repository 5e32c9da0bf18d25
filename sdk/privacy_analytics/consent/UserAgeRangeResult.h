#pragma once
#include <string_view>

namespace Quorvane::Privacy::UserAgeRange {

enum class UserAgeRangeStatus {
    Granted,  ///< has the required age
    Denied,   ///< is younger
    Declined  ///< no usable answer
};

/// What the phone says about the user's age.
class UserAgeRangeResult {
public:
    static constexpr std::string_view GrantedStatus = "Granted", DeniedStatus = "Denied";

    explicit UserAgeRangeResult(UserAgeRangeStatus status) : status(status) {}
    /// The phone's own words; all but the two above count as declined.
    explicit UserAgeRangeResult(std::string_view text)
        : status(text == GrantedStatus  ? UserAgeRangeStatus::Granted
                 : text == DeniedStatus ? UserAgeRangeStatus::Denied
                                        : UserAgeRangeStatus::Declined) {}

    UserAgeRangeStatus Status() const { return status; }

private:
    UserAgeRangeStatus status;
};

}  // namespace Quorvane::Privacy::UserAgeRange
