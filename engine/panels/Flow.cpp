/*
 * Measures elements and gives them their rectangles. Fit finds a size from given and own lengths
 * and asks ContentSize for what stays open; that builds Lines, which call Fit for the children in
 * turn. Place stores the area and lets the element place its children, by default through
 * PlaceChildren, which does the flexible ones first and then the absolute ones. The measured
 * contents are kept in `answers`, so they hold only while styles and children stay as they were.
 */
#include "engine/panels/Flow.h"

#include "engine/panels/FlowLines.h"
#include "engine/panels/StyleSheet.h"

namespace engine::panels {

namespace {

// These tables are indexed by axis, 0 for x and 1 for y, so that one loop serves both.
constexpr std::optional<Length> Style::*lengths[] = {&Style::width, &Style::height};
constexpr std::optional<Length> Style::*leastLengths[] = {&Style::minWidth, &Style::minHeight};
constexpr std::optional<Length> Style::*greatestLengths[] = {&Style::maxWidth, &Style::maxHeight};
constexpr std::optional<Length> Style::*lowPlaces[] = {&Style::left, &Style::top};
constexpr std::optional<Length> Style::*highPlaces[] = {&Style::right, &Style::bottom};

float Resolved(const Length& length, float whole) {
    if (length.unit == Length::Unit::Px) return length.value;
    // A percentage of an open length is open too. The early answer also avoids 0 % of infinity,
    // which is not a number.
    return length.unit == Length::Unit::Auto || whole == Flow::Open ? Flow::Open : whole * length.value / 100;
}
float OrNone(float length) {
    return length == Flow::Open ? 0 : length;
}

}  // namespace

// Percentages on all four sides refer to the same width, those of top and bottom included.
Flow::Edges Flow::Margin(const Element& element, float around) {
    const auto [left, top, right, bottom] = element.Get(&Style::margin, 0);
    const auto of = [&](const Length& length) { return OrNone(Resolved(length, around)); };
    return {{of(left), of(top)}, {of(right), of(bottom)}};
}

Flow::Edges Flow::Frame(const Element& element, float around) {
    const auto [left, top, right, bottom] = element.Get(&Style::padding, 0);
    const auto [leftBorder, topBorder, rightBorder, bottomBorder] = element.Get(&Style::borderWidth, 0);
    const auto of = [&](const Length& length) { return OrNone(Resolved(length, around)); };
    return {{of(left) + leftBorder, of(top) + topBorder}, {of(right) + rightBorder, of(bottom) + bottomBorder}};
}

bool Flow::IsAuto(const Element& element, int axis) {
    return element.Get(lengths[axis], Auto).unit == Length::Unit::Auto;
}

float Flow::Limited(const Element& element, int axis, float length, Vector2 parent) {
    // An open length can't be limited yet; Fit calls again when the content is known.
    if (length == Open) return Open;
    const float greatest = Resolved(element.Get(greatestLengths[axis], Auto), parent[axis]);
    const float least = OrNone(Resolved(element.Get(leastLengths[axis], Auto), parent[axis]));
    // The least length wins over the greatest: 50 with a greatest of 100 and a least of 120
    // becomes 120. A missing greatest length is infinite and limits nothing.
    return std::max({std::min(length, greatest), least, 0.0f});
}

Vector2 Flow::Fit(Element& element, Vector2 parent, Vector2 given) {
    Vector2 size;
    for (const int axis : {0, 1}) {
        const float own = Resolved(element.Get(lengths[axis], Auto), parent[axis]);
        size[axis] = Limited(element, axis, given[axis] != Open ? given[axis] : own, parent);
    }
    // With both lengths known the content isn't measured at all.
    if (size.x != Open && size.y != Open) return size;

    const bool isWidthOpen = size.x == Open;
    const Vector2 frame = Frame(element, parent.x).Sum();
    const float room = parent.x - Margin(element, parent.x).Sum().x;
    // An open width is first tried with all the room: in a parent of 300 with margins of 10 on
    // both sides the content may take 280, less its frame. The final width then follows from what
    // the content really used.
    const float width = isWidthOpen ? Limited(element, 0, room, parent) : size.x;
    // An open height stays infinite here and so reaches the content as open.
    const Vector2 inner{std::max(width - frame.x, 0.0f), std::max(size.y - frame.y, 0.0f)};
    const Vector2 content = ContentSize(element, inner, isWidthOpen) + frame;
    for (const int axis : {0, 1})
        if (size[axis] == Open) size[axis] = Limited(element, axis, content[axis], parent);
    return size;
}

float Flow::HeightWithin(Element& element, float width) {
    const Vector2 margin = Margin(element, width).Sum();
    return Fit(element, {width, Open}, {std::max(width - margin.x, 0.0f), Open}).y + margin.y;
}

Vector2 Flow::ContentSize(Element& element, Vector2 inner, bool isWidthOpen) {
    // The open width belongs to the key, because Lines hands out spare room only in a settled
    // width, so equal numbers can give different sizes.
    const auto [answer, isNew] = answers.try_emplace({&element, inner.x, inner.y, isWidthOpen});
    if (isNew) {
        // The reference may be kept through the nested measuring, since a std::map doesn't move
        // its entries when others are added.
        Vector2& size = answer->second = element.OwnSize(inner.x);
        if (element.children.empty()) return size;
        const Vector2 below = Lines(*this, element, inner, isWidthOpen).Size();
        size = {std::max(size.x, below.x), std::max(size.y, below.y)};
    }
    return answer->second;
}

float Flow::LeastHeight(Element& element, float width) {
    // A set height may be squeezed down to nothing, and so may an element that cuts off what
    // overflows.
    if (!IsAuto(element, 1) || element.Get(&Style::overflow, Overflow::Visible) == Overflow::Hidden) return 0;
    const Vector2 frame = Frame(element, width).Sum();
    const float inner = std::max(width - frame.x, 0.0f);
    return frame.y + std::max(element.OwnSize(inner).y, Lines(*this, element, {inner, Open}, false).LeastHeight());
}

void Flow::Place(Element& element, const Rect& area, float around) {
    // Stored before the children are placed, because PlaceAbsolute reads the parent's area.
    element.area = area;
    const Edges frame = Frame(element, around);
    const Vector2 inner = area.Size() - frame.Sum();
    element.PlaceChildren(*this, {frame.low.x, frame.low.y, std::max(inner.x, 0.0f), std::max(inner.y, 0.0f)});
}

void Flow::PlaceChildren(Element& parent, const Rect& inner) {
    if (parent.children.empty()) return;
    Lines(*this, parent, inner.Size(), false).Place(inner.Position());
    // The loop runs over a copy, so it survives a change of the child list while a child is being
    // placed.
    for (const auto& child : std::vector(parent.children))
        if (child->IsShown() && child->Get(&Style::absolute, false)) PlaceAbsolute(*child, parent, inner);
}

void Flow::PlaceAbsolute(Element& child, const Element& parent, const Rect& inner) {
    const auto [left, top, right, bottom] = parent.Get(&Style::borderWidth, 0);
    // Offsets and percentages of absolute children refer to the area within the borders, padding
    // included. Only a child without an offset starts at the inner corner.
    const Vector2 corner(left, top), whole = parent.area.Size() - corner - Vector2(right, bottom);
    const Edges margin = Margin(child, whole.x);
    const Vector2 room = whole - margin.Sum();
    Vector2 given{Open, Open}, low, high;
    for (const int axis : {0, 1}) {
        low[axis] = Resolved(child.Get(lowPlaces[axis], Auto), whole[axis]);
        high[axis] = Resolved(child.Get(highPlaces[axis], Auto), whole[axis]);
        // Two offsets settle an automatic length: left 10 and right 30 in 200 give a width of 160
        // when there are no margins. If the length is set, the low offset wins below and the high
        // one is ignored.
        if (low[axis] != Open && high[axis] != Open && IsAuto(child, axis))
            given[axis] = std::max(room[axis] - low[axis] - high[axis], 0.0f);
    }
    const Vector2 size = Fit(child, whole, given);
    Vector2 place = inner.Position() + margin.low;
    for (const int axis : {0, 1}) {
        if (low[axis] != Open)
            place[axis] = corner[axis] + low[axis] + margin.low[axis];
        else if (high[axis] != Open)
            place[axis] = corner[axis] + whole[axis] - high[axis] - margin.high[axis] - size[axis];
    }
    Place(child, {place.x, place.y, size.x, size.y}, whole.x);
}

void Flow::Dress(Element& element) const {
    StyleSheet::Dress(element, sheet);
}

}  // namespace engine::panels
