/*
 * Keeps the state that ties consent, requests and answers together for the cross-promotion queues.
 * Initialize has to come first, since it loads configNode and creates moreGamesWaterfallSource;
 * Deinitialize sets configNode back to null, which the request code takes as stopped. A queue name
 * shows up in pendingQueues while held back, in requestedQueues once its query starts and in
 * lastResponses once an answer is read. Instances must be owned by a shared_ptr, because the
 * coroutines and the consent subscription call shared_from_this.
 */
#pragma once
#include <map>
#include <set>

#include "engine/core/Static.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallQuery.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallResponse.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceConfigNode.h"
#include "sdk/crosspromo/waterfall/IMoreGamesWaterfallSource.h"
#include "sdk/crosspromo/waterfall/IWaterfallsSource.h"
#include "sdk/crosspromo/waterfall/MoreGamesWaterfallSource.h"
#include "sdk/privacy_analytics/consent/ConsentStatus.h"
#include "sdk/privacy_analytics/consent/ConsentType.h"

namespace Quorvane::CrossPromo::WaterfallSource {

/// Asks the cross-promotion server for the ads of each placement and hands them to their units. Until the player has
/// answered whether the advertising id may be used, it only asks for those shown without a connection.
class CrossPromoWaterfallSource : public IWaterfallsSource,
                                  public IMoreGamesWaterfallSource,
                                  public std::enable_shared_from_this<CrossPromoWaterfallSource> {
public:
    static constexpr const char* LogPreamble = "[CPWaterfallSource]";
    // The one queue name that is requested without waiting for the consent answer.
    static constexpr const char* OfflineQueueName = "offline";
    // Used when the chosen store target names no utmSource.
    static constexpr const char* DefaultUtm = "halvorn_crosspromo";

    // What a creative file was made for.
    static constexpr const char* EmbeddedVideoFormat = "hdEmbeddedFormat";
    // HD banners are preferred; SD ones are used only if the app has no HD banner.
    static constexpr const char* HdBannerFormat = "hdBannerFormat";
    static constexpr const char* SdBannerFormat = "sdBannerFormat";
    // The formats without Landscape in their name serve portrait screens, and landscape screens
    // for which the app has no landscape file. Pages and videos fall back separately.
    static constexpr const char* HtmlInterstitialFormat = "htmlInterstitialFormat";
    static constexpr const char* VideoInterstitialFormat = "videoInterstitialFormat";
    static constexpr const char* HtmlInterstitialFormatLandscape = "htmlInterstitialFormatLandscape";
    static constexpr const char* VideoInterstitialFormatLandscape = "videoInterstitialFormatLandscape";
    static constexpr const char* HtmlRewardedFormat = "htmlRewardedFormat";
    static constexpr const char* VideoRewardedFormat = "videoRewardedFormat";
    static constexpr const char* HtmlRewardedFormatLandscape = "htmlRewardedFormatLandscape";
    static constexpr const char* VideoRewardedFormatLandscape = "videoRewardedFormatLandscape";
    // The three icon formats are tried in this order, and the first with a file wins.
    static constexpr const char* GifInteractiveIconsFormat = "gifInteractiveIconFormat";
    static constexpr const char* BigInteractiveIconsFormat = "bigInteractiveIconsFormat";
    static constexpr const char* SmallInteractiveIconsFormat = "smallInteractiveIconsFormat";

    /// The last answer of each queue as it came; nothing after a failed request.
    static inline engine::Static<std::map<std::string, std::optional<std::string>>> CachedWaterfallsResponsesDict;

    // Turns true with the first answer that is read and processed while configured, not with
    // Initialize, and even if that answer holds no ads.
    bool IsInitialized() const override { return isInitialized; }
    void Initialize(GetAdController getAdController) override;
    // An empty name is ignored. With cache set, a good answer is also written to disk and read
    // back when a later cached request fails.
    void PrepareQueueByName(const std::string& queueName, bool cache) override;
    void Deinitialize() override;
    /// Nothing is signed on this platform: an empty one.
    engine::Task<std::shared_ptr<IAdSignature>> GetSkAdNetworkSignatureAsync(std::string promotedAppId, AdUnit adUnit,
                                                                             uint16_t fidelityType) override;
    // Gives nothing for an empty name, without enabled units, on cancellation, after the timeout,
    // or when the answer has no selector data for the unit.
    engine::Task<std::optional<SelectorData>> GetPatternSelectorDataAsync(
        AdUnit adUnit, std::string queueName, engine::CancelToken token,
        std::optional<engine::TimeSpan> timeout) override;

    void AttachMoreGamesController(std::shared_ptr<IMoreGamesController> controller) override;

private:
    void OnConsentChanged(Privacy::ConsentType consentType);
    void ProcessConsentStatus(Privacy::ConsentStatus status);
    engine::Task<> FetchIdAndQuery();
    void QueryServiceForAds();

    bool HasEnabledUnits() const;
    void RequestQueueWhenAllowed(const std::string& queueName, bool cache);
    std::optional<CrossPromoWaterfallQuery> BuildQuery(const std::string& queueName) const;
    engine::Task<> QueryForAdUnitsQueue(std::string queueName, CrossPromoWaterfallQuery query, bool cache);
    void ProcessQueueResponse(const std::string& queueName, const std::string& text);
    void ProcessResponse(const CrossPromoQueue& queue, AdUnit adUnit, const std::string& waterfallId,
                         const std::string& queueName);
    /// Nothing for an app that can't be offered; the log says why.
    std::optional<WaterfallEntry> ConvertToWaterfallEntry(const QueueItem& item, AdUnit adUnit,
                                                          const std::string& waterfallId,
                                                          const std::string& queueName) const;
    // Empty when the app has no files that fit the unit.
    std::vector<Content> BuildContents(const QueueItem& item, AdUnit adUnit) const;

    GetAdController getAdController;
    std::shared_ptr<CrossPromoWaterfallSourceConfigNode> configNode;  ///< null while stopped
    // Sent as both idfa and gaid. It keeps this neutral value until an id has been fetched.
    std::string advertisingId = CrossPromoService::NoAdvertisingId;
    std::optional<std::string> idfv;  ///< other platforms have one
    std::string appId;
    // Also compared by FetchIdAndQuery after its wait, to notice a change in between.
    Privacy::ConsentStatus lastConsentStatus = Privacy::ConsentStatus::Unknown;
    // While true, the next status is handled even if it equals lastConsentStatus.
    bool isFirstConsentCallback = true;
    std::shared_ptr<MoreGamesWaterfallSource> moreGamesWaterfallSource;
    // No entry means that no answer has been read yet; an entry without a value means that the
    // answer was blank.
    std::map<std::string, std::optional<CrossPromoWaterfallResponse>> lastResponses;  ///< by queue
    // Lets GetPatternSelectorDataAsync skip a second request for a queue that is already under way
    // or answered.
    std::set<std::string> requestedQueues;
    std::set<std::string> pendingQueues;  ///< held back until the player has answered
    // True from the start and whenever the consent status is Unknown; the offline queue isn't
    // bound by it.
    bool shouldDeferNonOfflineQueueRequests = true;
    bool isInitialized = false;
};

}  // namespace Quorvane::CrossPromo::WaterfallSource
