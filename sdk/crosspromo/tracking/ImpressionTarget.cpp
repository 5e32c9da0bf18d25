/*
 * Brings the three ways to report an impression down to one list of addresses and calls each
 * through the derived class's `Call`.
 */
#include "sdk/crosspromo/tracking/ImpressionTarget.h"

using engine::Task;

namespace Quorvane::CrossPromo {

Task<bool> ImpressionTarget::ExecuteImpression(AdUnit, std::shared_ptr<IAdInfo> adInfo) {
    return CallAll(adInfo->Impressions());
}

Task<bool> ImpressionTarget::ExecuteImpression(std::shared_ptr<IAdInfo> adInfo,
                                               std::vector<std::string> impressionEndpoints) {
    return ExecuteImpression(std::move(adInfo), std::move(impressionEndpoints), true);
}

Task<bool> ImpressionTarget::ExecuteImpression(std::shared_ptr<IAdInfo> adInfo,
                                               std::vector<std::string> impressionEndpoints, bool processUrls) {
    // Without tracking events there is nothing to put in, and the addresses are called as they
    // came.
    const ITrackingEvents* events = processUrls ? adInfo->TrackingEvents() : nullptr;
    return CallAll(events ? events->ProcessUrls(impressionEndpoints) : std::move(impressionEndpoints));
}

Task<bool> ImpressionTarget::CallAll(std::vector<std::string> urls) {
    bool success = false;
    // A success doesn't end the loop: answers of false, true, false make three calls and give
    // true. An empty list gives false.
    for (const std::string& url : urls)
        if (co_await Call(url)) success = true;
    co_return success;
}

}  // namespace Quorvane::CrossPromo
