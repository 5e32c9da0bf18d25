#pragma once

namespace Quorvane::CrossPromo {

/// Proves to a phone's system that the maker has placed an ad.
class IAdSignature {
public:
    virtual ~IAdSignature() = default;
};

}  // namespace Quorvane::CrossPromo
