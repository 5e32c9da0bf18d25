#pragma once
#include <string>

#include "engine/core/Ref.h"
#include "engine/render/Sprite.h"

/// Who a racer is to the others.
struct PlayerParamsClass {
    engine::Ref<engine::Sprite> flag;
    std::string nick;
    int nameStartIndex = -1, nameEndIndex = -1;  ///< where in the list of names the nick came from

    bool IsReady() const { return flag && !nick.empty(); }
};
