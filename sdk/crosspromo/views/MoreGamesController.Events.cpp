/*
 * Turns the text events of the page with all other apps into changes of state and calls on the
 * current ad. HandleAdEvent finds the controller and OnAdEvent picks a handler by event id. Show
 * and hide are dealt with on the calling thread, while clicks and impressions are read from JSON
 * and then handed to the main thread.
 */
#include "sdk/crosspromo/views/MoreGamesController.h"
#include "engine/core/Describe.h"
#include "engine/text/Parse.h"
#include "sdk/crosspromo/views/MoreGamesClickCallbackData.h"
#include "sdk/crosspromo/waterfall/MoreGamesImpressionCallbackData.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Utility::ThreadUtility;

/// What the page tells, on the thread of the web-view library. The apps' data are touched on the main thread only.
namespace Quorvane::CrossPromo {

void MoreGamesController::HandleAdEvent(const std::string& adId, const std::string& eventId, const std::string& data) {
    // Without a current controller the event is dropped without a log entry.
    if (const auto current = Current()) current->OnAdEvent(adId, eventId, data);
}

void MoreGamesController::OnAdEvent(const std::string& adId, const std::string& eventId, const std::string& data) {
    Log::InfoFormat("{0} More Games callback eventId:{1} data:{2}  adId:{3}.", LogPreamble, eventId, data, adId);
    if (eventId == "click") return OnClick(data);
    if (eventId == "hidden") return OnHidden();
    if (eventId == "impression") return OnImpression(data);
    if (eventId != "shown")
        return Log::ErrorFormat("{0} Unrecognized event {1} for ad {2} with data {3}.", LogPreamble, eventId, adId,
                                data);
    // Text that isn't a boolean is neither success nor failure: it is logged, and the ad and the
    // flags stay as they are.
    if (const auto success = engine::ParseBool(data)) return OnShown(*success);
    Log::ErrorFormat("{0} Shown error parsing parameter {1}.", LogPreamble, data);
}

void MoreGamesController::OnShown(bool success) {
    Log::InfoFormat("{0} More Games shown with result of {1}.", LogPreamble, success);
    isCurrentlyDisplayingFullscreenAd = success;
    if (!success) return OnShowFailed();
    // The load gives a pointer of its own, so the ad stays alive during the call even if currentAd
    // is emptied meanwhile.
    if (const auto ad = currentAd.load()) ad->OnShown();
}

void MoreGamesController::OnHidden() {
    isDisplaying = false;
    isCurrentlyDisplayingFullscreenAd = false;
    Log::InfoFormat("{0} OnHidden isTemporaryHide={1}.", LogPreamble, false);
    // Taken out before it is told, so a second "hidden" finds no ad, and a listener that asks for
    // a new page doesn't meet the old one here. The flags above are already down by then.
    if (const auto ad = currentAd.exchange(nullptr)) ad->OnHidden();
}

/// Nothing when the text is no such data.
template <class T>
static std::optional<T> Read(const std::string& data) {
    // A parsing error becomes an empty result, so malformed text is logged by the caller instead
    // of throwing into the library's thread.
    try {
        return Serialization::Json::Json::DeserializeFromString<T>(data);
    } catch (const std::exception&) {
        return {};
    }
}

void MoreGamesController::OnClick(const std::string& data) {
    Log::InfoFormat("{0} Registered click {1}.", LogPreamble, data);
    const auto click = Read<MoreGamesClickCallbackData>(data);
    if (!click) return Log::ErrorFormat("{0} error deserializing callback data {1}.", LogPreamble, data);
    ThreadUtility::ExecuteOnMainThread(
        [self = shared_from_this(), productId = click->platformId] { (void)self->HandleClick(productId); });
    // Runs on the library's thread, without waiting for HandleClick, so listeners may hear of the
    // tap before the app's data are dealt with.
    if (const auto ad = currentAd.load()) ad->Click();
}

void MoreGamesController::OnImpression(const std::string& data) {
    Log::InfoFormat("{0} Registered impression {1}.", LogPreamble, data);
    const auto seen = Read<MoreGamesImpressionCallbackData>(data);
    if (!seen) return Log::ErrorFormat("{0} Encountered error deserializing callback data {1}.", LogPreamble, data);
    const auto& ids = seen->platformIds;
    // The list may be empty; front would then be undefined, hence the empty text.
    Log::InfoFormat("{0} Impression data count = {1} first item {2}.", LogPreamble, ids.size(),
                    ids.empty() ? "" : ids.front());
    // Though ids is a reference, the capture copies the list, which therefore outlives the parsed
    // data when the task runs later.
    ThreadUtility::ExecuteOnMainThread([self = shared_from_this(), ids] { self->HandleImpressions(ids); });
}

DESCRIBE(MoreGamesClickCallbackData) {
    FIELDS(type, platformId);
}

}  // namespace Quorvane::CrossPromo
