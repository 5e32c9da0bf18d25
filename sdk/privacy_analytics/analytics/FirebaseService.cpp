/*
 * Ties the analytics implementation to the life of the SDK service and shortens user property
 * values on their way to it. `OnInitialize` subscribes to consent changes and starts the
 * implementation; `OnDeinitialize` unsubscribes and stops it.
 */
#include "sdk/privacy_analytics/analytics/FirebaseService.h"

#include "engine/core/Describe.h"
#include "engine/text/Text.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Firebase {

void FirebaseService::OnInitialize() {
    // Subscribed before the start, because `Initialize` may already raise a consent change.
    Firebase().HasConsentChanged.Subscribe(this, &FirebaseService::RaiseHasConsentChanged);
    Firebase().Initialize();
}

void FirebaseService::OnDeinitialize() {
    Firebase().HasConsentChanged.Unsubscribe(this, &FirebaseService::RaiseHasConsentChanged);
    Firebase().Deinitialize();
}

static std::optional<std::string> TruncateIfNecessary(const std::string& name,
                                                      const std::optional<std::string>& value) {
    constexpr int longest = FirebaseService::UserPropertyValueMaxLength;
    // No value isn't replaced by an empty text: it is passed on to clear the property.
    if (!value) {
        Log::WarningFormat("User-property '{0}' received a null value – passing null (clears property).", name);
        return value;
    }
    // Test and cut use the same measure. With the limit of 36, a length of 36 passes whole and 40
    // is cut to 36.
    if (engine::Length16(*value) <= longest) return value;
    std::string truncated = engine::Cut16(*value, longest);
    Log::InfoFormat(
        "Length of the value for '{0}' User Property exceeded {1} characters and will be truncated before "
        "sending to Firebase. Original value: '{2}', Truncated value: '{3}'.",
        name, longest, *value, truncated);
    return truncated;
}

void FirebaseService::SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) {
    Firebase().SetUserPropertyString(name, TruncateIfNecessary(name, value));
}

DESCRIBE(IFirebaseService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(FirebaseService, IFirebaseService) {
    // The analytics read their consent from this service when they start.
    MARK(RequiredServicesAttribute{"Quorvane.Privacy.IConsentService"});
}

}  // namespace Quorvane::Firebase
