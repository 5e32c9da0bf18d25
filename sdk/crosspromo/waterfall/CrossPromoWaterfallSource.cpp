/*
 * Runs the source from start to stop, and decides from the consent status when queues are
 * requested and with which advertising id. Initialize sets up the state, handles the current
 * status and then listens for changes. ProcessConsentStatus either waits, gets the id through
 * FetchIdAndQuery, or goes on without one. The last two end in QueryServiceForAds, which releases
 * the queues held back so far. GetPatternSelectorDataAsync stands apart from this and polls
 * lastResponses until the answer of its queue is there or its time is over.
 */
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSource.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "sdk/crosspromo/waterfall/SignRequest.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/metadata/IApplicationMetadataService.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

using engine::Task;
using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;
using Quorvane::Privacy::IConsentService;

/// Start, stop and the consent; what the other services ask for. The requests have a file of their own.
namespace Quorvane::CrossPromo::WaterfallSource {

// Falls back to the package id of the device facts when the metadata service is missing or has no
// id.
static std::string ApplicationId() {
    const auto* metadata = Core::GetService<Metadata::IApplicationMetadataService>();
    const std::string id = metadata ? metadata->StoreApplicationIdentifier() : "";
    return id.empty() ? engine::Device::facts.packageId : id;
}

// The fields are set before the consent is looked at, because ProcessConsentStatus may send
// requests at once and these need appId, configNode and moreGamesWaterfallSource.
void CrossPromoWaterfallSource::Initialize(GetAdController getController) {
    moreGamesWaterfallSource = std::make_shared<MoreGamesWaterfallSource>();
    getAdController = std::move(getController);
    configNode = Core::Config()->GetConfigNode<CrossPromoWaterfallSourceConfigNode>(
        CrossPromoWaterfallSourceConfigNode::ConfigNodeKey);
    appId = ApplicationId();
    // Makes the first status after each start count. If it was Denied before a stop and is Denied
    // again now, it would otherwise pass for unchanged and no ads would be requested.
    isFirstConsentCallback = true;

    auto* consents = Core::GetService<IConsentService>();
    if (!consents || !Core::GetService<AdvertisingId::IAdvertisingIdService>()) {
        Log::WarningFormat(
            "{0} Consent Service implementation is not available in project. App might be liable for using IDFA w/o "
            "consent.",
            LogPreamble);
        // No consent answer will come on this path, so nothing may be held back for one.
        shouldDeferNonOfflineQueueRequests = false;
        (void)FetchIdAndQuery();
        return;
    }
    // The id isn't used here; advertisingId takes it over only in FetchIdAndQuery.
    if (auto* crossPromo = Core::GetService<CrossPromoService>()) (void)crossPromo->GetAdvertisingId();
    ProcessConsentStatus(consents->GetFirstConsent(ConsentType::AdvertisingIdentifier).Status);
    // Unsubscribing first keeps a repeated Initialize from leaving two subscriptions, which would
    // call the handler twice for each change.
    consents->ConsentChanged.Unsubscribe(shared_from_this(), &CrossPromoWaterfallSource::OnConsentChanged);
    consents->ConsentChanged.Subscribe(shared_from_this(), &CrossPromoWaterfallSource::OnConsentChanged);
}

// Answers may still arrive after this; the null configNode is how ProcessQueueResponse recognises
// them. Deferring is switched on again so that a later start waits for the consent anew.
void CrossPromoWaterfallSource::Deinitialize() {
    getAdController = nullptr;
    configNode = nullptr;
    lastResponses.clear();
    requestedQueues.clear();
    pendingQueues.clear();
    shouldDeferNonOfflineQueueRequests = true;
}

void CrossPromoWaterfallSource::OnConsentChanged(ConsentType consentType) {
    const auto* consents = Core::GetService<IConsentService>();
    if (consents && consentType == ConsentType::AdvertisingIdentifier)
        ProcessConsentStatus(consents->GetFirstConsent(consentType).Status);
}

void CrossPromoWaterfallSource::ProcessConsentStatus(ConsentStatus status) {
    if (status == lastConsentStatus && !isFirstConsentCallback)
        return Log::InfoFormat("{0} consent status not actually changed", LogPreamble);
    isFirstConsentCallback = false;
    lastConsentStatus = status;
    // Must be set before QueryServiceForAds runs, or the released queues would go straight back to
    // pendingQueues.
    shouldDeferNonOfflineQueueRequests = status == ConsentStatus::Unknown;
    Log::InfoFormat("{0} Processing consent status change, new status is {1}.", LogPreamble, status);
    switch (status) {
        // Leaves the method here because the id arrives later; FetchIdAndQuery sends the requests
        // then.
        case ConsentStatus::Granted:
            return void(FetchIdAndQuery());
        case ConsentStatus::Unknown:
            return Log::InfoFormat(
                "{0} Ads will not be initialized yet. Waiting for advertising identifier consent resolution...",
                LogPreamble);
        case ConsentStatus::Unavailable:
            Log::WarningFormat(
                "{0} Advertising identifier consent is unavailable. Ads will be initialized without advertising "
                "identifier.",
                LogPreamble);
            break;
        case ConsentStatus::Denied:
            break;
    }
    // Also replaces an id taken over earlier, so a withdrawn consent stops its use in later
    // queries.
    advertisingId = CrossPromoService::NoAdvertisingId;
    QueryServiceForAds();
}

Task<> CrossPromoWaterfallSource::FetchIdAndQuery() {
    const auto self = shared_from_this();
    // Remembered for comparison after the wait. If the status goes from Granted to Denied
    // meanwhile, ProcessConsentStatus has already queried without an id, and going on here would
    // bring the id back.
    const ConsentStatus consent = lastConsentStatus;
    try {
        auto* crossPromo = Core::GetService<CrossPromoService>();
        if (!crossPromo) throw std::runtime_error("The cross-promotion service is missing");
        const std::string id = co_await crossPromo->GetAdvertisingId();
        if (lastConsentStatus != consent) co_return;  // taken back meanwhile: the id must not be used
        advertisingId = id;
        QueryServiceForAds();
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} Error fetching Advertising Identifier. {1}.", LogPreamble, error.what());
    }
}

