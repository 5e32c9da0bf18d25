#pragma once
#include <string>

#include "engine/core/Types.h"
#include "sdk/ads/selectors/SelectionReason.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

namespace Quorvane::Advertisements::Selectors {

/// An ad of the mediation that was wanted and never shown, because one of the maker's own took its place.
struct MissedImpressionReport {
    float realtimeSinceStartup = 0;  ///< seconds, when the selection ended
    std::string placement;
    const engine::Type* providerType = nullptr;  ///< the one that was wanted
    std::string adUnitName;                      ///< the result type's name, "IRewardedAdResult"
    SelectionReason crossPromoSelectionReason = SelectionReason::CrossPromoNotSelected;
    bool wasOfflineFillCp = false;  ///< what was shown had been stored for use without a network

    /// For the analytics event.
    Firebase::EventParameters ToDictionary() const;
};

}  // namespace Quorvane::Advertisements::Selectors
