/*
 * Registers the two mediation providers with the engine's type descriptions and marks each with
 * the interface of the ad result that it serves.
 */
#include "sdk/ads/mediation/MediationProviders.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"

namespace Quorvane::Advertisements::Mediation {

DESCRIBE(MediationInterstitialProvider, MediationProviderBase, IPlacementCap) {
    MARK(AdResultTypeAttribute::For<IInterstitialAdResult>());
}
DESCRIBE(MediationRewardedProvider, MediationProviderBase, IPlacementCap) {
    MARK(AdResultTypeAttribute::For<IRewardedAdResult>());
}

}  // namespace Quorvane::Advertisements::Mediation
