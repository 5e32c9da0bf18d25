/*
 * Runs clicks on ads against scripted web answers and reads from the journal which addresses were
 * asked for and what was opened. The constructor brings up the services, fills one ad and lays out
 * named redirects; Click gives the ad new tracking addresses, and Follow runs the click to its end
 * and collects the steps. The ad's info is shared by all clicks of a test, so a change to it lasts
 * until it is set again.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/storage/Resources.h"
#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/tracking/ClickTargetAndroid.h"
#include "sdk/crosspromo/tracking/ClickTargetWeb.h"
#include "sdk/foundation/core/Core.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"

using engine::Http;
using engine::Journal;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using namespace Quorvane::CrossPromo;

namespace {

const std::string Server = "https://track.example.org/", Page = "https://store.example.org/store/apps?id=app";
const std::string Vendor = "\"com.android.vending\"";
// May use the strings above because globals of one file are initialised in the order of their
// definition.
const std::string OpenPage = "Store.OpenDeeplinkWithIntent(" + Vendor + ", \"" + Page + "\", false, \"com.demo.game\")";

/// The store is asked for an app.
std::string Open(const std::string& app) {
    return "Store.Open(" + Vendor + ", \"https://store.example.org/store/apps/details?id=" + app + "\")";
}

class ClickTargets : public testing::Test {
protected:
    ClickTargets() {
        BringOwnNeighbours("sdk_crosspromo_tracking");
        engine::Resources::Provide("Core/config.json", "{}");
        Core::IsInitialized();
        info->bundleId = "app";
        info->vendorBundleId = "com.android.vending";
        Http::Answer("GET", Server + "ok", {{.status = 200}});
        // The target is relative and is resolved against the server: "away" leads to "further",
        // and that one to the store page.
        Redirect("away", 302, "/further");
        Redirect("further", 301, Page);
        Redirect("kept", 307, Page);
        Redirect("round", 302, "/round");
        Redirect("app", 302, "market://details?id=app");
        Redirect("quoted", 302, Server + "ok?next=" + Page);
    }
    static void Redirect(const std::string& from, int status, const std::string& to) {
        Http::Answer("GET", Server + from, {{.status = status, .headers = {{"Location", to}}}});
    }
    /// What the click has asked for and opened, in order.
    static std::vector<std::string> Follow(const std::function<engine::Task<bool>()>& start, bool expected = true) {
        // Only entries after this mark count, so neither the setup nor earlier clicks appear among
        // the steps.
        const uint64_t mark = Journal::Mark();
        const auto click = start();
        RunFrames(60);
        EXPECT_TRUE(click.IsDone());
        EXPECT_EQ(click.Result(), expected);
        std::vector<std::string> steps;
        // Log lines are left out here; tests look for those with Journal::Has.
        for (const auto& entry :
             Journal::Since(mark, {Journal::Kind::Http, Journal::Kind::Device, Journal::Kind::Java}))
            steps.push_back(entry.text);
        return steps;
    }
    /// A first tap on an ad with these addresses.
    std::vector<std::string> Click(const std::vector<std::string>& clickUrls) {
        info->clickTrackingUrls = clickUrls;
        // A click marks the ad as clicked, and a marked ad calls no tracking addresses, so the
        // mark has to be cleared for a new first tap.
        info->alreadyClicked = false;
        return Follow([&] { return android->ExecuteClick(AdUnit::Banner, info); });
    }

    std::shared_ptr<DisplayedAdInfo> info = std::make_shared<DisplayedAdInfo>();
    std::shared_ptr<IClickTarget> android = std::make_shared<Android::ClickTargetAndroid>();
    std::shared_ptr<IClickTarget> web = std::make_shared<ClickTargetWeb>();
};

}  // namespace

TEST_F(ClickTargets, FollowTrackingAddressesToTheStore) {
    info->storeUrl = "https://other.example.org";
    const std::string opened = "Device.OpenUrl(\"https://other.example.org\")";
    // All tracking addresses are called before anything opens, and the store page found on the way
    // is preferred to the ad's own storeUrl.
    EXPECT_THAT(Click({Server + "away", Server + "ok"}),
                ElementsAre("GET " + Server + "away", "GET " + Server + "further", "GET " + Server + "ok", OpenPage))
        << "the store itself is not asked";
    EXPECT_THAT(Click({Server + "ok"}), ElementsAre("GET " + Server + "ok", opened));
    EXPECT_THAT(Click({Server + "kept"}), ElementsAre("GET " + Server + "kept", opened)) << "no other redirect counts";
    EXPECT_TRUE(Journal::Has("[CP] Click tracking failed with response code 307. Url: https://track.example.org/kept"));
    // The address redirects to itself; the limit of eleven steps shows that following stops after
    // a fixed number of hops.
    EXPECT_THAT(Click({Server + "round"}), SizeIs(11)) << "and comes to an end";
    // A redirect to the market scheme is neither requested nor opened, so the ad's storeUrl is
    // used.
    EXPECT_THAT(Click({Server + "app"}), ElementsAre("GET " + Server + "app", opened));
    // The store page stands only in the query of this address, which is therefore requested like
    // any other and not taken for the store.
    EXPECT_THAT(Click({Server + "quoted"}),
                ElementsAre("GET " + Server + "quoted", "GET " + Server + "ok?next=" + Page, opened))
        << "only names the store";
    EXPECT_THAT(Follow([&] { return android->ExecuteClick(AdUnit::Banner, info); }), ElementsAre(opened))
        << "each tap counts once";
}

TEST_F(ClickTargets, OpenTheBestDestinationThatTheAdHas) {
    info->deeplink = "deep://link";
    info->directClickLink = "https://direct.example.org";
    info->storeUrl = "https://other.example.org";
    // The ad's deeplink comes first, even before a store page found by tracking. As each address
    // is emptied, the next one follows: direct link, storeUrl, and last the store entry made from
    // bundleId.
    EXPECT_THAT(Click({Server + "further"}),
                ElementsAre("GET " + Server + "further", "Device.OpenUrl(\"deep://link\")"));
    info->deeplink = "";
    EXPECT_THAT(Click({}), ElementsAre("Device.OpenUrl(\"https://direct.example.org\")"));
    info->directClickLink = "";
    EXPECT_THAT(Click({}), ElementsAre("Device.OpenUrl(\"https://other.example.org\")"));
    info->storeUrl = "";
    EXPECT_THAT(Click({}), ElementsAre(Open("app")));
    // Both addresses have schemes that must not be opened. The leading blank and the capitals in
    // the second must not get it past the check.
    info->deeplink = "file:///data/settings";
    info->storeUrl = " JavaScript:alert(1)";
    EXPECT_THAT(Click({}), ElementsAre(Open("app"))) << "nothing of the phone itself";
    info->isInstalled = true;
    EXPECT_THAT(Click({}), ElementsAre("Store.OpenAppDirectly(\"app\")"));
}

TEST_F(ClickTargets, OpenTheStoreForOneAppOfAPage) {
    info->clickTrackingUrls = {Server + "ok"};
    // The mark does not matter for a click with addresses of its own: only those are called, never
    // the ad's "ok".
    info->alreadyClicked = true;
    const auto click = [&](const std::string& url) {
        return Follow([&] { return android->ExecuteClick(AdUnit::Rewarded, info, "other", {Server + url}); });
    };
    EXPECT_THAT(click("further"), ElementsAre("GET " + Server + "further", OpenPage));
    // Without a redirect to the store, the app named in the call is opened, not the ad's bundleId.
    EXPECT_THAT(click("ok"), ElementsAre("GET " + Server + "ok", Open("other")));
}

TEST_F(ClickTargets, CallLaterWhatFoundNoConnection) {
    std::vector<std::string> urls;
    // Gives ok0, ok1 and ok0 again, so that one address is in the list twice.
    for (int i = 0; i < 3; ++i) urls.push_back(Server + "ok" + std::to_string(i % 2));
    info->storeUrl = "https://other.example.org";
    engine::Device::facts.network = engine::Network::None;
    // Three attempts and the opening of the store.
    EXPECT_THAT(Click(urls), SizeIs(4)) << "the store is opened nevertheless";
    engine::Device::facts.network = engine::Network::Local;
    // A click without tracking addresses does not bring up the calls that were kept.
    EXPECT_THAT(Click({}), SizeIs(1));
    // Now the kept calls go out beside the new one, ok0 only once although it failed twice, and
    // the text that is no address is dropped. Their order is not fixed, hence the unordered
    // comparison.
    EXPECT_THAT(Click({"no address", Server + "ok"}),
                testing::UnorderedElementsAre("GET " + Server + "ok", "Device.OpenUrl(\"https://other.example.org\")",
                                              "GET " + Server + "ok0", "GET " + Server + "ok1"));
    EXPECT_THAT(Click({Server + "ok"}), SizeIs(2)) << "once only";
}

TEST_F(ClickTargets, LeaveTheWebPageToTheLastOne) {
    int clicks = 0;
    ClickTarget::Click.Subscribe([&](std::shared_ptr<IAdInfo>) { ++clicks; });
    info->vendorBundleId = "com.other.store";
    info->webUrl = "https://web.example.org";
    info->clickTrackingUrls = {Server + "ok"};
    // The store is unknown to the Android target, so the click fails, but its tracking call has
    // gone out and the ad is marked as clicked. That is why the web target opens its page without
    // calling "ok" again.
    EXPECT_THAT(Follow([&] { return android->ExecuteClick(AdUnit::Banner, info); }, false),
                ElementsAre("GET " + Server + "ok"));
    EXPECT_TRUE(Journal::Has("[CP] Could not execute target on Android due to exception: Store no supported!"));

    const std::string opened = "Device.OpenUrl(\"https://web.example.org\")";
    EXPECT_THAT(Follow([&] { return web->ExecuteClick(AdUnit::Banner, info); }), ElementsAre(opened))
        << "the other target has told of the click";
    info->alreadyClicked = false;
    EXPECT_THAT(Follow([&] { return web->ExecuteClick(AdUnit::Banner, info); }),
                ElementsAre("GET " + Server + "ok", opened));
    // The web target cannot open a single app of a page: it returns false and does not even call
    // the address it was given.
    EXPECT_THAT(Follow([&] { return web->ExecuteClick(AdUnit::Banner, info, "other", {Server + "ok"}); }, false),
                IsEmpty());
    // Four clicks were carried out above, and listeners hear of them all, including the two that
    // returned false.
    EXPECT_EQ(clicks, 4);
    EXPECT_GT(android->Priority(), web->Priority());
}
