#pragma once
#include "game/services/world_ads/GoogleImmersiveAdsBinding.h"
#include "game/services/world_ads/PlacementContent.h"

class AnimatedObject;

/// A place for an ad of the immersive network. It asks for ads itself and keeps them for the next scene, or leaves all
/// to the network's own component.
class GoogleImmersiveAdsPlacement : public engine::Component {
public:
    using Binding = GoogleImmersiveAdsBinding;
    using PlacementEnumType = Binding::PlacementEnumType;

    PlacementEnumType placementType = PlacementEnumType::None;
    engine::Ref<engine::SceneObject> content;  ///< all that shows; none: the own object
    bool useAdRequest = true;
    bool dontDestroyAdRequestAd = true;                                      ///< the next scene may show it, too
    PlacementEnumType additionalRequestPlacement = PlacementEnumType::None;  ///< for which one is fetched in advance
    bool useCustomAdUnitID = false;
    std::string customAndroidAdUnitID;
    engine::Ref<engine::ImmersivePlacement> immersivePlacementObject;  ///< where the ad stands
    std::vector<PlacementContent> placementsContent;                   ///< by shape
    std::vector<engine::Ref<AnimatedObject>> animShow;

    bool isGoogleImmersiveAdsEnabled = false;
    bool isCaching = false;  ///< an ad is being loaded
    bool isShowing = false;
    bool itWasForceCaching = false;  ///< the last one was only fetched for later

    std::string AdUnitID() const { return useCustomAdUnitID ? customAndroidAdUnitID : Binding::AdUnitID(); }
    void TryShowAd() { TryShowAd(false, false); }
    /// For those who build scenes: how it looks with an ad.
    void EditorFakeShow();

    // The loader's answers.
    void AdLoaderInGameAdLoaded(engine::ImmersiveAd* ad);
    void AdLoaderInGameAdLoadFailed();
    // What the network's own component reports.
    void OnAdLoaded(engine::ImmersiveAd* ad);
    void OnAdFailedToLoad(const std::string& error);
    void OnAdPaidEvent(int64_t micros, const std::string& currency);
    void OnAdImpression() {}
    void OnAdClicked() {}

    void OnDestroy() override;

protected:
    /// Finds the parts, hides them and listens to requests; false without a place for the ad.
    bool Prepare();
    void TryShowAd(bool cacheOnInit, bool forceNewRequest);

    virtual engine::ImmersiveKind Kind() const = 0;
    /// It shows by itself, without being asked for an ad.
    virtual bool IsOnShownBoard() const { return false; }
    /// A loaded ad may appear.
    virtual bool CanShow() const { return true; }
    virtual void UpdateCrossPromo() {}
    virtual void ShowPanels() {}
    virtual void Place(engine::ImmersiveAd& ad) const = 0;

private:
    void ForceNewRequest(PlacementEnumType kind);
    void LeaveScene(engine::SceneRef closing);
    /// One that it asks for itself.
    void ShowOwnAd(bool forceNewRequest);
    bool ShowHeldAd();
    void RequestAd(bool forceNewRequest);
    void LoadPlacement(bool forceNewRequest);
    /// False when it was only fetched for later, or can't show now.
    bool Appear(engine::ImmersiveAd* ad);
    void Hold(engine::ImmersiveAd* ad);
    void Decorate(float aspectRatio);
    void TryAdditionalCacheAd();
    void CacheAdditionalAd();
    void AdLoaderInGameAdClicked();
    void FollowLoader();
    void LeaveLoader();
    void DestroyAd();

    engine::Ref<GoogleImmersiveAdsLoader> immersiveAdLoader;
    engine::Ref<engine::ImmersiveAd> immersiveInGameAd;  ///< the one that it asked for itself
    bool canTryAdditionalCache = true;
};
