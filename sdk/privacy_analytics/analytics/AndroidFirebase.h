/*
 * Keeps the consent and the app instance id on the C++ side, while events and properties go to the
 * Java library. The private handlers react to the SDK's start and to consent changes. They are
 * subscribed with `shared_from_this`, so an instance must be owned by a `std::shared_ptr` before
 * `Initialize` is called.
 */
#pragma once
#include <memory>

#include "sdk/privacy_analytics/analytics/IFirebase.h"
#include "sdk/privacy_analytics/consent/ConsentType.h"

namespace Quorvane::Firebase::Android {

/// The phone's analytics. They drop events themselves while the player doesn't allow them.
class AndroidFirebase : public IFirebase, public std::enable_shared_from_this<AndroidFirebase> {
public:
    bool HasConsent() const override { return hasConsent; }
    bool HasAskedForConsent() const override { return hasAskedForConsent; }

    void LogEvent(const std::string& eventName) override;
    void LogEvent(const std::string& eventName, const EventParameters& parameters) override;
    void LogEventOnce(const std::string& eventName) override;
    void SetConsent(bool hasConsent) override;
    void SetUserId(const std::string& userId) override;
    void SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) override;
    void SetSessionTimeoutDuration(int64_t seconds) override;
    std::optional<std::string> AppInstanceId() const override { return appInstanceId; }
    void SetAppInstanceId(const std::string& id) override { appInstanceId = id; }

    bool IsInitialized() const override { return isInitialized; }
    void Initialize() override;
    // Only lowers the flag: later events and properties are dropped again, while consent and id
    // keep their values.
    void Deinitialize() override { isInitialized = false; }

private:
    /// Until the phone's library has started, calls are dropped with a warning.
    bool HasStarted(const std::string& call) const;
    void CheckConsentForLogEvent() const;
    void CheckConsent();
    void OnConsentChanged(Privacy::ConsentType consentType);
    void ManageConsent();
    void CheckGoogleAnalyticsConsent();

    // `hasConsent` is a mere default until `hasAskedForConsent` is true.
    bool hasConsent = false, hasAskedForConsent = false, isInitialized = false;
    // Nothing until `SetAppInstanceId` is called, as the Java listener does through the service.
    std::optional<std::string> appInstanceId;
};

}  // namespace Quorvane::Firebase::Android
