#pragma once
#include "sdk/crosspromo/tracking/ClickTarget.h"

namespace Quorvane::CrossPromo {

/// Opens the ad's web page; asked when nothing better could be opened.
class ClickTargetWeb : public ClickTarget {
public:
    using ClickTarget::ExecuteClick;

    int32_t Priority() const override { return 99; }
    engine::Task<bool> ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) override;

protected:
    bool MatchStoreUrl(const std::string&) const override { return false; }
};

}  // namespace Quorvane::CrossPromo
