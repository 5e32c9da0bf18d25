#include "sdk/crosspromo/views/AdFilterAndroid.h"

#include <tuple>

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/logging/Log.h"

using engine::Java;

namespace Quorvane::CrossPromo::Android {

bool AdFilterAndroid::Order::operator()(const AdFilterArgs& a, const AdFilterArgs& b) const {
    const auto fields = [](const AdFilterArgs& args) {
        return std::tie(args.bundleId, args.numericId, args.advertisingIdentifier, args.idfv, args.name);
    };
    return fields(a) < fields(b);
}

bool AdFilterAndroid::IsTargetAppNotInstalled(const AdFilterArgs& args) {
    try {
        const auto launchIntent = Java::Class(Java::HostActivity)
                                      .Field("currentActivity")
                                      .Call("getPackageManager")
                                      .Call("getLaunchIntentForPackage", args.bundleId);
        return launchIntent.IsNull() && !AdditionalFilter.contains(args);
    } catch (const std::exception& error) {
        Log::WarningFormat("Caught exception in {0} while attempting to check if an app is installed! Exception {1}",
                           "AdFilterAndroid", error.what());
        return true;
    }
}

DESCRIBE(AdFilterAndroid, IAdFilter) {}

}  // namespace Quorvane::CrossPromo::Android
