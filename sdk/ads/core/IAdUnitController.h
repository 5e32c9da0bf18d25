#pragma once
#include <functional>

#include "sdk/ads/core/AdResults.h"
#include "sdk/ads/core/AdState.h"

namespace Quorvane::Advertisements {

/// One kind of ad: loads it and shows it. Main thread.
class IAdUnitControllerBase : public IAdState {
public:
    static constexpr const char* DefaultPlacement = "default";

    engine::Event<bool> AvailabilityChanged;  ///< with the outcome of every preparation

    virtual bool IsReady() const = 0;
    virtual bool IsShowing() const = 0;

    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;

    /// Loads an ad; events tell the outcome.
    virtual void Prepare(const std::string& placement = DefaultPlacement) = 0;
    virtual void Show(const std::string& placement = DefaultPlacement, const std::string& customData = "") = 0;
};

/// The same with what happens to the ad. `Result` is one of AdResults.h.
template <class Result>
class IAdUnitController : public IAdUnitControllerBase {
public:
    engine::Event<> Ready, PrepareFailed, WillShow, Showing, ShowFailed, Clicked;
    engine::Event<Result&> Finished;  ///< after every show, also a failed one

    using IAdUnitControllerBase::Prepare;
    using IAdUnitControllerBase::Show;
    virtual void Prepare(std::function<void(bool)> prepareCallback,
                         const std::string& placement = DefaultPlacement) = 0;
    virtual void Show(std::function<void(Result&)> resultCallback, const std::string& placement = DefaultPlacement,
                      const std::string& customData = "") = 0;
};

/// Stays on the screen until it is hidden.
class IBannerController : public IAdUnitController<IBannerAdResult> {
public:
    virtual void Hide() = 0;
    virtual void Destroy() = 0;
};
class IInterstitialController : public IAdUnitController<IInterstitialAdResult> {};
class IRewardedController : public IAdUnitController<IRewardedAdResult> {};

}  // namespace Quorvane::Advertisements
