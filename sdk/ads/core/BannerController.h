#pragma once
#include "sdk/ads/core/AdEvents.h"
#include "sdk/ads/core/AdUnitController.h"
#include "sdk/ads/core/IBannerController.h"

namespace Quorvane::Advertisements::Banners {

/// Chooses its provider anew from time to time while it is shown, so that a better one can take over, and gives way to
/// full-screen ads.
class BannerController : public AdUnitController<IBannerAdResult>,
                         public IBannerController,
                         public Events::IAdEventHandler<Events::FullscreenAdShownEvent>,
                         public Events::IAdEventHandler<Events::FullscreenAdHiddenEvent> {
public:
    BannerController();
    ~BannerController() override;

    using AdUnitController::Prepare;
    /// Only notes the placement: a provider is prepared when it is chosen for a show, and after a failure.
    void Prepare(const std::string& placement = DefaultPlacement) override { currentPlacement = placement; }
    /// While a full-screen ad is shown, the banner comes back after it all the same.
    void Hide() override;
    void Destroy() override;

    void OnAdEvent(Events::FullscreenAdShownEvent) override;
    void OnAdEvent(Events::FullscreenAdHiddenEvent) override;

protected:
    std::shared_ptr<IAdResult> GetDefaultResult() const override;
    /// Keeps the provider and stays in show.
    void HandleFinish(std::shared_ptr<IAdResult> result) override;
    engine::Task<> ShowAsync(std::string placement) override;
    void ShowInternal(const std::string& placement) override;
    void PrepareAgain(const std::string& placement) override;

private:
    void OnCoreReady();
    void OnCoreStopped();
    void OnApplicationFocus(bool isFocused);

    engine::Task<> SwapTimer(std::string placement, engine::CancelToken token);
    engine::Task<> ShowBannerAsync(std::string placement, engine::CancelToken token);
    void SwitchTo(const std::shared_ptr<IAdUnitProvider>& provider);
    void HandleBannerProviderStateChanged(AdState state);
    void HideExcluding(const IAdUnitProvider* toExclude);

    void CancelSwapTimer();
    void ClearShowGuardState() { isCurrentlyShowing = isShowPending = false; }

    int refreshTime;  ///< milliseconds
    bool destroyBannersOnFocusLost;
    bool wasBannerShown = false;  ///< the game wants it on the screen
    bool isFullscrenAdShown = false;
    std::optional<engine::CancelSource> cts;  ///< of the running swap timer
};

}  // namespace Quorvane::Advertisements::Banners
