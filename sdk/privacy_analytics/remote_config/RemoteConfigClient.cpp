/*
 * Carries a request for remote values from the caller to the phone and back. Callers share the
 * operation that PrepareOperation keeps in asyncFetchOperation; FetchRemoteConfigAsync starts it,
 * or leaves it waiting until the consent event starts it. The operation then calls
 * NativeFetchCall, and the subclass answers through EndFetch, which lays the testers' values over
 * the result before it signals the operation's tasks and callbacks. Initialize has to run before
 * the first fetch, because it reads whether fetches must wait for consent.
 */
#include "sdk/privacy_analytics/remote_config/RemoteConfigClient.h"

#include "engine/device/Device.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/FirebaseWrapper.h"
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigConfigNode.h"

using namespace engine;
using Quorvane::Firebase::Configuration::FirebaseRemoteConfigConfigNode;

namespace Quorvane::Firebase {

static std::shared_ptr<FirebaseRemoteConfigConfigNode> Settings() {
    return Core::Config()->GetConfigNode<FirebaseRemoteConfigConfigNode>(FirebaseRemoteConfigConfigNode::ConfigKey);
}

// The editor check comes first, so on a device the settings are not looked up here.
static bool IsDisabledInEditor() {
    return Device::facts.inEditor && Settings()->remoteConfigEditorMode == RemoteConfigEditorMode::Disabled;
}

// Does nothing when already started. A phone that is ready at once calls ReportInitialized from
// inside InitializeNative, so isInitialized can turn true before isStarted does.
void RemoteConfigClient::Initialize() {
    if (isStarted) return;
    if (Core::IsInitialized())
        CancelOnQuit();
    else
        Core::InitializationSucceeded.Subscribe(shared_from_this(), &RemoteConfigClient::CancelOnQuit);
    // Read before InitializeNative: a listener may fetch as soon as the phone reports ready, and
    // that fetch must already know whether to wait.
    delayFetchUntilConsent = Settings()->delayFetchUntilConsent;
    InitializeNative();
    isStarted = true;
}

void RemoteConfigClient::ReportInitialized() {
    Log::InfoFormat("{0} {1}.", PreLog, "OnInitializeSucceeded");
    // Set before the event, so that its listeners already find IsInitialized true.
    isInitialized = true;
    FirebaseRemoteConfigInitializedSuccessful.Raise();
}

// Runs straight from Initialize or later through the event, since the quit event hangs on the host
// component. It drops its own subscription first, so a later start of the core does not subscribe
// CancelFetch again.
void RemoteConfigClient::CancelOnQuit() {
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(), &RemoteConfigClient::CancelOnQuit);
    if (auto* host = Core::HostComponent())
        host->ApplicationQuit().Subscribe(shared_from_this(), &RemoteConfigClient::CancelFetch);
}
void RemoteConfigClient::CancelFetch() {
    // The local copy keeps the operation alive during Cancel, even if a callback replaces the
    // member.
    if (const auto operation = asyncFetchOperation) operation->Cancel();
}

// Drops both subscriptions, because Initialize may have got as far as either of them. The values
// already in remoteConfig are not cleared here; a subclass has its turn last, in OnDeinitialize.
void RemoteConfigClient::Deinitialize() {
    CancelFetch();
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(), &RemoteConfigClient::CancelOnQuit);
    if (auto* host = Core::HostComponent())
        host->ApplicationQuit().Unsubscribe(shared_from_this(), &RemoteConfigClient::CancelFetch);
    isStarted = isInitialized = false;
    OnDeinitialize();
}

// An operation that still waits for consent counts as fetching, so later callers join it. A new
// one is made when there is none yet or the last one has completed.
void RemoteConfigClient::PrepareOperation() {
    if (!IsFetching())
        asyncFetchOperation = std::make_shared<FirebaseAsyncFetchOperation>([this] { NativeFetchCall(); });
}

Task<RemoteConfigClient::SharedValues> RemoteConfigClient::FetchRemoteConfigAsync() {
    if (IsDisabledInEditor()) {
        // Gives a finished task with a new, empty set of values, not remoteConfig, so the testers'
        // values are not in it. The result is not null, as null stands for a failed fetch.
        const Completion<SharedValues> nothing;
        nothing.Set(std::make_shared<Values>());
        return nothing.GetTask();
    }
    PrepareOperation();
    // Keeps this caller on its own operation, even if a callback that runs inside Start puts
    // another one into the member.
    const auto operation = asyncFetchOperation;
    if (!operation->IsRunning()) {
        Log::InfoFormat("{0} Called {1}.", PreLog, "FetchRemoteConfigAsync");
        const bool mustAsk = delayFetchUntilConsent && !Device::facts.inEditor;
        if (mustAsk && !FirebaseWrapper::Firebase()->HasAskedForConsent())
            AwaitConsent();
        else
            operation->Start();
    }
    return operation->Task();
}

