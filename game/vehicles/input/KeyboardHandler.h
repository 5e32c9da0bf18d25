#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Turns keyboard keys into events of the game.
class KeyboardHandler : public engine::Component {
public:
    static inline engine::Static<bool> IsKeyDown{false};  ///< one of the registered keys is held
};
