#pragma once
#include <string>

namespace Quorvane::Advertisements {

/// One paid showing of an ad.
class IAdImpressionInfo {
public:
    virtual ~IAdImpressionInfo() = default;

    virtual std::string Mediation() const = 0;
    virtual std::string AdNetwork() const = 0;
    virtual std::string AdFormat() const = 0;
    virtual std::string AdUnitId() const = 0;
    virtual std::string Placement() const = 0;
    virtual double Revenue() const = 0;  ///< USD
};

}  // namespace Quorvane::Advertisements
