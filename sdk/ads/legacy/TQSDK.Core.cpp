/*
 * Creates the component behind the old entrance and turns the events of the present services into
 * its static ones. StartTQSDK makes one kept object and hooks it to Core. A Core start leads to
 * OnCoreInitialization, which subscribes a fresh ServiceEvents to the ad units and Facebook;
 * OnCoreDeinitialization lets go of it. The subscriptions last as long as that object, which
 * binding holds.
 */
#include "sdk/ads/legacy/TQSDK.h"
#include "engine/core/Loop.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/ads/legacy/TQCoreModules.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/crash_reporting/IFirebaseCrashlyticsService.h"
#include "sdk/privacy_analytics/social_network/IFacebookService.h"

using namespace Quorvane::Advertisements;
using Quorvane::Log;
using Quorvane::Facebook::IFacebookService;
using Quorvane::Firebase::IFirebaseCrashlyticsService;

/// The component and the events it passes on.
namespace Halvorn::DozirIzurav {

namespace {
/// Subscribed to the services as long as it lives.
struct ServiceEvents {
    // The facade event is a template argument, so each one gets its own member function and
    // Subscribe needs no extra state.
    template <engine::Static<engine::Event<>>& facadeEvent>
    void PassOn() {
        facadeEvent.Raise();
    }
    void OnInterstitialFinished(IInterstitialAdResult& result) {
        // A failed interstitial raises no close event; its fail event comes from ShowFailed,
        // subscribed separately.
        if (result.WasSuccess)
            TQSDK::InterstitialCloseEvent.Raise();
        else
            Log::Info("Not invoking events on finish as the ad failed");
    }
    void OnRewardedFinished(IRewardedAdResult& result) {
        // Failure is tested first, so a video that failed counts as failed even if WasRewarded is
        // set. Each finish raises exactly one of the three events.
        if (!result.WasSuccess)
            TQSDK::VideoFailEvent.Raise();
        else if (result.WasRewarded)
            TQSDK::VideoSuccessEvent.Raise();
        else
            TQSDK::VideoCancelEvent.Raise();
    }
};
}  // namespace

static void SetAdEvents(const std::shared_ptr<ServiceEvents>& events) {
    using Events = ServiceEvents;
    // A null controller, as when the ads service is absent, leaves its events unsubscribed until
    // the next Core start.
    if (auto* unit = TQSDK::InterstitialController()) {
        unit->Finished.Subscribe(events, &Events::OnInterstitialFinished);
        unit->Showing.Subscribe(events, &Events::PassOn<TQSDK::InterstitialDisplayEvent>);
        unit->Clicked.Subscribe(events, &Events::PassOn<TQSDK::InterstitialClickEvent>);
        unit->ShowFailed.Subscribe(events, &Events::PassOn<TQSDK::InterstitialFailEvent>);
    }
    if (auto* unit = TQSDK::RewardedController()) {
        unit->Finished.Subscribe(events, &Events::OnRewardedFinished);
        unit->Showing.Subscribe(events, &Events::PassOn<TQSDK::VideoDisplayEvent>);
        unit->Clicked.Subscribe(events, &Events::PassOn<TQSDK::VideoClickEvent>);
    }
    if (auto* unit = TQSDK::BannerController()) {
        unit->Showing.Subscribe(events, &Events::PassOn<TQSDK::BannerDisplayEvent>);
        unit->ShowFailed.Subscribe(events, &Events::PassOn<TQSDK::BannerDisplayEvent>);
    }
}

TQSDK* TQSDK::Instance() {
    StartTQSDK();
    return instance.Get();
}

void TQSDK::StartTQSDK() {
    // Keeps a second call from making a second component, and makes none outside the running loop.
    if (instance || !engine::Loop::IsRunning()) return;
    InitializationStartEvent.Raise();
    engine::SceneObject* object = engine::SceneObject::Create("TQSDK");
    TQSDK* facade = object->Add<TQSDK>();
    instance = facade;
    engine::Scenes::Keep(object);
    if (engine::SettingsStore::GetInt(NoAdsKey) == 1) noAds = true;

    // Core may be up before the facade exists, so that start is handled by a direct call; the
    // subscription serves later ones.
    if (Core::IsInitialized()) facade->OnCoreInitialization();
    Core::InitializationSucceeded.Subscribe(facade, &TQSDK::OnCoreInitialization);
    Core::WillDeinitialize.Subscribe(facade, &TQSDK::OnCoreDeinitialization);
}

void TQSDK::OnCoreInitialization() {
    Log::Info("TQSDK :: OnCoreInitialization");
    if (auto* crashes = Core::GetService<IFirebaseCrashlyticsService>())
        for (const auto& [module, version] : TQCoreModules::Modules()) crashes->SetCustomKey(module, version);

    const auto events = std::make_shared<ServiceEvents>();
    // The local pointer ends with this method, so binding must hold the object. Assigning it also
    // releases the one of an earlier start.
    binding = events;
    SetAdEvents(events);
    auto* friends = Core::GetService<IFacebookService>();
    // If Facebook is ready already, its event may have passed, so the facade's is raised directly.
    // Without the service it is not raised at all.
    if (friends && friends->IsSdkInitialized())
        FbInitComplete.Raise();
    else if (friends)
        friends->SdkInitialized.Subscribe(events, &ServiceEvents::PassOn<FbInitComplete>);
}

void TQSDK::OnCoreDeinitialization() {
    binding = nullptr;
}

void TQSDK::OnPause(bool paused) {
    if (!paused) BackFromBackgroundEvent.Raise();
}

DESCRIBE(TQSDK, engine::Component) {}

}  // namespace Halvorn::DozirIzurav
