/*
 * Turns purchases into analytics events. A store purchase adds its price to a stored lifetime sum,
 * sends a plain event to Facebook and TikTok, and then lets three calculators that share this sum
 * find the thresholds it has newly passed, each for its own receiver. A custom purchase sends the
 * same plain events but leaves the sum alone. Both paths end in NotePurchase, which stores a
 * lasting flag and raises PurchaseMade. Remote lists may replace the thresholds at run time.
 */
#include "sdk/privacy_analytics/business_logic/IapRevenueTracking.h"

#include "engine/storage/SettingsStore.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"

using namespace engine;

namespace Quorvane::BusinessLogic {

// The key outlives the run: under another name, players who have already paid would count as not
// having paid.
static constexpr const char *purchaseMadeKey = "TQ_IAP_PURCHASE_MADE", *facebookPurchase = "custom_iap_fb_sdk",
                            *tikTokPurchase = "custom_iap_tiktok_sdk";

// Each calculator gets a pointer to one member of the node that shares ownership of the whole
// node, so the node lives as long as they use it. The sum is declared before the calculators and
// so is already loaded when they look for their starting place.
IapRevenueTracking::IapRevenueTracking(Node node)
    : mmpThresholdCalculator(lifetimeRevenue, {node, &node->mmpIapRevenueThresholds}),
      facebookThresholdCalculator(lifetimeRevenue, {node, &node->facebookIapRevenueThresholds}),
      tikTokThresholdCalculator(lifetimeRevenue, {node, &node->tikTokIapRevenueThresholds}),
      facebookService(Core::GetService<Facebook::IFacebookService>()),
      tikTokAppEventsService(Core::GetService<TikTokAppEvents::ITikTokAppEventsService>()),
      attributionService(Core::GetService<Attribution::IAttributionService>()) {}

bool IapRevenueTracking::WasPurchaseMade() const {
    return SettingsStore::GetInt(purchaseMadeKey) != 0;
}

void IapRevenueTracking::NotePurchase() {
    // Stored before the event is raised, so that a handler which asks WasPurchaseMade gets the new
    // answer.
    SettingsStore::SetInt(purchaseMadeKey, 1);
    PurchaseMade.Raise();
}

void IapRevenueTracking::TrackPurchase(const PurchaseReport& purchase) {
    // A price that is not a number leaves the sum as it is; the purchase is still reported and
    // noted.
    if (const auto cost = ParseNumber<double>(purchase.baseCost)) lifetimeRevenue->Increase(*cost);
    if (facebookService) facebookService->LogEvent(facebookPurchase);
    if (tikTokAppEventsService) tikTokAppEventsService->TrackCustomEvent(tikTokPurchase);
    // Has to come after the increase, as the thresholds are compared with the new sum.
    CheckThresholds();
    NotePurchase();
}

/// "iap_revenue_over_5_mmp", "iap_revenue_over_4_990_mmp".
static std::string NameOf(float threshold, const char* receiver) {
    // Three decimals are written first: 4.99 gives "4_990" and stays so, while 5 gives "5_000" and
    // loses its tail to become "5".
    std::string number = ThresholdCalculator::NameOf(threshold, "0.000");
    constexpr std::string_view noFraction = "_000";
    if (number.ends_with(noFraction)) number.resize(number.size() - noFraction.size());
    return "iap_revenue_over_" + number + "_" + receiver;
}

// One purchase may pass several thresholds: with 0, 5 and 10 in the list, a sum that goes from 3
// to 12 sends the events for 5 and for 10. A calculator moves on even when its service is missing,
// so a threshold passed then is not told later.
void IapRevenueTracking::CheckThresholds() {
    mmpThresholdCalculator.CalculateThreshold([this](float threshold) {
        if (!attributionService) return;
        const std::string name = NameOf(threshold, "mmp");
        attributionService->SendEvent(name);
        eventHistory->AddToHistory(name);
    });
    facebookThresholdCalculator.CalculateThreshold([this](float threshold) {
        if (!facebookService) return;
        const std::string name = NameOf(threshold, "fb");
        facebookService->LogEvent(name);
        eventHistory->AddToHistory(name);
    });
    tikTokThresholdCalculator.CalculateThreshold([this](float threshold) {
        if (!tikTokAppEventsService) return;
        const std::string name = NameOf(threshold, "tiktok");
        tikTokAppEventsService->TrackCustomEvent(name);
        eventHistory->AddToHistory(name);
    });
}

// The amount, currency and content id are left unused: only the fact of a purchase goes out.
void IapRevenueTracking::TrackCustomPurchase(double, const std::string&, const std::string&) {
    if (facebookService) {
        facebookService->LogEvent(facebookPurchase);
        eventHistory->AddToHistory(facebookPurchase);
    }
    if (tikTokAppEventsService) {
        tikTokAppEventsService->TrackCustomEvent(tikTokPurchase);
        eventHistory->AddToHistory(tikTokPurchase);
    }
    Log::InfoFormat("{0} :: {1}", "BusinessLogicService", "TrackCustomPurchase");
    NotePurchase();
}

static void ReadThresholds(const IapRevenueTracking::RemoteValues& values, const char* key,
                           ThresholdCalculator& calculator) {
    const auto pieces = Firebase::ReadList(values, key);
    // Without a list the calculator keeps the thresholds it has.
    if (!pieces) return;
    // The 0 fills the starting place, which is never told. The pieces "5", "abc", "-1" and "10"
    // give 0, 5, 10. They are not sorted here, so the list has to come rising.
    std::vector<float> thresholds{0};
    for (const std::string& piece : *pieces)
        if (const auto threshold = ParseNumber<float>(piece); threshold && *threshold > 0)
            thresholds.push_back(*threshold);
    // A new object replaces the pointer into the node, so the node's own thresholds stay
    // untouched. What the sum has passed by now is skipped silently.
    calculator.UpdateConfiguration(std::make_shared<Configuration::ThresholdCalculatorConfiguration>(
        Configuration::ThresholdCalculatorConfiguration{std::move(thresholds), true}));
}

void IapRevenueTracking::SetConfiguration(const Node& node, const RemoteValues& remoteValues) {
    // With the switch off, the thresholds in use stay in force.
    if (!node->importFirebaseConfig) return;
    ReadThresholds(remoteValues, "IAP_REVENUE_FB_THRESHOLD_LIST", facebookThresholdCalculator);
    ReadThresholds(remoteValues, "IAP_REVENUE_MMP_THRESHOLD_LIST", mmpThresholdCalculator);
    ReadThresholds(remoteValues, "IAP_REVENUE_TIKTOK_THRESHOLD_LIST", tikTokThresholdCalculator);
}

}  // namespace Quorvane::BusinessLogic
