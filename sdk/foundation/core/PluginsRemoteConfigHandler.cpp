/*
 * Fetches a configuration patch from a remote parameter and applies it, in a chain of events:
 * Initialize waits for the core, OnCoreInitialized waits for the plug-in service, and
 * ApplyRemotePatch does the work. The object must be owned by a shared_ptr, since the
 * subscriptions use shared_from_this.
 */
#include "sdk/foundation/core/PluginsRemoteConfigHandler.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/DeclaredServices.h"

namespace Quorvane::Initialization {

void PluginsRemoteConfigHandler::Initialize(std::function<void()> configDownloadedCallback) {
    coreDiffKey =
        Core::Config()->GetConfigNode<PluginsRemoteHandlerConfig>(PluginsRemoteHandlerConfig::ConfigKey)->coreDiffKey;
    if (!coreDiffKey.empty())
        Core::InitializationSucceeded.Subscribe(shared_from_this(), &PluginsRemoteConfigHandler::OnCoreInitialized);
    // Reports at once, before a patch has been asked for, so the caller must not take this as a
    // sign that the patch is in place.
    if (configDownloadedCallback) configDownloadedCallback();
}

void PluginsRemoteConfigHandler::Deinitialize(std::function<void()> callback) {
    // Either step of the chain may still be pending, so both subscriptions are taken back.
    Core::InitializationSucceeded.Unsubscribe(shared_from_this(), &PluginsRemoteConfigHandler::OnCoreInitialized);
    if (auto* plugins = Core::Plugins())
        plugins->InitializationSucceeded.Unsubscribe(shared_from_this(), &PluginsRemoteConfigHandler::ApplyRemotePatch);
    callback();
}

void PluginsRemoteConfigHandler::OnCoreInitialized() {
    auto* plugins = Core::Plugins();
    if (!plugins) return;
    // If the service was ready before the core reported, its event has already passed and waiting
    // for it could leave the patch unapplied.
    if (plugins->IsInitialized()) return ApplyRemotePatch();
    plugins->InitializationSucceeded.Subscribe(shared_from_this(), &PluginsRemoteConfigHandler::ApplyRemotePatch);
}

void PluginsRemoteConfigHandler::ApplyRemotePatch() {
    auto* plugins = Core::Plugins();
    // One patch for each start: without this a later success of the service would apply it again.
    plugins->InitializationSucceeded.Unsubscribe(shared_from_this(), &PluginsRemoteConfigHandler::ApplyRemotePatch);
    const std::string patch = plugins->GetRemoteParameter(coreDiffKey, "");
    if (!patch.empty()) Quorvane::Config::ConfigTools::ApplyPatch(patch, true);
}

DESCRIBE(IRemoteConfigHandler) {
    IS_INTERFACE;
}
DESCRIBE(PluginsRemoteConfigHandler, IRemoteConfigHandler) {}
DESCRIBE(PluginsRemoteHandlerConfig, Quorvane::Config::ConfigNode) {
    FIELDS(coreDiffKey);
}

}  // namespace Quorvane::Initialization
