/*
 * Checks that a MoreGamesWaterfallSource fetches its page once and hands it to each attached
 * controller, whether that one came before or after the answer. Two unreadable answers come first,
 * so the source has to be queried again until the third is good. From then on the apps are kept: a
 * fourth query sends nothing and leaves the app objects as they were.
 */
#include "sdk/crosspromo/waterfall/MoreGamesWaterfallSource.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"

using engine::Journal;
using testing::ElementsAre;
using testing::IsEmpty;
using namespace Waterfalls;

namespace {

struct Page : IMoreGamesController {
    std::string url;
    AdInfos apps;

    void SetMoreGamesData(const std::string& contentUrl, const AdInfos& adInfos) override {
        url = contentUrl;
        apps = adInfos;
    }
    void SetClickTarget(std::shared_ptr<IClickTarget>) override {}
};

}  // namespace

TEST(MoreGamesWaterfallSource, GivesThePageToItsControllerWhoeverComesFirst) {
    StartSdk();
    // The answers are used up in order, one for each request: a blank line, cut-off JSON, then the
    // page.
    engine::Http::Answer("POST", ServerUrl + "/api/runtime/MoreGamesQueue",
                         {{.body = "\n"}, {.body = "{"}, {.body = R"({"htmlUrl": "page",
        "clickTargets": {"one": {"googlePlay": {"bundleId": "one", "url": "store"}}, "two": {"googlePlay": {"bundleId": "two"}},
                         "nowhere": {}},
        "analytics": {"one": {"onClick": [{"uri": "a"}, {"uri": "b", "openInForeground": true}],
                              "onImpression": [{"uri": "c"}]}}})"}});
    const auto early = std::make_shared<Page>(), late = std::make_shared<Page>();
    const auto source = std::make_shared<MoreGamesWaterfallSource>();
    source->AttachController(early);
    for (int i = 0; i < 3; ++i) {  // what can't be read is asked for again
        source->QueryForMoreGames("com.demo.game", "id", {});
        // Asked before frames run, so it is false in the third round too, whose good answer only
        // arrives during RunFor.
        EXPECT_FALSE(source->ContentFetched());
        RunFor(1);
    }
    source->AttachController(late);
    for (const auto& page : {early, late}) {
        EXPECT_EQ(page->url, "page");
        // Three click targets are sent, but "nowhere" names no store and makes no app.
        ASSERT_EQ(page->apps.Count(), 2u);
        const IAdInfo &one = *page->apps["one"], &two = *page->apps["two"];
        EXPECT_EQ(one.StoreUrl() + " " + one.VendorBundleId(), "store com.android.vending");
        EXPECT_THAT(one.Clicks(), ElementsAre("a", "b"));
        EXPECT_THAT(one.Impressions(), ElementsAre("c"));
        EXPECT_THAT(two.Clicks(), IsEmpty());
    }

    late->apps["one"]->SetAlreadyClicked(true);
    source->QueryForMoreGames("com.demo.game", "other id", {});
    RunFor(1);
    EXPECT_TRUE(late->apps["one"]->AlreadyClicked());
    EXPECT_EQ(Journal::Since(0, {Journal::Kind::Http}).size(), 3u) << "a good answer is for the whole process";
}
