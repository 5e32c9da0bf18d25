/*
 * Answers for ads by looking up the controller of an ad unit and handing the question on to it.
 * Where no placement is named, the unit's default comes from the settings; when the app is
 * offline, the offline queue steps in. The service also keeps the last known advertising id,
 * filters promoted apps and fetches selector data from the waterfall source. Methods that wait
 * hold their own references, since the service can stop or go away in the meantime.
 */
#include "sdk/crosspromo/core/CrossPromoService.h"

#include <algorithm>
#include <typeindex>

#include "engine/core/Describe.h"
#include "sdk/crosspromo/core/IFullscreenAdController.h"
#include "sdk/crosspromo/icons/InteractiveIcon.h"
#include "sdk/crosspromo/icons/InteractiveIconsController.h"
#include "sdk/crosspromo/views/Banner.h"
#include "sdk/crosspromo/views/BannerController.h"
#include "sdk/crosspromo/views/EmbeddedSquare.h"
#include "sdk/crosspromo/views/EmbeddedSquareController.h"
#include "sdk/crosspromo/views/Interstitial.h"
#include "sdk/crosspromo/views/InterstitialController.h"
#include "sdk/crosspromo/views/MoreGames.h"
#include "sdk/crosspromo/views/MoreGamesController.h"
#include "sdk/crosspromo/views/Rewarded.h"
#include "sdk/crosspromo/views/RewardedController.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

using engine::Task;

