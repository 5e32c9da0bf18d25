#pragma once
#include "engine/scene/SceneObject.h"

/// Shows everything below an object so faintly: 1 in full, 0 not at all.
void FadeBelow(const engine::SceneObject& object, float alpha);
