#pragma once
#include "engine/core/Event.h"

namespace Quorvane::CrossPromo {

/// One promotion that can be shown. It keeps itself while it shows: its holder may drop it in any of its events.
class IAd {
public:
    engine::Event<> Shown, Hidden, ShowFailed, Clicked;

    virtual ~IAd() = default;
    virtual void Click() = 0;
    virtual void Hide() = 0;
};

}  // namespace Quorvane::CrossPromo
