#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

namespace Quorvane::Firebase {

/// Sends events to the phone's analytics, which apply the consent given here.
class FirebaseService : public CoreService<IFirebaseService> {
public:
    bool HasConsent() const override { return hasConsent; }
    bool HasAskedForConsent() const override { return hasAskedForConsent; }

    void LogEvent(const std::string& eventName) override;
    void LogEvent(const std::string& eventName, const EventParameters& parameters) override;
    void LogEventOnce(const std::string& eventName) override;
    void SetConsent(bool hasConsent) override;
    void SetUserId(const std::string& userId) override;
    void SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) override;
    std::optional<std::string> AppInstanceId() const override { return appInstanceId; }
    void SetAppInstanceId(const std::string& id) override { appInstanceId = id; }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    bool hasConsent = false, hasAskedForConsent = false;
    std::optional<std::string> appInstanceId;
};

}  // namespace Quorvane::Firebase
