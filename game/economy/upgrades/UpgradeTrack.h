#pragma once
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

/// What one upgrade track is called by the settings store, the videos and the analytics.
struct CarParameterManager::TrackFacts {
    const char *key, *keyExtreme;  ///< of its level
    const char* highestBoughtKey;  ///< null for the offline earnings
    engine::Event<int>& changed;
    TQPluginsBinding::BonusType video;
    EventManager::EventType boughtForCoins, boughtForVideo;
};
