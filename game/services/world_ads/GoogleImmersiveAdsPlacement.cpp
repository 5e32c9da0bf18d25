/*
 * Fetches an ad for one placement, shows it and passes it on when the scene closes. TryShowAd is
 * the entry; with useAdRequest it goes through the shared GoogleImmersiveAdsLoader, otherwise
 * through the engine's ImmersivePlacement, and both ways meet in Appear. isCaching marks a running
 * request and holds back a second one. itWasForceCaching marks an ad fetched for later, which goes
 * to the binding's cache instead of the screen. DestroyAd ends it all, either caching the held ad
 * or destroying it.
 */
#include "game/services/world_ads/GoogleImmersiveAdsPlacement.h"

#include "engine/scene/SceneCloses.h"
#include "game/core/ui/AnimatedObject.h"
#include "sdk/ads/legacy/TQSDK.h"

using namespace engine;

bool GoogleImmersiveAdsPlacement::Prepare() {
    if (!immersivePlacementObject) immersivePlacementObject = Below<ImmersivePlacement>(Inactive::Include);
    if (!content) content = Host();
    // Content stays hidden until TryShowAd finds a reason to show it, even if there turns out to
    // be no placement.
    content->SetActive(false);
    if (!immersivePlacementObject) return false;
    Binding::OnForceNewRequestEvent.Subscribe(this, &GoogleImmersiveAdsPlacement::ForceNewRequest);
    SceneCloses.Subscribe(this, &GoogleImmersiveAdsPlacement::LeaveScene);
    return true;
}

void GoogleImmersiveAdsPlacement::OnDestroy() {
    // When LeaveScene has already run, this finds neither a loader nor a held ad left to give up.
    DestroyAd();
}

void GoogleImmersiveAdsPlacement::LeaveScene(SceneRef closing) {
    if (closing.Get() == Host()->GetScene()) DestroyAd();  // later the ad could no longer be kept
}

void GoogleImmersiveAdsPlacement::ForceNewRequest(PlacementEnumType kind) {
    if (kind == placementType) TryShowAd(false, true);
}

void GoogleImmersiveAdsPlacement::TryShowAd(bool cacheOnInit, bool forceNewRequest) {
    // With ads disabled, only the shown board decides whether the content appears.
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
    if (useAdRequest)
        ShowOwnAd(forceNewRequest);
    else
        LoadPlacement(forceNewRequest);
    // With ads enabled, a forced or initial request doesn't lead to a request for a further
    // placement.
    if (!isAskedFor) TryAdditionalCacheAd();
}

void GoogleImmersiveAdsPlacement::ShowOwnAd(bool forceNewRequest) {
    immersivePlacementObject->Host()->SetActive(false);  // it only says where the ad stands
    immersivePlacementObject->DestroyAd();
    // A forced request skips the ad at hand, since its purpose is a new one for later.
    if (forceNewRequest || !ShowHeldAd()) RequestAd(forceNewRequest);
}

bool GoogleImmersiveAdsPlacement::ShowHeldAd() {
    // One that was fetched for later goes before the one that showed until now.
    const bool wantsKeptAd = itWasForceCaching || (dontDestroyAdRequestAd && !immersiveInGameAd);
    // The cache is asked after a forced request, or when nothing is held and ads are carried
    // across scenes. If it is empty, the ad held so far is used again.
    ImmersiveAd* ad = wantsKeptAd ? Binding::TryGetCachedImmersiveAd(placementType) : nullptr;
    if (!ad) ad = immersiveInGameAd;
    if (!ad) return false;
    // An ad from the cache was loaded for an earlier placement, so this one has to start listening
    // for its clicks.
    FollowLoader();
    // Must be cleared before the next call, or Appear would put the ad straight back into the
    // cache and show nothing.
    itWasForceCaching = false;
    AdLoaderInGameAdLoaded(ad);
    return true;
}

void GoogleImmersiveAdsPlacement::RequestAd(bool forceNewRequest) {
    // A forced request that arrives during an ordinary one is dropped too, and the flag below
    // keeps the meaning of the running one.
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
        // Cleared first for the same reason as in ShowHeldAd: OnAdLoaded would otherwise cache the
        // ad.
        itWasForceCaching = false;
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
    // The flag stays set after caching, so the next ShowHeldAd looks in the cache first and
    // DestroyAd doesn't replace the newer ad with the old one. Forced caching keeps the ad even
    // when the count has reached its limit.
    if (itWasForceCaching) {
        Binding::CacheImmersiveAd(placementType, ad, true);
        return false;
    }
    // Held before the check below, so an ad that can't show now is still there for the next
    // TryShowAd.
    if (useAdRequest) Hold(ad);
    if (!CanShow()) return false;
    // Has to precede Decorate, where UpdateCrossPromo may read it to decide about the app.
    isShowing = true;
    Decorate(ad->AspectRatio());
    return true;
}

void GoogleImmersiveAdsPlacement::Hold(ImmersiveAd* ad) {
    // ShowHeldAd passes the held ad in again, and without the comparison it would be destroyed
    // just before being shown.
    if (immersiveInGameAd && immersiveInGameAd != ad) immersiveInGameAd->Destroy();
    immersiveInGameAd = ad;
}

void GoogleImmersiveAdsPlacement::Decorate(float aspectRatio) {
    UpdateCrossPromo();
    PlacementContent::Choose(placementsContent, aspectRatio);
    ShowPanels();
    for (const auto& animation : animShow) animation->Enable();
}

