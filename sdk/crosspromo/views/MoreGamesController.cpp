/*
 * Downloads a web page that offers other apps, has the Android web-view library show it, and
 * passes the player's taps and views on to the click target and the service. SetMoreGamesData must
 * have given a url before GetAdForPlacement hands out an ad, and ShowMoreGames needs that ad,
 * because OpenPage sends its id to the library. isDisplaying is claimed at the start of a show and
 * given back when the show fails or the controller is deinitialized. The app infos given with the
 * url serve the opening, the clicks and the impressions alike.
 */
#include "sdk/crosspromo/views/MoreGamesController.h"

#include "sdk/crosspromo/core/AndroidCallbackHandler.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/assets/IAssetsService.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using engine::Task;
using Quorvane::Serialization::Json::Json;

namespace Quorvane::CrossPromo {

void MoreGamesController::Initialize() {
    // The static holds a weak reference, so it doesn't keep the controller alive. The object must
    // already belong to a shared_ptr, or the reference is empty and Current() gives null.
    controller.store(weak_from_this());
    service = Core::GetService<CrossPromoService>();
}

void MoreGamesController::Deinitialize() {
    isCurrentlyDisplayingFullscreenAd = false;
    controller.store({});
    // What the page tells from now on is not heard: who waits for its end would wait for ever.
    if (!isDisplaying.exchange(false)) return;
    // The exchange takes the ad out before telling it, so the next GetAdForPlacement makes a new
    // one.
    if (const auto ad = currentAd.exchange(nullptr)) ad->OnHidden();
}

void MoreGamesController::SetMoreGamesData(const std::string& url, const AdInfos& infos) {
    // An empty url leaves the former url and infos in place, so a page that was available stays
    // so.
    if (url.empty()) return Log::ErrorFormat("{0} Empty content url!", LogPreamble);
    contentUrl = url;
    adInfos = infos;
}

// The placement doesn't matter, as there is one page. The same ad is handed out again until it is
// destroyed, then a new one replaces it.
std::shared_ptr<IAd> MoreGamesController::GetAdForPlacement(const std::string&) {
    if (!IsAvailable()) return nullptr;
    auto ad = currentAd.load();
    if (!ad || ad->IsDestroyed()) currentAd = ad = std::make_shared<MoreGames>();
    return ad;
}

Task<> MoreGamesController::ShowMoreGames() {
    // Test and claim in one step: of two calls, the second finds true and leaves without touching
    // the first one's show.
    if (isDisplaying.exchange(true)) {
        Log::WarningFormat(
            "{0} The More Games ad is already being displayed. Calling {1} method while it is displayed "
            "won't do anything.",
            LogPreamble, "ShowMoreGames");
        co_return;
    }
    // Keeps the controller alive over the wait below, even if its owner lets go of it meanwhile.
    const auto self = shared_from_this();
    // Makes IsDownloaded() false until this show has its own page.
    hostHtmlLocalPath.clear();
    constexpr int timeout = 5;  // seconds
    const engine::CancelSource timer;
    const Task<std::string> download = DownloadPage();
    const Task<bool> timePassed = engine::Delay(timeout * 1000, timer.Token());
    co_await engine::WhenAny(download, timePassed);
    timer.Cancel();
    // The download alone is asked, so a page that arrives together with the timeout still counts.
    // A failed download is done as well, and its error comes out of Result() below. One that ends
    // later is ignored, since nobody reads its task any more.
    if (!download.IsDone()) {
        Log::WarningFormat("{0} Download timed out after {1}s", LogPreamble, timeout);
        OnShowFailed();
        co_return;
    }
    try {
        hostHtmlLocalPath = download.Result();
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} Download error: {1}", LogPreamble, error.what());
        OnShowFailed();
        co_return;
    }
    try {
        OpenPage();
    } catch (...) {
        isDisplaying = false;  // no page, and so no event, will do it
        throw;
    }
}

/// Without the assets service it never ends.
Task<std::string> MoreGamesController::DownloadPage() const {
    const engine::Completion<std::string> page;
    std::string url = contentUrl;
    for (size_t at; (at = url.find("http://")) != url.npos;) url.insert(at + 4, 1, 's');
    try {
        if (auto* assets = Core::Assets()) {
            assets->DeleteTemporaryResource(url);  // the page may have changed
            // Both callbacks hold copies of `page`, so the completion outlives this function,
            // which returns long before they run.
            assets->DownloadTemporaryResource(
                url, 1, {}, [page](auto& request) { page.Set(request.DestinationPath()); },
                [page](auto& request) {
                    page.FailWith(std::runtime_error(
                        engine::Format("Download failed: {0} (HTTP {1})", request.Error(), request.StatusCode())));
                });
        }
    } catch (...) {
        // An error thrown while starting goes into the task too, so ShowMoreGames handles it in
        // the same place as a failed download.
        page.Fail(std::current_exception());
    }
    return page.GetTask();
}

