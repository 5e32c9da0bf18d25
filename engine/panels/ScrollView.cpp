/*
 * Shows a part of a content that is laid out as wide as the view and as high as it needs. Each
 * layout places the content unshifted, brings a wanted element into view, limits the position and
 * only then moves the content and sets the bars. `Drag` and `ScrollTo` merely leave a wish that
 * the next layout carries out.
 */
#include "engine/panels/ScrollView.h"

#include "engine/core/Describe.h"
#include "engine/panels/Flow.h"

namespace engine::panels {

ScrollView::ScrollView()
    : content(std::make_shared<Element>()),
      horizontalBar(std::make_shared<Element>()),
      verticalBar(std::make_shared<Element>()) {
    AddPart(content);
    for (const auto& bar : {horizontalBar, verticalBar}) {
        AddPart(bar, "scroll-bar");
        bar->ignoresPointer = true;
    }
}

void ScrollView::PlaceChildren(Flow& flow, const Rect& view) {
    const Vector2 size{view.width, flow.HeightWithin(*content, view.width)};
    flow.Place(*content, {view.x, view.y, size.x, size.y}, view.width);
    Vector2 whole = size;
    // Children may stick out to the right of the content, which itself is no wider than the view.
    for (int i = 0; i < Count(); ++i) whole.x = std::max(whole.x, Child(i)->Area().Right());

    ShowGoal(view.Size());
    // With a content of 300 in a view of 200 this allows 0 to 100, and just 0 when everything
    // fits.
    position = {Clamp(position.x, 0.0f, std::max(whole.x - view.width, 0.0f)),
                Clamp(position.y, 0.0f, std::max(whole.y - view.height, 0.0f))};
    flow.MoveTo(*content, view.Position() - position);
    PlaceBars(flow, view, whole, position);
}

void ScrollView::ShowGoal(Vector2 view) {
    const std::shared_ptr<Element> element = goal.lock();
    goal.reset();
    if (!element || !element->IsBelow(content.get())) return;
    Rect area = element->Area();
    // Adds up the areas to get from the parent's coordinates to the content's; the check above
    // guarantees that the content is reached.
    for (const Element* above = element->Parent(); above != content.get(); above = above->Parent()) {
        area.x += above->Area().x;
        area.y += above->Area().y;
    }
    // For a room of 100 and an element from 150 to 180, 0 becomes 80 and 160 becomes 150. If it is
    // longer than the room, its beginning wins.
    const auto shown = [](float now, float begin, float length, float room) {
        return std::min(std::max(now, begin + length - room), begin);
    };
    position = {shown(position.x, area.x, area.width, view.x), shown(position.y, area.y, area.height, view.y)};
}

void ScrollView::PlaceBars(Flow& flow, const Rect& view, Vector2 whole, Vector2 hidden) {
    constexpr float depth = 3, gap = 1, least = 16;
    const Vector2 share = view.Size() / whole;
    const auto along = [&](int axis) {
        const float room = view.Size()[axis], length = std::max(room * share[axis], std::min(least, room));
        // With 200 of 800 visible the bar is 50 long; 300 hidden puts it at 300 / 600 * 150 = 75.
        // The test also avoids dividing by zero when all fits.
        const float place = share[axis] < 1 ? hidden[axis] / (whole[axis] - room) * (room - length) : 0;
        return Vector2(place, length);
    };
    const auto [left, width] = along(0);
    const auto [top, height] = along(1);
    horizontalBar->style.display = showHorizontalBar && share.x < 1;
    verticalBar->style.display = share.y < 1;
    flow.Place(*horizontalBar, {view.x + left, view.y + view.height - depth - gap, width, depth}, 0);
    flow.Place(*verticalBar, {view.Right() - depth - gap, view.y + top, depth, height}, 0);
}

DESCRIBE(ScrollView, Element) {}

}  // namespace engine::panels
