/*
 * Checks the ads drawn by the phone's web view: banners, interstitials and rewarded videos. Get
 * offers one app with a saved page and asks the service for an ad; after Show a test reads the
 * page that reached the web view and raises messages in its name. The results are the ad's events,
 * the reports the targets heard and the calls to the phone. A banner can be hidden and shown again
 * until it is destroyed, fails or is replaced, while an interstitial is over after one showing.
 */
#include "Promotions.h"
#include "engine/device/Java.h"
#include "engine/outside/WebViews.h"
#include "sdk/crosspromo/views/Banner.h"
#include "sdk/crosspromo/views/Interstitial.h"
#include "sdk/crosspromo/views/Rewarded.h"
#include "tests/support/PhoneCalls.h"

using namespace Scripted;
using engine::Journal;
using engine::WebUnit;
using engine::WebViews;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

constexpr const char* BannerClass = "WebViewBanner";

class WebPages : public Promotions {
protected:
    // Each page is saved under the same name, so a later call replaces the text of an earlier one,
    // and a test can delete page.html to make reading fail. The space in the default picture name
    // shows how paths are escaped.
    static Content Page(const std::string& text, const std::string& picture = "app picture.png") {
        return {Saved("page.html", text), Saved(picture)};
    }
    template <class Ad>
    std::shared_ptr<Ad> Get(AdUnit unit, const std::string& text = "$asset_path_0$") {
        Offer(unit, {App("app", {Page(text)})});
        return service.GetAd<Ad>("menu");
    }
};

}  // namespace

TEST_F(WebPages, ABannerComesAndGoesUntilItIsDestroyed) {
    const auto banner = Get<Banner>(AdUnit::Banner);
    ASSERT_TRUE(banner);
    EXPECT_EQ(banner->DisplayedAdInfo()->PlacementIdentifier(), "menu") << "served by the default queue";
    const auto events = Listen(*banner);
    banner->Show();
    RunFor(0.1);
    // The banner's page gets the path with the space as it is; the interstitial below gets %20
    // instead.
    EXPECT_THAT(WebViews::Page(WebUnit::Banner), AllOf(StartsWith("file:///"), EndsWith("/app picture.png")));
    WebViews::Raise(WebUnit::Banner, banner->Identifier(), "click");
    RunFrames(5);
    EXPECT_TRUE(banner->DisplayedAdInfo()->AlreadyClicked());
    // Hiding doesn't end a banner. The second Show raises "shown" again but reports no second
    // impression.
    banner->Hide();
    banner->Show();
    RunFor(0.1);
    EXPECT_THAT(*events, ElementsAre("shown", "clicked", "hidden", "shown"));
    EXPECT_THAT(TakeHeard(), ElementsAre("seen to 2", "click to 3")) << "seen once";

    banner->Destroy();
    EXPECT_THROW(banner->Show(), std::logic_error);
    RunFor(0.1);
    // A click that arrives after Destroy finds no banner for its identifier, so it is logged and
    // nothing is reported.
    WebViews::Raise(WebUnit::Banner, banner->Identifier(), "click");
    RunFrames(2);
    EXPECT_TRUE(Journal::Has("[CP] Couldn't match banner on click event!"));
    EXPECT_THAT(TakeHeard(), IsEmpty());
    const auto calls = PhoneCalls(BannerClass);
    // Two showings and a destruction share one listener; registering it for each Show would give a
    // count of 2.
    EXPECT_EQ(std::ranges::count_if(calls, [](auto& call) { return call.starts_with("SetAdEventListener"); }), 1);
}

TEST_F(WebPages, ABannerThatCannotBeShownIsUnloaded) {
    const auto banner = Get<Banner>(AdUnit::Banner);
    const auto events = Listen(*banner);
    // The page exists when the ad is picked and is missing when Show reads it, so the failure
    // falls into the showing.
    engine::Files::Delete(engine::Paths::Persistent() + "/page.html");
    banner->Show();
    RunFor(0.1);
    EXPECT_THAT(*events, ElementsAre("show failed"));
    // The failed banner is unloaded on the phone too, and like a destroyed one it refuses another
    // Show.
    EXPECT_EQ(PhoneCalls(BannerClass).back(), "UnloadBanner()");
    EXPECT_THROW(banner->Show(), std::logic_error);
}

TEST_F(WebPages, ABannerReplacedByAnotherIsOver) {
    const auto first = Get<Banner>(AdUnit::Banner), second = service.GetAd<Banner>();
    first->Show();
    // Showing the second banner ends the first, which then throws as if it had been destroyed.
    second->Show();
    RunFor(0.1);
    EXPECT_THROW(first->Show(), std::logic_error);
    EXPECT_NO_THROW(second->Show());
}

TEST_F(WebPages, BannersNeverShowVideos) {
    const Content video = Page("", "a.mp4"), picture = Page("", "a.png");
    WaterfallEntry old = App("old", {});
    // This entry has no contents, just an address in the older map, and its .mp4 ending has to
    // rule it out as well.
    old.contentAssetsUrl["video"] = "https://files.example.org/a.mp4";
    Offer(AdUnit::Banner, {App("video", {video}), old, App("both", {video, picture})});
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(service.GetAd<Banner>()->DisplayedAdInfo()->PromotedAppId(), "both");
        // Advancing moves past "both", and the next search again skips the two entries that have
        // nothing but a video. That is why the second round finds "both" once more.
        service.GetAdUnitController(AdUnit::Banner)->AdvanceQueue("default");
    }
}

