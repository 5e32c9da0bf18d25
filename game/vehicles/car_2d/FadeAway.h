#pragma once
#include "engine/render/SpriteRenderer.h"

/// Fades a sprite out within a second of game time, then switches its object off: `co_await FadeAway(sprite);`
engine::Routine FadeAway(engine::Ref<engine::SpriteRenderer> sprite);
