#pragma once
#include "engine/core/Static.h"

namespace engine {

/// The player's choice between a rich and a fast picture.
class Quality {
public:
    static Static<int> level;             ///< 0 low: without shadows, 1 high
    static Static<int> shadowResolution;  ///< 0 coarse to 3 fine
    static Static<float> shadowDistance;  ///< metres from the camera
    static Static<float> lodBias;
};

}  // namespace engine
