#pragma once
#include <array>
#include <optional>

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

class Canvas;
class FitSize;
class LayoutItem;
class ListLayout;
class ScrollView;
class UiControl;
class UiGraphic;
class UiGroup;
class UiText;

enum class Axis { Width, Height };

/// The UI components on one object, for quick walks over a canvas. Null where there is none.
struct UiParts {
    std::vector<UiGraphic*> graphics;
    UiText* text = nullptr;
    UiControl* control = nullptr;
    ScrollView* scrollView = nullptr;
    UiGroup* group = nullptr;
    ListLayout* list = nullptr;
    LayoutItem* item = nullptr;
    FitSize* fit = nullptr;
};

/// Makes its object a rectangle on a canvas, placed relative to its parent's rectangle. Canvas units, y up.
/// Every value is right at once after any write, also while the object is inactive. The local position stays as
/// written, to the bit, until the anchors, the pivot or the parent's size move the point it is measured from.
class UiRect : public Component, public PoseDriver {
public:
    ~UiRect() override;

    /// The rectangle of an object, or null; quicker than a search for the component.
    static UiRect* Of(const Transform* object) {
        return object ? static_cast<UiRect*>(object->Driver()) : nullptr;  // only rectangles drive poses
    }
    Canvas* OwnCanvas() const { return canvas; }
    const UiParts& Parts();

    /// Corners of the anchor area as shares of the parent's rectangle; equal ones make it a point.
    Vector2 AnchorLow() const { return anchorLow; }
    Vector2 AnchorHigh() const { return anchorHigh; }
    void SetAnchorLow(Vector2 share) { SetAnchors(share, anchorHigh); }
    void SetAnchorHigh(Vector2 share) { SetAnchors(anchorLow, share); }
    void SetAnchors(Vector2 low, Vector2 high);
    /// The own point that is placed, turned and scaled about, as share of the own size.
    Vector2 Pivot() const { return pivot; }
    void SetPivot(Vector2 share);

    /// From the anchor point to the pivot (the anchored position).
    Vector2 AnchorOffset() const { return offset; }
    void SetAnchorOffset(Vector2 now);
    /// The own size minus that of the anchor area.
    Vector2 ExtraSize() const;
    void SetExtraSize(Vector2 now);

    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    /// These change the extra size and keep anchors and pivot point.
    void SetSize(Vector2 now);
    void SetWidth(float now) { SetSize({now, Height()}); }
    void SetHeight(float now) { SetSize({Width(), now}); }
    /// In own coordinates: the pivot is at (0, 0).
    Rect Area() const;

    /// Bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> WorldCorners() const;
    /// Screen pixels to own coordinates. False without a canvas above, or when the line of sight misses the plane.
    bool FromScreen(Vector2 point, Vector2& out) const;
    /// Whether a screen point lies on the rectangle, edges included.
    bool ContainsScreen(Vector2 point) const;
    /// Whether a line of sight meets the rectangle.
    bool IsMetBy(const Ray& sight) const;
    /// The pivot in screen pixels.
    Vector2 ToScreen() const;

    /// The rectangle of the parent object; null when that has none.
    UiRect* ParentRect() const { return Of(Host()->TransformAbove()); }

protected:
    void OnAttached() override;

private:
    friend class Canvas;
    friend class LayoutStep;
    DESCRIBED;

    void Settle() override;
    void PositionWritten() override;
    void ParentChanged(Keep kept) override;
    /// Where a line of sight meets the plane, in own coordinates.
    std::optional<Vector2> Meet(const Ray& sight) const;
    /// Finds the anchor area within the parent.
    void Measure();

    Vector2 anchorLow{0.5f, 0.5f}, anchorHigh{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 extraSize{100, 100};
    Vector2 offset;
    Vector2 anchorPoint;              ///< in the parent's coordinates: local position = anchor point + offset
    Vector2 anchorSize;               ///< of the anchor area, as last measured
    std::optional<Vector2> toldSize;  ///< the one that OnRectChanged was last about
    Canvas* canvas = nullptr;         ///< on the same object
    UiParts parts;
    std::pair<size_t, uint64_t> partsAsOf;  ///< number and sum of the identities of the components looked through
};

}  // namespace engine
