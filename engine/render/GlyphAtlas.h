#pragma once
#include <optional>

#include "engine/math/Shapes.h"
#include "engine/text/Font.h"

namespace engine {

/// Drawn characters of all fonts and sizes, side by side in one texture in graphics memory.
class GlyphAtlas {
public:
    struct Place {
        Rect area;  ///< share of the atlas, y up
        Rect box;   ///< from the pen on the baseline, in pixels of the size asked for, y up
    };
    /// `scale`: how large a pixel of the font will be on the screen; the glyph is drawn sharp for it.
    /// Nothing for characters without a shape.
    static std::optional<Place> Find(const Font& font, char32_t character, int size, FontStyle style, float scale);
    /// Binds it to the active unit.
    static void Bind();
    /// Between frames: makes room when the last frame found none.
    static void Tidy();
    /// The device is gone.
    static void Forget();
};

}  // namespace engine
