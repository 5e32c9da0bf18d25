#pragma once
#include <string>

#include "engine/core/Containers.h"

namespace Quorvane::WebConfigurator::Analytics {

/// The analytics service, if there is one. Every report is logged.
class AnalyticsWrapper {
public:
    static void SetUserProperty(const std::string& propertyName, const std::string& propertyValue);
    static void TrackEvent(const std::string& eventName, const engine::Map<std::string, std::string>& parameters);
};

}  // namespace Quorvane::WebConfigurator::Analytics
