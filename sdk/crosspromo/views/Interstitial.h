#pragma once
#include "sdk/crosspromo/views/FullscreenAd.h"

namespace Quorvane::CrossPromo {

/// A page between two parts of the game.
class Interstitial : public FullscreenAd {
public:
    /// The paths are those of the page and of the video in it; either may be empty.
    Interstitial(std::string identifier, std::string localHostAssetUrl, std::string localContentAssetUrl,
                 CrossPromo::DisplayedAdInfo adInfo)
        : FullscreenAd(AdUnit::Interstitial, std::move(identifier), std::move(localHostAssetUrl),
                       std::move(localContentAssetUrl), std::move(adInfo)) {}

    void Click() override;
    void Click(const std::string& appId, const std::vector<std::string>& clickEndpoints) override;
    /// For the page's end: it doesn't close the page.
    void Hide() override;
    void OnPageClosed(const std::string&) override { Hide(); }

protected:
    Library GetLibrary() const override;
};

}  // namespace Quorvane::CrossPromo
