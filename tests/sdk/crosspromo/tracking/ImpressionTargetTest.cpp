/*
 * Checks what two impression targets request for a displayed ad and when they count the report as
 * a success. The fixture scripts three server answers; Report stores the addresses in info, hands
 * info to a target, steps frames and returns the result. Calls reads the journal from the mark
 * that Report sets, so it speaks of the latest Report and whatever was requested after it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/net/Http.h"
#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/tracking/DefaultImpressionTarget.h"
#include "sdk/crosspromo/tracking/WebRequestImpressionTarget.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"

using engine::Http;
using engine::Journal;
using testing::ElementsAre;
using testing::IsEmpty;
using namespace Quorvane::CrossPromo;

namespace {

const std::string ImpressionServer = "https://track.example.org/";

class ImpressionTargets : public testing::Test {
protected:
    ImpressionTargets() {
        BringOwnNeighbours("sdk_crosspromo_tracking");
        Http::Answer("GET", ImpressionServer + "seen", {{.status = 200}});
        Http::Answer("GET", ImpressionServer + "gone", {{.status = 404}});
        // This answer lies within the 15 that Report steps through (30 times 0.5), yet quick
        // counts it as a failure.
        Http::Answer("GET", ImpressionServer + "slow", {{.delay = 11}});
    }
    bool Report(IImpressionTarget& target, const std::vector<std::string>& urls) {
        info->impressionTrackingUrls = urls;
        mark = Journal::Mark();
        const auto report = target.ExecuteImpression(AdUnit::Banner, info);
        RunFrames(30, 0.5);
        EXPECT_TRUE(report.IsDone());
        return report.Result();
    }
    /// What was asked for, without the server's name.
    std::vector<std::string> Calls() const {
        std::vector<std::string> calls;
        // Cutting by a fixed length relies on each request being a GET to ImpressionServer.
        for (const auto& entry : Journal::Since(mark, {Journal::Kind::Http}))
            calls.push_back(entry.text.substr(("GET " + ImpressionServer).size()));
        return calls;
    }

    std::shared_ptr<DisplayedAdInfo> info = std::make_shared<DisplayedAdInfo>();
    uint64_t mark = 0;
    WebRequestImpressionTarget quick;
    DefaultImpressionTarget patient;
};

}  // namespace

TEST_F(ImpressionTargets, CallEveryAddressOnceAndAreContentWithOne) {
    EXPECT_TRUE(Report(
        quick, {" ", "no address", ImpressionServer + "gone", ImpressionServer + "slow", ImpressionServer + "seen"}));
    // The blank text and "no address" lead to no request and don't stop the addresses after them.
    // Of the three requested, "seen" alone succeeds, which is enough for true.
    EXPECT_THAT(Calls(), ElementsAre("gone", "slow", "seen"));
    for (const std::string line :
         {"[CP] Skipping null, empty, or whitespace impression URL.",
          "[CP] Exception during impression tracking for URL: no address, Error: ",
          "[CP] Impression tracking failed -> URL: https://track.example.org/gone, Error: HTTP status 404"})
        EXPECT_TRUE(Journal::Has(line)) << line;

    EXPECT_FALSE(Report(quick, {ImpressionServer + "gone", ImpressionServer + "slow"}));
    EXPECT_FALSE(Report(quick, {}));
}

TEST_F(ImpressionTargets, GoOnAfterAnAddressThatIsNone) {
    EXPECT_TRUE(Report(patient, {"", "no address", ImpressionServer + "seen", ImpressionServer + "gone"}));
    EXPECT_THAT(Calls(), ElementsAre("seen", "gone"));
    EXPECT_FALSE(Report(patient, {ImpressionServer + "gone"}));
    EXPECT_FALSE(Report(patient, {}));
    // Report has moved the mark, so this covers the empty list and not the request for "gone"
    // before it.
    EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(ImpressionTargets, PutTheAdsParametersIntoTheAddressesOfOthersOnly) {
    auto ad = std::make_shared<AdData>();
    ad->impressionUrlsRaw = {ImpressionServer + "seen?own"};
    info->trackingEvents = std::make_shared<TrackingEvents>(ad);
    info->trackingEvents->AddParameter("place", "menu");
    for (IImpressionTarget* target :
         {static_cast<IImpressionTarget*>(&quick), static_cast<IImpressionTarget*>(&patient)}) {
        // The list in info is empty here, so the success comes from the ad's own raw address,
        // requested with the place parameter appended.
        EXPECT_TRUE(Report(*target, {}));
        EXPECT_THAT(Calls(), ElementsAre("seen?own&place=menu")) << "once";
        (void)target->ExecuteImpression(info, {ImpressionServer + "seen?page"});
        RunFrames(5);
        (void)target->ExecuteImpression(info, {ImpressionServer + "seen?ready"}, false);
        RunFrames(5);
        // The mark hasn't moved since Report, so all three requests show. Passing a list doesn't
        // request the own address again, and false as the last argument leaves the parameter out.
        EXPECT_THAT(Calls(), ElementsAre("seen?own&place=menu", "seen?page&place=menu", "seen?ready"));
    }
}
