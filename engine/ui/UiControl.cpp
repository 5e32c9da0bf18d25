/*
 * Tells whether a control can be used or is held, and lets derived controls work in shares along
 * their longer side. ShareAt turns a pixel into such a share, and Stretch turns shares into
 * anchors.
 */
#include "engine/ui/UiControl.h"

#include "engine/ui/PointerStep.h"
#include "engine/ui/UiGraphic.h"
#include "engine/ui/UiGroup.h"

namespace engine {

bool UiControl::CanInteract() const {
    return interactable && IsOn() && UiGroup::At(Host()).interactable;
}

bool UiControl::IsPressed() const {
    return PointerStep::Holds(*Host());
}

static Axis LongerSide(const UiRect& rect) {
    // A square counts as wide.
    return rect.Width() >= rect.Height() ? Axis::Width : Axis::Height;
}

float UiControl::ShareAt(Vector2 pixel) const {
    Vector2 point;
    // A missed plane gives the same 0 as the low end.
    if (!Area()->FromScreen(pixel, point)) return 0;
    const Rect area = Area()->Area();
    return LongerSide(*Area()) == Axis::Width ? InverseLerp(area.x, area.Right(), point.x)
                                              : InverseLerp(area.y, area.Top(), point.y);
}

void UiControl::Stretch(UiRect* part, float low, float high) const {
    if (!part) return;
    const int side = int(LongerSide(*Area()));
    Vector2 anchorLow = part->AnchorLow(), anchorHigh = part->AnchorHigh();
    // Only the longer side changes; the anchors across it stay.
    anchorLow[side] = low;
    anchorHigh[side] = high;
    part->SetAnchors(anchorLow, anchorHigh);
}

DESCRIBE(UiControl, Component) {
    FIELDS(interactable, graphic);
    NEEDS(UiRect);
}

}  // namespace engine
