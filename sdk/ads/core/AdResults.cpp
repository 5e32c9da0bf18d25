/*
 * Writes ad results as log text and describes the result interfaces to the type system. The
 * banner, interstitial and rewarded results each carry a mark with the name of their ad unit.
 */
#include "sdk/ads/core/AdResults.h"

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/ads/core/AdUnitNameAttribute.h"

using engine::Format;

namespace Quorvane::Advertisements {

static std::string NameOfClass(const IAdResult& result) {
    // On a reference to a polymorphic object typeid gives the actual class, so a RewardedAdResult
    // is not named IAdResult.
    return engine::Types::Of(typeid(result)).name;
}
static std::string NameOfProvider(const IAdResult& result) {
    return result.ProviderType ? result.ProviderType->name : "null";
}

std::string IAdResult::ToString() const {
    // The placeholders are numbered: {0}, the class name, is printed after {1}, so the arguments
    // must keep their order.
    return Format("Result: WasSuccess: {1} Type: {0} Provider: {2} {3} ", NameOfClass(*this), WasSuccess,
                  NameOfProvider(*this), ErrorDescription.empty() ? "" : "Error: " + ErrorDescription);
}

std::string IRewardedAdResult::ToString() const {
    // Unlike the base's text, this one tells WasRewarded and has no error description.
    return Format("Result: WasSuccess: {1} WasRewarded: {2} Type: {0} Provider: {3}  ", NameOfClass(*this), WasSuccess,
                  WasRewarded, NameOfProvider(*this));
}

DESCRIBE(IAdResult) {
    IS_INTERFACE;
}
DESCRIBE(IBannerAdResult, IAdResult) {
    IS_INTERFACE;
    MARK(AdUnitNameAttribute{"Banner"});
}
DESCRIBE(IInterstitialAdResult, IAdResult) {
    IS_INTERFACE;
    MARK(AdUnitNameAttribute{"Interstitial"});
}
DESCRIBE(IRewardedAdResult, IAdResult) {
    IS_INTERFACE;
    MARK(AdUnitNameAttribute{"Rewarded"});
}

}  // namespace Quorvane::Advertisements
