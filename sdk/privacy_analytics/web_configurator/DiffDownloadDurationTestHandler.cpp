#include "sdk/privacy_analytics/web_configurator/DiffDownloadDurationTestHandler.h"

#include <sstream>

#include "engine/core/Describe.h"
#include "engine/net/Url.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/config/JsonPayload.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"
#include "sdk/privacy_analytics/web_configurator/ServerRequest.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

using Quorvane::Firebase::IFirebaseRemoteConfigService;
using Quorvane::Serialization::Json::JsonPayload;
using Quorvane::Web::WebRequest;

namespace Quorvane::WebConfigurator::Testing {

using Self = DiffDownloadDurationTestHandler;

void Self::TrySendDiffDownloadReport(const WebRequest& webRequest) {
    auto* remoteConfig = Core::GetService<IFirebaseRemoteConfigService>();
    if (!remoteConfig) return;
    const std::string header = webRequest.GetResponseHeader("ModificationTimeStamp").value_or("");
    remoteConfig->FetchRemoteConfig(
        [self = engine::Ref(this), header](const IFirebaseRemoteConfigService::SharedValues& values) {
            if (self && Firebase::ReadSwitch(values, FirebaseRemoteConfigParameterSendTimeDiff).value_or(false))
                self->WaitForDiff(header);
        },
        [] {});
}

void Self::WaitForDiff(const std::string& header) {
    modificationTimeStampHeader = header;
    if (diffInfo) diffInfo->UpdatedExternally.Unsubscribe(this, &Self::OnDiffApplied);
    diffInfo = Settings<RemoteDiffConfigNode>();
    diffInfo->UpdatedExternally.Subscribe(this, &Self::OnDiffApplied);
}

/// "5/31/2024 10:20:30": month first, whatever the phone's language. Further words are ignored.
static std::optional<engine::DateTime> ParseTimeStamp(const std::string& header) {
    std::istringstream text(header);
    int month = 0, day = 0, year = 0;
    char first = 0, second = 0;
    std::string time;
    text >> month >> first >> day >> second >> year >> time;
    if (!text || first != '/' || second != '/') return {};
    return engine::ParseDate(engine::Format("{0:D4}-{1:D2}-{2:D2}T{3}", year, month, day, time));
}

void Self::OnDiffApplied() {
    diffInfo->UpdatedExternally.Unsubscribe(this, &Self::OnDiffApplied);
    const auto timeStamp = ParseTimeStamp(modificationTimeStampHeader);
    if (!timeStamp) return;
    const auto payload = JsonPayload::CreatePostFromObject(TimeDiffPayload{*timeStamp});
    Log::Info("Payload " + payload->Payload());
    const auto request =
        std::make_shared<WebRequest>(Settings<WebConfiguratorConfigNode>()->webRequestConfiguration.requestUrl +
                                         TimeDiffEndpoint + "/" + engine::Url::Escape(diffInfo->diffUuid),
                                     payload);
    SendToServer(request, [](const WebRequest& request) {
        if (!request.HasResponse())
            Log::Error("TIME DIFF Failed to get response from server");
        else if (!request.Response->success)
            Log::ErrorFormat("TIME DIFF Failure during fetching config from {0}.\nError: {1}", request.Url,
                             request.Response->message);
    });
}

DESCRIBE(TimeDiffPayload) {
    FIELDS(modificationTimeStamp);
}

}  // namespace Quorvane::WebConfigurator::Testing
