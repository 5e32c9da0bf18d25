#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/render/Texture.h"

namespace Quorvane::CrossPromo::Codecs {

/// One picture of an animation, as large as the whole animation.
struct GifImage {
    using Pixels = std::vector<engine::Color32>;  ///< row by row from the bottom

    int32_t width = 0, height = 0;
    int32_t delayInMilliseconds = 0;   ///< how long it shall be seen
    std::shared_ptr<Pixels> rawImage;  ///< may be null

    /// With pixels of its own.
    GifImage Clone() const;
    /// Main thread only. It lives until it is destroyed.
    engine::Texture* CreateTexture() const;
};

}  // namespace Quorvane::CrossPromo::Codecs
