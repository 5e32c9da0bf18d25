#pragma once
#include "sdk/crosspromo/views/FullscreenAd.h"

namespace Quorvane::CrossPromo {

/// A page that pays the player for watching it.
class Rewarded : public FullscreenAd {
public:
    engine::Event<bool> HiddenWithResult;  ///< before `Hidden`: whether the reward is due

    /// The paths are those of the page and of the video in it; either may be empty.
    Rewarded(std::string identifier, std::string localHostAssetUrl, std::string localContentAssetUrl,
             CrossPromo::DisplayedAdInfo adInfo)
        : FullscreenAd(AdUnit::Rewarded, std::move(identifier), std::move(localHostAssetUrl),
                       std::move(localContentAssetUrl), std::move(adInfo)) {}

    bool GrantReward() const { return grantReward; }  ///< known from `HiddenWithResult` on
    /// For the page's end: it doesn't close the page.
    void HideWithResult(bool grantReward);
    void Hide() override { HideWithResult(false); }
    void OnPageClosed(const std::string& data) override;

    void Click() override;
    void Click(const std::string& appId, const std::vector<std::string>& clickEndpoints) override;

protected:
    Library GetLibrary() const override;

private:
    bool grantReward = false;
};

}  // namespace Quorvane::CrossPromo
