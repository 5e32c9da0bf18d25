#pragma once
#include "sdk/foundation/core/IRemoteConfigHandler.h"
#include "sdk/privacy_analytics/analytics/FirebaseWrapper.h"
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigWrapper.h"

namespace Quorvane::Firebase {

/// Takes a patch of the SDK's configuration from a remote value: before the services start, when they are to wait for
/// it, else after their start. It holds from the next start on in any case.
class FirebaseRemoteConfigHandler : public Initialization::IRemoteConfigHandler,
                                    public std::enable_shared_from_this<FirebaseRemoteConfigHandler> {
public:
    /// Nobody may wait for a fetch that itself waits for the player.
    bool IsAwaitable() const override;
    void Initialize(std::function<void()> configDownloadedCallback) override;
    void Deinitialize(std::function<void()> callback) override;

    void ApplyPatchFromRemoteConfig(const std::string& diff);

private:
    void StartClientAndFetch();
    void Fetch();
    void StopWaiting();
    void OnFetched(const IFirebaseRemoteConfig::Values& values);
    void OnFetchFailed();
    void Complete();
    static engine::Task<> LimitWait(std::weak_ptr<FirebaseRemoteConfigHandler> handler);

    static constexpr double LongestWait = 10;  ///< seconds that the services wait at most

    std::string coreDiffKey;
    std::function<void()> coreConfigPatchingCompletedCallback;
    const std::shared_ptr<IFirebase> firebase = FirebaseWrapper::Firebase();
    const std::shared_ptr<IFirebaseRemoteConfig> firebaseRemoteConfig =
        FirebaseRemoteConfigWrapper::FirebaseRemoteConfig();
};

}  // namespace Quorvane::Firebase
