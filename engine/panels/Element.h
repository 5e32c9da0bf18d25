#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/math/Shapes.h"
#include "engine/panels/Schedule.h"
#include "engine/panels/Spot.h"
#include "engine/panels/Style.h"

namespace engine::panels {

class Document;
class Flow;
class Layout;
class PanelBrush;

/// How the texts of an element look: what it takes over from those above it, with its own changes.
struct TextLook {
    Color color = Color::White;
    float fontSize = 12;
    FontStyle fontStyle = FontStyle::Normal;
    Align align = Align::TopLeft;
};

/// A rectangle of a panel, the base of all kinds. A parent owns its children; whoever holds one keeps it alive when it
/// is removed. A handler stored in an element captures plain pointers to it and to those above it, never a shared_ptr.
class Element : public std::enable_shared_from_this<Element> {
public:
    Element() = default;
    Element(const Element&) = delete;
    Element& operator=(const Element&) = delete;
    virtual ~Element();

    std::string name;
    Style style;                  ///< wins over the style sheet
    bool ignoresPointer = false;  ///< this element only: its children still take clicks

    /// A click runs the handlers of the nearest element with any, from the hit one upward, and no further.
    Event<> clicked;
    /// The same as soon as the finger comes down.
    Event<> pressed;
    /// The laid-out rectangle changed. Handlers may write styles: they are laid out in the same frame.
    Event<> areaChanged;

    // Children. Of a foldout or scroll view: those in its content area.

    /// Takes it from its old parent. An element that this one lies in is refused.
    void Add(std::shared_ptr<Element> child) { Insert(Count(), std::move(child)); }
    void Insert(int index, std::shared_ptr<Element> child);
    void Remove(const Element* child);
    void Remove(const std::shared_ptr<Element>& child) { Remove(child.get()); }
    void Clear();
    int Count() const { return int(Inner().children.size()); }
    /// Null when out of range.
    std::shared_ptr<Element> Child(int index) const;

    void RemoveFromParent();
    Element* Parent() const { return parent; }
    Element* Top() const;
    /// True for the element itself too.
    bool IsBelow(const Element* other) const;

    void AddClass(std::string_view className);
    void RemoveClass(std::string_view className);
    bool HasClass(std::string_view className) const;

    /// The first one below this element, depth first in tree order, parts of the kinds included; null when absent.
    template <class Kind = Element>
    std::shared_ptr<Kind> Find(std::string_view wantedName = "", std::string_view className = "") const;
    template <class Kind = Element>
    std::vector<std::shared_ptr<Kind>> FindAll(std::string_view wantedName = "", std::string_view className = "") const;

    /// Off: greyed, no input, with all below.
    void SetEnabled(bool on) { isEnabled = on; }
    bool IsEnabled() const { return isEnabled; }

    /// Whether its top belongs to an enabled document on an active object.
    bool IsAttached() const { return Top()->OwnDocument() != nullptr; }
    /// As last laid out, in the parent and in the whole panel. Layout units from the top left corner, y down.
    Rect Area() const { return area; }
    Rect WorldArea() const;
    /// Pixels from the screen's top left corner to layout units. None unless attached.
    std::optional<Vector2> ScreenToPanel(Vector2 pixels) const;

    ScheduledCall Schedule(std::function<void()> action);

protected:
    /// Where children go that are added from outside.
    virtual Element& Inner() { return *this; }
    const Element& Inner() const { return const_cast<Element*>(this)->Inner(); }
    /// Adds a child that belongs to the kind itself.
    template <class Kind>
    std::shared_ptr<Kind> AddPart(std::shared_ptr<Kind> part, std::string_view className = "") {
        if (!className.empty()) part->AddClass(className);
        InsertOwn(int(children.size()), part);
        return part;
    }

    /// What the kind shows beside its children needs within a width.
    virtual Vector2 OwnSize(float width) { return (void)width, Vector2(); }
    /// Gives the children their places; `inner` lies within the own edges and padding.
    virtual void PlaceChildren(Flow& flow, const Rect& inner);
    virtual void Draw(const PanelBrush& brush) const;
    /// Whether it keeps the pointer from what lies behind.
    virtual bool TakesPointer() const;
    /// The text that a layout resource writes; null for kinds without one.
    virtual std::string* OwnText() { return nullptr; }

    /// The document whose top this is, while it is shown.
    virtual Document* OwnDocument() const { return nullptr; }

    /// What holds for the element: its own value, else the style sheet's.
    template <class T>
    T Get(std::optional<T> Style::*value, std::type_identity_t<T> otherwise) const {
        if (const auto& own = style.*value) return *own;
        return (fromSheet.*value).value_or(otherwise);
    }
    /// Left, top, right, bottom.
    template <class T>
    std::array<T, 4> Get(Sides<T> Style::*sides, std::type_identity_t<T> otherwise) const {
        const Sides<T>&own = style.*sides, &sheet = fromSheet.*sides;
        const auto one = [&](std::optional<T> Sides<T>::*side) {
            return own.*side ? *(own.*side) : (sheet.*side).value_or(otherwise);
        };
        return {one(&Sides<T>::left), one(&Sides<T>::top), one(&Sides<T>::right), one(&Sides<T>::bottom)};
    }
    /// Of the corners: top left, top right, bottom right, bottom left.
    std::array<float, 4> Radius() const;
    bool IsShown() const { return Get(&Style::display, true); }
    const TextLook& OwnLook() const { return textLook; }

private:
    friend class Flow;
    friend class PanelPicture;
    friend class PanelStep;
    friend class StyleSheet;
    friend class Layout;

    void InsertOwn(int index, std::shared_ptr<Element> child);
    Spot InPanel() const;
    template <class Kind, class Visit>
    bool Walk(std::string_view wantedName, std::string_view className, Visit visit) const;

    Element* parent = nullptr;
    std::vector<std::shared_ptr<Element>> children;
    std::vector<std::string> classes;
    std::vector<ScheduledCall> schedule;
    bool isEnabled = true;

    // As last laid out.
    Rect area, toldArea;
    TextLook textLook;
    Style fromSheet;
    struct Dress {
        uint32_t sheet;
        std::string name;
    };
    std::optional<Dress> dress;  ///< what `fromSheet` was found for
};

template <class Kind, class Visit>
bool Element::Walk(std::string_view wantedName, std::string_view className, Visit visit) const {
    for (const std::shared_ptr<Element>& child : children) {
        if ((wantedName.empty() || child->name == wantedName) && (className.empty() || child->HasClass(className)))
            if (auto found = std::dynamic_pointer_cast<Kind>(child); found && visit(found)) return true;
        if (child->Walk<Kind>(wantedName, className, visit)) return true;
    }
    return false;
}

template <class Kind>
std::shared_ptr<Kind> Element::Find(std::string_view wantedName, std::string_view className) const {
    std::shared_ptr<Kind> first;
    Walk<Kind>(wantedName, className, [&](const std::shared_ptr<Kind>& found) {
        first = found;
        return true;
    });
    return first;
}

template <class Kind>
std::vector<std::shared_ptr<Kind>> Element::FindAll(std::string_view wantedName, std::string_view className) const {
    std::vector<std::shared_ptr<Kind>> all;
    Walk<Kind>(wantedName, className, [&](const std::shared_ptr<Kind>& found) {
        all.push_back(found);
        return false;
    });
    return all;
}

}  // namespace engine::panels
