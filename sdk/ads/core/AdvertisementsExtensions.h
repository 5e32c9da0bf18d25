#pragma once
#include "sdk/ads/core/AdvertisementsConfigNode.h"
#include "sdk/ads/core/IAdUnitControllerBase.h"

namespace Quorvane::Advertisements {

/// What units and selectors share. Main thread.
class AdvertisementsExtensions {
public:
    /// The same one until the SDK stops.
    static std::shared_ptr<Configuration::AdvertisementsConfigNode> ConfigNode();
    /// "(Realtime=12.34s)", for log lines.
    static std::string TimeSinceStartup();
    /// From its AdUnitNameAttribute, else the type's own name.
    static std::string GetAdUnitName(const engine::Type& adResultType);

    static bool MatchesProviderType(const IAdUnitProvider* provider, const engine::Type& providerType,
                                    bool includeDerivedTypes);
    /// Whether a provider of that class is ready; null gives false.
    static bool IsProviderReady(const IAdUnitControllerBase* controller, const engine::Type* providerType,
                                bool includeDerivedTypes);

    /// Prepares a provider and tells whether it got ready: at the latest when the time is over or the token cancelled.
    /// Errors of the provider are logged. The first form takes the time from the settings.
    static engine::Task<bool> PrepareOrTimeout(std::shared_ptr<IAdUnitProvider> provider, std::string placement,
                                               engine::CancelToken token);
    static engine::Task<bool> PrepareOrTimeout(std::shared_ptr<IAdUnitProvider> provider, std::string placement,
                                               int64_t timeoutMs, engine::CancelToken token);
    /// The provider when it got ready, else none.
    static engine::Task<std::shared_ptr<IAdUnitProvider>> PrepareAsync(std::shared_ptr<IAdUnitProvider> provider,
                                                                       std::string placement,
                                                                       engine::CancelToken token = {});
};

}  // namespace Quorvane::Advertisements
