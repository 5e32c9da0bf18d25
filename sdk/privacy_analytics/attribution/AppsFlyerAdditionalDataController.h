#pragma once
#include <functional>

#include "sdk/privacy_analytics/attribution/AppsFlyerConfigNode.h"
#include "sdk/privacy_analytics/attribution/IAttributionAdditionalDataSource.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"

namespace Quorvane::Attribution::AppsFlyer {

/// Gathers what the SDK's other parts add to the report of an install.
class AppsFlyerAdditionalDataController : public engine::Object {
public:
    using Node = std::shared_ptr<Configuration::AppsFlyerConfigNode>;
    using Sources = std::vector<std::shared_ptr<IAttributionAdditionalDataSource>>;
    using Handler = std::function<void(const IAttributionService::Texts&)>;

    void Initialize(Node node) { configNode = std::move(node); }
    /// Finds the sources; once for the controller's life.
    void CreateDataSources();

    /// The handler gets what all sources gave, in a later frame and whatever went wrong. One that never answers and has
    /// no timeout holds it back for ever.
    void GetAdditionalData(Handler handler);
    void GetAdditionalData(const Sources& sources, Handler handler);

private:
    Node configNode;
    std::optional<Sources> attributionDataSources;
};

}  // namespace Quorvane::Attribution::AppsFlyer
