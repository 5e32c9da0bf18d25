#pragma once
#include "engine/input/Input.h"

namespace engine {

/// All devices at one moment. The mouse also follows the first finger when there is no mouse.
struct InputSnapshot {
    MouseDevice mouse;
    TouchDevice touchscreen;
    KeyDevice keyboard;

    /// What happened is over: finished touches and free keys go, the others rest.
    void Settle();
    /// Adds what happened in an older one that nobody has seen.
    void Keep(const InputSnapshot& unseen);
    void FindAnyKey();
};

}  // namespace engine
