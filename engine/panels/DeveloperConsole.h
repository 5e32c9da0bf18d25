#pragma once
#include "engine/core/Static.h"

namespace engine {

/// The engine's own console on the screen: there is none to be seen, but whoever covers it switches it off and on again.
struct DeveloperConsole {
    static inline Static<bool> visible;
};

}  // namespace engine
