#pragma once
#include <optional>
#include <string>

#include "engine/device/Java.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/consent/IConsentConsumer.h"

namespace Quorvane::Firebase {

/// Numbers, bools and texts by name: `{{"LEVEL", 3}, {"CAR", "truck"}}`. Other values are left out.
using EventParameters = engine::Map<std::string, engine::JavaValue>;

/// Analytics events.
class IFirebaseService : public ICoreService, public Privacy::IConsentConsumer {
public:
    virtual void LogEvent(const std::string& eventName) = 0;
    virtual void LogEvent(const std::string& eventName, const EventParameters& parameters) = 0;
    /// Once on this phone.
    virtual void LogEventOnce(const std::string& eventName) = 0;
    virtual void SetConsent(bool hasConsent) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    /// At most 36 characters are sent; nothing clears the property.
    virtual void SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) = 0;
    /// Nothing until the analytics have reported it.
    virtual std::optional<std::string> AppInstanceId() const = 0;
    virtual void SetAppInstanceId(const std::string& id) = 0;
};

}  // namespace Quorvane::Firebase
