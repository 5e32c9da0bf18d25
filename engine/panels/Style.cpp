/*
 * Tells the file reader how to read lengths, sides and corners, and lists the names of the enums
 * and the fields of the style types. `StyleSheet` walks the same field list when it lays rules
 * over one another, so a new member of `Style` must be listed here to take part.
 */
#include "engine/panels/Style.h"

#include <charconv>

#include "engine/core/Describe.h"
#include "engine/scene/FileReader.h"

namespace engine::panels {

namespace {

/// 12, "50%" or "auto".
bool ReadLength(const FileValue& from, Length& into) {
    if (from.IsNumber()) {
        into = Px(float(from.Number()));
        return true;
    }
    const std::string& text = from.Text();
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The percent sign must be all that follows the number: "50%" is read, "50" as a text or "50
    // %" is not.
    const bool isPercent = error == std::errc() && std::string_view(end, text.data() + text.size()) == "%";
    // A text that cannot be read also leaves `Auto` behind, but answers false.
    into = isPercent ? Percent(number) : Auto;
    return isPercent || text == "auto";
}

/// One value for all places or a record with some of them.
template <class Places, class T>
bool ReadPlaces(const FileValue& from, Places& into) {
    if (from.IsObject()) {
        FileReader::ReadFields(from, &into, Types::Of<Places>());
        return true;
    }
    T all{};
    if (!from.Read(all)) return false;
    // The constructor from one value fills every place, so 5 sets all four.
    into = all;
    return true;
}

}  // namespace

FILE_VALUE(Length, ReadLength);
using LengthSides = Sides<Length>;
using FloatSides = Sides<float>;
using ColorSides = Sides<Color>;
// The parentheses keep the comma between the template arguments from splitting the arguments of
// the macro.
FILE_VALUE(LengthSides, (ReadPlaces<LengthSides, Length>));
FILE_VALUE(FloatSides, (ReadPlaces<FloatSides, float>));
FILE_VALUE(ColorSides, (ReadPlaces<ColorSides, Color>));
FILE_VALUE(Corners, (ReadPlaces<Corners, float>));

ENUM(Direction, Column, Row);
ENUM(AlignItems, Stretch, Start, Center, End);
ENUM(Justify, Start, Center, End, SpaceBetween);
ENUM(Overflow, Visible, Hidden);

DESCRIBE_AS("LengthSides", LengthSides) {
    FIELDS(left, top, right, bottom);
}
DESCRIBE_AS("FloatSides", FloatSides) {
    FIELDS(left, top, right, bottom);
}
DESCRIBE_AS("ColorSides", ColorSides) {
    FIELDS(left, top, right, bottom);
}
DESCRIBE(Corners) {
    FIELDS(topLeft, topRight, bottomRight, bottomLeft);
}

DESCRIBE(Style) {
    FIELDS(width, height, minWidth, minHeight, maxWidth, maxHeight, direction, wrap, alignItems, justify, grow, shrink,
           absolute, left, top, right, bottom, margin, padding, borderWidth, borderColor, radius, background, picture,
           tint, color, fontSize, fontStyle, align, opacity, display, overflow, scale);
}

}  // namespace engine::panels
