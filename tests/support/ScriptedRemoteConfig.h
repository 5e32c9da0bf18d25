/*
 * Answers the SDK's questions about remote configuration from one static pointer. Because that is
 * static, values can be provided before a service object exists. The fetches that return an answer
 * read the same pointer, without any waiting.
 */
#pragma once
#include "engine/core/Describe.h"
#include "engine/core/Static.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

/// Remote values that a test gives before the SDK's first use; every fetch is answered at once.
/// For one source file of a test program.
class ScriptedRemoteConfig : public Quorvane::CoreService<Quorvane::Firebase::IFirebaseRemoteConfigService> {
public:
    static inline engine::Static<std::shared_ptr<Values>> values;  ///< null: a fetch fails

    // Replaces the whole set and does not merge it with an earlier one.
    static void Provide(Values provided) { values = std::make_shared<Values>(std::move(provided)); }

    bool IsRemoteConfigInitialized() const override { return true; }
    bool IsRemoteConfigLoaded() const override { return RemoteConfig() != nullptr; }
    bool IsFetching() const override { return false; }
    SharedValues RemoteConfig() const override { return values; }
    void FetchRemoteConfig() override {}
    void FetchRemoteConfig(std::function<void(const SharedValues&)> successCallback,
                           std::function<void()> failCallback) override {
        // The callback runs before this call returns. The one that is chosen must not be empty, or
        // std::function throws.
        IsRemoteConfigLoaded() ? successCallback(RemoteConfig()) : failCallback();
    }
    // Without values the task still completes, with a null pointer, so failure shows in the result
    // and not as an exception.
    engine::Task<SharedValues> FetchRemoteConfigAsync() override { co_return RemoteConfig(); }
    std::string GetCoreDiffKey() const override { return "CORE_CONFIG_DIFF"; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

DESCRIBE(ScriptedRemoteConfig, Quorvane::Firebase::IFirebaseRemoteConfigService) {
    MARK(Quorvane::RequiredServicesAttribute());
}
