#include "sdk/privacy_analytics/web_configurator/TrackEventsBehaviour.h"

#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/AnalyticsHandler.h"
#include "sdk/privacy_analytics/web_configurator/AnalyticsWrapper.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

namespace Quorvane::WebConfigurator::Analytics {

using Self = TrackEventsBehaviour;

Self::TrackEventsBehaviour() {
    Log::Info("TrackEventsBehaviour");
    if (Core::IsInitialized()) TrackEvent();
    Core::InitializationSucceeded.Subscribe(this, &Self::TrackEvent);
}

void Self::TrackEvent() {
    Log::Info("AnalyticsBehaviour TrackEvent");
    diffInfo = Settings<RemoteDiffConfigNode>();
    if (!diffInfo->diffUuid.empty()) (void)ReportExperiment();
    diffInfo->UpdatedExternally.Subscribe(this, &Self::OnDiffUpdated);
    handler = std::make_shared<WebConfiguratorRemoteConfigHandler>();
    handler->Initialize({});
}

void Self::OnDiffUpdated() {
    diffInfo->UpdatedExternally.Unsubscribe(this, &Self::OnDiffUpdated);
    (void)ReportExperiment();
}

engine::Task<> Self::ReportExperiment() {
    co_await engine::Delay(100);
    const auto diff = Settings<RemoteDiffConfigNode>();
    if (diff->experimentUuid.empty()) co_return;
    AnalyticsWrapper::SetUserProperty(AnalyticsHandler::ExperimentUserPropertyName, diff->diffUuid);
    Log::Info("AnalyticsBehaviour SetUserProperty diffUuid: " + diff->diffUuid);
}

}  // namespace Quorvane::WebConfigurator::Analytics
