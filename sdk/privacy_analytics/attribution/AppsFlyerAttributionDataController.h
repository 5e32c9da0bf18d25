#pragma once
#include "engine/core/Static.h"
#include "sdk/privacy_analytics/attribution/DeepLinkResult.h"

namespace Quorvane::Attribution::AppsFlyer {

/// Keeps where the install and the last link came from, for the whole run, and announces it through the service.
class AppsFlyerAttributionDataController : public engine::Object {
public:
    using Data = IAttributionService::Data;

    explicit AppsFlyerAttributionDataController(const IAttributionService& events) : events(events) {}

    const std::optional<Data>& ConversionData() const { return conversionData; }
    ConversionStatus ConversionDataStatus() const { return conversionDataStatus; }
    const std::optional<Data>& DeepLinkData() const { return deepLinkData; }
    DeepLinkStatus DeepLinkDataStatus() const { return deepLinkDataStatus; }

    void OnConversionDataSuccess(const std::string& text);
    void OnConversionDataFail(const std::string& error);
    void OnDeepLink(const DeepLinkResult& result);

private:
    const IAttributionService& events;  // the owner

    // Never destroyed: the types of the values may go first when the program ends.
    using Kept = engine::Static<std::optional<Data>>;
    static inline Kept &conversionData = *new Kept, &deepLinkData = *new Kept;
    static inline engine::Static<ConversionStatus> conversionDataStatus = ConversionStatus::Unspecified;
    static inline engine::Static<DeepLinkStatus> deepLinkDataStatus = DeepLinkStatus::Unspecified;
};

}  // namespace Quorvane::Attribution::AppsFlyer
