#pragma once
#include "engine/core/Event.h"
#include "sdk/privacy_analytics/consent/ConsentType.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffCancellationHandler.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffDownload.h"

namespace Quorvane::WebConfigurator {

/// Decides whether and when the configuration server is asked. One download at a time.
class ConfigDiffController : public engine::Object {
public:
    static constexpr const char *TesterModeParameterName = "tester-mode", *NewUserParameterName = "new-user",
                                *NewUserParameterPrefKey = "webConfiguratorNewUser";

    ConfigDiffCancellationHandler cancellationHandler;

    ConfigDiffController();

    bool IsDownloading() const { return isDownloading; }
    /// The last download succeeded.
    bool IsDownloaded() const { return isDownloaded; }

    /// Joins a download that is under way. A server that must not be asked leaves the callback without an answer.
    void DownloadConfigDiff(ConfigDiffDownload::Callback callback);

private:
    void OnConsentChanged(Privacy::ConsentType consentType);
    void AskFallback();
    void Send();
    void OnAnswered(bool success, const std::string& content);
    void Finish(bool success, const std::string& content);
    ConfigDiffDownload::Parameters DescribePlayer() const;

    engine::Event<bool, std::string> finished;  ///< those who wait for the running download
    bool isDownloading = false, isDownloaded = false;
    bool isNewUser;  ///< the app runs for the first time on this phone
};

}  // namespace Quorvane::WebConfigurator
