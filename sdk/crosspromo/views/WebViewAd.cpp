/*
 * Brings an ad's impressions and clicks from whatever thread reports them to the main thread,
 * where the service is looked up and called. Queued work holds the ad by shared_ptr, so the ad
 * must belong to one.
 */
#include "sdk/crosspromo/views/WebViewAd.h"

#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ThreadUtility.h"

using Quorvane::Utility::ThreadUtility;

namespace Quorvane::CrossPromo {

WebViewAd::WebViewAd(AdUnit adUnit, std::string identifier, std::string localHostAssetUrl,
                     std::string localContentAssetUrl, CrossPromo::DisplayedAdInfo adInfo)
    : adUnit(adUnit),
      identifier(std::move(identifier)),
      localHostAssetUrl(std::move(localHostAssetUrl)),
      localContentAssetUrl(std::move(localContentAssetUrl)),
      currentlyDisplayedAdInfo(std::move(adInfo)) {}

void WebViewAd::AddTrackingParam(const std::string& key, const std::string& value) {
    // An ad without tracking events drops the parameter silently.
    if (auto* events = currentlyDisplayedAdInfo.TrackingEvents()) events->AddParameter(key, value);
}

void WebViewAd::TellService(std::function<void(CrossPromoService&, std::shared_ptr<IAdInfo>)> tell) {
    ThreadUtility::ExecuteOnMainThread([self = shared_from_this(), tell] {
        // Looked up when the work runs, not when it is queued, since the service may stop in
        // between.
        if (auto* service = Core::GetService<CrossPromoService>()) tell(*service, self->DisplayedAdInfo());
    });
}

void WebViewAd::Impress() {
    // The exchange lets one caller through, even if two threads report at once.
    if (impressionTracked.exchange(true)) return;
    TellService([adUnit = adUnit](CrossPromoService& service, std::shared_ptr<IAdInfo> info) {
        service.ExecuteImpression(adUnit, info, true);
    });
}

void WebViewAd::StartClick(AskService click, std::function<void(bool)> finished,
                           std::function<void(std::string)> failed) {
    ThreadUtility::ExecuteOnMainThread(
        [self = shared_from_this(), click, finished, failed] { (void)self->RunClick(click, finished, failed); });
}

engine::Task<> WebViewAd::RunClick(AskService click, std::function<void(bool)> finished,
                                   std::function<void(std::string)> failed) {
    // The queued lambda and its reference may be gone once the click is awaited, so the coroutine
    // holds its own.
    const auto self = shared_from_this();
    try {
        auto* service = Core::GetService<CrossPromoService>();
        // Caught below, so `failed` hears of a missing service like any other error.
        if (!service) throw std::logic_error("the cross-promotion has stopped");
        const bool isDealtWith = co_await click(*service, currentlyDisplayedAdInfo.CopyForClick());
        // Still inside the try: a std::exception thrown by `finished` goes to `failed` too.
        finished(isDealtWith);
    } catch (const std::exception& error) {
        failed(error.what());
    }
}

}  // namespace Quorvane::CrossPromo
