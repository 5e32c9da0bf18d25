#pragma once
#include <string>

namespace Quorvane::Advertisements {

/// Of a provider that shows the maker's own apps.
class ICrossPromoProvider {
public:
    virtual ~ICrossPromoProvider() = default;

    /// Goes with the next ad shown, in place of an earlier value of that key.
    virtual void AddTrackingParameter(const std::string& key, const std::string& value) = 0;
    /// The current ad was stored for use without a network.
    virtual bool IsOfflineFill() const = 0;
};

}  // namespace Quorvane::Advertisements
