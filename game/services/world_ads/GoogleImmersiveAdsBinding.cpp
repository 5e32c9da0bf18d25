/*
 * Decides for a scene whether immersive ads are on and tells the placements through static events.
 * Once the plugins are ready it reads the remote settings, sets up taps and camera, and only then
 * raises OnInitializeSuccessEvent. Whether ads take taps combines interactionsState with the block
 * reported by GadsmePointerBlockHelper. Loaders, kept ads and their counts are static and keyed by
 * unit or placement type, so they don't belong to one instance.
 */
#include "game/services/world_ads/GoogleImmersiveAdsBinding.h"

#include "engine/outside/MobileAds.h"
#include "engine/render/Camera.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/world_ads/GadsmePointerBlockHelper.h"

using namespace engine;
using Utils::RemoteValue;

void GoogleImmersiveAdsBinding::OnCreate() {
    SceneSingleton::OnCreate();
    // The flag is static and could still hold the answer of an earlier instance. Placements that
    // read true would initialize themselves before the settings are read.
    IsInitialized = false;
    GadsmePointerBlockHelper::IsPointerBlockEvent.Subscribe(this, &GoogleImmersiveAdsBinding::SetCustomBlock);
}

void GoogleImmersiveAdsBinding::OnStart() {
    pointerBlock = GadsmePointerBlockHelper::Instance();
    if (!pointerBlock) {
        pointerBlock = Host()->Add<GadsmePointerBlockHelper>();
        // SetInstance switches the helper off, so checking has to be enabled after it.
        pointerBlock->SetInstance(pointerBlock);
    }
    pointerBlock->EnableCheckingInput(true, false);
    if (TQPluginsBinding::IsReady())
        HandlePluginMenagerReady();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &GoogleImmersiveAdsBinding::HandlePluginMenagerReady);
    if (auto* manager = BoardManager::Instance())
        manager->OnBoardShow.Subscribe(this, &GoogleImmersiveAdsBinding::BoardShowListener);
}

void GoogleImmersiveAdsBinding::OnDestroy() {
    IsInitialized = false;
}

void GoogleImmersiveAdsBinding::HandlePluginMenagerReady() {
    ReadRemoteConfig();
    // interactionsState starts at -1, so this first call gets past the comparison with either
    // result. With ads off it also takes back the checking that OnStart switched on.
    SetInteractions(IsGoogleImmersiveAdsEnabled, false);
    if (IsGoogleImmersiveAdsEnabled)
        crossPromo.Refresh(crossPromoOrder);
    else
        crossPromoOrder.clear();
    if (IsDebugEnabled) RegisterTestDevice();
    IsInitialized = true;
    // The cameras have to be set before the event below, because placements begin to fetch and
    // show ads in their handlers.
    ImmersiveAds::camera = camera;
    if (pointerBlock) pointerBlock->UpdateGoogleImmersiveCamera(camera);
    OnInitializeSuccessEvent.Raise(IsGoogleImmersiveAdsEnabled);
}

void GoogleImmersiveAdsBinding::ReadRemoteConfig() {
    // The remote switch alone isn't enough: an empty unit or a running review keeps the ads off as
    // well.
    IsGoogleImmersiveAdsEnabled = RemoteValue::GetParameter("GOOGLE_IMMERSIVE_ADS_ENABLED", true) &&
                                  !androidAdUnitID.empty() && !TQPluginsBinding::IsInReview();
    IsDebugEnabled = RemoteValue::GetParameter("GOOGLE_IMMERSIVE_ADS_DEBUG_ENABLED", false);
    // The current value serves as the default, so a missing parameter leaves it as it is.
    CountToRequestNewAd =
        RemoteValue::GetParameter("GOOGLE_IMMERSIVE_ADS_ATTEMPTS_TO_NEW_AD", CountToRequestNewAd.Value());
    LoadNewAdAfterClick =
        RemoteValue::GetParameter("GOOGLE_IMMERSIVE_ADS_NEW_AD_AFTER_CLICK", LoadNewAdAfterClick.Value());
}

void GoogleImmersiveAdsBinding::RegisterTestDevice() const {
    Log::Error("[ZENTOR] [GoogleImmersiveAdsBinding] [SetGoogleImmersiveAds] ENABLE TEST DEVICES!");
    // Starts from the present configuration, so that only the list of test devices is replaced.
    MobileAdsConfig config = MobileAds::Config().value_or(MobileAdsConfig());  // with the player's consent
    config.testDevices = {testDeviceID};
    MobileAds::SetConfig(config);
}

std::string GoogleImmersiveAdsBinding::AdUnitID() {
    const auto* binding = Instance();
    return binding ? binding->androidAdUnitID : "";
}

GoogleImmersiveAdsPlacementAspectRatio GoogleImmersiveAdsBinding::CurrentAspectRatio() {
    const auto* binding = Instance();
    if (binding && !binding->placementAspectRatios.empty()) return binding->placementAspectRatios.front();
    return {11, 10};
}

