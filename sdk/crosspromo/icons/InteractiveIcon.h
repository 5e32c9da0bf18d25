#pragma once
#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/core/IAd.h"
#include "sdk/crosspromo/icons/IconDisplay.h"

namespace Quorvane::CrossPromo::InteractiveIcons {

class InteractiveIconsController;

/// A small picture of another app that the game shows on its own screens. Main thread only, its events too.
class InteractiveIcon : public IAd, public std::enable_shared_from_this<InteractiveIcon> {
public:
    /// `asset`: path of the picture.
    InteractiveIcon(std::string id, std::string asset, CrossPromo::DisplayedAdInfo adInfo,
                    std::weak_ptr<InteractiveIconsController> controller);

    const std::string& Id() const { return id; }
    const std::string& PromotedAppId() const { return adInfo.promotedAppId; }
    engine::Texture* Tex() const { return iconDisplay ? iconDisplay->Tex.Get() : nullptr; }  ///< changes while it moves
    bool IsReady() const { return Tex() != nullptr; }
    bool HasFailed() const { return hasFailed; }  ///< there will be no picture
    bool IsVisible() const { return isVisible; }
    bool IsUnloaded() const { return isUnloaded; }

    std::shared_ptr<IAdInfo> DisplayedAdInfo() override { return adInfo.Copy(); }
    void Show() override;  ///< loads the picture
    void Click() override;
    void Hide() override;
    void Destroy() override;
    void Impress() override;
    void AddTrackingParam(const std::string& key, const std::string& value) override;

private:
    void OnLoaded(bool success);
    static engine::Task<> FollowClick(std::shared_ptr<InteractiveIcon> self);

    const std::string id, asset;
    CrossPromo::DisplayedAdInfo adInfo;
    std::weak_ptr<InteractiveIconsController> controller;
    std::unique_ptr<InteractiveIconsUI::IconDisplay> iconDisplay;
    bool impressionTracked = false, isVisible = false, isUnloaded = false, hasFailed = false;
};

}  // namespace Quorvane::CrossPromo::InteractiveIcons
