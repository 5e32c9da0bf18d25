/*
 * Declares the attribution service as a thin front over four controllers, one each for additional
 * data, attribution data, the customer id and the start. Questions about conversions and deep
 * links are answered by the attribution data controller, and the started state by the lifecycle
 * controller. The service itself keeps just the last resolved id and the config node.
 */
#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/attribution/AppsFlyerCustomerUserIdController.h"
#include "sdk/privacy_analytics/attribution/AppsFlyerSdkLifecycleController.h"

namespace Quorvane::Attribution::AppsFlyer {

/// Starts the provider as soon as that is allowed and passes on what the game tells it.
class AppsFlyerService : public CoreService<IAttributionService> {
public:
    ConversionStatus ConversionDataStatus() const override { return attributionDataController.ConversionDataStatus(); }
    // Reads a static flag, so the answer holds for the run and not for this one instance.
    bool IsAttributionProviderStarted() const override { return sdkLifecycleController.IsStarted(); }
    std::string UniqueDeviceId() const override;
    std::optional<Data> ConversionData() const override { return attributionDataController.ConversionData(); }
    DeepLinkStatus DeepLinkDataStatus() const override { return attributionDataController.DeepLinkDataStatus(); }
    std::optional<Data> DeepLinkData() const override { return attributionDataController.DeepLinkData(); }

    // Called from outside, and by CompleteInitialization right after the library is first
    // initialized.
    void StartAttributionProvider() override { sdkLifecycleController.StartAttributionProvider(); }
    void SetCustomUserId(const std::string& id) override;
    void SendEvent(const std::string& eventName, const std::optional<Texts>& parameters) override;
    void TrackPurchase(double revenue, const std::string& currency, const std::string& contentId) override;
    void TrackCustomPurchase(double revenue, const std::string& currency, const std::string& contentId,
                             const std::string& purchaseSource) override;
    void LogAdRevenue(const std::string& monetizationNetwork, AdRevenueMediation mediation, double revenue,
                      const std::string& revenueCurrency, const Texts& revenueParameters) override;
    void SetAdditionalData(const Texts& additionalData) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    void CompleteInitialization(const std::string& resolvedUserId);
    void SetUserInviteAttribution();
    void NotifyStarted();

    // Changed by CompleteInitialization alone; SetCustomUserId hands its id to the controller
    // instead.
    std::string customerUserId;
    AppsFlyerAdditionalDataController additionalDataController;
    // Receives the service while that is still being built, so its constructor must not use the
    // members declared below.
    AppsFlyerAttributionDataController attributionDataController{*this};
    AppsFlyerCustomerUserIdController customerUserIdController;
    // Declared after the two data controllers that it refers to, and therefore destroyed before
    // them.
    AppsFlyerSdkLifecycleController sdkLifecycleController;
    // Null until OnInitialize.
    std::shared_ptr<Configuration::AppsFlyerConfigNode> configNode;
};

}  // namespace Quorvane::Attribution::AppsFlyer
