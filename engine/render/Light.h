#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {

/// A light along its object's forward axis. The strongest sun lights the picture; the others are kept.
class Light : public Component {
public:
    enum class Kind { Sun, Point, Spot };

    Kind kind = Kind::Sun;
    Color color = Color::White;
    float intensity = 1;
    float range = 10;  ///< metres
};

}  // namespace engine
