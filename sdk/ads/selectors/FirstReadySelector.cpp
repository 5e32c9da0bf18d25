/*
 * Returns a provider that is ready now, in list order, or else prepares all of them at once and
 * takes the first to succeed.
 */
#include "sdk/ads/selectors/FirstReadySelector.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"

using engine::Task;

namespace Quorvane::Advertisements::Selectors {

Task<std::shared_ptr<IAdUnitProvider>> FirstReadySelector::SelectProvider(AdUnitProviders providers,
                                                                          std::string placement, bool,
                                                                          engine::CancelToken cancellationToken) {
    for (const auto& provider : providers)
        if (provider->IsReady()) co_return provider;

    // Entry i prepares providers[i]; the loop below relies on this.
    std::vector<Task<bool>> preparations;
    for (const auto& provider : providers)
        preparations.push_back(AdvertisementsExtensions::PrepareOrTimeout(provider, placement, cancellationToken));
    while (!preparations.empty()) {
        const size_t first = co_await engine::WhenAny(preparations);
        if (preparations[first].Result()) co_return providers[first];
        // Both lists lose the failed entry together, so the indexes still match. If it stayed,
        // WhenAny would find the same finished task again.
        preparations.erase(preparations.begin() + first);
        providers.erase(providers.begin() + first);
    }
    // Also the answer for an empty list.
    co_return nullptr;
}

DESCRIBE(FirstReadySelector, ISelector) {}

}  // namespace Quorvane::Advertisements::Selectors
