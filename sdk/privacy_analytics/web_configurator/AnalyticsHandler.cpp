#include "sdk/privacy_analytics/web_configurator/AnalyticsHandler.h"

#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/AnalyticsWrapper.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

namespace Quorvane::WebConfigurator::Analytics {

void AnalyticsHandler::SetUpConfigDiffAnalytics() {
    const auto diff = Settings<RemoteDiffConfigNode>();
    if (diff->diffUuid.empty())
        return Log::Warning(
            "Could not set analytics. Diff Uuid in retrieved diff is null or empty. Make sure config "
            "and schema are uploaded for current version of the application");
    const bool isForGroup = diff->experimentUuid.empty();
    AnalyticsWrapper::SetUserProperty(isForGroup ? GroupUserPropertyName : ExperimentUserPropertyName, diff->diffUuid);
    AnalyticsWrapper::SetUserProperty(isForGroup ? ExperimentUserPropertyName : GroupUserPropertyName, "");
    if (isForGroup) AnalyticsWrapper::TrackEvent(GroupEventName, {{"uuid", diff->diffUuid}});
}

}  // namespace Quorvane::WebConfigurator::Analytics
