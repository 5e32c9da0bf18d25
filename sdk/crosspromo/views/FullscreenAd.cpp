/*
 * Opens a page through a Java class of the web-view library and turns what the page reports into
 * ad events. Show calls OpenPage, which asks the derived class for the library's names and hands
 * over the page's path and a JSON map of replacements. The library's answer arrives later in
 * OnAdExecuted, which counts the impression and raises Shown, or raises ShowFailed. Clicks on a
 * single app of the page and calls put off by a frame are shared here for the derived classes.
 */
#include "sdk/crosspromo/views/FullscreenAd.h"

#include "engine/device/Device.h"
#include "engine/net/Url.h"
#include "sdk/crosspromo/core/CrossPromoConfigNode.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/views/DisposedAd.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

/// Nobody waits for it: errors end here.
void FullscreenAd::Show() {
    try {
        isDestroyed ? ReportDisposedAd() : OpenPage();
    } catch (const std::exception& error) {
        Log::ErrorFormat("[CP] Exception during show: {0}", error.what());
        // ReportDisposedAd may throw as well and land here. An ad that has ended doesn't raise
        // ShowFailed; a page that couldn't be opened does.
        if (!isDestroyed) ShowFailed.Raise();
    }
}

void FullscreenAd::OpenPage() {
    const auto [unitName, javaClass, showMethod, listener] = GetLibrary();
    const std::string replacements = Replacements();
    Log::InfoFormat("[CP] Show {0} with id {1}. Host asset {2}. Contents:{3}.", unitName, identifier, localHostAssetUrl,
                    replacements);
    if (currentlyDisplayedAdInfo.isMoreGames)
        Log::Info("[CP] MORE GAMES AS INTERSTITIAL DETECTED name = " + currentlyDisplayedAdInfo.promotedAppName);
    const auto library = engine::Java::Class(javaClass);
    library.Call(showMethod, identifier, localHostAssetUrl, replacements);
    // Not reached when a call above throws, so a page that never opened isn't marked as open.
    isOpen = true;
    library.Call("SetAdEventListener", AndroidCallbackHandler(listener));
}

static const char* PlatformName() {
    switch (engine::Device::facts.platform) {
        case engine::Platform::Android:
            return "googlePlay";
        case engine::Platform::Apple:
            return "ios";
        default:
            return "not-supported";
    }
}

// Builds a JSON object from placeholder to value. On Android it holds "googlePlay" under
// "$platform_name$".
std::string FullscreenAd::Replacements() const {
    engine::Map<std::string, std::string> replacements;
    // A page without separate content has an empty path, and the key is then left out rather than
    // mapped to an empty address.
    if (!localContentAssetUrl.empty()) replacements["$asset_path_0$"] = engine::Url::File(localContentAssetUrl);
    replacements[CrossPromoConfigNode::VideoPauseJsCallString] = "\n";  // it goes on when the page would stop it
    replacements["$platform_name$"] = PlatformName();
    return Serialization::Json::Json::SerializeToString(replacements);
}

void FullscreenAd::OnAdExecuted(bool success) {
    isOpen = success;  // of a page that failed nothing more is heard
    if (!success) return ShowFailed.Raise();
    // The impression goes first, so it has been requested by the time listeners of Shown run.
    Impress();
    Shown.Raise();
}

// The app id is unused: the endpoints alone tell which app was seen. They are copied into the
// call, which thus doesn't depend on the caller's vector.
void FullscreenAd::Impress(const std::string&, const std::vector<std::string>& impressionEndpoints) {
    TellService([impressionEndpoints](CrossPromoService& service, std::shared_ptr<IAdInfo> info) {
        service.ExecuteImpression(info, impressionEndpoints, true);
    });
}

void FullscreenAd::StartSplitClick(const std::string& appId, const std::vector<std::string>& clickEndpoints,
                                   std::function<void(std::string)> failed) {
    // The first function copies all it needs, adUnit included, and doesn't touch the ad. The
    // second holds a plain this, so the ad must live until the answer comes.
    StartClick(
        [=, adUnit = adUnit](CrossPromoService& service, std::shared_ptr<IAdInfo> info) {
            return service.ExecuteClickAsync(adUnit, info, appId, clickEndpoints);
        },
        [this, appId](bool isDealtWith) {
            Clicked.Raise();
            currentlyDisplayedAdInfo.SetAlreadyClicked(isDealtWith);
            currentlyDisplayedAdInfo.AlreadyClickedSplit().insert(appId);
        },
        std::move(failed));
}

// The function is taken by value, so that it lives in the coroutine across the frame.
static engine::Routine AfterOneFrame(std::function<void()> call) {
    co_await engine::NextFrame();
    call();
}

// Goes to the main thread first, then waits a frame there. Without a host component the call is
// dropped.
void FullscreenAd::CallInNextFrame(std::function<void()> call) {
    Utility::ThreadUtility::ExecuteOnMainThread([call] {
        if (auto* host = Core::HostComponent()) host->StartRoutine(AfterOneFrame(call));
    });
}

}  // namespace Quorvane::CrossPromo
