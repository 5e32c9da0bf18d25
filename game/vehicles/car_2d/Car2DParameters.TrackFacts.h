#pragma once
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car_2d/Car2DParameters.h"

/// What one upgrade track is called by the settings store, the videos and the analytics.
struct Car2DParameters::TrackFacts {
    const char* key;  ///< of its level
    engine::Event<int>& changed;
    TQPluginsBinding::BonusType video;
    EventManager::EventType boughtForCoins, boughtForVideo;
};
