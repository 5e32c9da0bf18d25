#pragma once
#include "engine/scene/SceneEvent.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

/// Calls that a scene file wires to the pointer events of an object.
class PointerCalls : public Component {
public:
    SceneEvent<> down, up, clicked;

    void OnPointerDown(const PointerEvent&) override { down.Raise(); }
    void OnPointerUp(const PointerEvent&) override { up.Raise(); }
    void OnPointerClick(const PointerEvent&) override { clicked.Raise(); }
};

}  // namespace engine
