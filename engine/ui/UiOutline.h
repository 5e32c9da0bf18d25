#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {

/// The outline of a text: its shape once more, to all four corners. That of a picture is kept and not drawn.
class UiOutline : public Component {
public:
    Color color{0, 0, 0, 0.5f};
    Vector2 distance{1, -1};  ///< canvas units
};

}  // namespace engine
