#pragma once
#include <cstdint>
#include <functional>

#include "sdk/crosspromo/core/IAdFilterArgs.h"

namespace Quorvane::CrossPromo {

/// The app that an ad filter is asked about. The identifiers alone make two of them equal.
struct AdFilterArgs : IAdFilterArgs {
    std::string bundleId, numericId, advertisingIdentifier, idfv, name;

    const std::string& BundleId() const override { return bundleId; }
    const std::string& NumericId() const override { return numericId; }
    bool operator==(const AdFilterArgs& other) const {
        return bundleId == other.bundleId && numericId == other.numericId;
    }
};

}  // namespace Quorvane::CrossPromo

template <>
struct std::hash<Quorvane::CrossPromo::AdFilterArgs> {
    size_t operator()(const Quorvane::CrossPromo::AdFilterArgs& args) const {
        const std::hash<std::string> hash;
        return uint32_t(hash(args.bundleId)) * uint32_t(hash(args.numericId)) * 19343u;
    }
};
