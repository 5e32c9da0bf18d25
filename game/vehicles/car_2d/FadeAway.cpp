/*
 * Lowers the alpha evenly from the sprite's own value, so 0.8 is down to 0.4 halfway and ends at
 * exactly 0.
 */
#include "game/vehicles/car_2d/FadeAway.h"

using namespace engine;

Routine FadeAway(Ref<SpriteRenderer> sprite) {
    const Color seen = sprite->color;
    for (float share = 0; share < 1; co_await NextFrame()) {
        share = Clamp01(share + Clock::FrameTime());
        sprite->color.a = Lerp(seen.a, 0, share);
    }
    sprite->Host()->SetActive(false);
}
