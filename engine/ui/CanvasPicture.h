#pragma once
#include <deque>
#include <optional>
#include <vector>

#include "engine/math/Matrix.h"
#include "engine/math/Shapes.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

class Canvas;
class UiControl;

/// A canvas as it is seen now.
struct CanvasView {
    Canvas* root;
    Matrix4 toPixels;
};

/// One picture or text that is to be seen now.
struct ShownGraphic {
    UiGraphic* graphic;
    const CanvasView* view;
    float alpha = 1;           ///< of the groups above
    bool takesPointer = true;  ///< the groups above let it
    std::optional<Rect> cut;   ///< pixels that scroll views leave of it
};

/// A control in sight and whether the groups above let it be used.
struct ShownControl {
    const UiControl* control;
    bool isAllowed;
};

/// Everything on all canvases, from back to front.
struct CanvasPicture {
    std::deque<CanvasView> views;
    std::vector<ShownGraphic> graphics;
    std::vector<ShownControl> controls;

    static CanvasPicture Take();
    /// The frontmost object under a pixel that takes the pointer, or null.
    SceneObject* Hit(Vector2 pixel) const;
};

}  // namespace engine
