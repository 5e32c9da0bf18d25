/*
 * Scrolls a picture by shifting its texture area each frame; the one area read at start is written
 * to all images.
 */
#include "game/core/ui/TilingRawImage.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiTexture.h"

using namespace engine;

void TilingRawImage::OnStart() {
    image = Get<UiTexture>();
    if (image) area = image->area;
}

void TilingRawImage::OnUpdate() {
    // Wraps at one texture: 0.98 plus 0.05 goes on at 0.03.
    area.x = Repeat(area.x + tilingSpeed.x * Clock::FrameTime(), 1);
    area.y = Repeat(area.y + tilingSpeed.y * Clock::FrameTime(), 1);
    if (image) image->area = area;
    for (const auto& other : additionalImages)
        if (other) other->area = area;
}

DESCRIBE(TilingRawImage, Component) {
    FIELDS(tilingSpeed, additionalImages);
}
