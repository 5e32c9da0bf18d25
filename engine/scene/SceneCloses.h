#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Scenes.h"

namespace engine {

/// Raised before a load or a close takes a scene down, while all its objects still live: the last moment to keep one
/// of them. Not at the end of the game.
extern Static<Event<SceneRef>> SceneCloses;

}  // namespace engine
