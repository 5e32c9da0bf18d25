/*
 * Works out which part of its texture a sprite covers, in pixels and as shares, and describes its
 * fields.
 */
#include "engine/render/Sprite.h"

#include "engine/core/Describe.h"

namespace engine {

Rect Sprite::Area() const {
    if (rect.width > 0 && rect.height > 0) return rect;
    return texture ? Rect{0, 0, float(texture->Width()), float(texture->Height())} : Rect();
}

Rect Sprite::TextureArea() const {
    if (!texture) return {0, 0, 1, 1};
    const float width = float(texture->Width()), height = float(texture->Height());
    const Rect area = Area();
    // In a texture of 256 by 128 the rectangle {64, 0, 64, 64} becomes {0.25, 0, 0.25, 0.5}.
    return {area.x / width, area.y / height, area.width / width, area.height / height};
}

DESCRIBE(Sprite, Asset) {
    FIELDS(texture, rect, pivot, pixelsPerUnit, border);
}

}  // namespace engine
