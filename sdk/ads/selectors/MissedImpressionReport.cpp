/*
 * Turns the report of a missed impression into the text parameters of an analytics event.
 */
#include "sdk/ads/selectors/MissedImpressionReport.h"

#include "engine/text/Format.h"

namespace Quorvane::Advertisements::Selectors {

/// "IRewardedAdResult" gives "Rewarded".
static std::string ShortName(std::string adUnitName) {
    constexpr std::string_view suffix = "AdResult";
    for (size_t at; (at = adUnitName.find(suffix)) != std::string::npos;) adUnitName.erase(at, suffix.size());
    return adUnitName.starts_with('I') ? adUnitName.substr(1) : adUnitName;
}

// providerType must be set before, as it is dereferenced. The invariant locale keeps the number's
// form the same on every phone.
Firebase::EventParameters MissedImpressionReport::ToDictionary() const {
    return {{"providerType", providerType->name},
            {"adPlacement", placement},
            {"adUnitName", ShortName(adUnitName)},
            {"timeSinceStartup", engine::ToText(realtimeSinceStartup, "", engine::Locale::Invariant())},
            {"reason", engine::NameOf(crossPromoSelectionReason)},
            {"wasOfflineFillCp", wasOfflineFillCp ? "True" : "False"}};
}

}  // namespace Quorvane::Advertisements::Selectors
