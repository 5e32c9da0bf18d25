#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/services/promotion/CrossPromoOrder.h"
#include "game/services/world_ads/GoogleImmersiveAdsLoader.h"
#include "game/services/world_ads/GoogleImmersiveAdsPlacementAspectRatio.h"

class GadsmePointerBlockHelper;

/// Ads on objects of the levels and on boards: whether there are any, when they show and take taps, and which of them
/// are kept for the next scene.
class GoogleImmersiveAdsBinding : public Utils::SceneSingleton<GoogleImmersiveAdsBinding> {
public:
    enum class PlacementEnumType : int32_t { None = -1, PlayMenu = 0, ResultPage = 1, GamePlayObject3D = 999 };
    using Board = BoardManager::Board;

    static inline engine::Static<engine::Event<bool>> OnInitializeSuccessEvent;      ///< whether there are ads
    static inline engine::Static<engine::Event<bool>> OnSetInteractionsEvent;        ///< whether they take taps
    static inline engine::Static<engine::Event<bool>> OnSetBoardsInteractionsEvent;  ///< whether those in 3D show
    static inline engine::Static<engine::Event<PlacementEnumType>> OnForceNewRequestEvent;
    static inline engine::Static<bool> IsInitialized{false};
    static inline engine::Static<bool> LoadNewAdAfterClick{false};  ///< a clicked one isn't kept for the next scene
    static inline engine::Static<int> CountToRequestNewAd{1};       ///< scenes in which an ad shows
    static constexpr int CurrentAspectRatioIndex = 0;               ///< of `placementAspectRatios`

    engine::Ref<engine::Camera> camera;  ///< through which the network sees its ads
    std::string androidAdUnitID;         ///< of placements without one of their own; empty: no ads
    /// Registered in debug mode: real ads must not be tapped in tests.
    std::string testDeviceID = "00000000000000000000000000000000";
    std::vector<Board> boards{Board::playMenu, Board::playMenuRevive, Board::gamePlay, Board::gamePlayLO,
                              Board::liveOps_playMenu};                             ///< on which ads in 3D show
    std::vector<GoogleImmersiveAdsPlacementAspectRatio> placementAspectRatios{{}};  ///< the first is asked for
    CrossPromoOrder::Apps crossPromoOrder;

    bool IsGoogleImmersiveAdsEnabled = false;
    bool IsDebugEnabled = false;

    static std::string AdUnitID();
    /// The shape to ask for.
    static GoogleImmersiveAdsPlacementAspectRatio CurrentAspectRatio();
    /// 0 without any.
    float CurrentAspectRatioValue() const {
        return placementAspectRatios.empty() ? 0 : placementAspectRatios.front().AspectRatio();
    }
    size_t MaxAspectRatios() const { return placementAspectRatios.size(); }
    /// The first one stays.
    void IncreaseAspectRatioIndex() {}
    bool CanUseCrossPromo() const { return IsGoogleImmersiveAdsEnabled; }

    void SetInteractions(bool state, bool fromGameplay);
    /// A board or popup shows or hides the ads in 3D.
    static void OnSetBoardsInteractionsEventInvoke(bool state);
    static void ForceNewRequestForPlacement(PlacementEnumType kind);
    /// One for each unit and kind; it keeps its first shape.
    static GoogleImmersiveAdsLoader* GetAdLoader(const std::string& adUnitID, engine::ImmersiveKind kind);

    /// Keeps an ad for the next scene unless it has shown often enough; `forceCache` keeps it anyway.
    static void CacheImmersiveAd(PlacementEnumType kind, engine::ImmersiveAd* ad, bool forceCache);
    static void ReleaseCachedImmersiveAd(PlacementEnumType kind);
    static void ForceReleaseCachedImmersiveAdAfterNextLoad(PlacementEnumType kind);
    /// Hands the kept ad out, to one placement only. Null without one.
    static engine::ImmersiveAd* TryGetCachedImmersiveAd(PlacementEnumType kind);

    /// The next app to promote; null without one.
    DisplayAppEntry GetCrossPromoInfo() { return crossPromo.Draw(crossPromoOrder); }
    void CrossPromoClicked(DisplayAppEnumType app);

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void HandlePluginMenagerReady();
    void ReadRemoteConfig();
    void RegisterTestDevice() const;
    void BoardShowListener(Board board);
    void SetCustomBlock(bool isBlocked);
    void TellInteractions() const;

    static inline engine::Static<engine::Map<std::string, std::shared_ptr<GoogleImmersiveAdsLoader>>> adLoaders;
    static inline engine::Static<engine::Map<PlacementEnumType, engine::Ref<engine::ImmersiveAd>>> cachedAdDict;
    static inline engine::Static<engine::Map<PlacementEnumType, int>> cachedAdCountDict;  ///< scenes so far
    static inline engine::Static<CrossPromoOrder> crossPromo{"GoogleImmersiveAdsBinding",
                                                             "GOOGLE_IMMERSIVE_CROSSPROMO_ORDER"};

    engine::Ref<GadsmePointerBlockHelper> pointerBlock;
    bool touchBlockedState = false;
    int interactionsState = -1;  ///< -1 = not set yet
};
