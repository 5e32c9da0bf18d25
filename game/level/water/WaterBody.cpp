/*
 * Gives the surface height, taken from the top of the collider at each call unless a custom level
 * is set.
 */
#include "game/level/water/WaterBody.h"

using namespace engine;

float WaterBody::GetYBound() {
    const auto* volume = Get<Collider>();
    // Without a collider the stored level is returned.
    if (!customSurfaceLevel && volume) surfaceLevel = volume->WorldBounds().High().y;
    return surfaceLevel;
}

DESCRIBE(WaterBody, Component) {
    FIELDS(customSurfaceLevel, surfaceLevel);
}
