/*
 * Starts the outside mediation once and holds callers back until it runs. The first
 * EnsureMediationIsInitialized begins two waits, for the consent and for the attribution, and
 * BecomesKnown calls InitMediation when the second of them ends. AfterMediationInit then sets the
 * flag, runs the waiting callbacks and begins to listen for impressions, which are passed to the
 * ads service. The state lives in file-wide statics without a lock, which is why impressions move
 * to the main thread first and calls belong there too.
 */
#include "sdk/ads/mediation/MediationInitializer.h"

#include "engine/device/Device.h"
#include "engine/outside/AdMediation.h"
#include "sdk/ads/core/AdImpressionInfo.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/ads/mediation/MediationConfigNode.h"
#include "sdk/ads/mediation/MediationConsent.h"
#include "sdk/ads/mediation/MediationUserJourneyService.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"

using namespace engine;
using Quorvane::Attribution::IAttributionService;
using Quorvane::Privacy::ConsentContextFlags;
using Quorvane::Privacy::ConsentStatus;

namespace Quorvane::Advertisements::Mediation {

static Static<bool> mediationInitialized = false, initStarted = false, consentKnown = false, attributionKnown = false;
static Static<Event<>> deferredOnInitialized;
// Kept here so that the object outlives the call that creates it, as the answers may come much
// later.
static Static<std::shared_ptr<MediationConsent>> consent;

static std::shared_ptr<MediationConfigNode> Settings() {
    return Core::Config()->GetConfigNode<MediationConfigNode>(MediationConfigNode::ConfigKey);
}

/// Raised on another thread, where no service may be looked up.
static void ImpressionDataReady(const MediatedImpression& data) {
    Log::InfoFormat("[Mediation] Impression data ready {0} {1} {3} revenue {4}", data.format, data.network,
                    data.adUnitName, data.segment, data.revenue);
    const AdImpressionInfo info(MediationInitializer::MediationName, data.placement, data.revenue.value_or(0),
                                data.network, data.format, data.instanceName);
    // info is captured by value, as this function may have returned before the main thread gets to
    // it.
    Utility::ThreadUtility::ExecuteOnMainThread([info] {
        if (auto* ads = Core::GetService<IAdvertisementsService>()) ads->AdImpression.Raise(info);
    });
}

static void AfterMediationInit(bool isAdQualityEnabled) {
    mediationInitialized = true;
    // Copied and emptied before the raise, so that no callback stays queued. One that asks again
    // during the raise runs at once, because the flag is already set.
    const Event<> waiting = deferredOnInitialized;
    deferredOnInitialized.Clear();
    waiting.Raise();
    Log::InfoFormat("[Mediation] Initialization complete, ad quality enabled = {0}", isAdQualityEnabled);
    AdMediation::Impression.Subscribe(ImpressionDataReady);
}

/// Its failure must not keep the ads from starting.
static void StartUserJourney(const std::string& appKey) {
    auto* journey = Core::GetService<UserJourney::Mediation::MediationUserJourneyService>();
    if (!journey) return;
    try {
        journey->StartUserJourney(appKey);
    } catch (const std::exception& error) {
        Log::ErrorFormat("[Mediation] The user journey did not start: {0}", error.what());
    }
}

static void InitMediation() {
    const Privacy::Consent age = MediationConsent::AgeCompliance();
    // A refusal marked NoStrictAgeSignal doesn't set the flag below; a refusal with a different
    // value does.
    if (age.Status == ConsentStatus::Denied && age.ContextFlags != ConsentContextFlags::NoStrictAgeSignal) {
        Log::InfoFormat("{0} :: {1} :: Age compliance denied, set is_child_directed", "MediationInitializer",
                        "InitMediation");
        AdMediation::SetCoppa(true);
    }
    const std::string appKey = Settings()->appKey;
    StartUserJourney(appKey);

    // Subscribed before Start, so that an answer during that call isn't missed.
    AdMediation::Started.Subscribe(AfterMediationInit);
    AdMediation::StartFailed.Subscribe(
        [](const std::string& error) { Log::InfoFormat("[Mediation] Initialization failed: {0}", error); });
    const auto* attribution = Core::GetService<IAttributionService>();
    AdMediation::Start(appKey, attribution ? std::optional(attribution->UniqueDeviceId()) : std::nullopt);
}

static void BecomesKnown(Static<bool>& what) {
    if (std::exchange(what.Value(), true)) return;  // the attribution may start anew
    // When the consent comes first, its call finds attributionKnown still false and does nothing;
    // the attribution's call then starts the mediation. The other order works the same way.
    if (consentKnown && attributionKnown) InitMediation();
}

bool MediationInitializer::IsMediationInitialized() {
    return mediationInitialized;
}

void MediationInitializer::EnsureMediationIsInitialized(std::function<void()> callback) {
    if (mediationInitialized) {
        if (callback) callback();
        return;
    }
    // Queued even when a start is under way; only the first caller gets past the next line.
    if (callback) deferredOnInitialized.Subscribe(std::move(callback));
    if (std::exchange(initStarted.Value(), true)) return;
    if (Device::facts.inEditor) return InitMediation();  // nobody is asked there
    Log::Info("[Mediation] Starting initialization.");

    const auto node = Settings();
    consent = std::make_shared<MediationConsent>(node->serviceId, [] { BecomesKnown(consentKnown); });
    consent->Start();

    // The consent may be known at once, but attributionKnown is set only further down, so these
    // settings reach the mediation before its start.
    AdMediation::SetDebug(node->enableMediationLogs);
    if (node->enableTestSuite) AdMediation::SetMeta("is_test_suite", "enable");

    auto* attribution = Core::GetService<IAttributionService>();
    // Without a service, or with one that runs already, there is nothing to wait for.
    if (!attribution || attribution->IsAttributionProviderStarted()) return BecomesKnown(attributionKnown);
    attribution->AttributionProviderStarted.Subscribe([] { BecomesKnown(attributionKnown); });
}

}  // namespace Quorvane::Advertisements::Mediation
