#pragma once
#include "game/core/edition/GameConfigNode.h"

/// Prices of the upgrades as the configuration sets them, so that a patch of it can bring a sale.
class UpgradePricesConfigNode : public MultiProject::GameConfigNode {
public:
    static constexpr const char* ConfigKey = "upgradePrices";

    int multiplierPercentages = 100;  ///< of the price curve, unless a remote value says otherwise

    std::string Key() const override { return ConfigKey; }
    /// The live ones.
    static std::shared_ptr<UpgradePricesConfigNode> Current();
};
