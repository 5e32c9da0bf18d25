#include "sdk/privacy_analytics/web_configurator/WebConfiguratorAndFirebaseRemoteConfigHandler.h"

#include "engine/core/Describe.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/StoredPatch.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffCache.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorService.h"

using engine::SettingsStore;
using Quorvane::Config::StoredPatch;
using Quorvane::Firebase::IFirebaseRemoteConfigService;
using Quorvane::Serialization::Json::Json;

namespace Quorvane::WebConfigurator {

void WebConfiguratorAndFirebaseRemoteConfigHandler::Initialize(std::function<void()> configDownloadedCallback) {
    if (configDownloadedCallback) finished.Subscribe(std::move(configDownloadedCallback));
    if (std::exchange(wasInitialized, true))
        return Log::Info("Web Configurator and Firebase Remote Config Handler config already initializing");
    Log::Info("Web Configurator and Firebase Remote Config Handler starting initialization");
    if (Core::IsInitialized()) return Start();
    Core::InitializationSucceeded.Subscribe(shared_from_this(), &WebConfiguratorAndFirebaseRemoteConfigHandler::Start);
}

void WebConfiguratorAndFirebaseRemoteConfigHandler::Deinitialize(std::function<void()> callback) {
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(),
                                              &WebConfiguratorAndFirebaseRemoteConfigHandler::Start);
    if (auto* remoteConfig = Core::GetService<IFirebaseRemoteConfigService>())
        remoteConfig->RemoteConfigUpdated.Unsubscribe(shared_from_this(),
                                                      &WebConfiguratorAndFirebaseRemoteConfigHandler::OnRemoteValues);
    if (auto* service = Core::GetService<WebConfiguratorService>())
        service->ConfigDiffDownloaded.Unsubscribe(
            shared_from_this(), &WebConfiguratorAndFirebaseRemoteConfigHandler::OnConfigDiffDownloaded);
    callback();
}

void WebConfiguratorAndFirebaseRemoteConfigHandler::Start() {
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(),
                                              &WebConfiguratorAndFirebaseRemoteConfigHandler::Start);
    auto* remoteConfig = Core::GetService<IFirebaseRemoteConfigService>();
    if (!remoteConfig)
        Log::Warning(
            "Web Configurator and Firebase remote handler could not find Firebase remote config service. It "
            "is recommended to either install Firebase or use another remote config handler.");

    auto* service = Core::GetService<WebConfiguratorService>();
    service->ConfigDiffDownloaded.Subscribe(shared_from_this(),
                                            &WebConfiguratorAndFirebaseRemoteConfigHandler::OnConfigDiffDownloaded);
    service->DownloadConfigDiff([handler = weak_from_this()](bool success, const std::string&) {
        if (const auto self = handler.lock()) self->OnWebDownloadFinished(success);
    });
    if (remoteConfig) StartWithRemoteValues(*remoteConfig);
}

// The remote value

void WebConfiguratorAndFirebaseRemoteConfigHandler::StartWithRemoteValues(IFirebaseRemoteConfigService& remoteConfig) {
    firebaseDiffKey = remoteConfig.GetCoreDiffKey();
    remoteConfig.RemoteConfigUpdated.Subscribe(shared_from_this(),
                                               &WebConfiguratorAndFirebaseRemoteConfigHandler::OnRemoteValues);
    remoteConfig.FetchRemoteConfig(
        [handler = weak_from_this()](const SharedValues& values) {
            if (const auto self = handler.lock()) self->OnRemoteValues(values, {});
        },
        [handler = weak_from_this()] {
            if (const auto self = handler.lock()) self->FinishFirebasePart();
        });
}

void WebConfiguratorAndFirebaseRemoteConfigHandler::OnRemoteValues(SharedValues values, std::vector<std::string>) {
    const std::string* found = values ? values->Find(firebaseDiffKey) : nullptr;
    const std::string diff = found ? *found : "";
    if (diff != LastDownloadedFirebaseConfigDiff()) SetLastDownloadedFirebaseConfigDiff(diff);
    FinishFirebasePart();
}

void WebConfiguratorAndFirebaseRemoteConfigHandler::FinishFirebasePart() {
    const std::string merged = GetMergedDiff();
    if (!merged.empty()) Quorvane::Config::ConfigTools::ApplyPatch(merged, true);
    firebaseConfigDownloadedFinished = true;
    CheckEnd();
}

std::string WebConfiguratorAndFirebaseRemoteConfigHandler::LastDownloadedFirebaseConfigDiff() {
    if (!lastFirebaseConfigDiff) lastFirebaseConfigDiff = SettingsStore::GetText(FirebaseDiffCacheKey);
    return *lastFirebaseConfigDiff;
}

void WebConfiguratorAndFirebaseRemoteConfigHandler::SetLastDownloadedFirebaseConfigDiff(const std::string& diff) {
    lastFirebaseConfigDiff = diff;
    SettingsStore::SetText(FirebaseDiffCacheKey, diff);
}

// The configuration server

void WebConfiguratorAndFirebaseRemoteConfigHandler::OnConfigDiffDownloaded(std::string) {
    ApplyMergedDiff();
}

void WebConfiguratorAndFirebaseRemoteConfigHandler::OnWebDownloadFinished(bool success) {
    if (!success) ApplyMergedDiff();
    webConfigDownloadedFinished = true;
    CheckEnd();
}

void WebConfiguratorAndFirebaseRemoteConfigHandler::ApplyMergedDiff() {
    Core::GetService<WebConfiguratorService>()->ApplyConfigDiff(GetMergedDiff());
}

// Both

/// The remote value's changes over those of the server. A diff that can't be read or merged must not spoil the other.
static std::string Merge(const std::string& web, const std::string& remote) {
    std::shared_ptr<PropertyTree> merged, changes;
    try {
        changes = Json::GetPropertyTreeFromJson(remote);
        merged = Json::GetPropertyTreeFromJson(web);
        merged->Update(*changes);
        return Json::GetJsonFromPropertyTree(*merged);
    } catch (const std::exception& error) {
        Log::ErrorFormat("A config diff is left out of the merge: {0}", error.what());
        return changes && !merged ? remote : web;
    }
}

std::string WebConfiguratorAndFirebaseRemoteConfigHandler::GetMergedDiff() {
    const std::string web = ConfigDiffCache::GetCachedConfigDiff().value_or("");
    const std::string remote = LastDownloadedFirebaseConfigDiff();
    if (remote.empty() || remote == web) return StoredPatch::Successor(web);
    if (web.empty()) return remote;
    return Merge(web, remote);
}

void WebConfiguratorAndFirebaseRemoteConfigHandler::CheckEnd() {
    if (!webConfigDownloadedFinished || !firebaseConfigDownloadedFinished) return;
    const engine::Event<> waiting = finished;
    finished.Clear();
    waiting.Raise();
}

DESCRIBE(WebConfiguratorAndFirebaseRemoteConfigHandler, Initialization::IRemoteConfigHandler) {}

}  // namespace Quorvane::WebConfigurator
