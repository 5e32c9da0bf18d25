#pragma once
#include <memory>
#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Object.h"
#include "sdk/foundation/web/WebRequest.h"
#include "sdk/privacy_analytics/web_configurator/RemoteDiffConfigNode.h"

namespace Quorvane::WebConfigurator::Testing {

struct TimeDiffPayload {
    engine::DateTime modificationTimeStamp;
};

/// Lets the configuration server measure how long a diff takes to reach a phone: once it is in force, the time at which
/// it was written goes back. A remote value switches this on.
class DiffDownloadDurationTestHandler : public engine::Object {
public:
    static constexpr const char *FirebaseRemoteConfigParameterSendTimeDiff = "SEND_TIME_DIFF",
                                *TimeDiffEndpoint = "test/upload-time-diff";

    /// To be called with each finished request that has downloaded a diff, before the diff is applied.
    void TrySendDiffDownloadReport(const Web::WebRequest& webRequest);

private:
    void WaitForDiff(const std::string& header);
    void OnDiffApplied();

    std::string modificationTimeStampHeader;
    std::shared_ptr<Configuration::RemoteDiffConfigNode> diffInfo;
};

}  // namespace Quorvane::WebConfigurator::Testing
