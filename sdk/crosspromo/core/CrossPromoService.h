#pragma once
#include <map>
#include <memory>

#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/core/IAd.h"
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::CrossPromo {

/// Offers the maker's other apps.
class CrossPromoService : public CoreService<> {
public:
    std::map<AdUnit, std::shared_ptr<IAd>> ads;  ///< what can be shown now; nobody fetches any yet

    bool IsAdAvailable(AdUnit adUnit) const { return ads.contains(adUnit); }
    /// Null without any.
    std::shared_ptr<IAd> GetAd(AdUnit adUnit) const { return IsAdAvailable(adUnit) ? ads.at(adUnit) : nullptr; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::CrossPromo
