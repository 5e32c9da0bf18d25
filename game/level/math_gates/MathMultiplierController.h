#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

/// The math gates of a level and the multiplier that the vehicle collects at them.
class MathMultiplierController : public Utils::SceneSingleton<MathMultiplierController> {
public:
    /// Old and new value.
    static inline engine::Static<engine::Event<int, int>> MultiplierValueChangedEvent;

    float minMaxPosDiffX = 2.5f;  ///< metres to either side
    int multiplierValue = 0;

    static int MultiplierValue() { return Instance() ? Instance()->multiplierValue : 0; }
    static float MinMaxPosDiffX() { return Instance() ? Instance()->minMaxPosDiffX : 0; }
};
