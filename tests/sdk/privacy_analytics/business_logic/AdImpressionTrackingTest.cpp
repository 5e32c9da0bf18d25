/*
 * Shows ads with a given revenue and checks what analytics, friends, videos and attribution hear
 * of them. The tracker adds each revenue to a lifetime total in SettingsStore and reports the
 * thresholds that the total passes. Restart() makes a new tracker over the same store, which is
 * how the tests tell stored state from that of the object.
 */
#include "sdk/privacy_analytics/business_logic/AdImpressionTracking.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <thread>

#include "Receivers.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/privacy_analytics/business_logic/CustomAdImpressionInfo.h"
#include "tests/support/Frames.h"

using namespace Receivers;
using Attribution::AdRevenueMediation;
using BusinessLogic::AdImpressionTracking;
using engine::SettingsStore;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class AdImpressions : public Trackers {
protected:
    /// As each start of the SDK makes it.
    void Restart() { tracking = std::make_shared<AdImpressionTracking>(node); }
    void Show(double revenue, AdRevenueMediation mediation = AdRevenueMediation::Custom) {
        // Made on first use, so a test can fill the store or make its own tracker before.
        if (!tracking) Restart();
        tracking->TrackAdImpression(
            BusinessLogic::CustomAdImpressionInfo(mediation, "garage", revenue, "net", "banner", "7"));
    }
    /// One receiver's milestones after an ad; the last line is the ad itself.
    std::vector<std::string> Milestones(const std::string& receiver, double revenue) {
        // Reading also empties the record, so only the lines of the next ad are left.
        Heard();
        Show(revenue);
        auto lines = HeardBy(receiver);
        // videos hears milestones but not the ad itself, so dropping its last line would lose a
        // milestone.
        if (!lines.empty() && receiver != "videos") lines.pop_back();
        return lines;
    }

    std::shared_ptr<AdImpressionTracking> tracking;
};
}  // namespace

TEST_F(AdImpressions, TellEveryReceiverInItsOwnWords) {
    // 0.25 passes the thresholds 0.1 and 0.2 in one step, and both are reported before the ad.
    Show(0.25);
    EXPECT_THAT(Heard(), ElementsAre("analytics once ad_revenue_over_0_1", "analytics once ad_revenue_over_0_2",
                                     "friends ad_revenue_0_10_usd", "friends ad_revenue_0_20_usd",
                                     "videos ad_revenue_0_10_usd", "videos ad_revenue_0_20_usd",
                                     R"(analytics ad_impression ad_platform="appLovinMAX" ad_source="net" )"
                                     R"(ad_format="banner" ad_unit_name="garage" currency="USD" value=0.25)",
                                     "attribution revenue Custom net banner", "friends AdImpression"));
    // The total of 0.26 passes nothing new, and an AdMob ad brings no ad_impression line for
    // analytics.
    Show(0.01, AdRevenueMediation::AdMob);
    EXPECT_THAT(Heard(), ElementsAre("attribution revenue AdMob net banner", "friends AdImpression"));
}

TEST_F(AdImpressions, PassEachThresholdOnceInAnInstallation) {
    Show(0.25);
    // Not a number, negative or infinite: none of them may touch the total.
    for (const double broken : {std::nan(""), -1.0, HUGE_VAL}) Show(broken);
    EXPECT_EQ(SettingsStore::GetText("TQ_LIFETIME_REVENUE"), "0.25");
    Restart();
    // The new tracker goes on from 0.25. 0.26 repeats no old threshold, and 0.36 then passes 0.3.
    EXPECT_THAT(Milestones("analytics", 0.01), IsEmpty());
    EXPECT_THAT(Milestones("analytics", 0.1), ElementsAre("once ad_revenue_over_0_3"));
    // An unreadable total counts as zero. The threshold is about 0.1000000015 in single precision,
    // so 0.1 stays just below it.
    SettingsStore::SetText("TQ_LIFETIME_REVENUE", "no number");
    Restart();
    EXPECT_THAT(Milestones("videos", 0.1), IsEmpty()) << "a single-precision 0.1 lies above it";
}

TEST_F(AdImpressions, OfUnwantedSourcesCountForNobody) {
    struct Case {
        const char *white, *black;
        bool isHeard;
    };
    // Empty lists let every source through, and blanks or empty entries in a list do no harm. A
    // source on both lists is refused.
    for (const Case& one :
         {Case{"", "", true}, {"a, net,,c", "", true}, {"a,c", "", false}, {"net", "net", false}, {"", "a", true}}) {
        // Also clears the lifetime total, so that 0.15 passes exactly one threshold in each case.
        SettingsStore::DeleteAll();
        SettingsStore::SetText("TQSDK_ad_source", "net");
        Restart();
        tracking->SetConfiguration(node, Remote({{"FB_REVENUE_WHITELIST", one.white},
                                                 {"FB_REVENUE_BLACKLIST", one.black},
                                                 {"AF_REVENUE_WHITELIST", one.white},
                                                 {"AF_REVENUE_BLACKLIST", one.black},
                                                 {"AF_TRACKING_IMPRESSION", "true"}}));
        EXPECT_EQ(Milestones("friends", 0.15).size(), one.isHeard) << one.white << " - " << one.black;
        EXPECT_EQ(Milestones("attribution", 0.2).size(), one.isHeard) << one.white << " - " << one.black;
    }
}

TEST_F(AdImpressions, ReachTheRemoteThresholdOnce) {
    // Counts towards the remote threshold although it is shown before the configuration: 0.4 stays
    // below 0.5, and 0.6 passes it.
    Show(0.3);
    const auto remote = Remote({{"AD_REVENUE_DYNAMIC_MMP", "true"}, {"AD_REVENUE_DYNAMIC_THRESHOLD", "0.5"}});
    tracking->SetConfiguration(node, remote);
    EXPECT_THAT(Milestones("attribution", 0.1), IsEmpty());
    EXPECT_THAT(Milestones("attribution", 0.2), ElementsAre("ad_revenue_dynamic_mmp"));
    EXPECT_THAT(Milestones("attribution", 0.2), IsEmpty());
    // Setting the same configuration again must not make the threshold report a second time.
    tracking->SetConfiguration(node, remote);
    EXPECT_THAT(Milestones("attribution", 0.2), IsEmpty());
}

TEST_F(AdImpressions, OfOtherThreadsAreReportedOnTheMainThread) {
    Restart();
    RunFrames(1);
    // The thread has ended before the check, so silence means that the report waits for a frame of
    // the main thread.
    std::thread([&] { Show(0.25); }).join();
    EXPECT_THAT(Heard(), IsEmpty());
    RunFrames(2);
    // The same nine lines that an ad of 0.25 gives in the first test.
    EXPECT_EQ(Heard().size(), 9u);
}
