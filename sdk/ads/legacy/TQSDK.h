#pragma once
#include <optional>

#include "engine/core/Containers.h"
#include "engine/core/Static.h"
#include "engine/core/Task.h"
#include "engine/core/Values.h"
#include "engine/scene/Component.h"

namespace Quorvane::Advertisements {
class IAdUnitControllerBase;
class IAdvertisementsService;
class IBannerController;
class IInterstitialController;
class IRewardedController;
}  // namespace Quorvane::Advertisements
namespace Quorvane::Privacy {
class IConsentService;
}

namespace Halvorn::DozirIzurav {

/// The entrance that older games know the SDK by; each operation passes on to a service. Main thread only.
/// The events come once `StartTQSDK` has made the component; the operations need no start.
class TQSDK : public engine::Component {
    template <class... Args>
    using StaticEvent = engine::Static<engine::Event<Args...>>;
    using IAdvertisementsService = Quorvane::Advertisements::IAdvertisementsService;
    using IBannerController = Quorvane::Advertisements::IBannerController;
    using IInterstitialController = Quorvane::Advertisements::IInterstitialController;
    using IRewardedController = Quorvane::Advertisements::IRewardedController;

public:
    using Data = engine::Map<std::string, engine::Value>;

    static constexpr const char* NoAdsKey = "TQSDK_NO_ADS";
    static constexpr const char* ConfigExceptionMessage =
        "Configuration from TQSDK is no longer supported. Use Core.Config instead.";
    static constexpr const char* Advertisements = "Please use Advertisements";

    // A video ends in one of the first three: watched to the end, closed early, not shown.
    static inline StaticEvent<> VideoSuccessEvent, VideoCancelEvent, VideoFailEvent, VideoDisplayEvent, VideoClickEvent;
    static inline StaticEvent<> InterstitialCloseEvent, InterstitialDisplayEvent, InterstitialClickEvent,
        InterstitialFailEvent;
    static inline StaticEvent<> BannerDisplayEvent;  ///< also when it could not be shown

    // Deprecated.
    static inline StaticEvent<> InitializationStartEvent, FbInitComplete, BackFromBackgroundEvent;
    static inline StaticEvent<Data> ReceivedConversionData;  ///< never raised

    /// Starts it when needed; null once the game has ended.
    static TQSDK* Instance();
    static void StartTQSDK();

    // Null without the service.
    static IAdvertisementsService* AdService();
    static IInterstitialController* InterstitialController();
    static IRewardedController* RewardedController();
    static IBannerController* BannerController();
    Quorvane::Privacy::IConsentService* consentService() const;

    static void ShowRewarded(const std::string& placement);
    static void ShowInterstitial(const std::string& placement);
    static void ShowBanner(const std::string& placement = "default_banner");
    static void HideBanner();
    /// A "no" starts to load one, also while ads are off.
    static bool IsRewardedReady(const std::string& placement, bool withCP);
    static bool IsInterstitialReady(const std::string& placement);
    /// Turns the operations above off that show, hide or load, whatever the flag: true for good, false for this run.
    static void DisableAds(bool flag);
    /// What an ad in the game's world has earned, in millionths.
    static void TrackImmersiveAd(int64_t adValue);
    static void ShowWifiSettings();

    [[deprecated("InterstitialController")]] static void StartCachingInterstitial();
    [[deprecated("IAttributionService")]] static void SetCustomUserId(const std::string& customUserId);
    [[deprecated("Core::IsInitialized")]] static bool InitializationComplete();
    /// Or will never have any.
    [[deprecated("IAttributionService")]] static bool HasConversionData();
    [[deprecated("IAttributionService")]] static std::optional<Data> ConversionData();
    [[deprecated("IConsentService")]] static engine::Task<> ShowConsent();
    [[deprecated("IConsentService")]] void ShowIdfaPopupInReview();
    [[deprecated("ITesterGUIService")]] static void ShowFPSCounter(int x, int y);
    [[deprecated("ITesterGUIService")]] static void HideFPSCounter();
    [[deprecated]] static void SetReviewMode(bool) {}
    [[deprecated("SystemLocaleProvider")]] static std::string GetDeviceRegion();

    // These only throw std::logic_error.
    [[deprecated("Core::Config")]] static std::string GetParameter(const std::string& key);
    [[deprecated("Core::Config")]] static std::string GetLocalParameter(const std::string& key);
    [[deprecated("IAdvertisementsService")]] static void ShowMoreGames();
    [[deprecated]] static bool IsRewardedShowed();
    [[deprecated]] static void TrackNoRewardedVideo(const std::string& placement);
    [[deprecated]] static std::string GetAppId();

    void OnPause(bool paused) override;

private:
    void OnCoreInitialization();
    void OnCoreDeinitialization();

    static inline engine::Static<engine::Ref<TQSDK>> instance;
    static inline engine::Static<bool> noAds = false;

    std::shared_ptr<void> binding;  ///< to the events of the running services
};

}  // namespace Halvorn::DozirIzurav
