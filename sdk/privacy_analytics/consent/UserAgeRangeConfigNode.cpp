/*
 * Brings the age regulations into the form that a search for the first match relies on: clean
 * upper-case codes, no entry without a country and, for a custom setup, a fixed order.
 */
#include "sdk/privacy_analytics/consent/UserAgeRangeConfigNode.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Describe.h"
#include "engine/text/Locale.h"
#include "engine/text/Trimmed.h"

namespace Quorvane::Privacy::UserAgeRange::Configuration {

static std::string CleanCode(const std::string& code) {
    return engine::Upper(engine::Trimmed(code), engine::Locale::Invariant());
}

bool UserAgeRangeConfigNode::Validate() {
    for (UserAgeRangeRegulation& regulation : regulations) {
        regulation.countryCode = CleanCode(regulation.countryCode);
        regulation.regionCode = CleanCode(regulation.regionCode);
    }
    // Must follow the cleaning, since a country of blanks becomes empty only there.
    std::erase_if(regulations, [](const UserAgeRangeRegulation& regulation) { return regulation.countryCode.empty(); });
    if (!usePredefinedSetup)  // a region's rule must be found before that of its country
        std::ranges::stable_sort(regulations, {}, [](const UserAgeRangeRegulation& regulation) {
            // False sorts before true, so within US the entry with region USTX (false) precedes
            // the one for the whole country (true). The country comes first in the key, which
            // keeps its entries together.
            return std::tuple(regulation.countryCode, regulation.regionCode.empty(), regulation.regionCode);
        });
    return ConfigNode::Validate();
}

ENUM(NonStrictAgeResultTreatment, TreatAsUnderRequiredAge, TreatAsGeneralAudience);
DESCRIBE(UserAgeRangeRegulation) {
    FIELDS(countryCode, regionCode, requiredAge, nonStrictAgeResultTreatment);
}
DESCRIBE(UserAgeRangeConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(usePredefinedSetup, useFakeAgeSignalsManager, regulations);
}

}  // namespace Quorvane::Privacy::UserAgeRange::Configuration
