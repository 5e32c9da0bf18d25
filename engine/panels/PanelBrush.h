#pragma once
#include <array>
#include <optional>

#include "engine/panels/Spot.h"
#include "engine/render/Texture.h"
#include "engine/text/TextLayout.h"

namespace engine::panels {

/// What two rectangles have in common; without a size when there is nothing.
Rect Shared(const Rect& a, const Rect& b);

/// Draws one element where it stands on the screen. Lengths are the element's own, from its top left corner.
class PanelBrush {
public:
    /// Layout units on the screen.
    struct Screen {
        float scale;   ///< pixels of one unit
        float height;  ///< pixels
        /// On whole pixels, origin at the bottom left.
        Rect Pixels(const Rect& units) const;
    };
    /// A rectangle with its corners' radii: top left, top right, bottom right, bottom left.
    struct Shape {
        Vector2 size;
        std::array<float, 4> radius;
    };

    PanelBrush(const Screen& screen, const Spot& spot, float opacity, const std::optional<Rect>& cut)
        : screen(screen), spot(spot), opacity(opacity), cut(cut) {}

    void Fill(const Shape& shape, const Color& color, Texture* picture = nullptr) const;
    /// Left, top, right, bottom.
    void Border(const Shape& shape, std::array<float, 4> widths, const std::array<Color, 4>& colors) const;
    /// `unit`: the length of one pixel of the font.
    void Text(const TextLayout& text, Vector2 corner, float unit) const;

private:
    const Screen& screen;
    const Spot spot;
    const float opacity;
    const std::optional<Rect> cut;
};

}  // namespace engine::panels
