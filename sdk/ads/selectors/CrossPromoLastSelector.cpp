/*
 * Tries the providers in up to three rounds: the first one that isn't cross promotion, then the
 * cross promotion, then the inherited selection over the whole list. Each round starts only after
 * the one before has failed.
 */
#include "sdk/ads/selectors/CrossPromoLastSelector.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/selectors/ProviderKind.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::Selectors {

// Goes by list order and not by readiness. Of cross promotion, mediation and bidding it takes
// mediation; null if there is nothing else.
static Provider FindOther(const AdUnitProviders& providers) {
    const auto found = std::ranges::find_if(
        providers, [](const Provider& provider) { return KindOf(provider) != PatternEntry::CrossPromotion; });
    return found != providers.end() ? *found : nullptr;
}

engine::Task<Provider> CrossPromoLastSelector::SelectProvider(AdUnitProviders providers, std::string placement,
                                                              bool immediate, engine::CancelToken cancellationToken) {
    const Provider other =
        co_await AdvertisementsExtensions::PrepareAsync(FindOther(providers), placement, cancellationToken);
    if (other) co_return other;
    Log::Info("[Advertisements:CrossPromoLastSelector] Mediation provider was not ready, falling back.");
    const Provider crossPromo = co_await AdvertisementsExtensions::PrepareAsync(
        FindProvider(providers, PatternEntry::CrossPromotion), placement, cancellationToken);
    if (crossPromo) co_return crossPromo;
    // A second provider that isn't cross promotion gets its first chance here.
    const Provider first =
        co_await FirstReadySelector::SelectProvider(providers, placement, immediate, cancellationToken);
    co_return first;
}

DESCRIBE(CrossPromoLastSelector, FirstReadySelector) {}

}  // namespace Quorvane::Advertisements::Selectors
