#pragma once
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

namespace Quorvane::Firebase {

/// The phone's analytics below the service. There is one for the whole run, and it may start before the SDK does.
class IFirebase : public Privacy::IConsentConsumer {
public:
    virtual ~IFirebase() = default;

    virtual void LogEvent(const std::string& eventName) = 0;
    virtual void LogEvent(const std::string& eventName, const EventParameters& parameters) = 0;
    /// Once on this phone.
    virtual void LogEventOnce(const std::string& eventName) = 0;
    virtual void SetConsent(bool hasConsent) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) = 0;
    virtual void SetSessionTimeoutDuration(int64_t seconds) = 0;
    virtual std::optional<std::string> AppInstanceId() const = 0;
    virtual void SetAppInstanceId(const std::string& id) = 0;

    virtual bool IsInitialized() const = 0;
    /// Does nothing the second time.
    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;
};

}  // namespace Quorvane::Firebase
