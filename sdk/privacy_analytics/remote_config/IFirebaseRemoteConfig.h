#pragma once
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

namespace Quorvane::Firebase {

/// The phone's remote values below the service. There is one for the whole run, and it may start before the SDK does.
class IFirebaseRemoteConfig {
public:
    using Values = IFirebaseRemoteConfigService::Values;
    using SharedValues = IFirebaseRemoteConfigService::SharedValues;

    engine::Event<> FirebaseRemoteConfigInitializedSuccessful;
    engine::Event<SharedValues> RemoteConfigLoadingSucceeded;
    engine::Event<> RemoteConfigLoadingFailed;
    engine::Event<SharedValues, std::vector<std::string>> RemoteConfigUpdated;  ///< with the changed names

    virtual ~IFirebaseRemoteConfig() = default;

    virtual bool IsRemoteConfigInitialized() const = 0;
    virtual bool IsRemoteConfigLoaded() const = 0;
    virtual bool IsInitialized() const = 0;
    virtual bool IsFetching() const = 0;
    virtual SharedValues RemoteConfig() const = 0;

    virtual void FetchRemoteConfig() = 0;
    virtual void FetchRemoteConfig(std::function<void(const SharedValues&)> successCallback,
                                   std::function<void()> failCallback) = 0;
    virtual engine::Task<SharedValues> FetchRemoteConfigAsync() = 0;

    /// Does nothing the second time.
    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;
};

}  // namespace Quorvane::Firebase
