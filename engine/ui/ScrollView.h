#pragma once
#include <optional>

#include "engine/ui/UiControl.h"

namespace engine {

/// A window onto a larger content that the player drags about.
class ScrollView : public UiControl {
public:
    Ref<UiRect> content;
    Ref<UiRect> viewport;  ///< cuts what it shows; none: the own rectangle
    bool horizontal = true, vertical = true;

    UiRect* Viewport() const { return viewport ? viewport.Get() : Area(); }

    /// 1 = top, 0 = bottom. Content no taller than the viewport reads 1.
    float VerticalPosition() const;
    /// Applied at once and again after the next layout, so that it holds for items added in the same frame.
    /// What is no number counts as 1.
    void SetVerticalPosition(float now);

    /// The content follows a finger, but not beyond its ends. Screen pixels.
    void Drag(Vector2 from, Vector2 to);

private:
    friend class LayoutStep;

    /// Viewport and content in the coordinates of the content's parent.
    struct Window {
        Rect view, content;
        Vector2 hidden;  ///< how much longer the content is than the view
    };
    std::optional<Window> Look() const;
    void MoveContent(Vector2 by);
    void Apply(float now);
    void ApplyAgain();

    float position = 1;
    std::optional<Vector2> appliedAt;  ///< where that put the content; what moved it since has the last word
};

}  // namespace engine
