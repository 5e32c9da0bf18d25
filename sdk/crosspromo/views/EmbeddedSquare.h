#pragma once
#include <functional>

#include "engine/render/RenderTexture.h"
#include "engine/scene/SceneObject.h"
#include "sdk/crosspromo/core/IAd.h"

namespace Quorvane::CrossPromo {

/// The square video of another app within the game's own screens.
class EmbeddedSquare : public IAd {
public:
    using HideHandler = std::function<void(EmbeddedSquare&)>;

    /// Plays into the texture; the host carries the player. The handler hears when the ad has gone.
    virtual void Show(engine::RenderTexture* targetTexture, engine::SceneObject* host,
                      HideHandler hideElementDisplayingAdHandler) = 0;
};

}  // namespace Quorvane::CrossPromo
