#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The player's wallet.
class CoinsManager : public Utils::SceneSingleton<CoinsManager> {
public:
    void AddCoins(int val, bool forceSave, bool withAnim) { (void)val, (void)forceSave, (void)withAnim; }
    bool HasCoins(int val, bool showAnimIfFalse, bool openShopStore) {
        (void)showAnimIfFalse, (void)openShopStore;
        return val <= 0;
    }
    void RefreshCounter(bool withGems, bool withTickets) { (void)withGems, (void)withTickets; }
    void Save(bool coins, bool gems, bool tickets) { (void)coins, (void)gems, (void)tickets; }
};
