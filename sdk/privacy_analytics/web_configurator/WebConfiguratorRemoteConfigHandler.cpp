/*
 * Runs one download of the configuration diff at a time and tells everybody who asked for it when
 * it is over. The handler at work and the waiting callbacks are static, so a second instance joins
 * the first instead of starting its own download. Work begins once the core is initialized, since
 * the service comes from there. A received diff is applied through the service's event; after a
 * failure the cached one is applied, and either way the callbacks are then raised.
 */
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorRemoteConfigHandler.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/StoredPatch.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffCache.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorService.h"

using Quorvane::Config::StoredPatch;

namespace Quorvane::WebConfigurator {

void WebConfiguratorRemoteConfigHandler::Initialize(std::function<void()> configDownloadedCallback) {
    // Subscribed before the check below, so that a caller who finds a download in progress is
    // still told of its end.
    if (configDownloadedCallback) finished.Subscribe(std::move(configDownloadedCallback));
    if (IsLoadingRemoteConfig())
        return Log::Info("Web Configurator Remote Config Handler config download already in progress");
    Log::Info("Web Configurator Remote Config Handler starting config download");
    // Only a weak pointer: if the handler is destroyed midway, it expires and another one can
    // start.
    loading = weak_from_this();
    if (Core::IsInitialized()) return StartConfigDownloadOnCoreInitialization();
    Core::InitializationSucceeded.Subscribe(
        shared_from_this(), &WebConfiguratorRemoteConfigHandler::StartConfigDownloadOnCoreInitialization);
}

void WebConfiguratorRemoteConfigHandler::StartConfigDownloadOnCoreInitialization() {
    Core::InitializationSucceeded.Unsubscribe(
        shared_from_this(), &WebConfiguratorRemoteConfigHandler::StartConfigDownloadOnCoreInitialization);
    auto* service = Core::GetService<WebConfiguratorService>();
    // Subscribed before the download starts. The service raises this event before it calls the
    // callback, so a new diff is applied by the time OnDownloadFinished runs.
    service->ConfigDiffDownloaded.Subscribe(shared_from_this(), &WebConfiguratorRemoteConfigHandler::ApplyConfigDiff);
    service->DownloadConfigDiff([handler = weak_from_this()](bool success, const std::string&) {
        if (const auto self = handler.lock()) self->OnDownloadFinished(success);
    });
}

void WebConfiguratorRemoteConfigHandler::ApplyConfigDiff(std::string diff) {
    Core::GetService<WebConfiguratorService>()->ApplyConfigDiff(StoredPatch::Successor(diff));
}

void WebConfiguratorRemoteConfigHandler::OnDownloadFinished(bool success) {
    Log::InfoFormat("Web Configurator Remote Config Handler diff download result isSuccess = '{0}'", success);
    // Only an answer may take back the patch that is in force.
    if (!success)
        Core::GetService<WebConfiguratorService>()->ApplyConfigDiff(
            ConfigDiffCache::GetCachedConfigDiff().value_or(""));
    // Set after a failure too, when the cached diff, or an empty one, has been applied.
    isLoaded = true;
    FinishInitialization();
}

// The state is cleared before the callbacks run, so one of them may call Initialize again and
// start a new download. Raising a copy keeps a callback added meanwhile for the next round,
// instead of clearing it afterwards.
void WebConfiguratorRemoteConfigHandler::FinishInitialization() {
    loading.reset();
    const engine::Event<> waiting = finished;
    finished.Clear();
    waiting.Raise();
}

void WebConfiguratorRemoteConfigHandler::Deinitialize(std::function<void()> callback) {
    if (auto* service = Core::GetService<WebConfiguratorService>())
        service->ConfigDiffDownloaded.Unsubscribe(shared_from_this(),
                                                  &WebConfiguratorRemoteConfigHandler::ApplyConfigDiff);
    // Called before this method returns, and it must not be empty, unlike the callback of
    // Initialize.
    callback();
}

DESCRIBE(WebConfiguratorRemoteConfigHandler, Initialization::IRemoteConfigHandler) {}

}  // namespace Quorvane::WebConfigurator
