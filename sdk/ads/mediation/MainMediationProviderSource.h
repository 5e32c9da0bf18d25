#pragma once
#include "sdk/ads/core/IMediationProviderSource.h"

namespace Quorvane::Advertisements::Mediation {

/// The mediation serves banners, interstitials and rewarded videos.
class MainMediationProviderSource : public IMediationProviderSource {
public:
    const engine::Type* GetProviderType(const engine::Type& adResultType) const override;
};

}  // namespace Quorvane::Advertisements::Mediation
