/*
 * Puts the platform's `IFirebase` behind the SDK's service interface, mostly by forwarding. Calls
 * go through the private `Firebase()`, which gets the shared implementation from
 * `FirebaseWrapper`. Consent isn't stored here: the getters ask the implementation, and
 * `RaiseHasConsentChanged` repeats its event to the service's own listeners.
 */
#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/analytics/FirebaseWrapper.h"

namespace Quorvane::Firebase {

/// Starts the phone's analytics with the SDK and hands everything on to them.
class FirebaseService : public CoreService<IFirebaseService> {
public:
    // Longest value `SetUserPropertyString` hands on; longer ones are cut to it.
    static constexpr int UserPropertyValueMaxLength = 36;

    bool HasConsent() const override { return Firebase().HasConsent(); }
    bool HasAskedForConsent() const override { return Firebase().HasAskedForConsent(); }

    void LogEvent(const std::string& eventName) override { Firebase().LogEvent(eventName); }
    void LogEvent(const std::string& eventName, const EventParameters& parameters) override {
        Firebase().LogEvent(eventName, parameters);
    }
    void LogEventOnce(const std::string& eventName) override { Firebase().LogEventOnce(eventName); }
    void SetConsent(bool hasConsent) override { Firebase().SetConsent(hasConsent); }
    void SetUserId(const std::string& userId) override { Firebase().SetUserId(userId); }
    void SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) override;
    std::optional<std::string> AppInstanceId() const override { return Firebase().AppInstanceId(); }
    void SetAppInstanceId(const std::string& id) override { Firebase().SetAppInstanceId(id); }
    void SetSessionTimeoutDuration(int64_t seconds) { Firebase().SetSessionTimeoutDuration(seconds); }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    // The first call creates the implementation; with none to be found, it throws
    // `std::runtime_error`.
    static IFirebase& Firebase() { return *FirebaseWrapper::Firebase(); }
    void RaiseHasConsentChanged(bool hasConsent) { HasConsentChanged.Raise(hasConsent); }
};

}  // namespace Quorvane::Firebase
