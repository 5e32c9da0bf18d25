#include "game/services/world_ads/GoogleImmersiveAdsPlacement.h"

#include "game/core/ui/AnimatedObject.h"
#include "sdk/ads/legacy/TQSDK.h"

using namespace engine;
using Self = GoogleImmersiveAdsPlacement;

bool GoogleImmersiveAdsPlacement::FindParts() {
    if (!immersivePlacementObject) immersivePlacementObject = Below<ImmersivePlacement>(Inactive::Include);
    if (!content) content = Host();
    content->SetActive(false);
    return bool(immersivePlacementObject);
}

void GoogleImmersiveAdsPlacement::ForceNewRequest(PlacementEnumType kind) {
    if (kind == placementType) TryShowAd(false, true);
}

void GoogleImmersiveAdsPlacement::TryShowAd(bool cacheOnInit, bool forceNewRequest) {
    if (!isGoogleImmersiveAdsEnabled) cacheOnInit = forceNewRequest = false;
    const bool isAskedFor = cacheOnInit || forceNewRequest;
    if (!isAskedFor && !IsOnShownBoard()) {
        isShowing = false;
        UpdateCrossPromo();
        content->SetActive(false);
        return;
    }
    for (const auto& animation : animShow) animation->SetStartPosition();
    content->SetActive(true);
    UpdateCrossPromo();
    if (!useAdRequest)
        LoadPlacement(forceNewRequest);
    else if (forceNewRequest || !ShowHeldAd())
        RequestAd(forceNewRequest);
    if (!isAskedFor) TryAdditionalCacheAd();
}

bool GoogleImmersiveAdsPlacement::ShowHeldAd() {
    if (dontDestroyAdRequestAd && !immersiveInGameAd)
        immersiveInGameAd = Binding::TryGetCachedImmersiveAd(placementType);
    if (!immersiveInGameAd) return false;
    FollowLoader();
    itWasForceCaching = false;
    AdLoaderInGameAdLoaded(immersiveInGameAd);
    return true;
}

void GoogleImmersiveAdsPlacement::RequestAd(bool forceNewRequest) {
    immersivePlacementObject->Host()->SetActive(false);
    if (isCaching) return;
    isCaching = true;
    isShowing = false;
    itWasForceCaching = forceNewRequest;
    FollowLoader();
    immersiveAdLoader->Load(this);
}

void GoogleImmersiveAdsPlacement::LoadPlacement(bool forceNewRequest) {
    if (!forceNewRequest && immersivePlacementObject->loadedAd) {
        const Ref<ImmersiveAd> ad = immersivePlacementObject->loadedAd;
        OnAdLoaded(ad);
        return ad->Show();
    }
    if (isCaching) return;
    isCaching = true;
    isShowing = false;
    itWasForceCaching = forceNewRequest;
    immersivePlacementObject->selectedIndex = 0;
    immersivePlacementObject->Load();
}

bool GoogleImmersiveAdsPlacement::Appear(ImmersiveAd* ad) {
    isCaching = false;
    if (itWasForceCaching) {
        Binding::CacheImmersiveAd(placementType, ad, true);
        return false;
    }
    if (useAdRequest) immersiveInGameAd = ad;
    if (!CanShow()) return false;
    isShowing = true;
    UpdateCrossPromo();
    PlacementContent::Choose(placementsContent, ad->AspectRatio());
    ShowPanels();
    for (const auto& animation : animShow) animation->Enable();
    return true;
}

void GoogleImmersiveAdsPlacement::AdLoaderInGameAdLoaded(ImmersiveAd* ad) {
    if (!Appear(ad)) return;
    ad->Host()->SetParent(immersivePlacementObject->Host()->Parent(), Keep::Local);
    Place(*ad);
    ad->Show();
}

void GoogleImmersiveAdsPlacement::OnAdLoaded(ImmersiveAd* ad) {
    Appear(ad);
    if (itWasForceCaching) immersivePlacementObject->loadedAd = nullptr;  // it is kept elsewhere
}

void GoogleImmersiveAdsPlacement::AdLoaderInGameAdLoadFailed() {
    OnAdFailedToLoad("");
    if (immersiveInGameAd) {
        const bool wasCached = Binding::TryGetCachedImmersiveAd(placementType) == immersiveInGameAd;
        Binding::ReleaseCachedImmersiveAd(placementType);
        if (!wasCached) immersiveInGameAd->Destroy();
        immersiveInGameAd = nullptr;
    }
    LeaveLoader();
}

void GoogleImmersiveAdsPlacement::OnAdFailedToLoad(const std::string&) {
    isCaching = isShowing = itWasForceCaching = false;
    UpdateCrossPromo();
}

void GoogleImmersiveAdsPlacement::OnAdPaidEvent(int64_t micros, const std::string&) {
    if (!useAdRequest) Halvorn::DozirIzurav::TQSDK::TrackImmersiveAd(micros);
}

void GoogleImmersiveAdsPlacement::AdLoaderInGameAdClicked() {
    if (dontDestroyAdRequestAd && Binding::LoadNewAdAfterClick)
        Binding::ForceReleaseCachedImmersiveAdAfterNextLoad(placementType);
}

void GoogleImmersiveAdsPlacement::TryAdditionalCacheAd() {
    if (std::exchange(canTryAdditionalCache, false) && additionalRequestPlacement != placementType)
        Binding::ForceNewRequestForPlacement(additionalRequestPlacement);
}

void GoogleImmersiveAdsPlacement::FollowLoader() {
    if (immersiveAdLoader) immersiveAdLoader->Clicked.Unsubscribe(this, &Self::AdLoaderInGameAdClicked);
    immersiveAdLoader = Binding::GetAdLoader(AdUnitID(), Kind());
    immersiveAdLoader->Clicked.Subscribe(this, &Self::AdLoaderInGameAdClicked);
}

void GoogleImmersiveAdsPlacement::LeaveLoader() {
    if (!immersiveAdLoader) return;
    immersiveAdLoader->Clicked.Unsubscribe(this, &Self::AdLoaderInGameAdClicked);
    immersiveAdLoader->Forget(this);
    immersiveAdLoader = nullptr;
}

void GoogleImmersiveAdsPlacement::DestroyAd() {
    isShowing = false;
    if (immersivePlacementObject) immersivePlacementObject->DestroyAd();
    LeaveLoader();
    if (!immersiveInGameAd) return;
    if (dontDestroyAdRequestAd)
        Binding::CacheImmersiveAd(placementType, immersiveInGameAd, false);
    else
        immersiveInGameAd->Destroy();
    immersiveInGameAd = nullptr;
}

void GoogleImmersiveAdsPlacement::OnDestroy() {
    DestroyAd();
    Binding::OnForceNewRequestEvent.Unsubscribe(this, &Self::ForceNewRequest);
}

DESCRIBE(GoogleImmersiveAdsPlacement, Component) {
    FIELDS(placementType, content, useAdRequest, dontDestroyAdRequestAd, additionalRequestPlacement, useCustomAdUnitID,
           customAndroidAdUnitID, immersivePlacementObject, placementsContent, animShow);
    OPERATIONS(OnAdLoaded, OnAdFailedToLoad, OnAdPaidEvent);
    OPERATION_AS(TryShowAd, static_cast<void (Self::*)()>(&Self::TryShowAd));
}