void CrossPromoWaterfallSource::QueryServiceForAds() {
    Log::InfoFormat("{0} Querying service for ads ", LogPreamble);
    if (appId.empty()) return Log::WarningFormat("{0} App Id is not set . Won't query service for ads.", LogPreamble);
    // The set is emptied before the loop because RequestQueueWhenAllowed skips names that are
    // still in it. As names is a set too, a pending "default" and the one added here make one
    // request.
    std::set<std::string> names = std::exchange(pendingQueues, {});
    if (HasEnabledUnits()) names.insert("default");
    for (const std::string& name : names) RequestQueueWhenAllowed(name, false);
    // Has a switch of its own and so goes out even when no ad unit is enabled.
    if (configNode && configNode->queryForMoreGames)
        moreGamesWaterfallSource->QueryForMoreGames(appId, advertisingId, idfv);
}

Task<std::shared_ptr<IAdSignature>> CrossPromoWaterfallSource::GetSkAdNetworkSignatureAsync(std::string, AdUnit,
                                                                                            uint16_t) {
    co_return std::make_shared<SignResponse>();
}

Task<std::optional<SelectorData>> CrossPromoWaterfallSource::GetPatternSelectorDataAsync(
    AdUnit adUnit, std::string queueName, engine::CancelToken token, std::optional<engine::TimeSpan> timeout) {
    const auto self = shared_from_this();
    if (queueName.empty()) {
        Log::InfoFormat("{0} Selector data requested for ad unit {1}, but queue name was empty.", LogPreamble, adUnit);
        co_return std::nullopt;
    }
    if (!HasEnabledUnits()) {
        Log::InfoFormat("{0} Selector data requested for ad unit {1}, but all ad units are disabled in config.",
                        LogPreamble, adUnit);
        co_return std::nullopt;
    }
    // While consent is open this only adds the name to pendingQueues; the wait below then covers
    // both the player's answer and the server's.
    if (!requestedQueues.contains(queueName)) PrepareQueueByName(queueName, false);

    // Linked to the caller's token, so the wait ends on whichever comes first, the caller's
    // cancellation or the time limit. Without a timeout, 30 seconds become 30 * 1000 = 30000
    // milliseconds.
    const engine::CancelSource limit({token});
    limit.CancelAfter(timeout.value_or(engine::TimeSpan::Seconds(30)).TotalSeconds() * 1000);
    // Looks for the entry and not for its content: a blank answer also ends the wait, and the
    // result is then empty. An answer that is already there is used without waiting.
    while (!lastResponses.contains(queueName)) {
        if (co_await engine::Delay(100, limit.Token())) continue;
        // The caller's own token is asked, since the linked one is cancelled in both cases and
        // couldn't tell them apart.
        if (token.IsCancelled())
            Log::InfoFormat("{0} Cancellation requested, stopping waiting for selector data.", LogPreamble);
        else
            Log::InfoFormat("{0} Timeout waiting for selector data for queue {1}", LogPreamble, queueName);
        co_return std::nullopt;
    }
    const auto& response = lastResponses[queueName];
    const CrossPromoQueue* queue = response ? response->FindQueue(adUnit) : nullptr;
    co_return queue ? queue->selectorData : std::nullopt;
}

// Needs Initialize first, which creates the object behind this pointer. Each Initialize creates a
// new one, so a controller has to be attached again after a restart.
void CrossPromoWaterfallSource::AttachMoreGamesController(std::shared_ptr<IMoreGamesController> controller) {
    moreGamesWaterfallSource->AttachController(std::move(controller));
}

DESCRIBE(CrossPromoWaterfallSource, IWaterfallsSource, IMoreGamesWaterfallSource) {}

}  // namespace Quorvane::CrossPromo::WaterfallSource
