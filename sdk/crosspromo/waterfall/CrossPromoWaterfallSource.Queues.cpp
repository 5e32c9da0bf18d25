/*
 * Fetches queues from the server and passes their ads on to the controllers of the ad units.
 * PrepareQueueByName leads to RequestQueueWhenAllowed, which sends, holds back or drops a name
 * depending on consent and configuration. BuildQuery fills the request, QueryForAdUnitsQueue posts
 * it and may fall back to the last answer on disk, and ProcessQueueResponse splits the answer by
 * unit. ProcessResponse then converts the items and calls the controller. These steps share
 * lastResponses and requestedQueues with GetPatternSelectorDataAsync, and pendingQueues with the
 * consent handling.
 */
#include <algorithm>

#include "engine/device/Device.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSource.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"

using Quorvane::Serialization::Json::Json;
using Quorvane::Utility::FileUtility;
using Quorvane::Utility::TargetDirectory;

/// The queues' way from the server to the ad units.
namespace Quorvane::CrossPromo::WaterfallSource {

// False while stopped too, since configNode is null then; callers may use configNode freely after
// a true.
bool CrossPromoWaterfallSource::HasEnabledUnits() const {
    return configNode && !configNode->GetSupportedAdUnits().empty();
}

void CrossPromoWaterfallSource::PrepareQueueByName(const std::string& queueName, bool cache) {
    if (!queueName.empty()) RequestQueueWhenAllowed(queueName, cache);
}

// The offline queue passes by the consent check and goes out at once. For it, the check for
// enabled units is left to BuildQuery, which logs a warning instead of returning silently.
void CrossPromoWaterfallSource::RequestQueueWhenAllowed(const std::string& queueName, bool cache) {
    if (queueName != OfflineQueueName) {
        if (!HasEnabledUnits()) return;
        if (shouldDeferNonOfflineQueueRequests) {
            // The set takes a name once, so repeated calls for the same queue neither add a second
            // request nor log again.
            if (pendingQueues.insert(queueName).second)
                Log::InfoFormat("{0} Deferring queue {1} request until advertising identifier consent is resolved.",
                                LogPreamble, queueName);
            return;
        }
        // Once consent is granted, deferring is already off while the id is still being fetched. A
        // held-back name asked for again in that gap would otherwise be requested twice.
        if (pendingQueues.contains(queueName)) return;  // goes out as soon as the advertising id is there
    }
    if (auto query = BuildQuery(queueName)) (void)QueryForAdUnitsQueue(queueName, std::move(*query), cache);
}

std::optional<CrossPromoWaterfallQuery> CrossPromoWaterfallSource::BuildQuery(const std::string& queueName) const {
    if (!HasEnabledUnits()) {
        Log::WarningFormat("{0} No ad units are supported. Please check the configuration.", LogPreamble);
        return {};
    }
    auto query = CrossPromoWaterfallQuery::FromDevice(appId, advertisingId, idfv);
    query.queueName = queueName;
    query.osVersion = engine::Device::facts.osText;
    query.adUnits = configNode->GetSupportedAdUnits();
    return query;
}

/// Others would lead into another folder.
static bool CanNameFile(const std::string& queueName) {
    // A name such as "shop/1" fails because of the slash. Its queue is still requested, only
    // without a copy on disk. The cast matters because isalnum is undefined for negative char
    // values.
    return std::ranges::all_of(queueName, [](char c) { return std::isalnum(uint8_t(c)) || std::strchr("-_.", c); });
}
static std::string CacheFileOf(const std::string& queueName) {
    return "cross-promo-" + queueName + "-cached-response.json";
}

// The name and the query are taken by value because the caller doesn't wait for the task, and
// references could dangle once it is suspended. For the same reason self keeps this object alive
// until the end.
engine::Task<> CrossPromoWaterfallSource::QueryForAdUnitsQueue(std::string queueName, CrossPromoWaterfallQuery query,
                                                               bool cache) {
    const auto self = shared_from_this();
    try {
        // Noted before the answer is there, so that GetPatternSelectorDataAsync waits for this
        // request instead of starting another.
        requestedQueues.insert(queueName);
        Log::InfoFormat("{0} Querying for ad units, queueName: {1}.", LogPreamble, queueName);
        const std::optional<std::string> reply = co_await std::make_shared<NetworkHandler>()->SendJsonPostAsync(
            configNode->ServiceUrl(), CrossPromoWaterfallSourceConfigNode::QueueApiRoute, query, LogPreamble, cache);
        const bool isKept = cache && CanNameFile(queueName);
        // text refers to the entry in the dictionary, so an answer read from disk below is stored
        // there as well.
        std::optional<std::string>& text = CachedWaterfallsResponsesDict[queueName] = reply;
        if (!text && isKept)
            text = FileUtility::ReadTextFile(CacheFileOf(queueName), TargetDirectory::PersistentDataPath);
        // Without any text lastResponses stays as it was, and a caller waiting for the first
        // answer of this queue goes on waiting until its time is over.
        if (text) ProcessQueueResponse(queueName, *text);
        // Only now: an answer that can't be read must not replace the last good one.
        if (reply && isKept && lastResponses[queueName])
            FileUtility::WriteTextFile(CacheFileOf(queueName), *reply, TargetDirectory::PersistentDataPath);
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} Exception occured while querying for ads. Exception: {1}.", LogPreamble, error.what());
    }
}

