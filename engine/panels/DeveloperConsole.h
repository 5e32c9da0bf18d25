#pragma once
#include "engine/core/Static.h"

namespace engine {

/// The engine's own console on the screen. There is none to be seen; whoever covers it still switches it off and on.
struct DeveloperConsole {
    static inline Static<bool> visible;
};

}  // namespace engine
