#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigHandler.h"

#include <stdexcept>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServicesFacadeConfigNode.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigConfigNode.h"

using Quorvane::Config::ConfigTools;
using Quorvane::Config::ServicesFacadeConfigNode;
using Quorvane::Firebase::Configuration::FirebaseRemoteConfigConfigNode;

namespace Quorvane::Firebase {

using Self = FirebaseRemoteConfigHandler;

template <class Node>
static std::shared_ptr<Node> Settings() {
    return Core::Config()->GetConfigNode<Node>(Node::ConfigKey);
}

bool Self::IsAwaitable() const { return !Settings<FirebaseRemoteConfigConfigNode>()->delayFetchUntilConsent; }

void Self::Initialize(std::function<void()> configDownloadedCallback) {
    coreConfigPatchingCompletedCallback = std::move(configDownloadedCallback);
    coreDiffKey = Settings<FirebaseRemoteConfigConfigNode>()->coreDiffKey;
    const bool isWaitedFor = Settings<ServicesFacadeConfigNode>()->waitForRemoteConfig;
    if (coreDiffKey.empty()) {
        constexpr const char* problem =
            "Core remote config key is empty in Firebase Remote Config Config Node. Cannot "
            "download remote diff.";
        if (isWaitedFor) throw std::runtime_error(problem);
        Log::Warning(problem);
        return Complete();
    }
    if (isWaitedFor) return StartClientAndFetch();
    if (Core::IsInitialized()) return Fetch();
    Core::InitializationSucceeded.Subscribe(shared_from_this(), &Self::Fetch);
}

void Self::StartClientAndFetch() {
    Log::Info("Waiting for config.");
    firebase->Initialize();  // the remote values need it
    // After a start that failed it is ready already, and does not say so again.
    if (firebaseRemoteConfig->IsRemoteConfigInitialized()) return Fetch();
    firebaseRemoteConfig->FirebaseRemoteConfigInitializedSuccessful.Subscribe(shared_from_this(), &Self::Fetch);
    firebaseRemoteConfig->Initialize();
}

void Self::StopWaiting() {
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(), &Self::Fetch);
    firebaseRemoteConfig->FirebaseRemoteConfigInitializedSuccessful.Unsubscribe(shared_from_this(), &Self::Fetch);
}

void Self::Deinitialize(std::function<void()> callback) {
    StopWaiting();
    callback();
}

void Self::Fetch() {
    StopWaiting();
    Log::Info("Fetching remote config.");
    firebaseRemoteConfig->FetchRemoteConfig(
        [handler = weak_from_this()](const IFirebaseRemoteConfig::SharedValues& values) {
            if (const auto self = handler.lock()) self->OnFetched(*values);
        },
        [handler = weak_from_this()] {
            if (const auto self = handler.lock()) self->OnFetchFailed();
        });
}

void Self::OnFetched(const IFirebaseRemoteConfig::Values& values) {
    if (const std::string* diff = values.Find(coreDiffKey)) {
        ApplyPatchFromRemoteConfig(*diff);
        Log::Info("Core Config patched with remote diff from Firebase Remote Config.");
    } else {
        Log::WarningFormat("Cannot apply remote diff from Firebase Remote Config. No Core Config diff with key: {0}",
                           coreDiffKey);
    }
    Complete();
}

void Self::OnFetchFailed() {
    Log::Error("Downloading Firebase Remote Config failed.");
    Complete();
}

void Self::ApplyPatchFromRemoteConfig(const std::string& diff) {
    if (!diff.empty()) ConfigTools::ApplyPatch(diff, true);
}

void Self::Complete() const {
    if (coreConfigPatchingCompletedCallback) coreConfigPatchingCompletedCallback();
}

DESCRIBE(FirebaseRemoteConfigHandler, Initialization::IRemoteConfigHandler) {}

}  // namespace Quorvane::Firebase
