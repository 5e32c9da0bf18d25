/*
 * Shows a banner through the Java web-view library and keeps its state in step with what the
 * library reports. `Show` only hands over the page and its picture; the result arrives later by
 * way of `BannerController`, which calls `OnBannerExecuted`. Setup and event listener are shared
 * by all banners and made once, the setup in the first constructor and the listener before the
 * first `ShowBanner`.
 */
#include "sdk/crosspromo/views/Banner.h"

#include "engine/core/Static.h"
#include "sdk/crosspromo/core/AndroidCallbackHandler.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/views/BannerController.h"
#include "sdk/crosspromo/views/DisposedAd.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Serialization::Json::Json;

namespace Quorvane::CrossPromo {

static engine::Static<bool> isLibraryInitialized = false;
static engine::Static<std::optional<AndroidCallbackHandler>> callbackHandler;  // one for all banners

static engine::JavaRef Library() {
    return engine::Java::Class("com.halvorn.crosspromotion.WebViewBanner");
}

Banner::Banner(std::string identifier, std::string localHostAssetUrl, std::string localContentAssetUrl,
               CrossPromo::DisplayedAdInfo adInfo)
    : WebViewAd(AdUnit::Banner, std::move(identifier), std::move(localHostAssetUrl), std::move(localContentAssetUrl),
                std::move(adInfo)) {
    if (isLibraryInitialized) return;
    Library().Call("Initialize");
    // Set after the call, so that the next banner tries again if this one throws.
    isLibraryInitialized = true;
}

static void Listen() {
    if (callbackHandler) return;
    const AndroidCallbackHandler handler(&BannerController::HandleAdEvent);
    Library().Call("SetAdEventListener", handler);
    // Kept only once the library has accepted it; until then each `Show` tries to register.
    callbackHandler = handler;
}

void Banner::Show() {
    if (isDestroyed) return ReportDisposedAd();
    const auto* service = Core::GetService<CrossPromoService>();
    // A missing service counts as no fullscreen ad. The refusal below doesn't destroy the banner,
    // so it can be shown later.
    if (service && service->IsFullscreenAdCurrentlyDisplayed()) {
        Log::Warning(
            "[CP] Attempted to show a banner on top of a fullscreen ad. Cannot show a banner over the "
            "fullscreen ad.");
        return ShowFailed.Raise();
    }
    const engine::Map<std::string, std::string> replacements{{"$asset_path_0$", "file://" + localContentAssetUrl}};
    const std::string json = Json::SerializeToString(replacements);
    Log::InfoFormat("[CP] Show banner with id {0}. Host asset {1}. Contents:{2}.", identifier, localHostAssetUrl, json);
    Listen();
    Library().Call("ShowBanner", identifier, localHostAssetUrl, json);
    // Provisional: `OnBannerExecuted` replaces it with the library's answer.
    isOpen = true;
}

void Banner::OnBannerExecuted(bool success) {
    isOpen = success;
    if (success) {
        Impress();
        return Shown.Raise();
    }
    ShowFailed.Raise();
    // A banner that failed can't be shown again, as `Destroy` marks it and `Show` then only
    // reports a disposed ad. Listeners hear of the failure first.
    Destroy();
}

/// Another banner has taken its place.
void Banner::OnOverridden() {
    // The library isn't called here: `UnloadBanner` names no banner and could hit the one that has
    // just taken over.
    isDestroyed = true;
    isOpen = false;
}

void Banner::Click() {
    Log::Info("CP Banner has been clicked.");
    StartClick([](CrossPromoService& service, auto info) { return service.ExecuteClickAsync(AdUnit::Banner, info); },
               [this](bool isDealtWith) {
                   // Records whether a target dealt with the click, not that there was a tap.
                   // `Clicked` is raised in both cases.
                   currentlyDisplayedAdInfo.SetAlreadyClicked(isDealtWith);
                   Clicked.Raise();
               },
               [](const std::string& error) { Log::ErrorFormat("[CP] Exception during click: {0}.", error); });
}

void Banner::Hide() {
    Log::Info("[CP] Hide banner");
    Library().Call("HideBanner");
    // Raised at once; the controller only logs the library's own "hidden" event, so listeners
    // aren't told twice.
    Hidden.Raise();
}

void Banner::Destroy() {
    isDestroyed = true;
    // The controller keeps the banner in its list until the library's "unloaded" event.
    Library().Call("UnloadBanner");
}

}  // namespace Quorvane::CrossPromo
