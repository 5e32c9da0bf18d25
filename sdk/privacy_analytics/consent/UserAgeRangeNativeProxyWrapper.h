#pragma once
#include <functional>

#include "sdk/privacy_analytics/consent/UserAgeRangeResult.h"

namespace Quorvane::Privacy::UserAgeRange {

/// The way to the phone's age signal. Views make the one described class that derives this.
class UserAgeRangeNativeProxyWrapper {
public:
    virtual ~UserAgeRangeNativeProxyWrapper() = default;

    /// Whether the user has this many years. Answers on the main thread.
    virtual void CheckAgeRangeResult(int ageRange, std::function<void(const UserAgeRangeResult&)> callback) = 0;
    virtual bool IsAgeVerificationRequired() = 0;
};

}  // namespace Quorvane::Privacy::UserAgeRange
