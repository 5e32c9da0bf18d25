#pragma once
#include "sdk/crosspromo/core/AdUnitControllerBase.h"

namespace Quorvane::CrossPromo::InteractiveIcons {

class InteractiveIcon;

/// Hands out icons, never two of one app at the same time.
class InteractiveIconsController : public AdUnitControllerBase,
                                   public std::enable_shared_from_this<InteractiveIconsController> {
public:
    AdUnit SupportedAdUnit() const override { return AdUnit::InteractiveIcon; }
    /// Goes through the queue once at most.
    std::shared_ptr<IAd> GetAdForPlacement(const std::string& placement) override;
    /// The icon's app may be handed out again.
    void OnAdUnloaded(const std::string& adId);

private:
    bool HasIconOf(const std::string& promotedAppId) const;
    std::shared_ptr<InteractiveIcon> MakeIcon(const std::shared_ptr<AdData>& ad, const std::string& placement);

    engine::Map<std::string, std::shared_ptr<InteractiveIcon>> icons;  // not destroyed yet, by id
};

}  // namespace Quorvane::CrossPromo::InteractiveIcons
