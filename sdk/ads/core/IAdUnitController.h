#pragma once
#include "sdk/ads/core/IAdUnitControllerBase.h"

namespace Quorvane::Advertisements {

/// An ad unit with its typed results. `Result` is one of AdResults.h or another result type.
template <class Result>
class IAdUnitController : public virtual IAdUnitControllerBase {
public:
    engine::Event<Result&> Finished;  ///< after every show, also a failed one

    using IAdUnitControllerBase::Show;
    virtual void Show(std::function<void(Result&)> resultCallback, const std::string& placement = DefaultPlacement,
                      const std::string& customData = "") = 0;
};

}  // namespace Quorvane::Advertisements
