#pragma once

/// Coins that offers pay: so many times the price of the next upgrade, in round numbers.
class CoinReward {
public:
    static int Of(float upgrades, int least);
    /// The dearest one; in the delivery editions the mean.
    static int UpgradePrice();
    /// Down to a whole hundred, from 10,000 on to a whole thousand.
    static int Round(int reward) { return reward - reward % (reward > 9999 ? 1000 : 100); }
};
