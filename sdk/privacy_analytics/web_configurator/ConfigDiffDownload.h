#pragma once
#include <functional>
#include <memory>

#include "sdk/foundation/web/IWebRequestPayload.h"
#include "sdk/privacy_analytics/web_configurator/GetDiffRequestPayload.h"
#include "sdk/privacy_analytics/web_configurator/RemoteDiffConfigNode.h"

namespace Quorvane::WebConfigurator {

/// Asks the configuration server for the app's diff.
class ConfigDiffDownload {
public:
    using Parameters = engine::Map<std::string, engine::Value>;
    /// The content is the diff, or what went wrong.
    using Callback = std::function<void(bool success, const std::string& content)>;

    static constexpr const char* PlayerSeedPrefName = "playerSeed";

    /// The legal consent, whatever the answer.
    static bool WasAskedForConsent();

    static void DownloadByVersionConfig(const std::string& versionConfigUuid, Parameters parameters, Callback callback);
    /// Slower at the server.
    static void DownloadByVersionName(Parameters parameters, Callback callback);

    /// The player does not take part in the experiment of this diff.
    static void CancelDistribution(const Configuration::RemoteDiffConfigNode& diff);

private:
    static void FillIn(GetDiffRequestPayload& payload, Parameters parameters);
    static void Send(const std::string& endpoint, std::shared_ptr<Web::IWebRequestPayload> payload, Callback callback);
};

}  // namespace Quorvane::WebConfigurator
