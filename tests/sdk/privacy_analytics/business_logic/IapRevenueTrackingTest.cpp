/*
 * Checks how purchases add up to a lifetime sum and which thresholds that sum reports. The sum
 * lives in the settings store, the thresholds come from remote values, and the tests read the
 * outcome from what the receivers heard.
 */
#include "sdk/privacy_analytics/business_logic/IapRevenueTracking.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Receivers.h"
#include "engine/storage/SettingsStore.h"

using namespace Receivers;
using BusinessLogic::IapRevenueTracking;
using engine::SettingsStore;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class Purchases : public Trackers {
protected:
    /// What the network of friends hears of a purchase beyond the purchase itself.
    std::vector<std::string> Buy(IapRevenueTracking& tracking, const char* cost) {
        // Drops older lines, so that the first line left is the one of this purchase.
        Heard();
        tracking.TrackPurchase({.baseCost = cost});
        auto lines = HeardBy("friends");
        EXPECT_EQ(lines.at(0), "custom_iap_fb_sdk");
        lines.erase(lines.begin());
        return lines;
    }
};
}  // namespace

TEST_F(Purchases, PassTheThresholdsThatComeFromAfar) {
    SettingsStore::SetText("TQ_LIFETIME_IAP_REVENUE", "12");
    IapRevenueTracking tracking(node);
    // The sum goes from 12 to 12.5. "free" adds nothing, 3.5 makes 16 and passes 14.99, and 4
    // makes exactly 20, which is enough to reach 20. 5 and 10 lay below the sum already and are
    // not reported; "abc" and "-1" are skipped.
    EXPECT_THAT(Buy(tracking, "0.5"), IsEmpty()) << "there are no thresholds yet";
    tracking.SetConfiguration(node, Remote({{"IAP_REVENUE_FB_THRESHOLD_LIST", "5, 10, abc, -1, 14.99, 20"}}));
    EXPECT_THAT(Buy(tracking, "free"), IsEmpty());
    EXPECT_THAT(Buy(tracking, "3.5"), ElementsAre("iap_revenue_over_14_990_fb"));
    EXPECT_THAT(Buy(tracking, "4"), ElementsAre("iap_revenue_over_20_fb"));
    EXPECT_EQ(SettingsStore::GetText("TQ_LIFETIME_IAP_REVENUE"), "20");
}

TEST_F(Purchases, KeepTheOrderOfAnUnsortedList) {
    IapRevenueTracking tracking(node);
    tracking.SetConfiguration(node, Remote({{"IAP_REVENUE_FB_THRESHOLD_LIST", "10, 5"}}));
    // 7 exceeds 5, but 10 stands first in the list and holds it back. At 7 + 3 = 10 both are
    // reported, in list order.
    EXPECT_THAT(Buy(tracking, "7"), IsEmpty());
    EXPECT_THAT(Buy(tracking, "3"), ElementsAre("iap_revenue_over_10_fb", "iap_revenue_over_5_fb"));
}

TEST_F(Purchases, OfCallersOnlyMakeAPayer) {
    IapRevenueTracking tracking(node);
    int payers = 0;
    // Adds 1 only if the flag is already set when the event arrives.
    tracking.PurchaseMade.Subscribe([&] { payers += tracking.WasPurchaseMade(); });
    EXPECT_FALSE(tracking.WasPurchaseMade());
    tracking.TrackCustomPurchase(5, "TEST", "TEST_simulated_purchase");
    EXPECT_EQ(payers, 1);
    EXPECT_THAT(Heard(), ElementsAre("friends custom_iap_fb_sdk", "videos custom_iap_tiktok_sdk"));
    EXPECT_FALSE(SettingsStore::Has("TQ_LIFETIME_IAP_REVENUE"));
    // A tracker made later knows of the purchase too.
    EXPECT_TRUE(IapRevenueTracking(node).WasPurchaseMade());
}
