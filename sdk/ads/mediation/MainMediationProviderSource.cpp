/*
 * Maps each of the three ad result interfaces to the provider class that serves it.
 */
#include "sdk/ads/mediation/MainMediationProviderSource.h"

#include "engine/core/Describe.h"
#include "sdk/ads/mediation/MediationBannerProvider.h"
#include "sdk/ads/mediation/MediationProviders.h"

using namespace engine;

namespace Quorvane::Advertisements::Mediation {

// Compares the addresses of type objects, so only these exact interfaces match. A class that
// implements one of them gives null, as does any other kind of ad.
const Type* MainMediationProviderSource::GetProviderType(const Type& adResultType) const {
    if (&adResultType == &Types::Of<IBannerAdResult>()) return &Types::Of<MediationBannerProvider>();
    if (&adResultType == &Types::Of<IInterstitialAdResult>()) return &Types::Of<MediationInterstitialProvider>();
    if (&adResultType == &Types::Of<IRewardedAdResult>()) return &Types::Of<MediationRewardedProvider>();
    return nullptr;
}

DESCRIBE(MainMediationProviderSource, IMediationProviderSource) {}

}  // namespace Quorvane::Advertisements::Mediation
