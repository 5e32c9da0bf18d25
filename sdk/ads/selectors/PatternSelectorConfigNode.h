#pragma once
#include "sdk/ads/selectors/SelectorDataCreator.h"
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Advertisements::Selectors {

/// Where the selection rules of the ad units come from.
class PatternSelectorConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "PatternSelectorConfigNode";
    static constexpr const char* defaultPatternString = "m";
    static constexpr const char* DefaultAssetName = "Pattern Selector Config Node";

    CrossPromo::SelectorData selectorConfigManual = SelectorDataCreator::CreateDefaultSelector();
    bool loadRemoteSelectorConfiguration = true;  ///< from the promotion server; else the rules above hold

    std::string Key() const override { return ConfigKey; }

    /// For editing tools: leaves only letters of patterns.
    void OnValidate();
};

}  // namespace Quorvane::Advertisements::Selectors
