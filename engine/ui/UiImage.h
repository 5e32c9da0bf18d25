#pragma once
#include "engine/render/Sprite.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

/// How a picture is filled: not at all, from the left, from the bottom, or clockwise from the top.
enum class FillKind { None, Row, Column, Radial };

/// A sprite on a canvas, or a plain rectangle.
class UiImage : public UiGraphic {
public:
    Ref<Sprite> sprite;
    float fill = 1;  ///< kept as given, drawn as 0..1
    FillKind fillKind = FillKind::None;
    bool fillFromEnd = false;       ///< from the right, from the top, counter-clockwise
    bool keepAspect = false;        ///< the largest centred rectangle of the sprite's shape
    bool sliced = false;            ///< the sprite's border keeps its width
    float pixelsPerUnitFactor = 1;  ///< larger makes the border of a sliced sprite thinner

    /// One canvas unit for each pixel of the sprite.
    void SetNativeSize();

    void Draw(const UiBrush& brush) const override;
};

}  // namespace engine
