#pragma once
#include <string>

#include "engine/render/Sprite.h"
#include "game/racing/match/CarTypeEnum.h"

/// What one vehicle of the match race looks like on buttons and what it costs.
struct CarTypeParams {
    std::string editorName;
    CarTypeEnum carType{};
    engine::Ref<engine::Sprite> sprite;
    int coinsPrice = 0;  ///< below 1: owned from the start
    bool isUnlocked = false;
};
