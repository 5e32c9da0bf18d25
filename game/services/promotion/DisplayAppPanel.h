#pragma once

/// Shows the maker's other apps where no ad is ready.
class DisplayAppPanel {
public:
    static bool CanShowAnyInterstitial() { return false; }
    static bool CanShowAnyVideoReward() { return false; }
};
