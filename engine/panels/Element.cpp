/*
 * Keeps the tree of elements and answers where an element lies, which classes it has and how its
 * plain box is drawn. A parent holds its children by shared pointers while a child points back
 * plainly, so each change of a child list also sets or clears `parent`. Insert, Remove, Clear and
 * Child go through Inner and thus reach the content area of kinds that have one, while InsertOwn
 * and RemoveFromParent work on the direct parent.
 */
#include "engine/panels/Element.h"

#include "engine/core/Describe.h"
#include "engine/panels/Document.h"
#include "engine/panels/Flow.h"
#include "engine/panels/PanelBrush.h"

namespace engine::panels {

Element::~Element() {
    // A child held elsewhere lives on and must not point to a destroyed parent.
    for (const std::shared_ptr<Element>& child : children) child->parent = nullptr;
}

// The tree

void Element::Insert(int index, std::shared_ptr<Element> child) {
    Inner().InsertOwn(index, std::move(child));
}

void Element::InsertOwn(int index, std::shared_ptr<Element> child) {
    if (!child) return;
    // True for this element itself and for those above it. Putting one of them in here would close
    // a ring, in which Top would never end.
    if (IsBelow(child.get())) return Log::Error("Panel: an element can't be put into itself");
    child->RemoveFromParent();
    child->parent = this;
    // The index counts after the removal from the old place: in A, B, C, inserting A at 2 gives B,
    // C, A. Numbers out of range go to the nearest end.
    children.insert(children.begin() + Clamp(index, 0, int(children.size())), std::move(child));
}

void Element::Remove(const Element* child) {
    auto& siblings = Inner().children;
    const auto place = std::ranges::find(siblings, child, [](const auto& one) { return one.get(); });
    if (place == siblings.end()) return;
    // The list may be the last owner, so the child is held until its `parent` is cleared.
    const std::shared_ptr<Element> removed = std::move(*place);
    siblings.erase(place);
    removed->parent = nullptr;
}

void Element::Clear() {
    // The list is emptied first, so the children are let go when nobody can find them in it any
    // more.
    for (const auto& child : std::exchange(Inner().children, {})) child->parent = nullptr;
}

std::shared_ptr<Element> Element::Child(int index) const {
    const auto& all = Inner().children;
    return size_t(index) < all.size() ? all[size_t(index)] : nullptr;
}

void Element::RemoveFromParent() {
    if (!parent) return;
    auto& siblings = parent->children;
    // Keeps this element alive after the erasure, as `parent` is still written below.
    const std::shared_ptr<Element> held = shared_from_this();
    std::erase(siblings, held);
    parent = nullptr;
}

Element* Element::Top() const {
    const Element* top = this;
    while (top->parent) top = top->parent;
    return const_cast<Element*>(top);
}

bool Element::IsBelow(const Element* other) const {
    const Element* element = this;
    while (element && element != other) element = element->parent;
    return element != nullptr;
}

// Classes

void Element::AddClass(std::string_view className) {
    if (HasClass(className)) return;
    classes.emplace_back(className);
    // Without this the element would keep the sheet's style found for its former classes.
    dress.reset();
}

void Element::RemoveClass(std::string_view className) {
    if (std::erase(classes, className) > 0) dress.reset();
}

bool Element::HasClass(std::string_view className) const {
    return std::ranges::find(classes, className) != classes.end();
}

// In the panel

Spot Element::InPanel() const {
    // Goes up to the top, so the scales of all elements above count, each with its last laid-out
    // area.
    return (parent ? parent->InPanel() : Spot()).Within(area, Get(&Style::scale, Vector2::One));
}

Rect Element::WorldArea() const {
    return InPanel().Of({0, 0, area.width, area.height});
}

std::optional<Vector2> Element::ScreenToPanel(Vector2 pixels) const {
    const Document* document = Top()->OwnDocument();
    return document ? std::optional(pixels / document->Scale()) : std::nullopt;
}

ScheduledCall Element::Schedule(std::function<void()> action) {
    return schedule.emplace_back(std::move(action));
}

void Element::PlaceChildren(Flow& flow, const Rect& inner) {
    flow.PlaceChildren(*this, inner);
}

std::array<float, 4> Element::Radius() const {
    const auto one = [this](std::optional<float> Corners::*corner) {
        const auto& own = style.radius.*corner;
        // Each corner is decided by itself: an own top left of 4 over a sheet with 8 all round
        // gives 4, 8, 8, 8.
        return own ? *own : (fromSheet.radius.*corner).value_or(0);
    };
    return {one(&Corners::topLeft), one(&Corners::topRight), one(&Corners::bottomRight), one(&Corners::bottomLeft)};
}

void Element::Draw(const PanelBrush& brush) const {
    const PanelBrush::Shape shape{area.Size(), Radius()};
    // The order matters: the picture covers the background, and the border lies over both.
    brush.Fill(shape, Get(&Style::background, Color::Clear));
    if (Texture* picture = Get(&Style::picture, nullptr)) brush.Fill(shape, Get(&Style::tint, Color::White), picture);
    brush.Border(shape, Get(&Style::borderWidth, 0), Get(&Style::borderColor, Color::Black));
}

bool Element::TakesPointer() const {
    // What counts is that a background is set, not its colour, so a fully transparent one takes
    // the pointer too.
    return style.background || fromSheet.background || Get(&Style::picture, nullptr) || !clicked.IsEmpty() ||
           !pressed.IsEmpty();
}

DESCRIBE(Element) {}

}  // namespace engine::panels
