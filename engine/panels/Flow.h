#pragma once
#include <limits>
#include <map>

#include "engine/panels/Element.h"

namespace engine::panels {

/// Lays a tree of elements out as flexible boxes, from the top down. Made anew for each pass.
class Flow {
public:
    /// A length that follows from the content.
    static constexpr float Open = std::numeric_limits<float>::infinity();

    explicit Flow(const Layout* sheet) : sheet(sheet) {}

    /// The size that an element takes in a parent whose inner width is known. `given` lengths are settled.
    Vector2 Fit(Element& element, Vector2 parent, Vector2 given = {Open, Open});
    /// With its margins, where it is as wide as its parent.
    float HeightWithin(Element& element, float width);
    /// Puts an element into its parent and its children into it. `around`: the width that its percentages mean.
    void Place(Element& element, const Rect& area, float around);
    static void MoveTo(Element& element, Vector2 corner) {
        element.area = {corner.x, corner.y, element.area.width, element.area.height};
    }
    /// The flexible boxes and the absolute ones; `inner` lies within the parent's edges and padding.
    void PlaceChildren(Element& parent, const Rect& inner);

    /// Brings the styles up to date; for elements that come in during the pass.
    void Dress(Element& element) const;

private:
    class Lines;

    /// What lies around a content on each side.
    struct Edges {
        Vector2 low, high;
        Vector2 Sum() const { return low + high; }
    };
    static Edges Margin(const Element& element, float around);
    static Edges Frame(const Element& element, float around);
    /// Within the least and greatest length that the element allows itself.
    static float Limited(const Element& element, int axis, float length, Vector2 parent);
    static bool IsAuto(const Element& element, int axis);

    Vector2 ContentSize(Element& element, Vector2 inner, bool isWidthOpen);
    /// The part of a height that can neither be cut nor scrolled away.
    float LeastHeight(Element& element, float width);
    void PlaceAbsolute(Element& child, const Element& parent, const Rect& inner);

    struct Asked {
        const Element* element;
        float width, height;
        bool isWidthOpen;
        auto operator<=>(const Asked&) const = default;
    };
    std::map<Asked, Vector2> answers;  ///< each content is measured several times in the same room
    const Layout* sheet;
};

}  // namespace engine::panels
