#pragma once

namespace Quorvane::CrossPromo {

/// A unit whose ads cover the game.
class IFullscreenAdController {
public:
    virtual ~IFullscreenAdController() = default;
    virtual bool IsCurrentlyDisplayingFullscreenAd() const = 0;  ///< any thread
};

}  // namespace Quorvane::CrossPromo
