#pragma once
#include "sdk/crosspromo/tracking/ImpressionTarget.h"

namespace Quorvane::CrossPromo {

/// Asked when a quick try has reached nobody: tries again while there is no connection.
class DefaultImpressionTarget : public ImpressionTarget {
public:
    using ImpressionTarget::ExecuteImpression;

    int32_t Priority() const override { return 0; }
    engine::Task<bool> ExecuteImpression(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) override;

protected:
    engine::Task<bool> Call(std::string url) override;

private:
    static engine::Task<bool> Send(std::string url);
};

}  // namespace Quorvane::CrossPromo
