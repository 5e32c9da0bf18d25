#include "sdk/privacy_analytics/web_configurator/ConfigDiffDownload.h"

#include "engine/device/Device.h"
#include "engine/math/Random.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/JsonPayload.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/privacy_analytics/web_configurator/ServerRequest.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

using namespace engine;
using Quorvane::Serialization::Json::Json;
using Quorvane::Serialization::Json::JsonPayload;
using Quorvane::Web::WebRequest;

namespace Quorvane::WebConfigurator {

static const Map<std::string, std::string> PlatformNamesMappings{
    {"iOS", "ios"},
    {"macOS", "macos"},
    {"tvOS", "tvos"},
    {"Android", "android-gp"},
    {"Amazon", "android-amazon"},
    {"Samsung", "android-samsung"},
    {"SamsungTV", "samsung-tv"},
    {"Linux", "linux"},
    {"WindowsStandalone", "windows-standalone"},
    {"WSAPlayer", "wsa-player"},
    {WebConfiguratorConfigNode::EditorPlatformName, WebConfiguratorConfigNode::EditorPlatformId},
};

/// The same for the app's whole life on this phone, so that the player stays in one share.
static float PlayerSeed() {
    constexpr int steps = 1 << 24;  // all of them are exact, and 1 is not reached
    if (!SettingsStore::Has(ConfigDiffDownload::PlayerSeedPrefName))
        SettingsStore::SetFloat(ConfigDiffDownload::PlayerSeedPrefName,
                                float(Random::Shared().Range(0, steps)) / steps);
    return SettingsStore::GetFloat(ConfigDiffDownload::PlayerSeedPrefName);
}

bool ConfigDiffDownload::WasAskedForConsent() {
    const auto* consents = Core::GetService<Privacy::IConsentService>();
    return consents && consents->DidAskForConsent(Privacy::ConsentType::Legal);
}

void ConfigDiffDownload::FillIn(GetDiffRequestPayload& payload, Parameters parameters) {
    const auto current = Settings<RemoteDiffConfigNode>();
    payload.playerSeed = PlayerSeed();
    payload.hasConsent = WasAskedForConsent();
    payload.isEditor = Device::facts.inEditor;
    payload.parameters = std::move(parameters);
    payload.experimentInfo = {0, current->experimentUuid, current->diffUuid};
}

void ConfigDiffDownload::DownloadByVersionConfig(const std::string& versionConfigUuid, Parameters parameters,
                                                 Callback callback) {
    GetDiffByVersionConfigRequestPayload payload;
    FillIn(payload, std::move(parameters));
    payload.versionConfigUuid = versionConfigUuid;
    Send(Settings<WebConfiguratorConfigNode>()->webRequestConfiguration.getDiffEndpoint,
         JsonPayload::CreatePostFromObject(payload), std::move(callback));
}

void ConfigDiffDownload::DownloadByVersionName(Parameters parameters, Callback callback) {
    const auto settings = Settings<WebConfiguratorConfigNode>();
    const std::string* platformId = PlatformNamesMappings.Find(settings->PlatformName());
    if (!platformId) {
        Log::ErrorFormat("Cannot download config diff. Platform '{0}' is not supported", settings->PlatformName());
        return callback(false, "Unsupported platform");
    }
    GetDiffByVersionNameRequestPayload payload;
    FillIn(payload, std::move(parameters));
    payload.applicationId = settings->panelApplicationId;
    payload.platformId = *platformId;
    payload.version = settings->ApplicationVersionName();
    Send(settings->webRequestConfiguration.getDiffByNameEndpoint, JsonPayload::CreatePostFromObject(payload),
         std::move(callback));
}

static Web::WebResponse ResponseOf(const WebRequest& request) {
    return request.Response.value_or(Web::WebResponse{.message = "invalid address"});
}

/// Error pages may come with a good status. A diff is an object; an empty text stands for none.
static bool IsDiff(const std::string& text) {
    try {
        return text.empty() || !Json::GetPropertyTreeFromJson(text)->HasSequentialLayout;
    } catch (const std::exception&) {
        return false;
    }
}

void ConfigDiffDownload::Send(const std::string& endpoint, std::shared_ptr<Web::IWebRequestPayload> payload,
                              Callback callback) {
    SendToServer(MakeServerRequest(endpoint, std::move(payload)), [callback](const WebRequest& request) {
        const Web::WebResponse response = ResponseOf(request);
        if (response.success && IsDiff(response.Text)) return callback(true, response.Text);
        const std::string failure =
            Format("Failure during fetching config from '{0}'. Error: '{1}'\nResponse: '{2}'", request.Url,
                   response.success ? "no config diff" : response.message, response.Text);
        Log::Error(failure);
        callback(false, failure);
    });
}

void ConfigDiffDownload::CancelDistribution(const RemoteDiffConfigNode& diff) {
    const std::string endpoint =
        Settings<WebConfiguratorConfigNode>()->webRequestConfiguration.cancelExperimentDiffDistributionEndpoint;
    const auto request = MakeServerRequest(endpoint, nullptr, {diff.experimentUuid, diff.diffUuid});
    SendToServer(request, [experiment = diff.experimentUuid, uuid = diff.diffUuid](const WebRequest& request) {
        const Web::WebResponse response = ResponseOf(request);
        if (!response.success)
            Log::ErrorFormat("Failure during cancellation of diff distribution '{0}'. Error: '{1}'\nResponse: '{2}'",
                             request.Url, response.message, response.Text);
        Log::InfoFormat("Diff distribution canceled for experiment '{0}' diff '{1}'", experiment, uuid);
    });
}

}  // namespace Quorvane::WebConfigurator
