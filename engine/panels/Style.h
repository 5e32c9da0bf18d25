#pragma once
#include <optional>

#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/render/Texture.h"
#include "engine/text/TextLayout.h"

namespace engine::panels {

/// A length in a layout. Plain numbers are pixels of the layout; files write 12, "50%" and "auto".
struct Length {
    enum class Unit { Px, Percent, Auto };

    float value = 0;
    Unit unit = Unit::Px;

    constexpr Length(float pixels = 0, Unit unit = Unit::Px) : value(pixels), unit(unit) {}
    constexpr bool operator==(const Length&) const = default;
};
constexpr Length Px(float pixels) {
    return {pixels};
}
/// Of the parent: `Percent(66)`.
constexpr Length Percent(float percent) {
    return {percent, Length::Unit::Percent};
}
inline constexpr Length Auto{0, Length::Unit::Auto};

/// One value for each side. `margin = 5` sets all four, `margin.left = 5` one.
template <class T>
struct Sides {
    std::optional<T> left, top, right, bottom;

    Sides() = default;
    template <class All>
    requires std::is_convertible_v<All, T> Sides(All all) : left(all), top(all), right(all), bottom(all) {}
};

/// One value for each corner. `radius = 5` sets all four.
struct Corners {
    std::optional<float> topLeft, topRight, bottomRight, bottomLeft;

    Corners() = default;
    Corners(float all) : topLeft(all), topRight(all), bottomRight(all), bottomLeft(all) {}
};

enum class Direction { Column, Row };
enum class AlignItems { Stretch, Start, Center, End };
enum class Justify { Start, Center, End, SpaceBetween };
enum class Overflow { Visible, Hidden };

/// How an element looks and how it is laid out. What is unset comes from the style sheet, else it has its default.
struct Style {
    std::optional<Length> width, height, minWidth, minHeight, maxWidth, maxHeight;

    // How the children are laid out.
    std::optional<Direction> direction;    ///< Column
    std::optional<bool> wrap;              ///< starts another line when one is full
    std::optional<AlignItems> alignItems;  ///< across the direction: Stretch
    std::optional<Justify> justify;        ///< along the direction: Start

    // How the element takes part in its parent's layout.
    std::optional<float> grow, shrink;  ///< shares of the room that is left over (0) or missing (1)
    std::optional<bool> absolute;       ///< placed by the next four, takes no room
    std::optional<Length> left, top, right, bottom;
    Sides<Length> margin;  ///< may be negative

    Sides<Length> padding;
    Sides<float> borderWidth;
    Sides<Color> borderColor;  ///< black
    Corners radius;
    std::optional<Color> background;
    std::optional<Ref<Texture>> picture;  ///< fills the element
    std::optional<Color> tint;            ///< of the picture

    // Also for all elements below.
    std::optional<Color> color;     ///< of texts: white
    std::optional<float> fontSize;  ///< 12
    std::optional<FontStyle> fontStyle;
    std::optional<Align> align;  ///< of texts in their element

    std::optional<float> opacity;  ///< multiplies down the tree
    std::optional<bool> display;   ///< off: takes no room and no input
    std::optional<Overflow> overflow;
    std::optional<Vector2> scale;  ///< about the middle; the layout does not see it
};

}  // namespace engine::panels
