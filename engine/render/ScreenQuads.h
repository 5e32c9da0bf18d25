#pragma once
#include <array>
#include <optional>
#include <variant>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/render/Texture.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// What covers what on the screen, from back to front; the world lies behind all of them.
enum class ScreenLayer { Canvases, Panels, ScreenDraw, Count };

/// One picture on the screen: four corners in pixels, origin at the bottom left.
struct ScreenQuad {
    std::array<Vector2, 4> corners;  ///< bottom left, top left, top right, bottom right
    Color color = Color::White;
    Ref<Texture> texture = {};     ///< none: plain colour
    Rect textureArea{0, 0, 1, 1};  ///< share of the texture; beyond 0..1 it repeats or clamps as the texture says
    float radius = 0;              ///< of rounded corners, pixels
    std::optional<Rect> cut = {};  ///< pixels: shows only what lies inside

    /// The corners of an upright rectangle.
    static std::array<Vector2, 4> Corners(const Rect& area);
};

/// One character on the screen.
struct ScreenGlyph {
    Ref<const Font> font;
    char32_t character;
    int size;
    FontStyle style;
    Vector2 pen;        ///< on the baseline, screen pixels
    Vector2 right, up;  ///< one pixel of the font on the screen
    Color color;
    std::optional<Rect> cut;
};

/// The one batch through which canvas, panels and ScreenDraw are drawn. It is filled anew in each frame by hooks in
/// Phase::Draw, in any order: the layer says what covers what, and within a layer what comes later lies in front.
/// It collects in every build and is drawn when there is a graphics device.
class ScreenQuads {
public:
    static void Add(ScreenLayer layer, const ScreenQuad& quad);

    /// Where a laid-out text stands: the upper left corner of its box and one pixel of the text to the right and up.
    struct TextPlace {
        Vector2 origin;
        Vector2 right{1, 0}, up{0, 1};
    };
    /// `font` none: the built-in one. `tint` multiplies the colours of the layout.
    static void AddText(ScreenLayer layer, const TextLayout& text, const Font* font, const TextPlace& place,
                        const Color& tint = Color::White, const std::optional<Rect>& cut = {});

    using Entry = std::variant<ScreenQuad, ScreenGlyph>;
    /// What this frame has collected so far.
    static const std::vector<Entry>& Entries(ScreenLayer layer);
};

}  // namespace engine