void GoogleImmersiveAdsPlacement::EditorFakeShow() {
    isCaching = false;
    isShowing = Kind() == ImmersiveKind::Canvas;  // in 3D the maker's app stands in for the ad
    Decorate(Binding::CurrentAspectRatio().AspectRatio());
}

void GoogleImmersiveAdsPlacement::AdLoaderInGameAdLoaded(ImmersiveAd* ad) {
    if (!Appear(ad)) return;
    // The ad becomes a sibling of the place, because ShowOwnAd has switched the place itself off
    // and a child of it would stay invisible.
    ad->Host()->SetParent(immersivePlacementObject->Host()->Parent(), Keep::Local);
    // Positions are local, so the parent has to be set first.
    Place(*ad);
    ad->Show();
}

void GoogleImmersiveAdsPlacement::OnAdLoaded(ImmersiveAd* ad) {
    Appear(ad);
    if (itWasForceCaching) immersivePlacementObject->loadedAd = nullptr;  // it is kept elsewhere
}

void GoogleImmersiveAdsPlacement::AdLoaderInGameAdLoadFailed() {
    OnAdFailedToLoad("");
    // After a failure the ad held so far is given up as well, along with the cached one of this
    // type and its count.
    if (immersiveInGameAd) {
        Binding::ReleaseCachedImmersiveAd(placementType);
        Hold(nullptr);
    }
    // The next request follows the loader anew.
    LeaveLoader();
}

void GoogleImmersiveAdsPlacement::OnAdFailedToLoad(const std::string&) {
    // Clearing isCaching is what lets a later TryShowAd send another request.
    isCaching = isShowing = itWasForceCaching = false;
    UpdateCrossPromo();
}

void GoogleImmersiveAdsPlacement::OnAdPaidEvent(int64_t micros, const std::string&) {
    // With useAdRequest the loader reports the payment already, and it would be counted twice.
    if (!useAdRequest) Halvorn::DozirIzurav::TQSDK::TrackImmersiveAd(micros);
}

void GoogleImmersiveAdsPlacement::AdLoaderInGameAdClicked() {
    // The ad stays on display after the click; it is only marked so that it isn't kept for the
    // next scene.
    if (dontDestroyAdRequestAd && Binding::LoadNewAdAfterClick)
        Binding::ForceReleaseCachedImmersiveAdAfterNextLoad(placementType);
}

void GoogleImmersiveAdsPlacement::TryAdditionalCacheAd() {
    // A frame later all placements know whether there are ads.
    if (std::exchange(canTryAdditionalCache, false)) CallAfter(0, &GoogleImmersiveAdsPlacement::CacheAdditionalAd);
}
void GoogleImmersiveAdsPlacement::CacheAdditionalAd() {
    // A placement that names its own type here asks for nothing more.
    if (additionalRequestPlacement != placementType) Binding::ForceNewRequestForPlacement(additionalRequestPlacement);
}

void GoogleImmersiveAdsPlacement::FollowLoader() {
    // Unsubscribing before subscribing keeps a single handler when the same loader is followed
    // again.
    if (immersiveAdLoader)
        immersiveAdLoader->Clicked.Unsubscribe(this, &GoogleImmersiveAdsPlacement::AdLoaderInGameAdClicked);
    immersiveAdLoader = Binding::GetAdLoader(AdUnitID(), Kind());
    immersiveAdLoader->Clicked.Subscribe(this, &GoogleImmersiveAdsPlacement::AdLoaderInGameAdClicked);
}

void GoogleImmersiveAdsPlacement::LeaveLoader() {
    if (!immersiveAdLoader) return;
    immersiveAdLoader->Clicked.Unsubscribe(this, &GoogleImmersiveAdsPlacement::AdLoaderInGameAdClicked);
    // Takes the placement out of the queue, so that an ad still under way goes to another one.
    immersiveAdLoader->Forget(this);
    immersiveAdLoader = nullptr;
}

void GoogleImmersiveAdsPlacement::DestroyAd() {
    isShowing = false;
    if (immersivePlacementObject) immersivePlacementObject->DestroyAd();
    LeaveLoader();
    if (!immersiveInGameAd) return;
    // The binding becomes the owner and may destroy the ad at once when its count is reached, so
    // the reference is emptied before the ad is handed over.
    if (dontDestroyAdRequestAd && !itWasForceCaching)  // else the next scene has a newer one
        Binding::CacheImmersiveAd(placementType, std::exchange(immersiveInGameAd, nullptr), false);
    else
        Hold(nullptr);
}

DESCRIBE(GoogleImmersiveAdsPlacement, Component) {
    FIELDS(placementType, content, useAdRequest, dontDestroyAdRequestAd, additionalRequestPlacement, useCustomAdUnitID,
           customAndroidAdUnitID, immersivePlacementObject, placementsContent, animShow);
    OPERATIONS(OnAdLoaded, OnAdFailedToLoad, OnAdPaidEvent, OnAdImpression, OnAdClicked, EditorFakeShow);
    // TryShowAd is overloaded, and the cast picks the version without arguments.
    OPERATION_AS(TryShowAd,
                 static_cast<void (GoogleImmersiveAdsPlacement::*)()>(&GoogleImmersiveAdsPlacement::TryShowAd));
}
