#pragma once
#include "sdk/ads/core/AdUnitControllerBase.h"
#include "sdk/ads/core/IAdUnitController.h"

namespace Quorvane::Advertisements {

/// Base of every ad unit. The service makes one of each class that says for which kind of ad it is:
///
///     class InterstitialController : public AdUnitController<IInterstitialAdResult>,
///                                    public IInterstitialController { ... };
///     DESCRIBE(InterstitialController, AdUnitControllerBase) {
///         MARK(AdResultTypeAttribute::For<IInterstitialAdResult>());
///     }
template <class Result>
class AdUnitController : public AdUnitControllerBase, public virtual IAdUnitController<Result> {
public:
    using AdUnitControllerBase::Show;

    void Show(std::function<void(Result&)> resultCallback, const std::string& placement = DefaultPlacement,
              const std::string& customData = "") override {
        ShowWithCallback(
            [call = std::move(resultCallback)](IAdResult& result) {
                if (call) call(dynamic_cast<Result&>(result));
            },
            placement, customData);
    }

protected:
    const engine::Type& AdResultType() const override { return engine::Types::Of<Result>(); }
    void RaiseFinished(IAdResult& result) override { this->Finished.Raise(dynamic_cast<Result&>(result)); }
};

}  // namespace Quorvane::Advertisements
