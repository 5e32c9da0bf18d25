#pragma once
#include <string_view>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Vector.h"
#include "engine/text/Font.h"

namespace engine {

/// Nine places in a rectangle.
enum class Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

/// How a text is to be laid out. Lengths in pixels of the font, or in whatever unit `size` is meant.
struct TextStyle {
    const Font* font = nullptr;  ///< none: the built-in one
    int size = 0;                ///< 0 = the font's own
    FontStyle fontStyle = FontStyle::Normal;
    Color color = Color::White;
    float lineSpacing = 1;  ///< share of the font's line height
    Align align = Align::TopLeft;
    bool richText = true;  ///< <color=#RRGGBB>, <color=name>, <b>, <i>, <size=n>; anything else is shown as text
    /// The rectangle to fill. With a side of 0 the text is aligned about that coordinate's origin and not limited.
    Vector2 box;
    bool wrap = false;         ///< breaks lines at the box's width; centred ones in even parts
    bool cutOverflow = false;  ///< leaves out the lines below the box's lower edge
    bool bestFit = false;      ///< takes the largest size up to `size` with which all fits into the box
};

/// One character to be drawn; blanks are left out.
struct PlacedGlyph {
    char32_t character;
    Vector2 position;  ///< pen on the baseline; from the box's upper left corner, y down
    int size;
    FontStyle style;
    Color color;
};

/// A text as it stands in its box.
struct TextLayout {
    std::vector<PlacedGlyph> glyphs;
    float width = 0;   ///< of the longest line: the sum of its advances
    float height = 0;  ///< of all lines shown
    int lines = 0;
    int size = 0;  ///< the one used, after `bestFit`
};

/// Characters stand from left to right as given, but for Arabic that isn't in visual order yet: it is put in order
/// before its lines are broken, so longer texts should come in order already.
TextLayout LayOut(std::string_view text, const TextStyle& style);

}  // namespace engine
