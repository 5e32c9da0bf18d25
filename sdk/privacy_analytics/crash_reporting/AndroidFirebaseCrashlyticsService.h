#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/consent/ConsentType.h"
#include "sdk/privacy_analytics/crash_reporting/IFirebaseCrashlyticsService.h"

namespace Quorvane::Firebase::Android {

/// The phone's crash reports. They are collected once the player allows the analytics.
class AndroidFirebaseCrashlyticsService : public CoreService<IFirebaseCrashlyticsService> {
public:
    using IFirebaseCrashlyticsService::SetCustomKey;
    void SetCustomKey(const std::string& key, const std::string& value) override;
    void SetCustomKey(const std::string& key, int value) override;
    void SetCustomKey(const std::string& key, float value) override;
    void SetCustomKey(const std::string& key, bool value) override;
    void LogMessage(const std::string& message) override;
    void SetUserId(const std::string& identifier) override;
    void LogException(const std::exception& error) override;
    void LogException(const std::string& errorMessage) override;
    void SetCrashlyticsCollectionEnabled(bool enabled) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    void OnConsentChanged(Privacy::ConsentType consentType);
    /// False while the player has not decided.
    bool ApplyConsent();
};

}  // namespace Quorvane::Firebase::Android
