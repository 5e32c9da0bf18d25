#pragma once
#include "sdk/crosspromo/views/WebViewAd.h"

namespace Quorvane::CrossPromo {

/// A strip over the game, drawn by the web-view library. It can be shown again after hiding.
class Banner : public WebViewAd {
public:
    /// The paths are those of the page and of the picture in it.
    Banner(std::string identifier, std::string localHostAssetUrl, std::string localContentAssetUrl,
           CrossPromo::DisplayedAdInfo adInfo);

    void Show() override;
    void Click() override;
    void Hide() override;
    void Destroy() override;

    // For the controller, on the library's thread.
    void OnBannerExecuted(bool success);
    void OnOverridden();
};

}  // namespace Quorvane::CrossPromo
