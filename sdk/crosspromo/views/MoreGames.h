#pragma once
#include "sdk/crosspromo/core/IAd.h"

namespace Quorvane::CrossPromo {

/// The page with all other apps over the whole screen.
class MoreGames : public IAd {
public:
    /// Returns at once; the events tell the rest.
    virtual void Show() = 0;
};

}  // namespace Quorvane::CrossPromo
