#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"

namespace Quorvane::Attribution::AppsFlyer {

/// Passes everything on to the outside service, which starts at once. What that reports is not taken up yet.
class AppsFlyerService : public CoreService<IAttributionService> {
public:
    Attribution::ConversionStatus ConversionDataStatus() const override { return ConversionStatus::Unspecified; }
    bool IsAttributionProviderStarted() const override { return isStarted; }
    std::string UniqueDeviceId() const override;
    std::optional<Data> ConversionData() const override { return {}; }
    Attribution::DeepLinkStatus DeepLinkDataStatus() const override { return DeepLinkStatus::Unspecified; }
    std::optional<Data> DeepLinkData() const override { return {}; }

    void StartAttributionProvider() override;
    void SetCustomUserId(const std::string& customerUserId) override;
    void SendEvent(const std::string& eventName, const std::optional<Texts>& parameters) override;
    void TrackPurchase(double revenue, const std::string& currency, const std::string& contentId) override;
    void TrackCustomPurchase(double revenue, const std::string& currency, const std::string& contentId,
                             const std::string& purchaseSource) override;
    void LogAdRevenue(const std::string& monetizationNetwork, AdRevenueMediation mediation, double revenue,
                      const std::string& revenueCurrency, const Texts& revenueParameters) override;
    void SetAdditionalData(const Texts& additionalData) override;

protected:
    void OnInitialize() override { StartAttributionProvider(); }
    void OnDeinitialize() override {}

private:
    bool isStarted = false;
};

}  // namespace Quorvane::Attribution::AppsFlyer