void GoogleImmersiveAdsBinding::SetInteractions(bool state, bool fromGameplay) {
    // Either argument is enough to allow taps, but neither can do so while ads are disabled.
    const bool takesTaps = IsGoogleImmersiveAdsEnabled && (state || fromGameplay);
    if (interactionsState == int(takesTaps)) return;
    interactionsState = takesTaps;
    if (pointerBlock) pointerBlock->EnableCheckingInput(takesTaps, false);
    TellInteractions();
}
void GoogleImmersiveAdsBinding::SetCustomBlock(bool isBlocked) {
    // Repeated reports of the same state raise nothing; listeners hear only changes.
    if (std::exchange(touchBlockedState, isBlocked) != isBlocked) TellInteractions();
}
void GoogleImmersiveAdsBinding::TellInteractions() const {
    // Both conditions are told as one value, so lifting a block doesn't turn on taps that
    // SetInteractions has refused.
    OnSetInteractionsEvent.Raise(interactionsState == 1 && !touchBlockedState);
}

void GoogleImmersiveAdsBinding::BoardShowListener(Board board) {
    OnSetBoardsInteractionsEventInvoke(std::ranges::count(boards, board) > 0);
}
void GoogleImmersiveAdsBinding::OnSetBoardsInteractionsEventInvoke(bool state) {
    const auto* binding = Instance();
    OnSetBoardsInteractionsEvent.Raise(state && binding && binding->IsGoogleImmersiveAdsEnabled);
}
void GoogleImmersiveAdsBinding::ForceNewRequestForPlacement(PlacementEnumType kind) {
    if (kind != PlacementEnumType::None) OnForceNewRequestEvent.Raise(kind);
}

void GoogleImmersiveAdsBinding::CrossPromoClicked(DisplayAppEnumType app) {
    // The app's own tap obeys the same condition as the one sent to the ads.
    if (interactionsState == 1 && !touchBlockedState)
        DisplayAppController::DisplayAppPage(app, "google_immersive_billboard");
}

GoogleImmersiveAdsLoader* GoogleImmersiveAdsBinding::GetAdLoader(const std::string& adUnitID, ImmersiveKind kind) {
    // The entry is created empty on first use and filled below through the reference. The aspect
    // ratio isn't part of the key.
    auto& loader = adLoaders[adUnitID + "_" + NameOf(kind)];
    if (!loader) {
        const auto shape = CurrentAspectRatio();
        loader = std::make_shared<GoogleImmersiveAdsLoader>(adUnitID, kind, shape.width, shape.height);
    }
    return loader.get();
}

void GoogleImmersiveAdsBinding::CacheImmersiveAd(PlacementEnumType kind, ImmersiveAd* ad, bool forceCache) {
    // Counts how often an ad of this type was handed in. With a limit of 3 the first two times
    // keep the ad, while the third destroys it and clears the count, so the next scene has to
    // request a new one. With a limit of 1 nothing is kept unless forceCache is set.
    if (++cachedAdCountDict[kind] >= CountToRequestNewAd) {
        ReleaseCachedImmersiveAd(kind);
        if (!forceCache) return ad->Destroy();
    }
    // One ad is kept per type, so an older one goes first. An ad on display isn't in the map,
    // because handing it out has emptied its slot.
    if (ImmersiveAd* older = TryGetCachedImmersiveAd(kind)) older->Destroy();
    cachedAdDict[kind] = ad;
    // The ad has to outlive the closing scene, and it stays inactive until a placement shows it.
    ad->KeepAcrossScenes();
    ad->Host()->SetActive(false);
}
void GoogleImmersiveAdsBinding::ReleaseCachedImmersiveAd(PlacementEnumType kind) {
    cachedAdCountDict.Remove(kind);
    if (ImmersiveAd* cached = TryGetCachedImmersiveAd(kind)) cached->Destroy();
}
void GoogleImmersiveAdsBinding::ForceReleaseCachedImmersiveAdAfterNextLoad(PlacementEnumType kind) {
    // The next CacheImmersiveAd raises the count past the limit, for example from 3 to 4, and so
    // destroys the ad unless it is forced to keep it.
    cachedAdCountDict[kind] = CountToRequestNewAd;
}
ImmersiveAd* GoogleImmersiveAdsBinding::TryGetCachedImmersiveAd(PlacementEnumType kind) {
    // Emptying the slot passes ownership to the caller, who must destroy the ad or hand it back.
    return std::exchange(cachedAdDict[kind], nullptr);
}

ENUM(GoogleImmersiveAdsBinding::PlacementEnumType, None, PlayMenu, ResultPage, GamePlayObject3D);
DESCRIBE(GoogleImmersiveAdsPlacementAspectRatio) {
    FIELDS(width, height);
}
DESCRIBE(GoogleImmersiveAdsBinding, Component) {
    FIELDS(camera, androidAdUnitID, testDeviceID, boards, placementAspectRatios, crossPromoOrder);
}