void RemoteConfigClient::AwaitConsent() {
    // While it waits, the operation is not running, so each further request comes here again. The
    // flag keeps them to one subscription.
    if (isAwaitingConsent) return;
    isAwaitingConsent = true;
    FirebaseWrapper::Firebase()->HasConsentChanged.Subscribe(shared_from_this(),
                                                             &RemoteConfigClient::OnHasConsentChanged);
    Log::WarningFormat("{0} Waiting for consent. Fetch will be started when consent is granted.", PreLog);
}

/// A refusal, too, lets the fetch go on.
void RemoteConfigClient::OnHasConsentChanged(bool) {
    const auto consumer = FirebaseWrapper::Firebase();
    // The event can also come while the question is still open; the subscription then stays for
    // the next change.
    if (!consumer->HasAskedForConsent()) return;
    consumer->HasConsentChanged.Unsubscribe(shared_from_this(), &RemoteConfigClient::OnHasConsentChanged);
    isAwaitingConsent = false;
    asyncFetchOperation->Start();
}

void RemoteConfigClient::FetchRemoteConfig(std::function<void(const SharedValues&)> successCallback,
                                           std::function<void()> failCallback) {
    if (IsDisabledInEditor()) {
        Log::InfoFormat(
            "{0} {1} returning an empty dictionary immediately as we are in editor and remote config fetch "
            "is disabled",
            PreLog, "FetchRemoteConfig");
        // Unlike the variant that returns a task, this one hands out remoteConfig with the
        // testers' values in it.
        ApplyOverrideValues();
        return successCallback(remoteConfig);
    }
    Log::InfoFormat("{0} {1}.", PreLog, "FetchRemoteConfig");
    PrepareOperation();
    // Subscribed before the start, so that a fetch that ends at once still reaches both callbacks.
    // If the operation already runs, they just join it.
    asyncFetchOperation->Succeeded.Subscribe(std::move(successCallback));
    asyncFetchOperation->Failed.Subscribe(std::move(failCallback));
    if (!asyncFetchOperation->IsRunning()) (void)FetchRemoteConfigAsync();
}

void RemoteConfigClient::FetchRemoteConfig() {
    Log::InfoFormat("{0} {1}.", PreLog, "FetchRemoteConfig");
    if (!IsDisabledInEditor()) return (void)ReportWhenFetched(weak_from_this(), FetchRemoteConfigAsync());
    Log::WarningFormat(
        "{0} {1} Remote config is disabled in the editor. Will return override values only (if enabled).", PreLog,
        "FetchRemoteConfig");
    ApplyOverrideValues();
    RemoteConfigLoadingSucceeded.Raise(remoteConfig);
    RemoteConfigUpdated.Raise(remoteConfig, {});
}

// Static and with a weak pointer, so that waiting for the task does not keep the client alive. The
// await is done before the comparison: a null result means failure, an empty set of values is a
// success.
Task<> RemoteConfigClient::ReportWhenFetched(std::weak_ptr<RemoteConfigClient> client, Task<SharedValues> fetched) {
    const bool succeeded = co_await fetched != nullptr;
    if (const auto self = client.lock()) self->ReportLoading(succeeded);
}

void RemoteConfigClient::ReportLoading(bool succeeded) {
    if (succeeded) ApplyOverrideValues();
    Log::InfoFormat("{0} {1}.", PreLog,
                    succeeded ? "OnFirebaseRemoteConfigFetchSuccessful" : "OnFirebaseRemoteConfigFetchFailed");
    if (succeeded)
        RemoteConfigLoadingSucceeded.Raise(remoteConfig);
    else
        RemoteConfigLoadingFailed.Raise();
}

void RemoteConfigClient::EndFetch(bool succeeded) {
    if (succeeded) ApplyOverrideValues();
    const auto operation = asyncFetchOperation;  // a callback may begin the next one
    // An outcome can arrive before a fetch was ever prepared; then there is nobody to signal.
    if (!operation) return;
    if (succeeded)
        operation->SignalSuccess(remoteConfig);
    else
        operation->SignalFail();
}

void RemoteConfigClient::ApplyOverrideValues() {
    const auto settings = Settings();
    if (!settings->UseOverrideValues()) return;
    // An entry replaces the remote value of its key or adds a new one, and for a repeated key the
    // later entry wins. With a=1 fetched and the entries a=2 and a disabled b=3, the result is a=2
    // without b.
    for (const auto& entry : settings->overrideValues)
        if (entry.Enabled()) (*remoteConfig)[entry.key] = entry.value;
    Log::InfoFormat("{0} Loaded {1} override values.", PreLog, remoteConfig->Count());
    RemoteConfigLoadingSucceeded.Raise(remoteConfig);
}

void RemoteConfigClient::OnFirebaseRemoteConfigUpdate(const std::vector<std::string>& changedNames) {
    Log::InfoFormat("{0} {1}.", PreLog, "OnFirebaseRemoteConfigUpdate");
    RemoteConfigUpdated.Raise(remoteConfig, changedNames);
}

}  // namespace Quorvane::Firebase
