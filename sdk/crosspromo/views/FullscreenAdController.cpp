/*
 * Takes the events of the web-view library for pages over the whole screen and passes each to its
 * ad, found by id among the active ones. A page's life runs from "shown" through "impression" and
 * "click" to "hidden", which removes the ad and queues further downloads. Events for an id that
 * isn't active are logged, and the flag for a page on display follows "shown" and "hidden".
 */
#include "sdk/crosspromo/views/FullscreenAdController.h"

#include "engine/core/Describe.h"
#include "engine/text/Parse.h"
#include "sdk/crosspromo/views/WebEventData.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Serialization::Json::Json;

namespace Quorvane::CrossPromo {

void FullscreenAdController::LogCreation(const AdData& adData) const {
    Log::InfoFormat("[CP] Created {0} ad with content at index {1} out of {2}.", unitName, adData.ContentIndex + 1,
                    adData.contents.size());
}

void FullscreenAdController::LogMissingAd(const char* event) const {
    Log::WarningFormat("Received {0} event for {1} which is no longer available.", event, unitName);
}

// Empty data or the word "click" means the ad as a whole. Other data is read as JSON that names
// one app and its links.
static void Click(FullscreenAd& ad, const std::string& data) {
    if (data.empty() || data == "click") return ad.Click();
    const auto app = Json::DeserializeFromString<WebEventData>(data);
    // The cast is needed because Click() in FullscreenAd hides the overload with two parameters
    // from ISplitAd.
    static_cast<ISplitAd&>(ad).Click(app.platformId, app.links);
}

void FullscreenAdController::OnAdEvent(const std::string& adId, const std::string& eventId, const std::string& data) {
    const auto ad = activeAds.Find(adId);
    if (eventId == "click") {
        ad ? Click(*ad, data) : LogMissingAd("a 'clicked'");
    } else if (eventId == "hidden") {
        if (ad) {
            // The ad hears of its end while it is still listed; after the removal, later events
            // for this id just give a warning.
            ad->OnPageClosed(data);
            activeAds.Remove(adId);
            isCurrentlyDisplayingFullscreenAd = false;
        } else {
            LogMissingAd("a 'hidden'");
        }
        // Runs for an unknown ad too, so a lost entry doesn't hold up the downloads.
        QueueNextAdsForDownload();
    } else if (eventId == "impression") {
        const auto seen = Json::DeserializeFromString<WebAppImpressEvent>(data);
        if (!ad) return LogMissingAd("a 'impress'");
        // One event can cover several apps, and each is reported with its own links.
        for (const WebEventData& app : seen.data) ad->Impress(app.platformId, app.links);
    } else if (eventId == "shown") {
        if (!ad) return LogMissingAd("an 'executed'");
        // Text that isn't a boolean counts as false, so the ad reports a failed show.
        const bool isShown = engine::ParseBool(data).value_or(false);
        ad->OnAdExecuted(isShown);
        if (isShown) isCurrentlyDisplayingFullscreenAd = true;  // a page that failed may lie over one that is there
    } else {
        Log::ErrorFormat("[CP] Unrecognized ad event {0} for {1} with id {2} and data: {3}.", eventId, unitName, adId,
                         data);
    }
}

DESCRIBE(WebEventData) {
    FIELDS(links, platformId);
}
DESCRIBE(WebAppImpressEvent) {
    FIELDS(data);
}

}  // namespace Quorvane::CrossPromo
