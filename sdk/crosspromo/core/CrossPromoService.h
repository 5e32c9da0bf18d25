#pragma once
#include <map>
#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Task.h"
#include "engine/scene/Routine.h"
#include "sdk/crosspromo/core/AssetsDownloadManager.h"
#include "sdk/crosspromo/core/CrossPromoConfigNode.h"
#include "sdk/crosspromo/core/IAdFilter.h"
#include "sdk/crosspromo/core/IAdUnitController.h"
#include "sdk/crosspromo/core/IMoreGamesController.h"
#include "sdk/crosspromo/core/SelectorData.h"
#include "sdk/crosspromo/tracking/IClickTarget.h"
#include "sdk/crosspromo/tracking/IImpressionTarget.h"
#include "sdk/crosspromo/waterfall/IWaterfallsSource.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::CrossPromo {

/// Offers the maker's other apps: fetches their ads, hands them out and reports what becomes of them.
/// Main thread only, but for `ExecuteImpression` and `ExecuteClickAsync`: they do their work there whoever calls them.
class CrossPromoService : public ICoreService, public engine::Object {
public:
    static constexpr const char* NoAdvertisingId = "00000000-0000-0000-0000-000000000000";

    CrossPromoService();

    /// False also after a start without usable settings.
    bool IsInitialized() const override { return isInitialized; }
    void Initialize() override;
    void Deinitialize() override;

    /// Without a placement: the unit's default one.
    bool IsAdAvailable(AdUnit adUnit);
    bool IsAdAvailable(AdUnit adUnit, const std::string& placement);
    /// Null without any.
    std::shared_ptr<IAd> GetAd(AdUnit adUnit);
    std::shared_ptr<IAd> GetAd(AdUnit adUnit, const std::string& placement);

    /// The same by class: Banner, EmbeddedSquare, Interstitial, Rewarded, MoreGames or InteractiveIcon.
    /// Any other throws `std::invalid_argument`.
    template <class T>
    bool IsAdAvailable() {
        return IsAdAvailable(UnitOf(typeid(T)));
    }
    template <class T>
    bool IsAdAvailable(const std::string& placement) {
        return IsAdAvailable(UnitOf(typeid(T)), placement);
    }
    template <class T>
    std::shared_ptr<T> GetAd() {
        return std::dynamic_pointer_cast<T>(GetAd(UnitOf(typeid(T))));
    }
    template <class T>
    std::shared_ptr<T> GetAd(const std::string& placement) {
        return std::dynamic_pointer_cast<T>(GetAd(UnitOf(typeid(T)), placement));
    }
    /// Always `count` entries; null where no ad came.
    template <class T>
    std::vector<std::shared_ptr<T>> GetAdsInBulk(int count) {
        std::vector<std::shared_ptr<T>> ads(count);
        for (auto& ad : ads) ad = GetAd<T>();
        return ads;
    }

    /// Requests the ads of all placements, once in each run of the service.
    void PrepareQueues();
    bool IsFullscreenAdCurrentlyDisplayed() const;
    bool IsAppOffline() const;
    /// The last one known; all zeros before.
    engine::Task<std::string> GetAdvertisingId();

    /// What the server says with the unit's queue; nothing when it says nothing in time.
    engine::Task<std::optional<SelectorData>> GetPatternSelectorDataAsync(AdUnit adUnit, engine::CancelToken token,
                                                                          std::optional<engine::TimeSpan> timeout = {});
    engine::Task<std::optional<SelectorData>> GetPatternSelectorDataAsync(AdUnit adUnit, std::string queueName,
                                                                          engine::CancelToken token,
                                                                          std::optional<engine::TimeSpan> timeout = {});

    /// Whether the app may be offered on this device.
    bool CanShowAd(const AdFilterArgs& args) const;
    bool CanShowAd(const AdData& adData) const;

    void ExecuteImpression(AdUnit adUnit, std::shared_ptr<IAdInfo> info, bool doAdvanceQueue);
    void ExecuteImpression(std::shared_ptr<IAdInfo> adInfo, std::vector<std::string> impressionEndpoints,
                           bool processUrls = true);
    /// True when some click target has dealt with it.
    engine::Task<bool> ExecuteClickAsync(AdUnit adUnit, std::shared_ptr<IAdInfo> info);
    engine::Task<bool> ExecuteClickAsync(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo, std::string appId,
                                         std::vector<std::string> eventEndpoints);

    /// Throws `std::out_of_range` for anything but the six units.
    std::shared_ptr<IAdUnitController> GetAdUnitController(AdUnit adUnit) const;
    /// Null while the service has no settings.
    const AdUnitConfiguration* GetAdUnitConfiguration(AdUnit adUnit) const;
    /// For tests: another controller answers for the unit from now on.
    void SetAdUnitController(AdUnit adUnit, std::shared_ptr<IAdUnitController> controller);

    const std::shared_ptr<IWaterfallsSource>& WaterfallsSource() const { return waterfallsSource; }
    /// What may be told others: all zeros also unless the player lets the id be used.
    std::string CachedAdvertisingId() const;
    const std::shared_ptr<IAdFilter>& AdFilter() const { return adFilter; }  ///< may be null
    CrossPromo::AssetsDownloadManager& AssetsDownloadManager() const { return *assetsDownloadManager; }

private:
    using ClickTargets = std::multimap<float, std::shared_ptr<IClickTarget>>;  // by minus priority
    using AskClickTarget = std::function<engine::Task<bool>(IClickTarget&)>;

    static AdUnit UnitOf(const std::type_info& adClass);
    /// Empty without settings.
    std::string DefaultPlacement(AdUnit adUnit) const;

    void StartTargets();
    void StartControllers();
    std::shared_ptr<IMoreGamesController> MoreGamesController() const;

    void StartRefreshLoop();
    static engine::Routine RefreshLoop(engine::Ref<CrossPromoService> self, double seconds);
    void RefreshQueues();

    engine::Task<> Impress(AdUnit adUnit, std::shared_ptr<IAdInfo> info, bool doAdvanceQueue);
    engine::Task<> Impress(std::shared_ptr<IAdInfo> adInfo, std::vector<std::string> endpoints, bool processUrls);
    engine::Task<bool> Click(AskClickTarget ask);
    static engine::Task<> AskClickTargets(ClickTargets targets, AskClickTarget ask, engine::Completion<bool> isDone);

    const engine::Ref<CrossPromoService> self = this;  // other threads may copy it, but not make one
    std::shared_ptr<CrossPromoConfigNode> configNode;
    std::map<AdUnit, std::shared_ptr<IAdUnitController>> controllers;
    std::shared_ptr<IWaterfallsSource> waterfallsSource;
    std::string cachedAdvertisingId = NoAdvertisingId;
    std::vector<std::shared_ptr<IImpressionTarget>> impressionTargets;  // by falling priority
    ClickTargets clickTargets;
    std::shared_ptr<IAdFilter> adFilter;
    const std::shared_ptr<CrossPromo::AssetsDownloadManager> assetsDownloadManager =
        std::make_shared<CrossPromo::AssetsDownloadManager>();
    engine::RoutineHandle waterfallRefreshLoop;
    bool areQueuesPrepared = false;
    bool isInitialized = false;
};

}  // namespace Quorvane::CrossPromo
