/*
 * Walks the element trees of the shown documents twice over: forward to draw them, so that later
 * ones cover earlier ones, and backward to find what lies under a point. Both walks derive an
 * element's place from its parent's spot in the same way, so picture and pointer agree on it.
 */
#include "engine/panels/PanelPicture.h"

#include "engine/core/Loop.h"
#include "engine/panels/Finger.h"

namespace engine::panels {

static void DrawPanels() {
    PanelPicture::Draw();
}
PHASE_HOOK(Phase::Draw, DrawPanels);

bool PanelPicture::Cuts(const Element& element) {
    return element.Get(&Style::overflow, Overflow::Visible) == Overflow::Hidden;
}

void PanelPicture::Draw() {
    for (const Ref<Document>& document : Document::Shown()) {
        const PanelBrush::Screen screen{document->Scale(), Device::facts.screenSize.y};
        Draw(*document->Top(), {screen});
    }
}

// `around` is a copy, so what an element changes reaches its children but not its siblings.
void PanelPicture::Draw(const Element& element, Around around) {
    constexpr float greyed = 0.5f;
    // An opacity of 0.8 on a disabled element makes 0.4, and its children multiply theirs onto
    // that.
    around.opacity *= element.Get(&Style::opacity, 1) * (element.isEnabled ? 1 : greyed);
    if (!element.IsShown() || around.opacity <= 0) return;

    around.spot = around.spot.Within(element.area, element.Get(&Style::scale, Vector2::One));
    const Rect pixels = around.screen.Pixels(around.spot.Of({0, 0, element.area.width, element.area.height}));
    // An element outside the cut is skipped alone; its children may still reach into view.
    if (!around.cut || around.cut->Overlaps(pixels))
        element.Draw(PanelBrush(around.screen, around.spot, around.opacity, around.cut));
    if (Cuts(element)) {
        const auto [left, top, right, bottom] = element.Get(&Style::borderWidth, 0);
        // The window lies inside the border, so children cannot cover it.
        const Vector2 inner = element.area.Size() - Vector2(left + right, top + bottom);
        const Rect window = around.screen.Pixels(around.spot.Of({left, top, inner.x, inner.y}));
        around.cut = around.cut ? Shared(*around.cut, window) : window;
        if (around.cut->width <= 0 || around.cut->height <= 0) return;
    }
    for (const auto& child : element.children) Draw(*child, around);
}

std::shared_ptr<Element> PanelPicture::At(Vector2 pixel) {
    for (const Ref<Document>& document : std::views::reverse(Document::Shown())) {
        const Vector2 point = FromTop(pixel) / document->Scale();
        if (auto found = Find(document->Top(), {}, point)) return found;
    }
    return nullptr;
}

std::shared_ptr<Element> PanelPicture::Find(const std::shared_ptr<Element>& element, Spot spot, Vector2 point) {
    if (!element->IsShown()) return nullptr;
    spot = spot.Within(element->area, element->Get(&Style::scale, Vector2::One));
    const bool isInside = spot.Of({0, 0, element->area.width, element->area.height}).Contains(point);
    // Children may stick out of an element that does not cut, so a miss ends the search only for
    // one that does.
    if (!isInside && Cuts(*element)) return nullptr;
    for (const auto& child : std::views::reverse(element->children))
        if (auto found = Find(child, spot, point)) return found;
    // Asked after the children, which are drawn over it. An element that ignores the pointer still
    // lets them be found.
    return isInside && !element->ignoresPointer && element->TakesPointer() ? element : nullptr;
}

}  // namespace engine::panels
