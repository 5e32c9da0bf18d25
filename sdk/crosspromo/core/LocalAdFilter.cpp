/*
 * Asks Android's package manager whether an app is there, and counts a failed lookup as not
 * installed, so that CanShowAd still lets the app be offered.
 */
#include "sdk/crosspromo/core/LocalAdFilter.h"

#include "engine/device/Java.h"

using engine::Java;

namespace Quorvane::CrossPromo {

bool LocalAdFilter::IsInstalled(const std::string& bundleId) {
    // The launch intent is null for an unknown package, and also for an installed one that has
    // nothing to launch.
    return !Java::Class(Java::HostActivity)
                .Field("currentActivity")
                .Call("getPackageManager")
                .Call("getLaunchIntentForPackage", bundleId)
                .IsNull();
}

bool LocalAdFilter::IsTargetAppNotInstalled(const AdFilterArgs& args) const {
    try {
        return !IsInstalled(args.bundleId);
    } catch (const std::exception&) {
        return true;
    }
}

void LocalAdFilter::AddToFilter(const AdFilterArgs&) {
    throw std::logic_error("AddToFilter is not implemented");
}

}  // namespace Quorvane::CrossPromo