namespace Quorvane::CrossPromo {

using InteractiveIcons::InteractiveIcon;
using InteractiveIcons::InteractiveIconsController;

// The controllers exist from construction on, but they are initialized only when the service
// starts.
CrossPromoService::CrossPromoService()
    : controllers{{AdUnit::EmbeddedSquare, std::make_shared<EmbeddedSquareController>()},
                  {AdUnit::Interstitial, std::make_shared<InterstitialController>()},
                  {AdUnit::Banner, std::make_shared<BannerController>()},
                  {AdUnit::Rewarded, std::make_shared<RewardedController>()},
                  {AdUnit::MoreGames, std::make_shared<CrossPromo::MoreGamesController>()},
                  {AdUnit::InteractiveIcon, std::make_shared<InteractiveIconsController>()}} {}

// Matches the exact class: a class derived from Banner is not taken for Banner and throws.
AdUnit CrossPromoService::UnitOf(const std::type_info& adClass) {
    static const std::map<std::type_index, AdUnit> units{{typeid(Banner), AdUnit::Banner},
                                                         {typeid(EmbeddedSquare), AdUnit::EmbeddedSquare},
                                                         {typeid(Interstitial), AdUnit::Interstitial},
                                                         {typeid(Rewarded), AdUnit::Rewarded},
                                                         {typeid(MoreGames), AdUnit::MoreGames},
                                                         {typeid(InteractiveIcon), AdUnit::InteractiveIcon}};
    const auto found = units.find(adClass);
    if (found != units.end()) return found->second;
    throw std::invalid_argument("Unsupported ad type: " + engine::Types::ReadableName(adClass));
}

std::shared_ptr<IAdUnitController> CrossPromoService::GetAdUnitController(AdUnit adUnit) const {
    const auto found = controllers.find(adUnit);
    return found != controllers.end() ? found->second : throw std::out_of_range("adUnit");
}

// The pointer leads into the settings node, which a stop releases, so it is not for keeping.
const AdUnitConfiguration* CrossPromoService::GetAdUnitConfiguration(AdUnit adUnit) const {
    return configNode ? &configNode->GetAdUnitConfiguration(adUnit) : nullptr;
}

// Only swaps the entry; neither the old nor the new controller is started or stopped here.
void CrossPromoService::SetAdUnitController(AdUnit adUnit, std::shared_ptr<IAdUnitController> controller) {
    controllers[adUnit] = std::move(controller);
}

std::string CrossPromoService::DefaultPlacement(AdUnit adUnit) const {
    const AdUnitConfiguration* configuration = GetAdUnitConfiguration(adUnit);
    return configuration ? configuration->defaultPlacementIdentifier : "";
}

bool CrossPromoService::IsAdAvailable(AdUnit adUnit) {
    return IsAdAvailable(adUnit, DefaultPlacement(adUnit));
}

// Offline, the placement is replaced by the offline queue, but an empty one is refused first, so a
// unit without a default reports no ad even then.
bool CrossPromoService::IsAdAvailable(AdUnit adUnit, const std::string& placement) {
    if (placement.empty()) return false;
    return GetAdUnitController(adUnit)->IsAdAvailableForPlacement(
        IsAppOffline() ? CrossPromoConfigNode::OfflineQueueName : placement);
}

std::shared_ptr<IAd> CrossPromoService::GetAd(AdUnit adUnit) {
    return GetAd(adUnit, DefaultPlacement(adUnit));
}

// Two signs of being offline are used. Without a reachable network only the offline queue is
// asked. With one, the placement comes first, and the offline queue follows only if that gave
// nothing while IsAppOffline still says true.
std::shared_ptr<IAd> CrossPromoService::GetAd(AdUnit adUnit, const std::string& placement) {
    const auto controller = GetAdUnitController(adUnit);
    const std::string offline = CrossPromoConfigNode::OfflineQueueName;
    if (NetworkHandler::IsNetworkNotReachable()) return controller->GetAdForPlacement(offline);
    const auto ad = controller->GetAdForPlacement(placement);
    // Just back on the network there is still only what `IsAdAvailable` has promised.
    return ad || !IsAppOffline() ? ad : controller->GetAdForPlacement(offline);
}

// Controllers that do not implement the fullscreen interface count as showing nothing.
bool CrossPromoService::IsFullscreenAdCurrentlyDisplayed() const {
    return std::ranges::any_of(controllers, [](const auto& entry) {
        const auto* fullscreen = dynamic_cast<const IFullscreenAdController*>(entry.second.get());
        return fullscreen && fullscreen->IsCurrentlyDisplayingFullscreenAd();
    });
}

bool CrossPromoService::IsAppOffline() const {
    return NetworkHandler::Offline;
}

Task<std::string> CrossPromoService::GetAdvertisingId() {
    auto* service = Core::GetService<AdvertisingId::IAdvertisingIdService>();
    if (!service) {
        Log::Info("[CP] Advertisement service was not available.");
        co_return cachedAdvertisingId;
    }
    // Lives through the wait, after which this object may be gone; members are touched again only
    // once it has been checked.
    const auto kept = self;
    const AdvertisingId::AdvertisingIdInfo info = co_await service->GetAdvertisingIdInfoAsync();
    if (!kept) co_return std::string();
    // An unsupported, failed or empty answer keeps the id from before.
    if (info.IsSupported && info.ErrorMessage.empty() && !info.Id.empty()) cachedAdvertisingId = info.Id;
    co_return cachedAdvertisingId;
}

// The stored id is hidden, not erased, so a consent granted later brings it back without a new
// request. Without a consent service there is no restriction.
std::string CrossPromoService::CachedAdvertisingId() const {
    using namespace Privacy;
    const auto* consents = Core::GetService<IConsentService>();
    const bool isAllowed =
        !consents || consents->GetFirstConsent(ConsentType::AdvertisingIdentifier).Status == ConsentStatus::Granted;
    return isAllowed ? cachedAdvertisingId : NoAdvertisingId;
}

Task<std::optional<SelectorData>> CrossPromoService::GetPatternSelectorDataAsync(
    AdUnit adUnit, engine::CancelToken token, std::optional<engine::TimeSpan> timeout) {
    return GetPatternSelectorDataAsync(adUnit, DefaultPlacement(adUnit), std::move(token), timeout);
}

Task<std::optional<SelectorData>> CrossPromoService::GetPatternSelectorDataAsync(
    AdUnit adUnit, std::string queueName, engine::CancelToken token, std::optional<engine::TimeSpan> timeout) {
    // The copy keeps the source alive through the wait, even if the service replaces its own; no
    // member is used after the wait.
    const std::shared_ptr<IWaterfallsSource> source = waterfallsSource;
    if (!source) {
        Log::Error("[CP] Waterfall source is not initialized.");
        co_return std::nullopt;
    }
    PrepareQueues();  // gives the source its settings
    const std::optional<SelectorData> data =
        co_await source->GetPatternSelectorDataAsync(adUnit, queueName, token, timeout);
    if (!data)
        Log::WarningFormat("[CP] Waterfall source returned null selector data for ad unit {0} and queue {1}.", adUnit,
                           queueName);
    co_return data;
}

bool CrossPromoService::CanShowAd(const AdFilterArgs& args) const {
    return !adFilter || adFilter->IsTargetAppNotInstalled(args);
}

// An ad with ignoreWhitelist passes without asking the filter. Otherwise the one identifier fills
// both id fields, so the filter finds it in either.
bool CrossPromoService::CanShowAd(const AdData& adData) const {
    if (adData.ignoreWhitelist) return true;
    AdFilterArgs args;
    args.bundleId = args.numericId = adData.internalIdentifier;
    args.name = adData.name;
    return CanShowAd(args);
}

// Consent and advertising id appear only in the start order, not as required: the methods above go
// on without them.
DESCRIBE(CrossPromoService, ICoreService) {
    MARK(RequiredServicesAttribute{"Quorvane.Assets.IAssetsService"});
    MARK(InitializeAfterServicesAttribute{"Quorvane.Privacy.IConsentService",
                                          "Quorvane.AdvertisingId.IAdvertisingIdService",
                                          "Quorvane.Metadata.IApplicationMetadataService"});
}

}  // namespace Quorvane::CrossPromo
