/*
 * Declares the Android way to ask for the player's age range, answered through a callback.
 */
#pragma once
#include "sdk/privacy_analytics/consent/UserAgeRangeNativeProxyWrapper.h"

namespace Quorvane::Privacy::UserAgeRange::Android {

class AndroidUserAgeRangeNativeProxyWrapper : public UserAgeRangeNativeProxyWrapper {
public:
    void CheckAgeRangeResult(int ageRange, std::function<void(const UserAgeRangeResult&)> callback) override;
    // Fixed, without asking Java: on Android the check counts as required.
    bool IsAgeVerificationRequired() override { return true; }
};

}  // namespace Quorvane::Privacy::UserAgeRange::Android
