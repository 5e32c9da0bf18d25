#pragma once
#include <memory>

#include "engine/core/Event.h"
#include "sdk/crosspromo/core/IAdInfo.h"

namespace Quorvane::CrossPromo {

/// One promotion that can be shown. It keeps itself while it shows: its holder may drop it in any of its events.
/// The web pages raise their events on a thread of their own: subscribe a function or a `shared_ptr` there, and hand
/// over to the main thread what belongs on it.
class IAd {
public:
    engine::Event<> Shown, Hidden, ShowFailed, Clicked;

    virtual ~IAd() = default;

    virtual std::shared_ptr<IAdInfo> DisplayedAdInfo() = 0;
    /// Returns at once; the events tell the rest.
    virtual void Show() = 0;
    virtual void Click() = 0;
    virtual void Hide() = 0;
    virtual void Destroy() = 0;
    virtual void Impress() = 0;
    /// Goes into the tracking addresses called from now on.
    virtual void AddTrackingParam(const std::string& key, const std::string& value) = 0;
};

}  // namespace Quorvane::CrossPromo
