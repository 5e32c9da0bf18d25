/*
 * Offers the remote values as a service while the state stays in one shared client. Questions and
 * fetches go down to that client, and its events come back up through the Raise methods to the
 * service's own events of the same names.
 */
#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigWrapper.h"

namespace Quorvane::Firebase {

/// Starts the phone's remote values with the SDK and hands everything on to them.
class FirebaseRemoteConfigService : public CoreService<IFirebaseRemoteConfigService> {
public:
    // Asked of the client each time: a copy kept here could differ, since the client may be
    // started or fetch without this service.
    bool IsRemoteConfigInitialized() const override { return Client().IsRemoteConfigInitialized(); }
    bool IsRemoteConfigLoaded() const override { return Client().IsRemoteConfigLoaded(); }
    bool IsFetching() const override { return Client().IsFetching(); }
    // Hands out the client's own map, not a copy, so holders see later values.
    SharedValues RemoteConfig() const override { return Client().RemoteConfig(); }

    void FetchRemoteConfig() override { Client().FetchRemoteConfig(); }
    // The callbacks are moved on, so nothing of the request remains in the service.
    void FetchRemoteConfig(std::function<void(const SharedValues&)> successCallback,
                           std::function<void()> failCallback) override {
        Client().FetchRemoteConfig(std::move(successCallback), std::move(failCallback));
    }
    engine::Task<SharedValues> FetchRemoteConfigAsync() override { return Client().FetchRemoteConfigAsync(); }
    std::string GetCoreDiffKey() const override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    // The first use creates the client, and throws std::runtime_error when no implementation is
    // described.
    static IFirebaseRemoteConfig& Client() { return *FirebaseRemoteConfigWrapper::FirebaseRemoteConfig(); }

    // The unqualified names in these methods are the service's events, not the client's, so
    // raising them does not loop back.
    void RaiseInitialized() { FirebaseRemoteConfigInitializedSuccessful.Raise(); }
    void RaiseSucceeded(SharedValues values) { RemoteConfigLoadingSucceeded.Raise(values); }
    void RaiseFailed() { RemoteConfigLoadingFailed.Raise(); }
    void RaiseUpdated(SharedValues values, std::vector<std::string> names) { RemoteConfigUpdated.Raise(values, names); }
};

}  // namespace Quorvane::Firebase
