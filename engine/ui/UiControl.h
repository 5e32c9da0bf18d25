#pragma once
#include "engine/math/Color.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiRect.h"

namespace engine {

/// What the player can press, drag or type into. A press or click on it goes no further, whether it can be used or not.
class UiControl : public Component {
public:
    bool interactable = true;
    Ref<UiGraphic> graphic;  ///< tinted when pressed or off; none: the first picture or text on the own object

    /// Interactable, switched on, active, and not switched off by a group above.
    bool CanInteract() const;
    /// Some finger holds it.
    bool IsPressed() const;
    UiRect* Area() const { return UiRect::Of(Host()); }

    // Every control takes presses and clicks, also one that does nothing with them.
    void OnPointerDown(const PointerEvent&) override {}
    void OnPointerClick(const PointerEvent&) override {}

protected:
    /// Where a pixel lies along the longer side of the own rectangle: 0..1 from the left or from the bottom.
    float ShareAt(Vector2 pixel) const;
    /// Lets the anchors of a part of the control reach from one share of that side to another.
    void Stretch(UiRect* part, float low, float high) const;
};

}  // namespace engine
