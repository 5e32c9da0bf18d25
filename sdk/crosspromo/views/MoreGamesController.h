#pragma once
#include <atomic>

#include "engine/core/Static.h"
#include "sdk/crosspromo/core/IAdUnitController.h"
#include "sdk/crosspromo/core/IFullscreenAdController.h"
#include "sdk/crosspromo/core/IMoreGamesController.h"
#include "sdk/crosspromo/views/MoreGames.h"

namespace Quorvane::CrossPromo {

class CrossPromoService;

/// Shows the one page with all other apps, and reports what the player sees and taps there. The advertisements have a
/// unit of the same name for it (`provider`), and the game a button.
class MoreGamesController : public IAdUnitController,
                            public IMoreGamesController,
                            public IFullscreenAdController,
                            public std::enable_shared_from_this<MoreGamesController> {
public:
    /// The initialized one; may be null. Any thread.
    static std::shared_ptr<MoreGamesController> Current() { return controller.load().lock(); }

    bool IsAvailable() const override { return !contentUrl.empty(); }
    /// The page for the last show.
    bool IsDownloaded() const { return !hostHtmlLocalPath.empty(); }
    void Initialize() override;
    void Deinitialize() override;
    std::shared_ptr<IAd> GetAdForPlacement(const std::string& placement) override;
    void SetWaterfallsData(std::vector<WaterfallEntry>) override {}
    bool IsAdAvailableForPlacement(const std::string&) override { return IsAvailable(); }
    void AdvanceQueue(const std::string&) override {}
    void SetMoreGamesData(const std::string& contentUrl, const AdInfos& adInfos) override;
    void SetClickTarget(std::shared_ptr<IClickTarget> target) override { clickTarget = std::move(target); }
    bool IsCurrentlyDisplayingFullscreenAd() const override { return isCurrentlyDisplayingFullscreenAd; }

    engine::Task<> ShowMoreGames();

    /// For the web-view library, on its thread.
    static void HandleAdEvent(const std::string& adId, const std::string& eventId, const std::string& data);

private:
    static constexpr const char* LogPreamble = "[MoreGamesController] ";
    static constexpr const char* WhitelistKey = "$whitelist_0$";

    /// Gives the local path of the page.
    engine::Task<std::string> DownloadPage() const;
    void OpenPage();
    std::string AppsNotToOffer() const;
    void OnShowFailed();

    // On the library's thread.
    void OnAdEvent(const std::string& adId, const std::string& eventId, const std::string& data);
    void OnShown(bool success);
    void OnHidden();
    void OnClick(const std::string& data);
    void OnImpression(const std::string& data);

    engine::Task<> HandleClick(std::string productId);
    void HandleImpressions(const std::vector<std::string>& productIds);

    static inline engine::Static<std::atomic<std::weak_ptr<MoreGamesController>>> controller;

    // Main thread only.
    engine::Ref<CrossPromoService> service;
    std::string contentUrl, hostHtmlLocalPath;
    AdInfos adInfos;
    std::shared_ptr<IClickTarget> clickTarget;

    std::atomic<std::shared_ptr<MoreGames>> currentAd;  ///< the last one handed out; may be null
    std::atomic<bool> isDisplaying = false;             ///< from the beginning of a show
    std::atomic<bool> isCurrentlyDisplayingFullscreenAd = false;
};

}  // namespace Quorvane::CrossPromo
