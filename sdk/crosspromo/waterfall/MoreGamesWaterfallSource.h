#pragma once
#include "engine/core/Static.h"
#include "engine/core/Task.h"
#include "sdk/crosspromo/core/IMoreGamesController.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallQuery.h"
#include "sdk/crosspromo/waterfall/MoreGamesResponse.h"

namespace Quorvane::CrossPromo::WaterfallSource {

/// Fetches the page with all other apps, once in the life of the process.
class MoreGamesWaterfallSource : public std::enable_shared_from_this<MoreGamesWaterfallSource> {
public:
    static constexpr const char* LogPreamble = "[MoreGames Waterfall Source] ";

    void QueryForMoreGames(const std::string& appId, const std::string& advertisingId,
                           const std::optional<std::string>& idfv);
    /// It gets the page's data at once or when they come.
    void AttachController(std::shared_ptr<IMoreGamesController> newController);
    bool ContentFetched() const { return response.has_value(); }

private:
    engine::Task<> FetchContent(std::string serverUrl, std::string apiRoute);
    void OnContentFetched(const std::string& content);
    void AddApp(const std::string& bundleId, const CrossPromoClickTarget& clickTarget);
    void TellController();

    static inline engine::Static<std::string> cachedWaterfallsResponse;

    std::shared_ptr<IMoreGamesController> controller;  ///< may be null
    std::optional<MoreGamesResponse> response;
    IMoreGamesController::AdInfos adInfos;
    CrossPromoWaterfallQuery lastQuery;
};

}  // namespace Quorvane::CrossPromo::WaterfallSource
