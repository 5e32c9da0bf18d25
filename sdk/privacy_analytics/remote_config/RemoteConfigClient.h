#pragma once
#include "sdk/privacy_analytics/remote_config/FirebaseAsyncFetchOperation.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfig.h"

namespace Quorvane::Firebase {

/// Remote values as far as they are the same on every phone: one fetch at a time for all who ask, held back until the
/// player was asked for consent, and the testers' values over those fetched. Main thread only.
class RemoteConfigClient : public IFirebaseRemoteConfig, public std::enable_shared_from_this<RemoteConfigClient> {
public:
    static constexpr const char* PreLog = "[FirebaseRemoteConfig]";

    bool IsRemoteConfigInitialized() const override { return isInitialized; }
    bool IsRemoteConfigLoaded() const override { return !remoteConfig->IsEmpty(); }
    bool IsInitialized() const override { return isInitialized; }
    bool IsFetching() const override { return asyncFetchOperation && !asyncFetchOperation->IsCompleted(); }
    SharedValues RemoteConfig() const override { return remoteConfig; }

    void FetchRemoteConfig() override;
    void FetchRemoteConfig(std::function<void(const SharedValues&)> successCallback,
                           std::function<void()> failCallback) override;
    engine::Task<SharedValues> FetchRemoteConfigAsync() override;

    void Initialize() override;
    void Deinitialize() override;

protected:
    const std::shared_ptr<Values> remoteConfig = std::make_shared<Values>();  // the same object for the whole run

    virtual void InitializeNative() = 0;
    virtual void OnDeinitialize() {}
    /// Its outcome comes through `EndFetch`.
    virtual void NativeFetchCall() = 0;

    void ReportInitialized();
    void EndFetch(bool succeeded);
    void OnFirebaseRemoteConfigUpdate(const std::vector<std::string>& changedNames);

private:
    void PrepareOperation();
    void AwaitConsent();
    void OnHasConsentChanged(bool hasConsent);
    void ApplyOverrideValues();
    void ReportLoading(bool succeeded);
    static engine::Task<> ReportWhenFetched(std::weak_ptr<RemoteConfigClient> client,
                                            engine::Task<SharedValues> fetched);
    void CancelOnQuit();
    void CancelFetch();

    std::shared_ptr<FirebaseAsyncFetchOperation> asyncFetchOperation;  // under way, or the last one
    bool delayFetchUntilConsent = false, isAwaitingConsent = false;
    bool isStarted = false, isInitialized = false;  // the phone reports later that it is ready
};

}  // namespace Quorvane::Firebase
