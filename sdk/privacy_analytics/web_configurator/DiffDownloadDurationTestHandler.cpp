#include "sdk/privacy_analytics/web_configurator/DiffDownloadDurationTestHandler.h"

#include <sstream>

#include "engine/core/Describe.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/JsonPayload.h"
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"
#include "sdk/privacy_analytics/web_configurator/ServerRequest.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

using Quorvane::Firebase::IFirebaseRemoteConfigService;
using Quorvane::Serialization::Json::JsonPayload;
using Quorvane::Web::WebRequest;

namespace Quorvane::WebConfigurator::Testing {

void DiffDownloadDurationTestHandler::TrySendDiffDownloadReport(const WebRequest& webRequest) {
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

void DiffDownloadDurationTestHandler::WaitForDiff(const std::string& header) {
    modificationTimeStampHeader = header;
    if (diffInfo) diffInfo->UpdatedExternally.Unsubscribe(this, &DiffDownloadDurationTestHandler::OnDiffApplied);
    diffInfo = Settings<RemoteDiffConfigNode>();
    diffInfo->UpdatedExternally.Subscribe(this, &DiffDownloadDurationTestHandler::OnDiffApplied);
}

/// "5/31/2024 10:20:30": month first, whatever the phone's language. Further words are ignored.
static std::optional<engine::DateTime> ParseTimeStamp(const std::string& header) {
    std::istringstream text(header);
    int month = 0, day = 0, year = 0;
    char first = 0, second = 0;
    std::string time;
    text >> month >> first >> day >> second >> year >> time;
    if (!text || first != '/' || second != '/') return {};
    if (time.find(':') == 1) time.insert(0, 1, '0');
    return engine::ParseDate(engine::Format("{0:D4}-{1:D2}-{2:D2}T{3}", year, month, day, time));
}

void DiffDownloadDurationTestHandler::OnDiffApplied() {
    diffInfo->UpdatedExternally.Unsubscribe(this, &DiffDownloadDurationTestHandler::OnDiffApplied);
    const auto timeStamp = ParseTimeStamp(modificationTimeStampHeader);
    if (!timeStamp) return;
    const auto payload = JsonPayload::CreatePostFromObject(TimeDiffPayload{*timeStamp});
    Log::Info("Payload " + payload->Payload());
    const auto request = MakeServerRequest(TimeDiffEndpoint, payload, {diffInfo->diffUuid});
    request->Timeout = WebRequest(request->Url).Timeout;  // the usual one: the settings' limit is for downloads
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
