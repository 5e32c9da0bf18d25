#pragma once
#include "engine/scene/Component.h"

/// A 2D car that is launched from the sling.
class CarSlingshotController : public engine::Component {
public:
    /// Ends the car's shot.
    void TryGameOver() {}
};
