/*
 * Works out where the content may lie in its viewport and moves it through its anchor offset.
 * VerticalPosition, Apply and Drag all start from the rectangles that Look measures in one
 * coordinate system. SetVerticalPosition also notes the offset it led to, so that ApplyAgain can
 * repeat the move unless something else has shifted the content.
 */
#include "engine/ui/ScrollView.h"

namespace engine {

std::optional<ScrollView::Window> ScrollView::Look() const {
    const UiRect* view = Viewport();
    if (!content || !view) return std::nullopt;
    const SceneObject& moved = *content->Host();
    const Vector3 place = moved.LocalPosition(), scale = moved.LocalScale();
    const Rect own = content->Area();

    Window window;
    // With place.x 10, own.x -50, width 100 and scale 2, the content reaches from -90 to 110.
    window.content = {place.x + own.x * scale.x, place.y + own.y * scale.y, own.width * scale.x, own.height * scale.y};
    window.view = view->Area();
    // Directly under the viewport both already share coordinates; otherwise the view's corners go
    // through the world into those of the parent.
    if (const SceneObject* frame = moved.Parent(); frame && frame != view->Host()) {
        const Vector3 low = frame->PointToLocal(view->Host()->PointToWorld(window.view.Position()));
        const Vector3 high = frame->PointToLocal(view->Host()->PointToWorld({window.view.Right(), window.view.Top()}));
        window.view = {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    // A smaller excess counts as a rounding error, so content that just fits does not scroll.
    constexpr float noise = 0.01f;
    const Vector2 hidden = window.content.Size() - window.view.Size();
    window.hidden = {hidden.x > noise ? hidden.x : 0, hidden.y > noise ? hidden.y : 0};
    return window;
}

float ScrollView::VerticalPosition() const {
    const std::optional<Window> window = Look();
    if (!window || window->hidden.y == 0) return 1;
    // With the view's low edge at 0, the content's at -150 and 200 hidden, this gives 0.75.
    return (window->view.y - window->content.y) / window->hidden.y;
}

void ScrollView::SetVerticalPosition(float now) {
    position = std::isnan(now) ? 1 : Clamp01(now);
    Apply(position);
    if (content) appliedAt = content->AnchorOffset();
}

void ScrollView::Apply(float now) {
    const std::optional<Window> window = Look();
    if (!window) return;
    // With the view's top at 100, 200 hidden and `now` 0.25, the content's top goes to 250.
    const float top = window->view.Top() + (1 - now) * window->hidden.y;
    MoveContent({0, top - window->content.Top()});
}

void ScrollView::ApplyAgain() {
    // Taken out at once, so one set position is repeated at most once.
    const std::optional<Vector2> place = std::exchange(appliedAt, std::nullopt);
    if (!place || !content) return;
    const Vector2 now = content->AnchorOffset();
    if (now.x == place->x && now.y == place->y) Apply(position);
}

void ScrollView::MoveContent(Vector2 by) {
    content->SetAnchorOffset(content->AnchorOffset() + by);
}

void ScrollView::Drag(Vector2 from, Vector2 to) {
    const std::optional<Window> window = Look();
    Vector2 before, now;
    if (!window || !Viewport()->FromScreen(from, before) || !Viewport()->FromScreen(to, now)) return;
    // The content's low edge stays between view - hidden and view: at -150 with view 0 and 200
    // hidden, a pull of 180 moves it by only 150.
    const auto allowed = [](float by, float view, float content, float hidden) {
        return hidden > 0 ? Clamp(content + by, view - hidden, view) - content : 0;
    };
    const Vector2 by = now - before;
    MoveContent({horizontal ? allowed(by.x, window->view.x, window->content.x, window->hidden.x) : 0,
                 vertical ? allowed(by.y, window->view.y, window->content.y, window->hidden.y) : 0});
}

DESCRIBE(ScrollView, UiControl) {
    FIELDS(content, viewport, horizontal, vertical);
}

}  // namespace engine
