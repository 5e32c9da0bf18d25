/*
 * Gives read access to an app's bundle id and numeric id, as references into the implementing
 * object.
 */
#pragma once
#include <string>

namespace Quorvane::CrossPromo {

class IAdFilterArgs {
public:
    virtual ~IAdFilterArgs() = default;
    virtual const std::string& BundleId() const = 0;
    virtual const std::string& NumericId() const = 0;
};

}  // namespace Quorvane::CrossPromo
