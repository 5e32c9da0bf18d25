/*
 * Makes banners from waterfall entries that are ready and passes the library's events on to them.
 * The `banners` list joins both halves: `GetAdForPlacement` adds to it, events find their banner
 * in it by id, and "unloaded" takes the banner out. Videos are removed before the base class
 * receives the entries, so the queues only offer what a banner can show.
 */
#include "sdk/crosspromo/views/BannerController.h"

#include "engine/text/Parse.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

std::shared_ptr<IAd> BannerController::GetAdForPlacement(const std::string& placement) {
    const auto queue = IsAvailable() ? FindQueue(placement) : nullptr;
    // With no availability, queue or ready element the result is null, and no banner is made.
    const auto adData = queue ? queue->GetNextReadyQueueElement(true, true) : nullptr;
    if (!adData) return nullptr;
    const auto banner = MakeWebViewAd<Banner>(adData, placement);
    // Listed before the caller can show it, as events for an unknown id reach no banner.
    banners.Add(banner);
    Log::InfoFormat("[CP] Add banner id to banners. Id: {0}.", banner->Identifier());
    // Logged counting from one: index 0 of 3 contents reads "1 out of 3".
    Log::InfoFormat("[CP] Created banner ad with content at index {0} out of {1}.", adData->ContentIndex + 1,
                    adData->contents.size());
    return banner;
}

static bool IsVideoFile(const std::string& address) {
    return address.ends_with(".mp4");
}

/// False when nothing is left to show.
static bool LeaveOutVideos(WaterfallEntry& entry) {
    // An entry without contents is judged by its asset map instead, and must return here: the
    // check at the end would drop it as empty. It stays when it has no asset under the video key
    // or one that isn't an .mp4.
    if (entry.contents.empty()) {
        const std::string* address = entry.contentAssetsUrl.Find(Content::VideoAssetKey);
        return !address || !IsVideoFile(*address);
    }
    // Contents without a video asset stay. Of three contents with one .mp4, two are left and the
    // entry is kept; an entry whose only content is an .mp4 is dropped.
    std::erase_if(entry.contents, [](const Content& content) {
        const auto asset = content.VideoAsset();
        return asset && IsVideoFile(asset->RemoteUri);
    });
    return !entry.contents.empty();
}

void BannerController::SetWaterfallsData(std::vector<WaterfallEntry> entries) {
    std::vector<WaterfallEntry> pictures;
    for (WaterfallEntry& entry : entries)
        if (LeaveOutVideos(entry)) pictures.push_back(std::move(entry));
    // The entries that are left keep their order.
    AdUnitControllerBase::SetWaterfallsData(std::move(pictures));
}

void BannerController::HandleAdEvent(const std::string& adId, const std::string& eventId, const std::string& data) {
    // The library calls a static function, so the controller is found through a weak pointer.
    // Locking it keeps the controller alive until the event has been handled.
    if (const auto current = controller.load().lock()) return current->OnAdEvent(adId, eventId, data);
    Log::Error("[CP] Banner event received, but the controller is not set!");
}

void BannerController::OnAdEvent(const std::string& adId, const std::string& eventId, const std::string& data) {
    Log::InfoFormat("[CP] Native callback from banner ad. adId: {0}, eventId: {1}, data: {2}.", adId, eventId, data);
    // Null for an unknown id, which the branches that need a banner check for.
    const auto banner = banners.Find(adId);
    if (eventId == "click") {
        if (banner) return banner->Click();
        Log::ErrorFormat("[CP] Couldn't match banner on click event! Id: {0}.", adId);
    } else if (eventId == "hidden") {
        // Nothing to pass on, since `Banner::Hide` has already raised `Hidden`.
        Log::InfoFormat("[CP] Banner with id {0} hidden.", adId);
    } else if (eventId == "override") {
        Log::Warning("[CP] You've shown another banner w/o properly destroying previous banner.");
        // The old banner is only marked; it stays in the list until its own "unloaded" event.
        if (banner) return banner->OnOverridden();
        Log::WarningFormat("[CP] Couldn't match banner on overriden event! Id: {0}.", adId);
    } else if (eventId == "unloaded") {
        Log::InfoFormat("[CP] Remove banner from banners. Id: {0}.", adId);
        if (!banners.Remove(adId)) Log::WarningFormat("[CP] Couldn't match banner on unload event! Id: {0}.", adId);
    } else if (eventId == "shown") {
        // Data that isn't a bool counts as false, which raises `ShowFailed` and destroys the
        // banner.
        if (banner) return banner->OnBannerExecuted(engine::ParseBool(data).value_or(false));
        Log::ErrorFormat("[CP] Couldn't match banner on shown event! Id: {0}.", adId);
    } else {
        Log::ErrorFormat("[CP] Unrecognized ad event {0} for banner with id {1} and data: {2}.", eventId, adId, data);
    }
}

}  // namespace Quorvane::CrossPromo
