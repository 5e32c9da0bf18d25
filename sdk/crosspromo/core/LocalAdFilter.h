#pragma once
#include "sdk/crosspromo/core/AdFilterArgs.h"

namespace Quorvane::CrossPromo {

/// Answers from this phone alone whether an app may be offered. The service does not use it.
class LocalAdFilter {
public:
    /// Throws where the phone can't tell.
    static bool IsInstalled(const std::string& bundleId);

    void Initialize() {}
    void Deinitialize() {}
    bool CanShowAd(const AdFilterArgs& args) const { return IsTargetAppNotInstalled(args); }
    std::string GetIosSchema(const AdFilterArgs& args) const { return "halvorn" + args.numericId; }
    /// True also when the phone can't tell.
    bool IsTargetAppNotInstalled(const AdFilterArgs& args) const;
    /// Not supported: throws `std::logic_error`.
    void AddToFilter(const AdFilterArgs& args);
};

}  // namespace Quorvane::CrossPromo
