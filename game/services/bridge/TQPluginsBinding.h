#pragma once
#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/services/bridge/RemoteValue.h"
#include "sdk/ads/core/IBannerController.h"
#include "sdk/ads/core/IInterstitialController.h"
#include "sdk/ads/core/IRewardedController.h"

/// The game's gateway to the SDK: starts it, plays rewarded videos and paces interstitials and the banner.
/// A new bridge is made with each load of the main scene; what must outlive a run is static.
class TQPluginsBinding : public Utils::SceneSingleton<TQPluginsBinding> {
public:
    /// What a rewarded video pays for. The member's name is the ad placement, too.
    enum class BonusType : int32_t {
        none = -1,
        result_page = 0,
        upgrade_engine = 1,
        upgrade_boost = 2,
        upgrade_bonus = 3,
        offline_earnings = 4,
        try_car = 5,
        live_ops_result = 6,
        live_ops_unlocked = 7,
        try_level = 8,
        mystery_box = 9,
        unlock_level = 10,
        unlock_car = 11,
        chunk_picker = 12,
        tablet_chunk = 13,
        fortune_Wheel = 14,
        coins_store = 15,
        specialHit = 16,
        more_income = 17,
        more_games = 18,
        gems_store = 19,
        game_revive = 20
    };
    using InitializationDelegate = engine::Handler<>;
    using Action = std::function<void()>;

    // Readiness
    /// Each bridge raises it once: remote configuration has come, or has failed to.
    static inline engine::Static<engine::Event<>> InitializationEvent;
    static inline engine::Static<bool> IsInitialized{false};  ///< the SDK is up: ads can be asked for
    /// This version is newer than the store's, or nobody knows yet.
    static inline engine::Static<bool> isInReview{true};
    static constexpr bool showDebugLog = false;

    /// The scene's bridge; null after an error line without one.
    static TQPluginsBinding* Instance();
    /// Remote configuration has been fetched.
    static bool IsReady() { return Utils::RemoteValue::IsRemoteConfigLoaded(); }
    static bool IsInReview() { return isInReview; }

    // Rewarded videos
    static inline engine::Static<int> RewardVideoShowCounter{0};  ///< paid by watching, in this process
    static inline engine::Static<int> resultScreenRewardVideoCounter{0};
    static inline engine::Static<bool> wasWatchedVideoOnResultPage{false};

    bool firstRVForFree = false;      ///< the first run's result needs no video
    int RV_FREE_REWARD_INTERVAL = 0;  ///< paid results until the next free one; 0: none is free

    /// After the reward; with whether a ticket paid for it.
    static inline engine::Static<engine::Event<BonusType, bool>> VideoRewardedEvent;

    static bool IsVideoAvailable(BonusType bonus);
    /// A ticket replaces the video. Who asks says what is paid: one of the two actions follows, in any case and only
    /// once.
    static void ShowVideo(BonusType bonus, Action reward = {}, Action refusal = {});
    /// The result page pays without a video.
    bool ItsFreeRV() const;
    static void ResetResultScreenVideoCounter() { resultScreenRewardVideoCounter = 0; }
    void ShowWaitingScreen();
    void HideWaitingScreen();

    // Interstitials
    static inline engine::Static<engine::Event<>> InterstitialWaitingFlowStartEvent, InterstitialWaitingFlowStopEvent;
    static inline engine::Static<bool> showInterstitialAd{
        false};  ///< an unforced one is due; this game forces all of its own
    static inline engine::Static<bool> isInterstitialsInited{false};         ///< the start delay has been read
    static inline engine::Static<bool> itsFreeOfInterstitials{true};         ///< the first games are not used up
    static inline engine::Static<int> interstitialIntervalShowCounter{0};    ///< games since the last one
    static inline engine::Static<double> interstitialIntervalShowTime{0.0};  ///< real time of the next one
    static inline engine::Static<bool> interstitialShownAtLeastOnce{false};
    static inline engine::Static<bool> isInterstitialWaitingScreen{false};
    /// One was started and has not ended. It may outlast its bridge: the main scene loads anew behind the ad.
    static inline engine::Static<bool> wasShowedInterstitial{false};

