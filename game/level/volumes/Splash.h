#pragma once
#include "engine/physics/Collider.h"

/// A copy of the template where the volume is nearest to what touched it.
inline void ShowSplash(engine::SceneObject* particle, const engine::Collider& volume, const engine::Collider& other) {
    if (particle) engine::CopyAt(particle, volume.WorldBounds().Nearest(other.Position()));
}