static std::optional<CrossPromoWaterfallResponse> ReadResponse(const std::string& text) {
    // A blank body counts as an answer without content and doesn't reach the JSON reader.
    if (text.find_first_not_of(" \t\r\n") == text.npos) return {};
    return Json::DeserializeFromString<CrossPromoWaterfallResponse>(text);
}

void CrossPromoWaterfallSource::ProcessQueueResponse(const std::string& queueName, const std::string& text) {
    // The right side is evaluated first, so if reading throws, the earlier entry of this queue
    // stays untouched.
    const auto& response = lastResponses[queueName] = ReadResponse(text);
    if (!response)
        return Log::InfoFormat("{0} Queue response was successful, but the response body is null!", LogPreamble);
    // Only a warning: the ads are still used.
    if (response->productId != appId)
        Log::WarningFormat("{0} Queue response has a different app id than queried!. Queried: `{1}` Got: `{2}`",
                           LogPreamble, appId, response->productId);
    // Deinitialize may have run while the request was under way. The switches below are read from
    // configNode, so this check must stay ahead of them.
    if (!configNode)
        return Log::WarningFormat(
            "{0} Service has been de-initialized before the response has arrived from the server, therefore it cannot "
            "be processed.",
            LogPreamble);

    const std::pair<AdUnit, bool> units[] = {{AdUnit::Banner, configNode->queryForBanners},
                                             {AdUnit::EmbeddedSquare, configNode->queryForEmbeddedSquare},
                                             {AdUnit::InteractiveIcon, configNode->queryForInteractiveIcons},
                                             {AdUnit::Interstitial, configNode->queryForInterstitials},
                                             {AdUnit::Rewarded, configNode->queryForRewarded}};
    // Queues of disabled units are ignored even if the server sends them. For an enabled unit
    // without ads, the controller isn't called at all.
    for (const auto& [adUnit, isEnabled] : units) {
        if (!isEnabled) continue;
        const CrossPromoQueue* queue = response->FindQueue(adUnit);
        if (queue && !queue->queue.empty())
            ProcessResponse(*queue, adUnit, response->waterfallId, queueName);
        else
            Log::WarningFormat("{0} No Fill. Response for {1} was successful, but the queue is empty.", LogPreamble,
                               adUnit);
    }
    isInitialized = true;
}

void CrossPromoWaterfallSource::ProcessResponse(const CrossPromoQueue& queue, AdUnit adUnit,
                                                const std::string& waterfallId, const std::string& queueName) {
    Log::InfoFormat("{0} processing {1} response {2} count.", LogPreamble, adUnit, queue.queue.size());
    const std::shared_ptr<IAdUnitController> controller = getAdController ? getAdController(adUnit) : nullptr;
    if (!controller)
        return Log::ErrorFormat("{0} Could not communicate with Ad Controller to set waterfalls data", LogPreamble);

    std::vector<WaterfallEntry> entries;
    for (const QueueItem& item : queue.queue) {
        // The try block sits inside the loop so that one broken item costs only itself: of five
        // items, one that throws and one that is turned down leave three entries.
        try {
            if (auto entry = ConvertToWaterfallEntry(item, adUnit, waterfallId, queueName))
                entries.push_back(std::move(*entry));
        } catch (const std::exception& error) {
            Log::WarningFormat("{0} Malformed ad metadata. The ad will be skipped. Error: {1}", LogPreamble,
                               error.what());
        }
    }
    Log::InfoFormat("{0} {1} processing queue of items {2} found {3} waterfall items.", LogPreamble, adUnit,
                    queue.queue.size(), entries.size());
    // Also called when no item passed, with an empty list.
    controller->SetWaterfallsData(std::move(entries));
}

}  // namespace Quorvane::CrossPromo::WaterfallSource
