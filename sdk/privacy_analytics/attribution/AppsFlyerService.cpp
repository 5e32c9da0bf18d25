#include "sdk/privacy_analytics/attribution/AppsFlyerService.h"

#include "engine/core/Describe.h"
#include "engine/outside/Attribution.h"
#include "engine/text/Format.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using Provider = engine::Attribution;

namespace Quorvane::Attribution {

namespace AppsFlyer {

void AppsFlyerService::StartAttributionProvider() {
    if (isStarted) return;
    Provider::Start();
    isStarted = true;
    AttributionProviderStarted.Raise();
}

std::string AppsFlyerService::UniqueDeviceId() const { return Provider::DeviceId(); }
void AppsFlyerService::SetCustomUserId(const std::string& customerUserId) { Provider::SetCustomerId(customerUserId); }
void AppsFlyerService::SendEvent(const std::string& eventName, const std::optional<Texts>& parameters) {
    Provider::SendEvent(eventName, parameters);
}
void AppsFlyerService::SetAdditionalData(const Texts& additionalData) { Provider::SetAdditionalData(additionalData); }

static IAttributionService::Texts PurchaseParameters(double revenue, const std::string& currency,
                                                     const std::string& contentId) {
    return {{"af_currency", currency},
            {"af_revenue", engine::ToText(revenue, "", engine::Locale::Invariant())},
            {"af_quantity", "1"},
            {"af_content_id", contentId}};
}

void AppsFlyerService::TrackPurchase(double revenue, const std::string& currency, const std::string& contentId) {
    SendEvent("af_purchase", PurchaseParameters(revenue, currency, contentId));
}
void AppsFlyerService::TrackCustomPurchase(double revenue, const std::string& currency, const std::string& contentId,
                                           const std::string& purchaseSource) {
    Texts parameters = PurchaseParameters(revenue, currency, contentId);
    parameters["purchase_source"] = purchaseSource;
    SendEvent("af_custom_purchase", parameters);
}

void AppsFlyerService::LogAdRevenue(const std::string& monetizationNetwork, AdRevenueMediation mediation,
                                    double revenue, const std::string& revenueCurrency,
                                    const Texts& revenueParameters) {
    Provider::LogAdRevenue({monetizationNetwork, int(mediation), revenueCurrency, revenue}, revenueParameters);
}

DESCRIBE(AppsFlyerService, IAttributionService) {
    MARK(RequiredServicesAttribute{"Quorvane.Privacy.IConsentService", "Quorvane.AdvertisingId.IAdvertisingIdService",
                                   "Quorvane.Metadata.IApplicationMetadataService",
                                   "Quorvane.Engine.IHostComponentService"});
    MARK(InitializeAfterServicesAttribute{"Quorvane.Firebase.IFirebaseService",
                                          "Quorvane.Firebase.IFirebaseMessagingService",
                                          "Quorvane.GameServices.IGameServicesService"});
}

}  // namespace AppsFlyer

DESCRIBE(IAttributionService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}

}  // namespace Quorvane::Attribution
