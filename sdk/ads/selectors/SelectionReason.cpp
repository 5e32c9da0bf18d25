/*
 * Turns a selection reason into its tracking text, its event name and whether it counts as a
 * fallback. The three public methods read one shared table through WordingOf.
 */
#include "sdk/ads/selectors/SelectionReason.h"

#include "engine/core/Enums.h"

namespace Quorvane::Advertisements::Selectors {

ENUM(SelectionReason, CrossPromoNotSelected, PreFill, NoFill, EcpmFill, PatternFill, PayerPatternFill, FallbackFill,
     OfflineFill, MisconfigurationFill);

namespace {
struct Wording {
    const char *trackingString, *eventName;
    bool isFallback;
};
}  // namespace

static const Wording& WordingOf(SelectionReason reason) {
    // The rows are found by number and must keep the order of the enum: PatternFill is 4 and so
    // takes the fifth row, "pattern-fill". A new reason needs its row at the same place.
    static constexpr Wording wordings[] = {
        {"unknown", "cp_unknown", false},
        {"pre-fill", "cp_pre_fill", true},
        {"no-fill", "cp_no_fill", true},
        {"ecpm-fill", "cp_ecpm_fill", false},
        {"pattern-fill", "cp_pattern_fill", false},
        {"payer-pattern-fill", "cp_payer-pattern_fill", false},
        {"fallback-fill", "cp_fallback_fill", true},
        {"offline-fill", "cp_offline_fill", true},
        {"misconfiguration-fill", "cp_misconfiguration_fill", true},
    };
    const auto number = size_t(reason);
    // Numbers outside the table get the "unknown" row; a negative one becomes huge as size_t and
    // ends there too.
    return wordings[number < std::size(wordings) ? number : 0];
}

const char* CrossPromoSelectionReasonExtensions::GetTrackingString(SelectionReason reason) {
    return WordingOf(reason).trackingString;
}
const char* CrossPromoSelectionReasonExtensions::GetFirebaseEventName(SelectionReason reason) {
    return WordingOf(reason).eventName;
}
bool CrossPromoSelectionReasonExtensions::IsFallbackFill(SelectionReason reason) {
    return WordingOf(reason).isFallback;
}

}  // namespace Quorvane::Advertisements::Selectors
