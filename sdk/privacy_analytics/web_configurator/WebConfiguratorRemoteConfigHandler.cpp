#include "sdk/privacy_analytics/web_configurator/WebConfiguratorRemoteConfigHandler.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffCache.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorService.h"

namespace Quorvane::WebConfigurator {

using Self = WebConfiguratorRemoteConfigHandler;

void Self::Initialize(std::function<void()> configDownloadedCallback) {
    if (configDownloadedCallback) finished.Subscribe(std::move(configDownloadedCallback));
    if (IsLoadingRemoteConfig())
        return Log::Info("Web Configurator Remote Config Handler config download already in progress");
    Log::Info("Web Configurator Remote Config Handler starting config download");
    loading = weak_from_this();
    if (Core::IsInitialized()) return StartConfigDownloadOnCoreInitialization();
    Core::InitializationSucceeded.Subscribe(shared_from_this(), &Self::StartConfigDownloadOnCoreInitialization);
}

void Self::StartConfigDownloadOnCoreInitialization() {
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(), &Self::StartConfigDownloadOnCoreInitialization);
    auto* service = Core::GetService<WebConfiguratorService>();
    service->ConfigDiffDownloaded.Subscribe(shared_from_this(), &Self::ApplyConfigDiff);
    service->DownloadConfigDiff([handler = weak_from_this()](bool success, const std::string&) {
        if (const auto self = handler.lock()) self->OnDownloadFinished(success);
    });
}

void Self::ApplyConfigDiff(std::string diff) {
    Core::GetService<WebConfiguratorService>()->ApplyConfigDiff(diff);
}

void Self::OnDownloadFinished(bool success) {
    Log::InfoFormat("Web Configurator Remote Config Handler diff download result isSuccess = '{0}'", success);
    if (!success) ApplyConfigDiff(ConfigDiffCache::GetCachedConfigDiff().value_or(""));
    isLoaded = true;
    FinishInitialization();
}

void Self::FinishInitialization() {
    loading.reset();
    const engine::Event<> waiting = finished;
    finished.Clear();
    waiting.Raise();
}

void Self::Deinitialize(std::function<void()> callback) {
    if (auto* service = Core::GetService<WebConfiguratorService>())
        service->ConfigDiffDownloaded.Unsubscribe(shared_from_this(), &Self::ApplyConfigDiff);
    callback();
}

DESCRIBE(WebConfiguratorRemoteConfigHandler, Initialization::IRemoteConfigHandler) {}

}  // namespace Quorvane::WebConfigurator
