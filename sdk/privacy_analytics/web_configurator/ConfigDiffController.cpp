#include "sdk/privacy_analytics/web_configurator/ConfigDiffController.h"

#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Locale.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/metadata/SystemLocaleProvider.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffCache.h"
#include "sdk/privacy_analytics/web_configurator/ConfigHandlerFirebaseFallback.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"
#include "sdk/privacy_analytics/web_configurator/TesterModeController.h"

using namespace engine;
using Quorvane::Metadata::SystemLocaleProvider;
using Quorvane::Privacy::ConsentType;
using Quorvane::Privacy::IConsentService;

namespace Quorvane::WebConfigurator {

ConfigDiffController::ConfigDiffController() : isNewUser(!SettingsStore::Has(NewUserParameterPrefKey)) {
    if (isNewUser) SettingsStore::SetInt(NewUserParameterPrefKey, 1);
}

void ConfigDiffController::DownloadConfigDiff(ConfigDiffDownload::Callback callback) {
    if (callback) finished.Subscribe(std::move(callback));
    if (isDownloading) return Log::Info("Web Configurator Remote Config Handler config download already in progress");
    isDownloading = true;

    auto* consents = Core::GetService<IConsentService>();
    const bool mayWait = Settings<WebConfiguratorConfigNode>()->waitForConsentBeforeDiffDownload && consents;
    if (!mayWait || ConfigDiffDownload::WasAskedForConsent() || Device::facts.inEditor) return AskFallback();
    Log::Info("Web Configurator Remote Config Handler waiting for consent");
    consents->ConsentChanged.Subscribe(this, &ConfigDiffController::OnConsentChanged);
}

void ConfigDiffController::OnConsentChanged(ConsentType consentType) {
    if (consentType != ConsentType::Legal) return;
    Core::GetService<IConsentService>()->ConsentChanged.Unsubscribe(this, &ConfigDiffController::OnConsentChanged);
    AskFallback();
}

void ConfigDiffController::AskFallback() {
    if (!Settings<WebConfiguratorConfigNode>()->enableFirebaseFallback) return Send();
    Log::Info("Web Configurator Remote Config Handler waiting for firebase fallback");
    Fallback::ConfigHandlerFirebaseFallback::SendIfAllowed([self = Ref(this)] {
        if (self) self->Send();
    });
}

void ConfigDiffController::Send() {
    const auto settings = Settings<WebConfiguratorConfigNode>();
    const auto& server = settings->webRequestConfiguration;
    if (server.requestUrl.empty() || server.getDiffEndpoint.empty()) {
        Log::Error("Cannot download remote config. Remote Config Service url is not set up. Check config.");
        return Finish(false, "");
    }
    Log::InfoFormat(
        "Web Configurator Remote Config Handler sending get diff request to '{0}' for platform '{1}' and "
        "version '{2}'",
        server.requestUrl, settings->PlatformName(), settings->ApplicationVersionName());

    const auto answered = [self = Ref(this)](bool success, const std::string& content) {
        if (self) self->OnAnswered(success, content);
    };
    const std::string versionConfigUuid = settings->GetVersionConfigUuid(settings->PlatformName());
    if (!versionConfigUuid.empty())
        return ConfigDiffDownload::DownloadByVersionConfig(versionConfigUuid, DescribePlayer(), answered);
    Log::WarningFormat(
        "Using less efficient request for downloading diff. Make sure version config is correctly set up "
        "in '{0}' for current version and platform",
        WebConfiguratorConfigNode::ConfigKey);
    ConfigDiffDownload::DownloadByVersionName(DescribePlayer(), answered);
}

ConfigDiffDownload::Parameters ConfigDiffController::DescribePlayer() const {
    ConfigDiffDownload::Parameters parameters;
    const auto addText = [&](const std::string& name, const std::string& text) { parameters[name] = Value::Of(text); };
    addText(TesterModeParameterName, TesterModeController::IsTesterModeEnabled() ? "true" : "false");
    if (!ConfigDiffDownload::WasAskedForConsent()) return parameters;
    addText("os-version", Device::facts.osText);
    addText("culture", Lower(SystemLocaleProvider::CultureInfo().language, Locale::Invariant()));
    addText("country", Lower(SystemLocaleProvider::RegionInfo(), Locale::Invariant()));
    parameters[NewUserParameterName] = Value::Of(isNewUser);
    return parameters;
}

void ConfigDiffController::OnAnswered(bool success, const std::string& content) {
    Log::InfoFormat("Web Configurator Remote Config Handler get diff request result in success = '{0}'", success);
    if (!success || !cancellationHandler.CancelDiffIfRequested(content)) return Finish(success, content);
    Log::Info("Web Configurator Remote Config Handler get diff request cancelled");
    Finish(true, ConfigDiffCache::GetCachedConfigDiff().value_or(""));
}

void ConfigDiffController::Finish(bool success, const std::string& content) {
    isDownloading = false;
    isDownloaded = success;
    const auto waiting = finished;
    finished.Clear();  // whoever hears of the end may start the next download
    waiting.Raise(success, content);
}

}  // namespace Quorvane::WebConfigurator
