#pragma once
#include <functional>

#include "sdk/ads/core/ISelector.h"

namespace Quorvane::Advertisements {

/// One kind of ad: prepares it and shows it through one of its providers. Main thread.
class IAdUnitControllerBase : public IAdState {
public:
    static constexpr const char* DefaultPlacement = "default";

    engine::Event<bool> AvailabilityChanged;  ///< with the outcome of every preparation
    engine::Event<> Ready, PrepareFailed, WillShow, Showing, ShowFailed, Clicked;

    IAdUnitControllerBase() = default;
    IAdUnitControllerBase(const IAdUnitControllerBase&) = delete;
    IAdUnitControllerBase& operator=(const IAdUnitControllerBase&) = delete;

    /// Some provider can show now. A "no" is logged each time.
    virtual bool IsReady() const = 0;
    virtual bool IsShowing() const = 0;
    /// The one that the last preparation settled on; may be null.
    virtual std::shared_ptr<IAdUnitProvider> CurrentProvider() const = 0;
    virtual const AdUnitProviders& Providers() const = 0;

    /// With the providers found for this kind of ad and the selector that the settings name.
    virtual void Initialize() = 0;
    virtual void Initialize(AdUnitProviders suppliedProviders, std::shared_ptr<ISelector> selector) = 0;
    virtual void Deinitialize() = 0;

    /// Loads an ad; events tell the outcome.
    virtual void Prepare(const std::string& placement = DefaultPlacement) = 0;
    virtual void Prepare(std::function<void(bool isReady)> prepareCallback,
                         const std::string& placement = DefaultPlacement) = 0;
    virtual void Show(const std::string& placement = DefaultPlacement, const std::string& customData = "") = 0;
};

}  // namespace Quorvane::Advertisements
