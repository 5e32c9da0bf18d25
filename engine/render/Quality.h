#pragma once
#include "engine/core/Static.h"

namespace engine {

/// The player's choice between a rich and a fast picture. Kept; nothing is drawn by it.
class Quality {
public:
    static Static<int> level;  ///< 0 low, 1 high
    static Static<int> shadowResolution;
    static Static<float> shadowDistance;  ///< metres
    static Static<float> lodBias;
};

}  // namespace engine
