#include "sdk/privacy_analytics/web_configurator/TrackEventsBehaviour.h"

#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/AnalyticsHandler.h"
#include "sdk/privacy_analytics/web_configurator/AnalyticsWrapper.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

namespace Quorvane::WebConfigurator::Analytics {

TrackEventsBehaviour::TrackEventsBehaviour() {
    Log::Info("TrackEventsBehaviour");
    if (Core::IsInitialized()) TrackEvent();
    Core::InitializationSucceeded.Subscribe(this, &TrackEventsBehaviour::TrackEvent);
}

void TrackEventsBehaviour::TrackEvent() {
    Log::Info("AnalyticsBehaviour TrackEvent");
    diffInfo = Settings<RemoteDiffConfigNode>();
    if (!diffInfo->diffUuid.empty()) (void)ReportExperiment();
    diffInfo->UpdatedExternally.Subscribe(this, &TrackEventsBehaviour::OnDiffUpdated);
    handler = std::make_shared<WebConfiguratorRemoteConfigHandler>();
    handler->Initialize({});
}

void TrackEventsBehaviour::OnDiffUpdated() {
    diffInfo->UpdatedExternally.Unsubscribe(this, &TrackEventsBehaviour::OnDiffUpdated);
    (void)ReportExperiment();
}

engine::Task<> TrackEventsBehaviour::ReportExperiment() {
    co_await engine::Delay(100);
    const auto diff = Settings<RemoteDiffConfigNode>();
    if (diff->experimentUuid.empty()) co_return;
    AnalyticsWrapper::SetUserProperty(AnalyticsHandler::ExperimentUserPropertyName, diff->diffUuid);
    Log::Info("AnalyticsBehaviour SetUserProperty diffUuid: " + diff->diffUuid);
}

}  // namespace Quorvane::WebConfigurator::Analytics
