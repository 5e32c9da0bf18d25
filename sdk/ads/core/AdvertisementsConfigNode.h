#pragma once
#include <vector>

#include "engine/core/Types.h"
#include "sdk/ads/core/AdvertisementsAdUnitConfiguration.h"
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Advertisements::Configuration {

/// Settings of the ad units. The names of generic selector classes end in "`1" here, as stored settings have them.
class AdvertisementsConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "AdvertisementsConfigNode";

    static constexpr const char* PatternSelectorTypeName = "Quorvane.Advertisements.Selectors.PatternSelector`1";
    static constexpr const char* AppOpenSelectorTypeName = "Quorvane.Advertisements.Selectors.FirstReadySelector`1";
    static constexpr const char* MoreGamesSelectorTypeName =
        "Quorvane.Advertisements.Selectors.CrossPromoFirstSelector`1";

    static constexpr int DefaultBannerRefreshTimeMs = 25000;

    std::vector<AdvertisementsAdUnitConfiguration> adUnitConfigs;  ///< used as written; without any: the default ones
    int bannerRefreshTimeMs = DefaultBannerRefreshTimeMs;  ///< until a banner's provider is chosen anew; 0: the default
    int timeoutPrepareAfterMs = 10000;                     ///< of one provider
    int timeoutShowPrepareAfterMs = 1500;                  ///< how long a show waits for an ad, at least 1
    bool useDummyProvidersOnDevice = false;                ///< test providers
    std::string mediationProviderSource;                   ///< full name of an IMediationProviderSource; blank: none
    bool enableSelectorLocking = true;  ///< banner, interstitial and rewarded keep the pattern selector
    bool destroyBannersOnFocusLost = false;
    bool debugProviderStateChanges = false;  ///< log them

    /// With the default settings of every unit.
    AdvertisementsConfigNode() { OnValidate(); }
    std::string Key() const override { return ConfigKey; }
    void OnDeserialization() override;

    /// Without an entry the default settings.
    AdvertisementsAdUnitConfiguration GetConfigForAdUnit(const engine::Type& adResultType) const;
    /// The class of the unit's selector; null when neither it nor a default exists. Throws without an entry and for an
    /// empty name.
    const engine::Type* GetSelectorTypeForAdUnit(const engine::Type& adResultType) const;

    bool HasExplicitMediationProviderSource() const;
    /// Null without one, and for names of other classes.
    const engine::Type* GetMediationProviderSourceType() const;
    const engine::Type* GetMediationProviderTypeForAdUnit(const engine::Type& adResultType) const;

    /// Adds the settings of units that have none and moves old selector names on.
    void InitializeTypes();
    /// Also puts units back that must keep the pattern selector. Stored settings are checked by editing tools only.
    void OnValidate();

    static bool IsSelectorLocked(const std::string& adUnitResultType);
    static bool IsAppOpenAdUnit(const std::string& adUnitResultType) { return adUnitResultType == "IAppOpenAdResult"; }
    static bool IsMoreGamesAdUnit(const std::string& adUnitResultType) {
        return adUnitResultType == "IMoreGamesAdResult";
    }
    static const char* GetDefaultSelectorTypeNameFor(const std::string& adUnitResultType);
    static bool ShouldMigrateFirstReadySelector(const AdvertisementsAdUnitConfiguration* config);
    /// By full name, with or without "`1"; null when absent.
    static const engine::Type* FindType(std::string_view typeName);

private:
    bool initializeTypesRun = false;
};

}  // namespace Quorvane::Advertisements::Configuration
