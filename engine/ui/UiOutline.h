#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {

/// The outline that a picture or text is meant to have. It is kept and not drawn.
class UiOutline : public Component {
public:
    Color color{0, 0, 0, 0.5f};
    Vector2 distance{1, -1};
};

}  // namespace engine
