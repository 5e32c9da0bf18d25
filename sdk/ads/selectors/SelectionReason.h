#pragma once
#include <cstdint>

namespace Quorvane::Advertisements::Selectors {

/// Why a selection ended on its provider.
enum class SelectionReason : int32_t {
    CrossPromoNotSelected,
    PreFill,              ///< the wanted provider had no ad, and no ad of another network has been shown yet
    NoFill,               ///< the same later on
    EcpmFill,             ///< nobody paid enough
    PatternFill,          ///< the pattern's step
    PayerPatternFill,     ///< the step of the pattern for players who have bought something
    FallbackFill,         ///< never set; reports know it
    OfflineFill,          ///< a stored ad, as nothing else came
    MisconfigurationFill  ///< the unit lacks the wanted provider
};

struct CrossPromoSelectionReasonExtensions {
    /// "no-fill": goes with the ad to its tracking address.
    static const char* GetTrackingString(SelectionReason reason);
    /// "cp_no_fill"
    static const char* GetFirebaseEventName(SelectionReason reason);
    /// Whether the ad stands in for one of the mediation.
    static bool IsFallbackFill(SelectionReason reason);
};

}  // namespace Quorvane::Advertisements::Selectors
