#pragma once
#include "engine/panels/Element.h"

namespace engine::panels {

/// A window onto a content that may be larger; the player drags it about.
class ScrollView : public Element {
public:
    const std::shared_ptr<Element> content;
    bool showHorizontalBar = true;

    ScrollView();

    /// Moves as little as needed to show an element of the content, once it is laid out.
    void ScrollTo(const std::shared_ptr<Element>& element) { goal = element; }

    /// The content follows a finger, but not beyond its ends. Layout units.
    virtual void Drag(Vector2 by) { position = position - by; }

protected:
    Element& Inner() override { return *content; }
    void PlaceChildren(Flow& flow, const Rect& view) override;
    bool TakesPointer() const override { return true; }
    /// `position`: what is hidden of the whole to the left and above.
    void PlaceBars(Flow& flow, const Rect& view, Vector2 whole, Vector2 position);

private:
    void ShowGoal(Vector2 view);

    const std::shared_ptr<Element> horizontalBar, verticalBar;
    Vector2 position;
    std::weak_ptr<Element> goal;
};

}  // namespace engine::panels
