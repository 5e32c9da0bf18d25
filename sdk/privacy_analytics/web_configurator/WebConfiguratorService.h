#pragma once
#include <memory>

#include "engine/core/Event.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffController.h"
#include "sdk/privacy_analytics/web_configurator/RemoteDiffConfigNode.h"

namespace Quorvane::WebConfigurator {

/// Brings in what the maker's configuration server changes in the SDK's configuration: its diff for this app. The last
/// one is kept on the phone. Main thread only.
class WebConfiguratorService : public CoreService<> {
public:
    engine::Event<std::string> ConfigDiffDownloaded;
    engine::Event<> ConfigDiffApplied;

    /// The callback gets the diff, or what went wrong. It may never come: see ConfigDiffController.
    void DownloadConfigDiff(ConfigDiffDownload::Callback callback = {});
    void DownloadAndApplyConfigDiff(std::function<void(bool success)> callback = {});
    /// It holds from now on, after a restart too, in place of the one before. An empty one changes nothing.
    void ApplyConfigDiff(const std::string& diff);
    std::optional<std::string> GetLastDownloadedConfigDiff() const;
    /// Tells the analytics which diff is in force.
    void SetUpConfigAnalytics() const;
    /// The next diff that would bring the player into another experiment is declined.
    void ScheduleNextExperimentDiffCancellation();

    bool IsDownloadingConfigDiff() const { return configDiffController.IsDownloading(); }
    /// The last download succeeded.
    bool HasDownloadedConfigDiff() const { return configDiffController.IsDownloaded(); }
    /// In this run.
    bool HasAppliedConfigDiff() const { return hasAppliedConfigDiff; }
    bool TesterMode() const;
    void SetTesterMode(bool on);
    /// The diff in force.
    std::shared_ptr<Configuration::RemoteDiffConfigNode> RemoteDiffConfigNode() const;

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    ConfigDiffController configDiffController;
    bool hasAppliedConfigDiff = false;
};

}  // namespace Quorvane::WebConfigurator
