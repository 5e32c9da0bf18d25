#pragma once
#include <memory>

#include "sdk/crosspromo/core/AdData.h"
#include "sdk/crosspromo/core/ITrackingEvents.h"

namespace Quorvane::CrossPromo {

/// The tracking addresses of one ad. Each platform describes a class of its own that derives this one; it is found by
/// the registry, made without arguments and then told its ad.
class TrackingEvents : public ITrackingEvents {
public:
    static constexpr const char* AssetIdParam = AdData::AssetIdParam;
    static constexpr const char* AssetUnitFormatParam = AdData::AssetUnitFormatParam;
    static constexpr const char* OsVersionKey = "{OS_VERSION}";

    TrackingEvents() = default;
    explicit TrackingEvents(std::shared_ptr<const AdData> adData) { SetAdData(std::move(adData)); }
    /// Once, before anything else.
    void SetAdData(std::shared_ptr<const AdData> adData);

    std::vector<std::string> ProcessUrls(const std::vector<std::string>& urls) const override;
    void AddParameter(const std::string& key, const std::string& value) override;
    std::vector<std::string> Clicks() const override;
    std::vector<std::string> Impressions() const override;

protected:
    /// Texts in the addresses and what takes their place, in this order.
    virtual engine::Map<std::string, std::string> BuildReplaceMap() const;
    /// The phone's system without what follows a slash.
    static std::string OsVersion();

    std::shared_ptr<const AdData> adData;
    std::vector<std::string> clickUrlsRaw, impressionUrlsRaw;
    engine::Map<std::string, std::string> additionalAssetParams;

private:
    std::string ReplaceMapKeys(std::string url) const;
    std::string ParameterString() const;
};

}  // namespace Quorvane::CrossPromo
