/*
 * Sends impressions through a `NetworkHandler` made anew for each address, one address after the
 * other. Both the ad's own addresses and those that the base class passes to `Call` end in `Send`,
 * which turns exceptions into false.
 */
#include "sdk/crosspromo/tracking/DefaultImpressionTarget.h"

#include "engine/core/Describe.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"
#include "sdk/foundation/logging/Log.h"

using engine::Task;

namespace Quorvane::CrossPromo {

Task<bool> DefaultImpressionTarget::ExecuteImpression(AdUnit, std::shared_ptr<IAdInfo> adInfo) {
    bool success = false;
    // A local list, so that it stays valid while the loop is suspended.
    const std::vector<std::string> urls = adInfo->Impressions();
    for (const std::string& url : urls) {
        Log::InfoFormat("[CP] impression {0}.", url);
        // An empty address doesn't count as reached: a list of nothing else gives false.
        if (url.empty()) continue;
        if (co_await Send(url)) success = true;
    }
    co_return success;
}

Task<bool> DefaultImpressionTarget::Call(std::string url) {
    Log::InfoFormat("[CP] Sent impression at {0}.", url);
    return Send(std::move(url));
}

Task<bool> DefaultImpressionTarget::Send(std::string url) {
    bool success = false;
    // Caught here, so that one failing address doesn't keep the rest from being called.
    try {
        success = co_await std::make_shared<NetworkHandler>()->SendGetAsync(url, "[CP]");
    } catch (const std::exception& error) {
        Log::WarningFormat("[CP] Impression could not be sent at {0}: {1}", url, error.what());
    }
    Log::InfoFormat("[CP] Impression tracking request was {0}.", success ? "success" : "failure");
    co_return success;
}

DESCRIBE(DefaultImpressionTarget, IImpressionTarget) {}

}  // namespace Quorvane::CrossPromo
