/*
 * Fetches the page of other apps and passes it to a controller as a URL and one ad info for each
 * app. A query uses the text cached for the whole process if there is one, else it asks the
 * server; OnContentFetched parses the text, builds the infos and tells the controller. The
 * controller may be attached before or after the data arrive, since both paths end in
 * TellController.
 */
#include "sdk/crosspromo/waterfall/MoreGamesWaterfallSource.h"

#include "engine/core/Describe.h"
#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceConfigNode.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceUtils.h"
#include "sdk/crosspromo/waterfall/MoreGamesImpressionCallbackData.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Serialization::Json::Json;

namespace Quorvane::CrossPromo {

DESCRIBE(MoreGamesResponse) {
    FIELDS(htmlUrl, clickTargets, analytics);
}
DESCRIBE(MoreGamesImpressionCallbackData) {
    FIELDS(type, platformIds);
}

namespace WaterfallSource {

// The task is dropped, so no caller learns of a failure; ContentFetched() tells whether data have
// come. The object must be owned by a shared_ptr, because FetchContent calls shared_from_this.
void MoreGamesWaterfallSource::QueryForMoreGames(const std::string& appId, const std::string& advertisingId,
                                                 const std::optional<std::string>& idfv) {
    const auto settings = Core::Config()->GetConfigNode<CrossPromoWaterfallSourceConfigNode>(
        CrossPromoWaterfallSourceConfigNode::ConfigNodeKey);
    lastQuery = CrossPromoWaterfallQuery::FromDevice(appId, advertisingId, idfv);
    lastQuery.adUnits = {"moreGames"};
    (void)FetchContent(settings->MoreGamesServiceUrl(), CrossPromoWaterfallSourceConfigNode::MoreGamesApiRoute);
}

void MoreGamesWaterfallSource::AttachController(std::shared_ptr<IMoreGamesController> newController) {
    controller = std::move(newController);
    if (response) TellController();
}

// Needs a response: AttachController checks for one, and OnContentFetched has just set it. Without
// a controller nothing is lost, as attaching one later tells it then.
void MoreGamesWaterfallSource::TellController() {
    if (controller) controller->SetMoreGamesData(response->htmlUrl, adInfos);
}

engine::Task<> MoreGamesWaterfallSource::FetchContent(std::string serverUrl, std::string apiRoute) {
    const auto self = shared_from_this();
    // Nobody awaits this task, so exceptions have to be caught and logged here.
    try {
        // Value() is empty until some source in this process has parsed a response; from then on
        // no request is sent. Two queries that start before that both go to the server.
        std::optional<std::string> text = cachedWaterfallsResponse.Value();
        if (text->empty())
            text = co_await std::make_shared<NetworkHandler>()->SendJsonPostAsync(serverUrl, apiRoute, lastQuery,
                                                                                  LogPreamble);
        // No text means that the request brought nothing; earlier data then stay in place.
        if (text) OnContentFetched(*text);
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} Exception occured while querying for ads (More Games). Exception: {1}.", LogPreamble,
                         error.what());
    }
}

// Blank or unreadable text is logged and leaves response, cache and infos untouched, because the
// assignment happens only after parsing has succeeded.
void MoreGamesWaterfallSource::OnContentFetched(const std::string& content) {
    if (content.find_first_not_of(" \t\r\n") == content.npos)
        return Log::ErrorFormat("{0} Error on parsing response. Response is null.", LogPreamble);
    try {
        response = Json::DeserializeFromString<MoreGamesResponse>(content);
    } catch (const std::exception& error) {
        return Log::ErrorFormat("{0} Error deserializing response. Error message: {1}.", LogPreamble, error.what());
    }
    cachedWaterfallsResponse = content;  // only now: another query may get a better one
    for (const auto& [bundleId, clickTarget] : response->clickTargets)
        if (!adInfos.Contains(bundleId)) AddApp(bundleId, clickTarget);  // a known one knows that it was clicked
    TellController();
}

// Needs response to be set, as it looks up the analytics there. An app without a usable store page
// is skipped, while one without analytics is still added with empty tracking lists.
void MoreGamesWaterfallSource::AddApp(const std::string& bundleId, const CrossPromoClickTarget& clickTarget) {
    const auto store = CrossPromoWaterfallSourceUtils::FindStoreTarget(clickTarget, LogPreamble);
    if (!store)
        return Log::ErrorFormat("{0} There is missing a click target. The entry will be skipped!. ProductId: {1}",
                                LogPreamble, bundleId);
    const auto info = std::make_shared<DisplayedAdInfo>();
    if (const CrossPromoAnalytics* analytics = response->analytics.Find(bundleId)) {
        for (const auto& item : analytics->onClick) info->clickTrackingUrls.push_back(item.uri);
        for (const auto& item : analytics->onImpression) info->impressionTrackingUrls.push_back(item.uri);
    }
    // This id comes from the chosen store's page and may differ from the key, which is the id that
    // the server's maps use.
    info->bundleId = store->page.bundleId;
    info->vendorBundleId = store->vendorBundleId;
    info->useDefaultPage = store->page.useDefaultPage;
    info->storeUrl = store->page.url;
    info->utmSource = store->page.utmSource;
    adInfos[bundleId] = info;
}

}  // namespace WaterfallSource
}  // namespace Quorvane::CrossPromo
