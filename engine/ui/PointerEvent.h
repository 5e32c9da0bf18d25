#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// What a finger or the mouse does to an object. Screen pixels, origin at the bottom left.
struct PointerEvent {
    int id = 0;  ///< of the finger, as in `Input`
    Vector2 position;
    Vector2 pressPosition;    ///< where it went down
    Vector2 delta;            ///< since the last frame
    Ref<SceneObject> target;  ///< the object hit by the press; none when code calls a handler
};

}  // namespace engine
