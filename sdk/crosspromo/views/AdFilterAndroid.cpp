/*
 * Decides whether an app may be offered: it must neither be installed nor be in the set that
 * `AddToFilter` fills.
 */
#include "sdk/crosspromo/views/AdFilterAndroid.h"

#include <tuple>

#include "engine/core/Describe.h"
#include "sdk/crosspromo/core/LocalAdFilter.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo::Android {

// Compared field by field, a later one only when those before it are equal. Arguments equal in all
// five are one entry, so adding them twice changes nothing.
bool AdFilterAndroid::Order::operator()(const AdFilterArgs& a, const AdFilterArgs& b) const {
    const auto fields = [](const AdFilterArgs& args) {
        return std::tie(args.bundleId, args.numericId, args.advertisingIdentifier, args.idfv, args.name);
    };
    return fields(a) < fields(b);
}

bool AdFilterAndroid::IsTargetAppNotInstalled(const AdFilterArgs& args) {
    try {
        return !LocalAdFilter::IsInstalled(args.bundleId) && !AdditionalFilter.contains(args);
    } catch (const std::exception& error) {
        Log::WarningFormat("Caught exception in {0} while attempting to check if an app is installed! Exception {1}",
                           "AdFilterAndroid", error.what());
        // A failed check lets the app be offered rather than holding it back.
        return true;
    }
}

DESCRIBE(AdFilterAndroid, IAdFilter) {}

}  // namespace Quorvane::CrossPromo::Android
