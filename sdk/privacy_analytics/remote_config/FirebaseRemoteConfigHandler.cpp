/*
 * Fetches the remote values, applies the configuration patch found under coreDiffKey and then
 * tells the caller that the start may go on. Initialize chooses the path: either it starts the
 * client itself under a time limit, or it fetches once the core is up. Success, failure, timeout
 * and an empty key all end in Complete, which runs the callback at most once. Callbacks from the
 * fetch and the timer hold the handler weakly.
 */
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigHandler.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/config/StoredPatch.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServicesFacadeConfigNode.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigConfigNode.h"

using Quorvane::Config::ConfigTools;
using Quorvane::Config::ServicesFacadeConfigNode;
using Quorvane::Config::StoredPatch;
using Quorvane::Firebase::Configuration::FirebaseRemoteConfigConfigNode;

namespace Quorvane::Firebase {

// Looks the node up under the key that its own class declares, so type and key cannot be
// mismatched.
template <class Node>
static std::shared_ptr<Node> Settings() {
    return Core::Config()->GetConfigNode<Node>(Node::ConfigKey);
}

bool FirebaseRemoteConfigHandler::IsAwaitable() const {
    return !Settings<FirebaseRemoteConfigConfigNode>()->delayFetchUntilConsent;
}

void FirebaseRemoteConfigHandler::Initialize(std::function<void()> configDownloadedCallback) {
    // Stored before anything else, because an empty key completes within this very call.
    coreConfigPatchingCompletedCallback = std::move(configDownloadedCallback);
    coreDiffKey = Settings<FirebaseRemoteConfigConfigNode>()->coreDiffKey;
    const bool isWaitedFor = Settings<ServicesFacadeConfigNode>()->waitForRemoteConfig;
    if (coreDiffKey.empty()) {
        constexpr const char* problem =
            "Core remote config key is empty in Firebase Remote Config Config Node. Cannot "
            "download remote diff.";
        // The key may come from a patch that is in force for good: it must not keep the services from starting.
        isWaitedFor ? Log::Error(problem) : Log::Warning(problem);
        // No patch can be found without a key, so the start goes on with the present
        // configuration.
        return Complete();
    }
    if (isWaitedFor) return StartClientAndFetch();
    // After the core's start its event would come too late for a new subscriber, so the fetch
    // begins directly.
    if (Core::IsInitialized()) return Fetch();
    Core::InitializationSucceeded.Subscribe(shared_from_this(), &FirebaseRemoteConfigHandler::Fetch);
}

void FirebaseRemoteConfigHandler::StartClientAndFetch() {
    // The time limit is set before the client starts, so it also covers a client that never
    // reports back.
    Log::Info("Waiting for config.");
    (void)LimitWait(weak_from_this());
    try {
        firebase->Initialize();  // the remote values need it
        // After a start that failed it is ready already, and does not say so again.
        if (firebaseRemoteConfig->IsRemoteConfigInitialized()) return Fetch();
        // Subscribed before Initialize, so a success reported during that call is not missed.
        firebaseRemoteConfig->FirebaseRemoteConfigInitializedSuccessful.Subscribe(shared_from_this(),
                                                                                  &FirebaseRemoteConfigHandler::Fetch);
        firebaseRemoteConfig->Initialize();
    } catch (const engine::JavaError& error) {
        Log::ErrorFormat("This phone has no remote values: {0}", error.what());
        // Without this, a late success event would begin a fetch after the failure was already
        // reported.
        StopWaiting();
        OnFetchFailed();
    }
}

/// A phone that never answers must not keep the services from starting. A late patch is applied all the same.
engine::Task<> FirebaseRemoteConfigHandler::LimitWait(std::weak_ptr<FirebaseRemoteConfigHandler> handler) {
    // The delay is in milliseconds: 10 seconds become 10000. When the fetch ended earlier,
    // Complete finds no callback and does nothing.
    co_await engine::Delay(LongestWait * 1000);
    if (const auto self = handler.lock()) self->Complete();
}

// Removes both subscriptions without asking which path Initialize took; one call of it adds at
// most one of them.
void FirebaseRemoteConfigHandler::StopWaiting() {
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(), &FirebaseRemoteConfigHandler::Fetch);
    firebaseRemoteConfig->FirebaseRemoteConfigInitializedSuccessful.Unsubscribe(shared_from_this(),
                                                                                &FirebaseRemoteConfigHandler::Fetch);
}

void FirebaseRemoteConfigHandler::Deinitialize(std::function<void()> callback) {
    // Ends only the wait for a start event. A fetch already under way is not cancelled here.
    StopWaiting();
    callback();
}

void FirebaseRemoteConfigHandler::Fetch() {
    // The start events could be raised again; dropping the subscriptions first keeps them from
    // fetching a second time.
    StopWaiting();
    Log::Info("Fetching remote config.");
    // The weak pointers keep a slow fetch from prolonging the handler's life; its outcome is then
    // ignored.
    firebaseRemoteConfig->FetchRemoteConfig(
        [handler = weak_from_this()](const IFirebaseRemoteConfig::SharedValues& values) {
            if (const auto self = handler.lock()) self->OnFetched(*values);
        },
        [handler = weak_from_this()] {
            if (const auto self = handler.lock()) self->OnFetchFailed();
        });
}

void FirebaseRemoteConfigHandler::OnFetched(const IFirebaseRemoteConfig::Values& values) {
    // A missing key is no failure of the fetch: it is logged, and the start goes on unpatched.
    if (const std::string* diff = values.Find(coreDiffKey)) {
        ApplyPatchFromRemoteConfig(StoredPatch::Successor(*diff));
        Log::Info("Core Config patched with remote diff from Firebase Remote Config.");
    } else {
        Log::WarningFormat("Cannot apply remote diff from Firebase Remote Config. No Core Config diff with key: {0}",
                           coreDiffKey);
    }
    // Must follow the patch, so that services that waited start with the patched configuration.
    Complete();
}

void FirebaseRemoteConfigHandler::OnFetchFailed() {
    Log::Error("Downloading Firebase Remote Config failed.");
    // A failed download must release the waiting start just as a successful one does.
    Complete();
}

void FirebaseRemoteConfigHandler::ApplyPatchFromRemoteConfig(const std::string& diff) {
    // An empty text means no patch, and the configuration stays as it is.
    if (!diff.empty()) ConfigTools::ApplyPatch(diff, true);
}

void FirebaseRemoteConfigHandler::Complete() {
    // The callback is taken out before it runs, so a second or nested call finds none. If the
    // limit strikes after 10 seconds and values arrive after 14, the patch is still applied but
    // the callback does not run again.
    if (const auto callback = std::exchange(coreConfigPatchingCompletedCallback, {})) callback();
}

DESCRIBE(FirebaseRemoteConfigHandler, Initialization::IRemoteConfigHandler) {}

}  // namespace Quorvane::Firebase
