#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "sdk/foundation/core/IRemoteConfigHandler.h"

namespace Quorvane::WebConfigurator {

/// Takes the patch of the SDK's configuration from the configuration server alone, once the SDK has started. Without an
/// answer the last patch received holds.
class WebConfiguratorRemoteConfigHandler : public Initialization::IRemoteConfigHandler,
                                           public std::enable_shared_from_this<WebConfiguratorRemoteConfigHandler> {
public:
    /// Some handler is at work.
    static bool IsLoadingRemoteConfig() { return !loading.expired(); }
    static bool IsRemoteConfigLoaded() { return isLoaded; }

    bool IsAwaitable() const override { return false; }
    /// Joins a handler that is at work.
    void Initialize(std::function<void()> configDownloadedCallback) override;
    void Deinitialize(std::function<void()> callback) override;

protected:
    virtual void StartConfigDownloadOnCoreInitialization();
    virtual void FinishInitialization();

private:
    void ApplyConfigDiff(std::string diff);
    void OnDownloadFinished(bool success);

    static inline engine::Static<std::weak_ptr<WebConfiguratorRemoteConfigHandler>> loading;
    static inline engine::Static<bool> isLoaded = false;
    static inline engine::Static<engine::Event<>> finished;
};

}  // namespace Quorvane::WebConfigurator
