#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Shapes.h"
#include "engine/render/Texture.h"

namespace engine {

/// A part of a texture, with the size it has in the world and on the canvas.
/// Any packed picture can also be asked for as a sprite of the whole picture.
class Sprite : public Asset {
public:
    Ref<Texture> texture;
    Rect rect;                  ///< pixels from the texture's lower left corner; without a size: all of it
    Vector2 pivot{0.5f, 0.5f};  ///< share of the rectangle
    float pixelsPerUnit = 100;
    Vector4 border;  ///< pixels that don't stretch: left, bottom, right, top

    Sprite() = default;
    explicit Sprite(Texture* texture) : texture(texture) {}

    /// The rectangle in pixels, never without a size while there is a texture.
    Rect Area() const;
    /// The rectangle as share of the texture.
    Rect TextureArea() const;
};

}  // namespace engine
