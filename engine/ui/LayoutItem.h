#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// What a child of a list wants: to be left out, or a size of its own choice. -1 = no wish.
class LayoutItem : public Component {
public:
    bool ignore = false;
    Vector2 minSize{-1, -1}, preferredSize{-1, -1};
};

}  // namespace engine
