#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/crash_reporting/IFirebaseCrashlyticsService.h"

namespace Quorvane::Firebase::Android {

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
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::Firebase::Android
