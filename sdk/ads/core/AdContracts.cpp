/*
 * Describes the ad states and the provider and selector interfaces to the engine's type system. It
 * holds no behaviour: the interfaces are only marked as such.
 */
#include "engine/core/Describe.h"
#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/ads/core/IMediationProviderSource.h"
#include "sdk/ads/core/ISelector.h"
#include "sdk/ads/core/ProviderCapabilities.h"

namespace Quorvane::Advertisements {

// Lists the same states as the enum in AdState.h and in the same order, so a new state belongs in
// both places.
ENUM(AdState, PreInitialization, Preparing, PrepareFailed, Ready, WillShow, Showing, ShowFailed, Clicked, Hidden,
     Finished, Default);

DESCRIBE(IAdUnitProvider) {
    IS_INTERFACE;
}
DESCRIBE(ISelector) {
    IS_INTERFACE;
}
DESCRIBE(IMediationProviderSource) {
    IS_INTERFACE;
}

DESCRIBE(IMediationProvider) {
    IS_INTERFACE;
}
DESCRIBE(ICrossPromoProvider) {
    IS_INTERFACE;
}
DESCRIBE(IBiddingProvider) {
    IS_INTERFACE;
}
DESCRIBE(IDummyProvider) {
    IS_INTERFACE;
}
DESCRIBE(IHideableAdProvider) {
    IS_INTERFACE;
}
DESCRIBE(IDestroyableAdProvider) {
    IS_INTERFACE;
}
DESCRIBE(IPlacementCap) {
    IS_INTERFACE;
}

}  // namespace Quorvane::Advertisements
