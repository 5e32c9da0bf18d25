#pragma once
#include <memory>
#include <string>

#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/core/IRemoteConfigHandler.h"

namespace Quorvane::Initialization {

class PluginsRemoteHandlerConfig : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "PluginsRemoteHandlerConfig";

    std::string coreDiffKey = "CORE_CONFIG_DIFF";  ///< the remote parameter that holds the patch; empty: none

    std::string Key() const override { return ConfigKey; }
};

/// Takes the patch from the remote parameters of the plug-in service, once that and the SDK have started.
class PluginsRemoteConfigHandler : public IRemoteConfigHandler,
                                   public std::enable_shared_from_this<PluginsRemoteConfigHandler> {
public:
    bool IsAwaitable() const override { return false; }
    void Initialize(std::function<void()> configDownloadedCallback) override;
    void Deinitialize(std::function<void()> callback) override;

private:
    void OnCoreInitialized();
    void ApplyRemotePatch();

    std::string coreDiffKey;
};

}  // namespace Quorvane::Initialization
