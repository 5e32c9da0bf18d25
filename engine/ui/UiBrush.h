#pragma once
#include <optional>

#include "engine/math/Color.h"
#include "engine/math/Matrix.h"
#include "engine/math/Shapes.h"
#include "engine/text/TextLayout.h"

namespace engine {

class Texture;
struct ShownGraphic;

/// Draws shapes given in the coordinates of one rectangle where the canvas shows them on the screen.
class UiBrush {
public:
    /// `tint` multiplies every colour, `shift` moves everything by so many pixels.
    UiBrush(const ShownGraphic& shown, const Color& tint, Vector2 shift);

    void Fill(const Rect& area, const Color& color, Texture* texture, const Rect& textureArea) const;
    /// A text laid out in the rectangle.
    void Text(const TextLayout& text, const Font* font, float alpha) const { Text(text, font, alpha, {}); }
    /// The same, moved by so many units.
    void Text(const TextLayout& text, const Font* font, float alpha, Vector2 offset) const;

private:
    /// None behind the camera.
    std::optional<Vector2> Pixel(Vector2 point) const;

    const ShownGraphic& shown;
    Matrix4 toPixels;
    Color tint;
    Vector2 shift;
};

}  // namespace engine
