/*
 * Supplies attribution with one extra value, the short id of the experiment diff, under the key
 * "di". The asynchronous path first waits until WebConfiguratorService has applied a diff in this
 * run, and then reads the settings. The timeout path reads them at once, with whatever id they
 * hold by then. Both end in ReadData, so they give the same form of answer.
 */
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorAttributionAdditionalDataSource.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServicesFacadeConfigNode.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorService.h"

namespace Quorvane::WebConfigurator {

static constexpr const char* className = "WebConfiguratorAttributionAdditionalDataSource";

// Compares only the end of the type name, so a name with a namespace in front matches too. Neither
// of the two names is an ending of the other, so both tests are needed.
bool WebConfiguratorAttributionAdditionalDataSource::IsEnabled() const {
    const std::string handler = Settings<Quorvane::Config::ServicesFacadeConfigNode>()->remoteConfigHandlerTypeName;
    return handler.ends_with("WebConfiguratorAndFirebaseRemoteConfigHandler") ||
           handler.ends_with("WebConfiguratorRemoteConfigHandler");
}

// Without an id the result is an empty set of values, not a missing one.
static WebConfiguratorAttributionAdditionalDataSource::AdditionalData ReadData() {
    const std::string shortId = Settings<RemoteDiffConfigNode>()->experimentDiffShortId;
    if (shortId.empty()) {
        Log::InfoFormat("{0} di value is null or empty", className);
        return {};
    }
    Log::InfoFormat("{0} setting di to '{1}'", className, shortId);
    return {{"di", shortId}};
}

// The handler holds its own copy of the completion, so the task can still finish after this
// function has returned.
static engine::Task<> NextAppliedDiff(WebConfiguratorService& service) {
    const engine::Completion<> applied;
    service.ConfigDiffApplied.Subscribe([applied] { applied.Set(); });
    return applied.GetTask();
}

engine::Task<std::optional<WebConfiguratorAttributionAdditionalDataSource::AdditionalData>>
WebConfiguratorAttributionAdditionalDataSource::GetAdditionalDataAsync() {
    auto* service = Core::GetService<WebConfiguratorService>();
    if (!service) {
        Log::WarningFormat("{0} Web Configurator service not found ", className);
        co_return AdditionalData();
    }
    // Asked before waiting, because a diff applied earlier has already raised its event and a wait
    // would last until another one is applied.
    if (service->HasAppliedConfigDiff()) {
        Log::InfoFormat("{0} config diff applied at start", className);
    } else {
        Log::InfoFormat("{0} waiting for config diff applied state", className);
        const auto applied = NextAppliedDiff(*service);
        co_await applied;
    }
    co_return ReadData();
}

std::optional<WebConfiguratorAttributionAdditionalDataSource::AdditionalData>
WebConfiguratorAttributionAdditionalDataSource::GetAdditionalDataAfterTimeout() {
    if (auto* service = Core::GetService<WebConfiguratorService>()) service->ScheduleNextExperimentDiffCancellation();
    return ReadData();
}

DESCRIBE(WebConfiguratorAttributionAdditionalDataSource, Attribution::IAttributionAdditionalDataSourceWithTimeout) {}

}  // namespace Quorvane::WebConfigurator
