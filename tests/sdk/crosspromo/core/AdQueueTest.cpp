/*
 * Checks how the queues behind an ad unit choose, skip and download ads. SetWaterfallsData fills a
 * queue for each placement, Take asks for the next ready ad, and AdvanceQueue tells that it was
 * seen. Files arrive over later frames, so tests run frames between a request and the look at its
 * result; Downloads lists the requests in order.
 */
#include "sdk/crosspromo/core/AdQueue.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "sdk/crosspromo/core/AdUnitControllerBase.h"

using namespace Scripted;
using engine::Http;
using testing::ElementsAre;

namespace {

class Unit : public AdUnitControllerBase {
public:
    AdUnit SupportedAdUnit() const override { return AdUnit::Banner; }
    /// The name of the next ad; empty without any.
    std::string Take(const std::string& placement, bool requireHostContent = false) {
        // Asking does not mark an ad as seen; that is left to AdvanceQueue. Without a queue or a
        // ready ad the name is empty.
        const auto queue = FindQueue(placement);
        const auto ad = queue ? queue->GetNextReadyQueueElement(requireHostContent, true) : nullptr;
        return ad ? ad->name : "";
    }
};

class Queues : public testing::Test {
protected:
    Queues() {
        StartCrossPromo();
        // late fails once with 404 and delivers its file at the second request; other addresses
        // answer at the first.
        Http::Answer("GET", std::string(Server) + "late", {{.status = 404}, {.body = "file"}});
        Http::Answer("GET", Server, {{.body = "file"}});
    }
    /// An app with one video, which has its name. "on the phone": it is there already.
    static WaterfallEntry App(const std::string& name, bool isOnPhone, const std::string& placement = "default") {
        WaterfallEntry entry;
        entry.internalId = entry.displayName = name;
        entry.targetPlacement = placement;
        const auto video = FileAt(name);
        if (isOnPhone) video->LocalUri = "/" + name;
        entry.contents.emplace_back(nullptr, video);
        return entry;
    }
    Unit unit;
};

}  // namespace

TEST_F(Queues, GoThroughTheirAdsAndComeBackToThoseThatWereNotReady) {
    unit.SetWaterfallsData({App("a", true), App("b", false), App("c", true)});
    EXPECT_EQ(unit.Take("default"), "a");
    EXPECT_EQ(unit.Take("default"), "a") << "not seen yet";
    unit.AdvanceQueue("default");
    EXPECT_EQ(unit.Take("default"), "c");

    // b was passed over while its file was missing. Now it comes first, then c, which was not
    // marked as seen, and after c the queue starts again at a.
    RunFrames(5);
    EXPECT_EQ(unit.Take("default"), "b");
    EXPECT_EQ(unit.Take("default"), "c");
    unit.AdvanceQueue("default");
    EXPECT_EQ(unit.Take("default"), "a");
}

TEST_F(Queues, LoadTheNextAdEachTimeOneWasSeen) {
    unit.SetWaterfallsData({App("a", false), App("b", false), App("c", false)});
    EXPECT_FALSE(unit.IsAdAvailableForPlacement("default"));
    EXPECT_THAT(Downloads(), ElementsAre("a"));
    RunFrames(5);
    EXPECT_TRUE(unit.IsAdAvailableForPlacement("default"));
    unit.AdvanceQueue("default");
    EXPECT_THAT(Downloads(), ElementsAre("a", "b"));
}

TEST_F(Queues, LoadAsManyAdsInAdvanceAsTheyShould) {
    unit.SetWaterfallsData({App("a", false), App("b", false), App("c", false, "offline"), App("d", false, "offline")});
    // The default placement loads one ad ahead, so b waits, while offline loads both of its ads.
    EXPECT_THAT(Downloads(), ElementsAre("a", "c", "d"));
}

TEST_F(Queues, GoOnWithTheNextAdWhenAFileCanNotBeHad) {
    unit.SetWaterfallsData({App("late", false), App("b", false)});
    RunFrames(5);
    EXPECT_EQ(unit.Take("default"), "");
    RunFrames(5);
    EXPECT_EQ(unit.Take("default"), "b");
    EXPECT_THAT(Downloads(), ElementsAre("late", "b"));
}

