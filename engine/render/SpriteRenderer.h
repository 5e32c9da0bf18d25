#pragma once
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

/// Shows a sprite standing upright in the object's x and y axes.
class SpriteRenderer : public Renderer {
public:
    Ref<Sprite> sprite;
    Color color = Color::White;
    bool flipX = false;

    void AddShapes(const Camera& camera, WorldShapes& shapes) const override;

protected:
    Bounds OwnBounds() const override;

private:
    /// In the object's own axes.
    Rect Area() const;
};

}  // namespace engine
