#pragma once
#include "sdk/crosspromo/core/IMoreGamesController.h"

namespace Quorvane::CrossPromo {

/// A source that also has the page with all other apps.
class IMoreGamesWaterfallSource {
public:
    virtual ~IMoreGamesWaterfallSource() = default;
    /// It gets the page's data at once or when they come.
    virtual void AttachMoreGamesController(std::shared_ptr<IMoreGamesController> controller) = 0;
};

}  // namespace Quorvane::CrossPromo
