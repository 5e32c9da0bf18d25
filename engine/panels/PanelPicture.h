#pragma once
#include "engine/panels/Document.h"
#include "engine/panels/PanelBrush.h"

namespace engine::panels {

/// What the shown documents look like, and what of them lies under a finger.
class PanelPicture {
public:
    static void Draw();

    /// The frontmost element that takes the pointer, or null. Pixels, origin at the bottom left.
    static std::shared_ptr<Element> At(Vector2 pixel);

private:
    /// What an element takes over from those above it.
    struct Around {
        const PanelBrush::Screen& screen;
        Spot spot;
        float opacity = 1;
        std::optional<Rect> cut;  ///< pixels
    };
    static void Draw(const Element& element, Around around);
    static std::shared_ptr<Element> Find(const std::shared_ptr<Element>& element, Spot spot, Vector2 point);
    static bool Cuts(const Element& element);
};

}  // namespace engine::panels
