#pragma once
#include <vector>

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {
class UiTexture;
}

/// Scrolls the texture of its picture, and of others, without end.
class TilingRawImage : public engine::Component {
public:
    engine::Vector2 tilingSpeed{1, 1};  ///< textures per second of game time
    std::vector<engine::Ref<engine::UiTexture>> additionalImages;

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::UiTexture> image;
    engine::Rect area;
};
