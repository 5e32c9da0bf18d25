#pragma once
#include "engine/core/Task.h"
#include "sdk/privacy_analytics/web_configurator/RemoteDiffConfigNode.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorRemoteConfigHandler.h"

namespace Quorvane::WebConfigurator::Analytics {

/// For apps that take no diffs when they start: downloads one itself and reports the experiment that the player is in.
class TrackEventsBehaviour : public engine::Object {
public:
    TrackEventsBehaviour();

private:
    void TrackEvent();
    void OnDiffUpdated();
    static engine::Task<> ReportExperiment();

    std::shared_ptr<Configuration::RemoteDiffConfigNode> diffInfo;
    std::shared_ptr<WebConfiguratorRemoteConfigHandler> handler;
};

}  // namespace Quorvane::WebConfigurator::Analytics
