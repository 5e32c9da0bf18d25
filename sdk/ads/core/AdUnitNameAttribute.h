#pragma once
#include <string>

namespace Quorvane::Advertisements {

/// Mark of a result type: what its ad unit is called. Without it the unit has the type's own name.
struct AdUnitNameAttribute {
    std::string adUnitName;
};

}  // namespace Quorvane::Advertisements