TEST_F(Queues, LoadNothingElseForAPageThatCanNotBeHad) {
    std::vector<WaterfallEntry> apps;
    for (const char* name : {"a", "b", "c"}) {
        apps.push_back(App(name, false));
        // The three apps share one page, whose first request fails. The video of a is asked for as
        // well, but b and c load nothing.
        apps.back().contents = {Content(FileAt("late"), FileAt(name))};
    }
    unit.SetWaterfallsData(apps);
    RunFrames(5);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(unit.Take("default"), "");
    RunFrames(5);
    EXPECT_THAT(Downloads(), ElementsAre("late", "a")) << "the first ad's own";
}

TEST_F(Queues, AskAgainForAFileThatCouldNotBeHad) {
    WaterfallEntry app = App("a", true);
    app.contents.emplace_back(nullptr, FileAt("late"));
    unit.SetWaterfallsData({app});
    EXPECT_EQ(unit.Take("default"), "a");
    unit.AdvanceQueue("default");
    // The second creative's file is still missing after 31.1 seconds and there 0.1 later, from the
    // second answer to late.
    for (const double seconds : {0.1, 31.0}) {
        RunFor(seconds);
        EXPECT_EQ(unit.Take("default"), "");
    }
    RunFor(0.1);
    EXPECT_EQ(unit.Take("default"), "a") << "with its second creative";
}

TEST_F(Queues, LeaveOutInstalledAppsAndAdsWithoutWhatTheUnitNeeds) {
    WaterfallEntry wanted = App("wanted", true), allowed = App("allowed", true);
    const auto page = std::make_shared<Asset>(Asset{"/page", "page", {}});
    wanted.contents = {Content(page, wanted.contents[0].VideoAsset())};
    allowed.ignoreWhitelist = true;
    Filter::installed = {"installed", "allowed"};
    unit.SetWaterfallsData({App("installed", true), App("no page", true), wanted, allowed});

    // Asking for a page passes over "no page", which gets its turn when the queue starts again and
    // no page is required. "allowed" is installed too, but ignoreWhitelist keeps it in.
    EXPECT_EQ(unit.Take("default", true), "wanted");
    unit.AdvanceQueue("default");
    EXPECT_EQ(unit.Take("default"), "allowed");
    unit.AdvanceQueue("default");
    EXPECT_EQ(unit.Take("default"), "no page");
}

TEST_F(Queues, ServeOtherPlacementsFromTheDefaultOneAndGrowAtTheirEnd) {
    EXPECT_FALSE(unit.IsAvailable());
    EXPECT_FALSE(unit.IsAdAvailableForPlacement("menu"));
    unit.SetWaterfallsData({App("a", true), App("other", true, "menu")});
    // Adds b behind a in the default queue instead of replacing it. garage has no queue of its
    // own, so it takes from the default one and advances it.
    unit.SetWaterfallsData({App("b", true)});
    EXPECT_TRUE(unit.IsAvailable());
    EXPECT_EQ(unit.Take("menu"), "other");
    EXPECT_EQ(unit.Take("garage"), "a");
    unit.AdvanceQueue("garage");
    EXPECT_EQ(unit.Take("default"), "b");
    // An empty placement is refused and moves nothing: b is still next.
    EXPECT_THROW(unit.AdvanceQueue(""), std::invalid_argument);
    EXPECT_EQ(unit.Take("default"), "b");
}

TEST_F(Queues, LoadTheirNextAdsForOtherThreadsAlsoWhenTheUnitIsGone) {
    struct Closing : Unit {
        using Unit::QueueNextAdsForDownload;
    };
    auto closing = std::make_unique<Closing>();
    closing->SetWaterfallsData({App("a", false), App("b", false)});
    RunFrames(5);
    engine::Workers::Post([&] { closing->QueueNextAdsForDownload(); });
    // The worker uses closing by reference, so it must be done before the reset. Its call requests
    // nothing by itself: b is asked for in the next frame, though the unit is gone by then.
    engine::Workers::WaitIdle();
    EXPECT_THAT(Downloads(), ElementsAre("a"));
    closing.reset();
    RunFrames(1);
    EXPECT_THAT(Downloads(), ElementsAre("a", "b"));
}
