#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Firebase {

/// Values that the maker sets from afar.
class IFirebaseRemoteConfigService : public ICoreService {
public:
    using Values = engine::Map<std::string, std::string>;
    /// The same object for every caller: whoever keeps it sees later values.
    using SharedValues = std::shared_ptr<const Values>;

    engine::Event<> FirebaseRemoteConfigInitializedSuccessful;
    engine::Event<SharedValues> RemoteConfigLoadingSucceeded;
    engine::Event<> RemoteConfigLoadingFailed;
    engine::Event<SharedValues, std::vector<std::string>> RemoteConfigUpdated;  ///< with the changed names

    /// The service is set up.
    virtual bool IsRemoteConfigInitialized() const = 0;
    /// There are values.
    virtual bool IsRemoteConfigLoaded() const = 0;
    virtual bool IsFetching() const = 0;
    virtual SharedValues RemoteConfig() const = 0;

    /// The events tell the outcome.
    virtual void FetchRemoteConfig() = 0;
    /// One of the two is called, on the main thread.
    virtual void FetchRemoteConfig(std::function<void(const SharedValues&)> successCallback,
                                   std::function<void()> failCallback) = 0;
    /// Null after a failure.
    virtual engine::Task<SharedValues> FetchRemoteConfigAsync() = 0;
    /// The value that holds a patch of the SDK's configuration.
    virtual std::string GetCoreDiffKey() const = 0;
};

}  // namespace Quorvane::Firebase
