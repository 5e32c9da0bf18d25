/*
 * Passes a diff from the download through the cache to the SDK's configuration, and announces each
 * stage by an event. DownloadConfigDiff only stores and announces the diff; applying it is a
 * separate step, taken by a listener or by DownloadAndApplyConfigDiff. Tester mode, analytics and
 * the declining of experiments are handed on to their own helpers.
 */
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/web_configurator/AnalyticsHandler.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffCache.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"
#include "sdk/privacy_analytics/web_configurator/TesterModeController.h"

namespace Quorvane::WebConfigurator {

void WebConfiguratorService::DownloadConfigDiff(ConfigDiffDownload::Callback callback) {
    configDiffController.DownloadConfigDiff(
        [self = engine::Ref(this), callback](bool success, const std::string& content) {
            // The cache is written before the event, so listeners that read it find the new diff.
            // On failure the content is not a diff and is neither stored nor announced. The
            // callback is called even if the service is gone by then.
            if (success && self) {
                ConfigDiffCache::SaveConfigDiffCache(content);
                self->ConfigDiffDownloaded.Raise(content);
            }
            if (callback) callback(success, content);
        });
}

// Listeners of ConfigDiffDownloaded get the diff before it is applied here. After a failure
// nothing is applied, not even the cached diff.
void WebConfiguratorService::DownloadAndApplyConfigDiff(std::function<void(bool)> callback) {
    DownloadConfigDiff([self = engine::Ref(this), callback](bool success, const std::string& diff) {
        if (success && self) self->ApplyConfigDiff(diff);
        if (callback) callback(success);
    });
}

// With an empty diff only the patching is skipped: analytics, flag and event follow as usual, so
// those who wait for ConfigDiffApplied can go on. The flag is set before the event, so that
// listeners already see it.
void WebConfiguratorService::ApplyConfigDiff(const std::string& diff) {
    if (!diff.empty()) Quorvane::Config::ConfigTools::ApplyPatch(diff, true);
    SetUpConfigAnalytics();
    hasAppliedConfigDiff = true;
    ConfigDiffApplied.Raise();
}

std::optional<std::string> WebConfiguratorService::GetLastDownloadedConfigDiff() const {
    return ConfigDiffCache::GetCachedConfigDiff();
}

void WebConfiguratorService::SetUpConfigAnalytics() const {
    Analytics::AnalyticsHandler::SetUpConfigDiffAnalytics();
}

void WebConfiguratorService::ScheduleNextExperimentDiffCancellation() {
    // This only leaves a note for the cancellation handler; no request is made here.
    configDiffController.cancellationHandler.CancelNextExperimentDiff = true;
}

bool WebConfiguratorService::TesterMode() const {
    return TesterModeController::IsTesterModeEnabled();
}
void WebConfiguratorService::SetTesterMode(bool on) {
    TesterModeController::SetTesterModeEnabled(on);
}

std::shared_ptr<Configuration::RemoteDiffConfigNode> WebConfiguratorService::RemoteDiffConfigNode() const {
    return Settings<Configuration::RemoteDiffConfigNode>();
}

// The services to be initialized earlier are given as text, so the compiler won't notice when one
// of them is renamed.
DESCRIBE(WebConfiguratorService, ICoreService) {
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{"Quorvane.Firebase.IFirebaseService",
                                          "Quorvane.Firebase.IFirebaseRemoteConfigService",
                                          "Quorvane.Privacy.IConsentService"});
}

}  // namespace Quorvane::WebConfigurator
