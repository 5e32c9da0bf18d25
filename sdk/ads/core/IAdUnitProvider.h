#pragma once
#include <memory>
#include <string>

#include "sdk/ads/core/AdResults.h"
#include "sdk/ads/core/IAdState.h"

namespace Quorvane::Advertisements {

/// One source of an ad unit's ads. Classes derive StateEventBase and say for which kind of ad they are; the unit's
/// controller finds and makes them:
///
///     DESCRIBE(CrossPromoBannerProvider, CrossPromoProviderBase, IHideableAdProvider, IDestroyableAdProvider) {
///         MARK(AdResultTypeAttribute::For<IBannerAdResult>());
///     }
///
/// Preparing ends in `Ready` or `PrepareFailed`. Showing goes through `WillShow` and `Showing`, perhaps `Clicked`, and
/// ends exactly once in `Finished` or `ShowFailed`. States are set on the main thread.
class IAdUnitProvider : public IAdState {
public:
    /// Of the latest show; may be null. The controller writes into it before the game gets it.
    virtual std::shared_ptr<IAdResult> CurrentResult() = 0;

    /// Once, right after the controller has made it.
    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;

    /// Starts loading and returns at once.
    virtual void Prepare(const std::string& placement) = 0;
    virtual void Show(const std::string& placement, const std::string& customData = "") = 0;

    /// An ad can be shown now. Asking may have effects: no more often than needed.
    virtual bool IsReady() = 0;
    virtual double ExpectedRevenue() = 0;  ///< USD for the next impression
};

}  // namespace Quorvane::Advertisements
