#pragma once
#include <atomic>

#include "engine/core/Task.h"
#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/core/IAd.h"

namespace Quorvane::CrossPromo {

class CrossPromoService;

/// An ad that the web-view library draws as a page. The library reports on a thread of its own; clicks and impressions,
/// and with them the ad's data, are dealt with on the main thread.
class WebViewAd : public IAd, public std::enable_shared_from_this<WebViewAd> {
public:
    /// The paths are those of the page and of what it shows; either may be empty.
    WebViewAd(AdUnit adUnit, std::string identifier, std::string localHostAssetUrl, std::string localContentAssetUrl,
              CrossPromo::DisplayedAdInfo adInfo);

    const std::string& Identifier() const { return identifier; }
    /// The library has its page and may still tell of it.
    bool IsOpen() const { return isOpen; }

    std::shared_ptr<IAdInfo> DisplayedAdInfo() override { return currentlyDisplayedAdInfo.Copy(); }  ///< a copy
    void Impress() override;                                                                         ///< counts once
    void AddTrackingParam(const std::string& key, const std::string& value) override;

protected:
    using AskService = std::function<engine::Task<bool>(CrossPromoService&, std::shared_ptr<IAdInfo>)>;

    /// Then `finished` hears whether the click was dealt with, or `failed` the error.
    void StartClick(AskService click, std::function<void(bool)> finished, std::function<void(std::string)> failed);
    /// Nothing happens once the SDK has stopped.
    void TellService(std::function<void(CrossPromoService&, std::shared_ptr<IAdInfo>)> tell);

    const AdUnit adUnit;
    const std::string identifier, localHostAssetUrl, localContentAssetUrl;
    CrossPromo::DisplayedAdInfo currentlyDisplayedAdInfo;
    std::atomic<bool> isDestroyed = false, isOpen = false;

private:
    engine::Task<> RunClick(AskService click, std::function<void(bool)> finished,
                            std::function<void(std::string)> failed);

    std::atomic<bool> impressionTracked = false;
};

}  // namespace Quorvane::CrossPromo
