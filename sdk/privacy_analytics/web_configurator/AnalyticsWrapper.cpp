#include "sdk/privacy_analytics/web_configurator/AnalyticsWrapper.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

using Quorvane::Firebase::IFirebaseService;

namespace Quorvane::WebConfigurator::Analytics {

void AnalyticsWrapper::SetUserProperty(const std::string& propertyName, const std::string& propertyValue) {
    auto* service = Core::GetService<IFirebaseService>();
    if (service) service->SetUserPropertyString(propertyName, propertyValue);
    Log::InfoFormat("Analytics Wrapper {0} user property '{1}':'{2}'",
                    service ? "setting" : "failed to set (Firebase not installed)", propertyName, propertyValue);
}

void AnalyticsWrapper::TrackEvent(const std::string& eventName,
                                  const engine::Map<std::string, std::string>& parameters) {
    auto* service = Core::GetService<IFirebaseService>();
    Firebase::EventParameters sent;
    for (const auto& [name, value] : parameters) sent[name] = value;
    if (service) service->LogEvent(eventName, sent);
    Log::Info([&] {
        std::string text = engine::Format("Analytics Wrapper {0} '{1}' with '{2}' parameter(s)\n",
                                          service ? "logged event" : "failed to log event (Firebase not installed)",
                                          eventName, parameters.Count());
        for (const auto& [name, value] : parameters) text += engine::Format("'{0}':'{1}'\n", name, value);
        return text;
    });
}

}  // namespace Quorvane::WebConfigurator::Analytics
