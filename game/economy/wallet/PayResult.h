#pragma once
#include "engine/storage/SettingsStore.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/EventManager.h"

/// Pays the coins that a result page shows; a page pays each sum once. What was shown as paid outlives the process.
inline void PayResult(int coins, int multiplier, EventManager::EventType eventType, bool withCoinsAnim) {
    CoinsManager::Promise(0);
    if (auto* wallet = CoinsManager::Instance()) wallet->AddCoins(coins, true, withCoinsAnim);
    engine::SettingsStore::Save();
    EventManager::LogGetCoinsEvent(eventType, coins, multiplier);
}
