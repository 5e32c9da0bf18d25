#pragma once
#include "sdk/crosspromo/tracking/ImpressionTarget.h"

namespace Quorvane::CrossPromo {

/// Asked first: tries each address once.
class WebRequestImpressionTarget : public ImpressionTarget {
public:
    int32_t Priority() const override { return 1; }

protected:
    engine::Task<bool> Call(std::string url) override;
};

}  // namespace Quorvane::CrossPromo
