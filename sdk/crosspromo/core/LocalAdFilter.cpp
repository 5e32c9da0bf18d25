#include "sdk/crosspromo/core/LocalAdFilter.h"

#include "engine/device/Java.h"

using engine::Java;

namespace Quorvane::CrossPromo {

bool LocalAdFilter::IsTargetAppNotInstalled(const AdFilterArgs& args) const {
    try {
        return Java::Class(Java::HostActivity)
            .Field("currentActivity")
            .Call("getPackageManager")
            .Call("getLaunchIntentForPackage", args.bundleId)
            .IsNull();
    } catch (const std::exception&) {
        return true;
    }
}

void LocalAdFilter::AddToFilter(const AdFilterArgs&) {
    throw std::logic_error("AddToFilter is not implemented");
}

}  // namespace Quorvane::CrossPromo
