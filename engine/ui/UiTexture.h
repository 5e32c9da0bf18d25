#pragma once
#include "engine/render/Texture.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

/// A texture on a canvas.
class UiTexture : public UiGraphic {
public:
    Ref<Texture> texture;
    Rect area{0, 0, 1, 1};  ///< the part to show; offsets beyond 0..1 repeat

    void Draw(const UiBrush& brush) const override;
};

}  // namespace engine