TEST_F(WebPages, AnInterstitialKeepsBannersAwayAndIsShownOnce) {
    const auto banner = Get<Banner>(AdUnit::Banner);
    const auto ad = Get<Interstitial>(AdUnit::Interstitial,
                                      "$asset_path_0$ $platform_name$<document.getElementById('main_video').pause();>");
    const auto events = Listen(*ad), bannerEvents = Listen(*banner);
    ad->Show();
    RunFor(0.1);
    // Three replacements show here: the asset path is escaped, the platform name becomes
    // googlePlay, and the call that pauses main_video gives way to a line break between the angle
    // brackets.
    EXPECT_THAT(WebViews::Page(WebUnit::Interstitial), EndsWith("/app%20picture.png googlePlay<\n>"));

    const uint64_t mark = Journal::Mark();
    // While the interstitial is open the banner fails within Show itself, before the phone gets
    // any call for it.
    banner->Show();
    EXPECT_THAT(*bannerEvents, ElementsAre("show failed"));
    EXPECT_THAT(PhoneCalls(BannerClass, mark), IsEmpty());

    TakeHeard();
    const auto raise = [&](const char* event, const char* data) {
        WebViews::Raise(WebUnit::Interstitial, ad->Identifier(), event, data);
    };
    // Data that isn't JSON counts as a click on the whole ad. With a platformId the click belongs
    // to that app alone and is remembered in AlreadyClickedSplit.
    raise("click", "click");
    raise("click", R"({"platformId": "one", "links": ["https://click"]})");
    raise("impression", R"({"data": [{"platformId": "one", "links": ["https://one"]},
                                     {"platformId": "two", "links": ["https://two"]}]})");
    // Broken data is dropped without a report, and the ad carries on.
    raise("impression", "{");
    RunFrames(5);
    EXPECT_THAT(TakeHeard(), ElementsAre("click to 3", "click on one to 3", "https://one to 2", "https://two to 2"));
    EXPECT_THAT(ad->DisplayedAdInfo()->AlreadyClickedSplit(), ElementsAre("one"));

    // The test raises no "hidden" message; the ad ends within this time and gives up its hold on
    // the full screen.
    RunFor(3);
    EXPECT_THAT(*events, ElementsAre("shown", "clicked", "clicked", "hidden"));
    EXPECT_FALSE(service.IsFullscreenAdCurrentlyDisplayed());
    // Unlike a banner, a finished interstitial doesn't throw; the call just adds no event.
    ad->Show();
    RunFor(1);
    EXPECT_EQ(events->size(), 4u) << "it is over";
}

TEST_F(WebPages, APhoneThatCannotShowAPageFailsTheAd) {
    engine::Java::Remove("com.halvorn.crosspromotion.WebViewInterstitial");
    const auto ad = Get<Interstitial>(AdUnit::Interstitial);
    const auto events = Listen(*ad);
    ad->Show();
    // No frames have run, so the missing Java class makes the ad fail before Show returns.
    EXPECT_THAT(*events, ElementsAre("show failed"));
}

TEST_F(WebPages, APageThatCannotBeReadKeepsNoBannersAway) {
    const auto ad = Get<Interstitial>(AdUnit::Interstitial);
    const auto events = Listen(*ad);
    engine::Files::Delete(engine::Paths::Persistent() + "/page.html");
    ad->Show();
    RunFor(0.1);
    EXPECT_THAT(*events, ElementsAre("show failed"));
    // A failed Show has to clear this state, because banners are refused for as long as it is set.
    EXPECT_FALSE(service.IsFullscreenAdCurrentlyDisplayed());
    EXPECT_FALSE(ad->IsOpen()) << "nothing holds it any more";
}

TEST_F(WebPages, AreForgottenWhenNobodyShowsThem) {
    // The temporary pointers die at the end of their statements, so from here on just the SDK can
    // keep an ad alive.
    const std::weak_ptr<Interstitial> unused = Get<Interstitial>(AdUnit::Interstitial);
    const std::weak_ptr<Interstitial> shown = service.GetAd<Interstitial>();
    shown.lock()->Show();
    service.GetAd<Interstitial>();
    EXPECT_TRUE(unused.expired());
    EXPECT_FALSE(shown.expired()) << "its page still reports";
    // Once the page has closed, the SDK lets go of the shown ad too.
    RunFor(4);
    EXPECT_TRUE(shown.expired());
}

TEST_F(WebPages, AVideoPaysOnlyWhenThePageSaysSo) {
    const struct {
        const char *event, *data;
        // Upper or lower case makes no difference for "true", and both event names close the ad.
        // "1" and empty data close it as well, but without a reward.
        bool isPaid;
    } cases[] = {{"hidden", "TRUE", true}, {"OnAdHidden", "true", true}, {"hidden", "1", false}, {"hidden", "", false}};
    for (const auto& one : cases) {
        const auto ad = Get<Rewarded>(AdUnit::Rewarded);
        const auto events = Listen(*ad);
        ad->HiddenWithResult.Subscribe([&](bool isPaid) {
            // The result has to come before "hidden", so the last noted event is still "shown",
            // and GrantReward must already agree with the argument.
            EXPECT_TRUE(isPaid == one.isPaid && ad->GrantReward() == one.isPaid && events->back() == "shown");
        });
        ad->Show();
        RunFor(0.1);
        WebViews::Raise(WebUnit::Rewarded, ad->Identifier(), one.event, one.data);
        RunFrames(4);
        EXPECT_THAT(*events, ElementsAre("shown", "hidden"));
        EXPECT_EQ(ad->GrantReward(), one.isPaid) << one.event << one.data;
    }
}