    // Defaults; remote configuration may replace them.
    int END_AD_FREE_GAMES = 1;                                   ///< on the first launch
    int END_AD_INTERVAL = 1;                                     ///< games
    float END_AD_TIME_INTERVAL = 65;                             ///< seconds
    float END_AD_START_TIME_INTERVAL = 0;                        ///< seconds
    bool END_AD_DEPENDENCY = true;                               ///< "and" is as good as "AND"
    bool END_AD_BLOCK_BANNER = true;                             ///< no banner before the first interstitial
    bool interstitialIntervalDependencyAND = true;               ///< games and seconds must both have passed
    bool disableAllAds = false;                                  ///< banners and interstitials
    engine::Ref<engine::SceneObject> blockInputForInterstitial;  ///< optional

    /// Whether an ad break should begin at the end of this run.
    bool CanTryShowInterstitialAd();
    /// Counts the game and shows one if the rules allow it.
    bool TryShowInterstitialAd(bool force);
    static void IncrementInterstitialShowCounter() { ++interstitialIntervalShowCounter; }
    bool CanShowInterstitial(bool canShowNext) const;
    bool IsInterstitialReady();
    bool ShowInterstitialAd(bool showWaitingScreen);
    void ResetInterstitial(bool counter, bool time);
    void ForceInterstitialOnNextShow(bool resetAlsoTime);

    // The banner
    static inline engine::Static<engine::Event<>> BannerDisplayEvent, BannerHideEvent;
    /// False when none may show now.
    bool ShowBanner();
    void HideBanner();

    // The phone
    std::string storeHost = "store.example.invalid";  ///< of the review page

    void RegisterPush();
    void DisplayAppReviewPage();
    void ShowRODO();
    static std::string ApplicationIdentifier();
    static std::string GetAppId() { return ApplicationIdentifier(); }
    static bool CanShowNativeReviewRequestOnIOS() { return false; }

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    DESCRIBED;
    using Banner = Quorvane::Advertisements::IBannerController;
    using Interstitial = Quorvane::Advertisements::IInterstitialController;
    using Rewarded = Quorvane::Advertisements::IRewardedController;

    // Null before the SDK is up and without the service.
    static Banner* BannerServiceController();
    static Interstitial* InterstitialController();
    static Rewarded* RewardedController();

    // Start
    engine::Routine StartUp();
    void StartTQSDK();
    void FollowRestart();
    void InitalizeAds();
    void ForgetAds();
    void InitializeRemoteConfigService();
    void InitializationEventHandler();
    static void ReadVersionValues();
    void HandleGameplayStart();

    // Rewarded videos
    void RequestVideo(BonusType bonus, Action reward, Action refusal);
    engine::Routine PlayVideo();
    void VideoDisplayed();
    void VideoFinished(Quorvane::Advertisements::IRewardedAdResult& result);
    void DisplayAppControllerVideoWatchedWithSuccess();
    void VideoWatchedWithSuccess(bool itsFromTicket, bool itsFromDisplayAppController);
    void VideoWatchingCanceled();
    void VideoWatchingFailed();
    void EndWithoutReward(const char* messageKey, const char* defaultMessage);
    void SilenceGame();
    void WakeGame();

    // Interstitials
    void ReadInterstitialValues();
    void PrepareBeforeInterstitial(bool showWaitingScreen);
    void ShowInterstitialWaitingScreen();
    void HideInterstitialWaitingScreen();
    engine::Routine InterstitialWaitingScreen();
    void InterstitialClick();
    void InterstitialShowSuccessful();
    void InterstitialShowFail();
    void InterstitialFinished(Quorvane::Advertisements::IInterstitialAdResult& result);
    void DisplayAppControllerInterstitialClose() { CloseInterstitial(false); }
    void CloseInterstitial(bool isSuccess);
    void BannerDisplay() { BannerDisplayEvent.Raise(); }

    BonusType bonusType = BonusType::none;  ///< of the video under way
    Action videoReward, videoRefusal;
    BoardManager::Visit waitingScreen;

    // While the game stands still behind a video.
    bool isSilent = false;
    float timeScaleBefore = 1;
    bool keptScreenOnBefore = false;
};
