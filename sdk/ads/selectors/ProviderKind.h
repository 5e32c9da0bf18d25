#pragma once
#include <algorithm>

#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/ads/core/ISelector.h"
#include "sdk/ads/core/ProviderCapabilities.h"
#include "sdk/ads/selectors/PatternEntry.h"

namespace Quorvane::Advertisements::Selectors {

using Provider = std::shared_ptr<IAdUnitProvider>;

/// The step of a pattern that a provider stands for; `Invalid` for none.
inline PatternEntry KindOf(const Provider& provider) {
    if (!provider) return PatternEntry::Invalid;
    if (dynamic_cast<const ICrossPromoProvider*>(provider.get())) return PatternEntry::CrossPromotion;
    if (dynamic_cast<const IBiddingProvider*>(provider.get())) return PatternEntry::Bidding;
    return PatternEntry::Mediation;
}

/// The first of its kind; null without any.
inline Provider FindProvider(const AdUnitProviders& providers, PatternEntry kind) {
    const auto found = std::ranges::find(providers, kind, KindOf);
    return found != providers.end() ? *found : nullptr;
}

}  // namespace Quorvane::Advertisements::Selectors
