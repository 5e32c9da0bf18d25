/*
 * Stands between the game's attribution calls and the provider's library, which is reached through
 * engine::Attribution. Initialization gives the config node to the controllers and then waits for
 * the customer id controller to report an id; that report initializes the library and asks the
 * lifecycle controller to start it. The lifecycle controller calls back into the service for
 * additional data, the invite link and the started event. Purchases become named events with text
 * parameters and go out through SendEvent, while ad revenue has a call of its own that needs a
 * mediation number. The end of the file describes the service and its interface to the engine.
 */
#include "sdk/privacy_analytics/attribution/AppsFlyerService.h"

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using Provider = engine::Attribution;

namespace Quorvane::Attribution {

namespace AppsFlyer {

using Configuration::AppsFlyerConfigNode;

static constexpr const char* ServiceName = "AppsFlyerService";

void AppsFlyerService::OnInitialize() {
    configNode = Core::Config()->GetConfigNode<AppsFlyerConfigNode>(AppsFlyerConfigNode::ConfigKey);
    additionalDataController.Initialize(configNode);
    // The callbacks hold a bare this, so the service must outlive whatever the controller still
    // has pending. Additional data gathered during a start takes the same way as data set by the
    // game, and an empty set is dropped there too.
    sdkLifecycleController.Initialize(configNode, additionalDataController, attributionDataController,
                                      {[this](const Texts& data) { SetAdditionalData(data); },
                                       [this] { SetUserInviteAttribution(); }, [this] { NotifyStarted(); }});
    // Comes last because its callback leads to CompleteInitialization, which uses the lifecycle
    // controller. That one has to be ready even if the id is reported during this very call.
    customerUserIdController.Initialize(configNode, [this](const std::string& id) { CompleteInitialization(id); });
}

// The reverse of OnInitialize: the controller whose callback sets off a start goes down before the
// one that carries it out.
void AppsFlyerService::OnDeinitialize() {
    customerUserIdController.Deinitialize();
    sdkLifecycleController.Deinitialize();
}

void AppsFlyerService::CompleteInitialization(const std::string& resolvedUserId) {
    // An empty result does not wipe an id that came earlier. If there never was one, the library
    // is initialized with an empty id.
    if (!resolvedUserId.empty()) customerUserId = resolvedUserId;
    // InitializeSdk returns true for the first initialization alone, so an id that is resolved
    // later is stored here but doesn't ask for another start.
    if (sdkLifecycleController.InitializeSdk(customerUserId)) StartAttributionProvider();
}

void AppsFlyerService::SetUserInviteAttribution() {
    // The invite link needs both the switch and a link id. The node is read unchecked, so this may
    // run only after OnInitialize has fetched it.
    if (!configNode->userInviteAttribution || configNode->oneLinkId.empty()) return;
    Log::InfoFormat("{0} :: {1} :: {2}", ServiceName, "SetUserInviteAttribution", configNode->oneLinkId);
    Provider::SetInviteLink(configNode->oneLinkId);
}

void AppsFlyerService::NotifyStarted() {
    Log::InfoFormat("{0} :: {1}", ServiceName, "AttributionProviderStarted");
    AttributionProviderStarted.Raise();
}

std::string AppsFlyerService::UniqueDeviceId() const {
    return Provider::DeviceId();
}
void AppsFlyerService::SetCustomUserId(const std::string& id) {
    // The controller is told whether a start is under way or done, because an id that comes then
    // is too late to be part of the start itself.
    customerUserIdController.SetCustomUserId(id, sdkLifecycleController.IsStartingOrStarted());
}
void AppsFlyerService::SendEvent(const std::string& eventName, const std::optional<Texts>& parameters) {
    Provider::SendEvent(eventName, parameters);
}

void AppsFlyerService::SetAdditionalData(const Texts& additionalData) {
    // An empty map ends here with a warning and the provider is not called.
    if (additionalData.IsEmpty())
        return Log::WarningFormat("{0} :: {1} :: Additional data is empty.", ServiceName, "SetAdditionalData");
    Log::InfoFormat("{0} :: {1} :: Setting  '{2}' additional data parameters.", ServiceName, "SetAdditionalData",
                    additionalData.Count());
    Provider::SetAdditionalData(additionalData);
}

// The parameters that both kinds of purchase share. The invariant locale keeps the decimal point:
// 4.99 is sent as "4.99" even on a phone whose language writes "4,99". The quantity is fixed, so
// the revenue is that of the whole purchase.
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
    // Added to this call's own map, so plain purchases don't carry a source.
    parameters["purchase_source"] = purchaseSource;
    SendEvent("af_custom_purchase", parameters);
}

/// The provider's number; nothing for those that it doesn't count.
static std::optional<int> CodeOf(AdRevenueMediation mediation) {
    // The numbers are written out because they don't follow the order of the enum: MainMediation
    // stands first there and is 2 here. Other, and any value added later without a case, gives
    // nothing.
    switch (mediation) {
        case AdRevenueMediation::AdMob:
            return 1;
        case AdRevenueMediation::MainMediation:
            return 2;
        case AdRevenueMediation::AppLovinMax:
            return 3;
        case AdRevenueMediation::Custom:
            return 13;
        case AdRevenueMediation::Direct:
            return 14;
        default:
            return {};
    }
}

void AppsFlyerService::LogAdRevenue(const std::string& monetizationNetwork, AdRevenueMediation mediation,
                                    double revenue, const std::string& revenueCurrency,
                                    const Texts& revenueParameters) {
    // Tests whether there is a number, not what it is. AppLovinMax goes out with 3; Other has
    // none, so its revenue is dropped with a warning.
    if (const auto code = CodeOf(mediation))
        return Provider::LogAdRevenue({monetizationNetwork, *code, revenueCurrency, revenue}, revenueParameters);
    Log::WarningFormat("{0} :: {1} :: AppsFlyer will not log ad revenue for mediation type other.", ServiceName,
                       "LogAdRevenue");
}

// The services are named as plain texts, so the compiler doesn't notice when one of them is
// renamed or moves to another namespace.
DESCRIBE(AppsFlyerService, IAttributionService) {
    MARK(RequiredServicesAttribute{"Quorvane.Privacy.IConsentService", "Quorvane.AdvertisingId.IAdvertisingIdService",
                                   "Quorvane.Metadata.IApplicationMetadataService",
                                   "Quorvane.Engine.IHostComponentService"});
    MARK(InitializeAfterServicesAttribute{"Quorvane.Firebase.IFirebaseService",
                                          "Quorvane.Firebase.IFirebaseMessagingService",
                                          "Quorvane.GameServices.IGameServicesService"});
}

}  // namespace AppsFlyer

ENUM(AdRevenueMediation, MainMediation, AppLovinMax, Custom, Direct, Other, AdMob);

DESCRIBE(IAttributionService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}

}  // namespace Quorvane::Attribution
