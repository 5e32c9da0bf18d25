/*
 * Gathers what can be seen on all canvases into one list from back to front, and finds the object
 * under a pixel in it. Walk goes down from each root canvas, parents before children, and hands
 * Surroundings on by value, so that siblings don't affect each other. Graphics are collected in
 * layers, which are sorted and joined at the end. Hit reads the joined list backwards and stops at
 * the first match.
 */
#include "engine/ui/CanvasPicture.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiGroup.h"

namespace engine {

namespace {

/// Elements that lie on one depth: a canvas, or a part of one that brings an order of its own.
struct Layer {
    int order;
    uint32_t canvasId;
    std::vector<ShownGraphic> graphics;
};

/// What an element takes over from those above it.
struct Surroundings {
    // An index and not a pointer, since the vector of layers grows during the walk.
    size_t layer;
    UiGroup::Effect groups;
    std::optional<Rect> cut;
};

// Without an overlap a side comes out negative: spans 0 to 10 and 15 to 20 give a width of -5. Cut
// relies on that.
Rect Shared(const Rect& a, const Rect& b) {
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    return {left, bottom, std::min(a.Right(), b.Right()) - left, std::min(a.Top(), b.Top()) - bottom};
}

class Walk {
public:
    Walk() {
        for (Canvas* canvas : FindAll<Canvas>()) {
            const std::optional<Matrix4> toPixels = canvas->ToPixels();
            // Canvases below another are reached through their root's walk and would otherwise be
            // taken twice.
            if (canvas->Root() != canvas || !toPixels) continue;
            view = &picture.views.emplace_back(canvas, *toPixels);
            Surroundings none{};
            // Groups above the root canvas count for it as well.
            none.groups = UiGroup::At(canvas->Host()->Parent());
            Visit(*canvas->Host(), none);
        }
        // Layers of all roots are sorted together, so a nested canvas of order 5 also lies in
        // front of another root of order 3. Ids settle equal orders.
        std::ranges::sort(layers, {}, [](const Layer& layer) { return std::pair(layer.order, layer.canvasId); });
        for (const Layer& layer : layers)
            picture.graphics.insert(picture.graphics.end(), layer.graphics.begin(), layer.graphics.end());
    }

    CanvasPicture picture;

private:
    void Visit(const SceneObject& object, Surroundings around) {
        if (!object.IsActive()) return;
        if (UiRect* rect = UiRect::Of(&object); rect && !Enter(*rect, around)) return;
        for (int i = 0; i < object.ChildCount(); ++i) Visit(*object.Child(i), around);
    }

    /// False when nothing of the element and what hangs below it can be seen.
    bool Enter(UiRect& rect, Surroundings& around) {
        if (const Canvas* canvas = rect.OwnCanvas()) {
            if (!canvas->IsEnabled()) return false;
            // A root always opens a layer, so the index is valid before the first graphic is
            // added.
            if (canvas == view->root || canvas->sortingOrder != 0) {
                around.layer = layers.size();
                layers.push_back({canvas->sortingOrder, canvas->Id(), {}});
            }
        }
        const UiParts& parts = rect.Parts();
        if (parts.group) around.groups.Add(*parts.group);
        // Noted before the children are visited, so that the viewport is recognised when the walk
        // gets to it.
        if (parts.scrollView) viewports.push_back(parts.scrollView->Viewport());
        for (UiGraphic* graphic : parts.graphics)
            if (graphic->IsEnabled())
                layers[around.layer].graphics.push_back(
                    {graphic, view, around.groups.alpha, around.groups.blocksInput, around.cut});
        if (parts.control) picture.controls.push_back({parts.control, around.groups.interactable});
        // The viewport's own graphics were added above with the outer cut; the narrower one holds
        // only for what hangs below.
        return !IsViewport(rect) || Cut(rect, around);
    }

    bool IsViewport(const UiRect& rect) const { return std::ranges::find(viewports, &rect) != viewports.end(); }

    // Cuts by the upright box around the four corners, even when the viewport is turned. An empty
    // remainder ends the walk of this branch.
    bool Cut(const UiRect& viewport, Surroundings& around) const {
        Vector2 low(INFINITY, INFINITY), high = -low;
        for (const Vector3& corner : viewport.WorldCorners()) {
            const Vector4 pixel = view->toPixels * Vector4{corner.x, corner.y, corner.z, 1};
            low = {std::min(low.x, pixel.x / pixel.w), std::min(low.y, pixel.y / pixel.w)};
            high = {std::max(high.x, pixel.x / pixel.w), std::max(high.y, pixel.y / pixel.w)};
        }
        const Rect area{low.x, low.y, high.x - low.x, high.y - low.y};
        around.cut = around.cut ? Shared(*around.cut, area) : area;
        return around.cut->width > 0 && around.cut->height > 0;
    }

    const CanvasView* view = nullptr;  ///< of the root canvas under way
    std::vector<Layer> layers;
    std::vector<const UiRect*> viewports;  ///< of the scroll views met so far
};

}  // namespace

// Graphics point into `views`. Moving the deque out leaves its elements where they are, but a
// copied picture would still point into the first one.
CanvasPicture CanvasPicture::Take() {
    return Walk().picture;
}

SceneObject* CanvasPicture::Hit(Vector2 pixel) const {
    const CanvasView* seen = nullptr;
    std::optional<Ray> sight;
    for (const ShownGraphic& shown : std::views::reverse(graphics)) {
        if (!shown.takesPointer || !shown.graphic->takesPointer) continue;
        if (shown.cut && !shown.cut->Contains(pixel)) continue;
        // The ray is worked out once for each run of graphics with the same view.
        if (std::exchange(seen, shown.view) != shown.view) sight = shown.view->root->SightThrough(pixel);
        if (sight && shown.graphic->Area()->IsMetBy(*sight)) return shown.graphic->Host();
    }
    return nullptr;
}

}  // namespace engine
