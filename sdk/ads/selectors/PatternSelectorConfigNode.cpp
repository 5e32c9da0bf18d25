/*
 * Cleans the hand-written patterns of the config node, so that each holds at least one letter and
 * only allowed ones.
 */
#include "sdk/ads/selectors/PatternSelectorConfigNode.h"

#include "engine/core/Describe.h"
#include "engine/storage/SmallLetters.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::Selectors {

static void Sanitize(std::string& pattern) {
    pattern = engine::SmallLetters(pattern);
    // Letters are made small first, so capitals survive: "MxB" becomes "mxb" and then "mb". If
    // nothing is left, as with "123" or an empty pattern, the result is "m".
    std::string kept = pattern;
    std::erase_if(kept, [](char letter) { return std::string_view("mcbo").find(letter) == std::string_view::npos; });
    if (kept != pattern)
        Log::WarningFormat(
            "[PatternSelectorConfigNode]: {0} contained invalid characters. Only 'm' 'c' 'b' and 'o' are allowed. "
            "Defaulting to 'm'.",
            pattern);
    pattern = kept.empty() ? PatternSelectorConfigNode::defaultPatternString : kept;
}

void PatternSelectorConfigNode::OnValidate() {
    Sanitize(selectorConfigManual.defaultPattern);
    Sanitize(selectorConfigManual.payerPattern);
}

DESCRIBE(PatternSelectorConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(selectorConfigManual, loadRemoteSelectorConfiguration);
}

}  // namespace Quorvane::Advertisements::Selectors
