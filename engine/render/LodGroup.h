#pragma once
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// The levels of detail of one thing, the finest first. Kept: which of them are seen is up to the scene.
class LodGroup : public Component {
public:
    struct Level {
        float screenRelativeHeight = 0;  ///< share of the picture's height from which on it would do
        std::vector<Ref<Renderer>> renderers;
    };

    Vector3 referencePoint;  ///< in the object's own axes
    float size = 1;          ///< of the whole thing, unscaled, metres
    std::vector<Level> levels;
};

}  // namespace engine
