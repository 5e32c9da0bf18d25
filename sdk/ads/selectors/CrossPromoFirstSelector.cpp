/*
 * Prefers the cross promotion: it is given its time to get ready before the others are considered,
 * and only then does the inherited selection run.
 */
#include "sdk/ads/selectors/CrossPromoFirstSelector.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/selectors/ProviderKind.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::Selectors {

engine::Task<Provider> CrossPromoFirstSelector::SelectProvider(AdUnitProviders providers, std::string placement,
                                                               bool immediate, engine::CancelToken cancellationToken) {
    if (const Provider crossPromo = FindProvider(providers, PatternEntry::CrossPromotion)) {
        const bool isReady =
            co_await AdvertisementsExtensions::PrepareOrTimeout(crossPromo, placement, cancellationToken);
        if (isReady) co_return crossPromo;
        Log::Info("[Advertisements:CrossPromoFirstSelector] CrossPromo provider was not ready, falling back.");
    }
    // The full list goes on, cross promotion included, so it can still win if it has got ready in
    // the meantime. A list without cross promotion comes here directly.
    const Provider first =
        co_await FirstReadySelector::SelectProvider(providers, placement, immediate, cancellationToken);
    co_return first;
}

DESCRIBE(CrossPromoFirstSelector, FirstReadySelector) {}

}  // namespace Quorvane::Advertisements::Selectors
