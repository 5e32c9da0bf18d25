#pragma once
#include "engine/core/Clock.h"

/// What is set for each sixtieth of a second, for this frame: on a slow device a vehicle turns and flies as on a fast
/// one.
inline float FrameShare() {
    return 60 * engine::Clock::UnscaledFrameTime();
}
