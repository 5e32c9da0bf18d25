#pragma once
#include "engine/device/Java.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

namespace Quorvane::Firebase {

/// Fetches the values through the phone's library.
class FirebaseRemoteConfigService : public CoreService<IFirebaseRemoteConfigService> {
public:
    bool IsRemoteConfigInitialized() const override { return isRemoteConfigInitialized; }
    bool IsRemoteConfigLoaded() const override { return !values->IsEmpty(); }
    bool IsFetching() const override { return fetch && !fetch->GetTask().IsDone(); }
    SharedValues RemoteConfig() const override { return values; }

    void FetchRemoteConfig() override;
    void FetchRemoteConfig(std::function<void(const SharedValues&)> successCallback,
                           std::function<void()> failCallback) override;
    engine::Task<SharedValues> FetchRemoteConfigAsync() override;
    std::string GetCoreDiffKey() const override { return "CORE_CONFIG_DIFF"; }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    /// What the phone has handed over.
    struct Update {
        bool isFetched;
        Values changed;
        std::vector<std::string> removed;
    };
    static Update Read(const engine::JavaRef& data);

    void TakeInitialized();
    void TakeFetched(const Update& update);
    void TakeUpdate(const Update& update);
    void Apply(const Update& update);

    bool isRemoteConfigInitialized = false;
    std::shared_ptr<Values> values = std::make_shared<Values>();
    std::optional<engine::Completion<SharedValues>> fetch;  // under way, or the last one
};

}  // namespace Quorvane::Firebase