void MoreGamesController::OnShowFailed() {
    isDisplaying = false;  // first: who hears of it may try again at once
    if (const auto ad = currentAd.load()) ad->OnShowFailed();
}

// The infos have one id for each app, so it fills both id fields of the filter.
static AdFilterArgs App(const std::string& bundleId) {
    AdFilterArgs args;
    args.bundleId = args.numericId = bundleId;
    return args;
}

// Joins the ids of the apps for which the service's CanShowAd says no: with "a" and "c" refused
// out of "a", "b" and "c" it gives "a, c". Without a service nothing is refused and the text is
// empty.
std::string MoreGamesController::AppsNotToOffer() const {
    std::string apps;
    for (const auto& [bundleId, info] : adInfos)
        if (service && !service->CanShowAd(App(bundleId))) apps.append(apps.empty() ? "" : ", ").append(bundleId);
    return apps;
}

void MoreGamesController::OpenPage() {
    const auto ad = currentAd.load();
    // Deinitialize during the download takes the ad away, so there may be none by now. The
    // exception passes through ShowMoreGames, which clears isDisplaying first.
    if (!ad) throw std::logic_error("there is no ad to show the page for");
    const engine::Map<std::string, std::string> replacements{{WhitelistKey, AppsNotToOffer()}};
    const std::string json = Json::SerializeToString(replacements);
    Log::InfoFormat("{0} Opening MoreGames, about to Call native, path={1}.", LogPreamble, hostHtmlLocalPath);
    Log::InfoFormat("{0} Transfer content {1}.", LogPreamble, json);
    const auto library = engine::Java::Class("com.halvorn.crosspromotion.WebViewMoreGames");
    library.Call("ShowMoreGames", ad->Uid(), hostHtmlLocalPath, json);
    library.Call("SetAdEventListener", AndroidCallbackHandler(&MoreGamesController::HandleAdEvent));
}

// The id is taken by value because the coroutine can outlive the caller's string.
Task<> MoreGamesController::HandleClick(std::string productId) {
    const auto self = shared_from_this();
    const auto* found = adInfos.Find(productId);
    if (!found) {
        Log::ErrorFormat("{0} Could not find click target for {1}.", LogPreamble, productId);
        co_return;
    }
    // Holds the info itself: SetMoreGamesData may replace the map during the wait below, and
    // `found` would then point at nothing.
    const std::shared_ptr<IAdInfo> info = *found;
    // An app that the service refuses to show counts as installed here. Without a service it
    // counts as not installed.
    info->SetIsInstalled(service && !service->CanShowAd(App(productId)));
    try {
        Log::InfoFormat("{0} Will await HandleClick {1}.", LogPreamble, productId);
        // A copy, so that SetClickTarget can't destroy the target while its click is under way.
        const auto target = clickTarget;
        if (!target) throw std::logic_error("there is no click target");
        const bool isDealtWith = co_await target->ExecuteClick(AdUnit::MoreGames, info);
        // A click that was not dealt with leaves the mark as it was, so an earlier success isn't
        // undone.
        if (isDealtWith) info->SetAlreadyClicked(true);
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} Exception of type {1} message {2} when calling HandleClickTracking for product {3}.",
                         LogPreamble, engine::Types::ReadableName(typeid(error)), error.what(), productId);
    }
}

void MoreGamesController::HandleImpressions(const std::vector<std::string>& productIds) {
    for (const std::string& productId : productIds) {
        const auto* info = adInfos.Find(productId);
        if (!info) {
            Log::ErrorFormat("{0} Could not find analytics data for {1}.", LogPreamble, productId);
            continue;
        }
        // The page may report an app repeatedly; each info is counted the first time.
        if ((*info)->AlreadyImpressed()) continue;
        // Caught inside the loop, so one failing app doesn't cost the others their impressions.
        // The mark is set after the call, so the failed one is tried again at its next report.
        try {
            if (service) service->ExecuteImpression(*info, (*info)->Impressions(), false);
            (*info)->SetAlreadyImpressed(true);
        } catch (const std::exception& error) {
            Log::ErrorFormat("{0} Exception of type {1} message {2} when calling HandleImpressionTracking {3}.",
                             LogPreamble, engine::Types::ReadableName(typeid(error)), error.what(), productId);
        }
    }
}

}  // namespace Quorvane::CrossPromo
