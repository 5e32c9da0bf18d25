/*
 * Checks the page that lists further games, from loading it to the messages it sends back. The
 * fixture gives the controller a page address and three apps with their impression addresses, two
 * of them installed. Tests show the ad, raise messages as the web view would, and compare the ad's
 * events with the reports the targets heard. An ad that was hidden is over, while one that failed
 * to show can be tried again.
 */
#include "sdk/crosspromo/views/MoreGames.h"

#include "Promotions.h"
#include "engine/device/Java.h"
#include "engine/outside/WebViews.h"
#include "sdk/crosspromo/views/MoreGamesController.h"

using namespace Scripted;
using engine::Http;
using engine::Journal;
using engine::WebUnit;
using engine::WebViews;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class MoreGamesPage : public Promotions {
protected:
    MoreGamesPage() {
        IMoreGamesController::AdInfos apps;
        for (const char* name : {"here", "there", "new"}) {
            const auto info = std::make_shared<DisplayedAdInfo>();
            info->impressionTrackingUrls = {std::string("https://seen/") + name};
            apps[name] = info;
        }
        Filter::installed = {"here", "there"};
        EXPECT_FALSE(service.IsAdAvailable<MoreGames>());
        // The address is given with http but answered under https, so the page loads only if the
        // scheme is changed on the way.
        controller->SetMoreGamesData("http://files.example.org/more.html", apps);
        Http::Answer("GET", "https://files.example.org/more.html", {{.body = "[$whitelist_0$]"}});
        TakeHeard();
    }
    static void Raise(const MoreGames& ad, const char* event, const char* data) {
        WebViews::Raise(WebUnit::MoreGames, ad.Uid(), event, data);
        // The frames give the message time to reach the ad before the test looks at the result.
        RunFrames(5);
    }

    // Members are initialized before the constructor's body runs, so the controller is there when
    // the body passes it data.
    std::shared_ptr<MoreGamesController> controller =
        std::dynamic_pointer_cast<MoreGamesController>(service.GetAdUnitController(AdUnit::MoreGames));
};

}  // namespace

TEST_F(MoreGamesPage, OffersWhatIsNotInstalledAndReportsTheRest) {
    const auto ad = service.GetAd<MoreGames>();
    const auto events = Listen(*ad);
    ad->Show();
    // The second call is logged and otherwise ignored, so "shown" appears once in the events.
    ad->Show();
    RunFor(0.3);
    EXPECT_TRUE(Journal::Has("is already being displayed"));
    // The placeholder is filled with the ids of the installed apps; "new" is left out.
    EXPECT_EQ(WebViews::Page(WebUnit::MoreGames), "[here, there]");
    EXPECT_TRUE(service.IsFullscreenAdCurrentlyDisplayed());

    // An app's impression is reported once: "new" and "here" go out now, "unknown" has no entry,
    // and the second message for "new" adds nothing.
    Raise(*ad, "impression", R"({"type": "seen", "platformIds": ["new", "unknown", "here"]})");
    Raise(*ad, "impression", R"({"type": "seen", "platformIds": ["new"]})");
    EXPECT_THAT(TakeHeard(), ElementsAre("https://seen/new to 2", "https://seen/here to 2"));
    Raise(*ad, "click", R"({"type": "click", "platformId": "unknown"})");
    Raise(*ad, "click", R"({"type": "click", "platformId": "here"})");
    Raise(*ad, "click", "{");
    Raise(*ad, "shown", "maybe");
    // Of the three click messages, two raise "clicked" and one reaches the click target. The
    // "shown" message with unreadable data raises no further event.
    EXPECT_THAT(TakeHeard(), ElementsAre("click to 3"));

    Raise(*ad, "hidden", "");
    EXPECT_THAT(*events, ElementsAre("shown", "clicked", "clicked", "hidden"));
    EXPECT_FALSE(service.IsFullscreenAdCurrentlyDisplayed());
    EXPECT_NE(service.GetAd<MoreGames>(), ad);
    ad->Show();
    EXPECT_TRUE(Journal::Has("More Games ad is already destroyed, cannot reuse"));
}

TEST_F(MoreGamesPage, CanBeTriedAgainAfterEveryFailure) {
    const auto ad = service.GetAd<MoreGames>();
    const auto events = Listen(*ad);
    const auto failsAfter = [&](double seconds, const char* reason) {
        ad->Show();
        RunFor(seconds);
        // Emptying the list each time proves that every try of the same ad ends in exactly one
        // "show failed".
        EXPECT_THAT(std::exchange(*events, {}), ElementsAre("show failed")) << reason;
    };
    controller->SetMoreGamesData("https://files.example.org/missing.html", {});
    Http::Answer("GET", "https://files.example.org/missing.html", {{.status = 404}});
    failsAfter(0.5, "there is no page");
    controller->SetMoreGamesData("https://files.example.org/slow.html", {});
    // The first answer takes 8, longer than the ad waits. The second is quick, so the later tries
    // get their page and fail at the phone instead.
    Http::Answer("GET", "https://files.example.org/slow.html", {{.body = "page", .delay = 8}, {.body = "page"}});
    failsAfter(5.2, "the page takes too long");
    // Now 9.2 have passed since the try began, so the late page has arrived and must raise
    // nothing.
    RunFor(4);
    EXPECT_THAT(*events, IsEmpty());
    engine::Java::Script("com.halvorn.crosspromotion.WebViewMoreGames", "ShowMoreGames",
                         [](const engine::JavaCall&) { throw engine::JavaError("no web view"); });
    failsAfter(0.5, "the phone can't show it");
    failsAfter(0.5, "the phone can't show it again");
}

TEST_F(MoreGamesPage, EndsWithTheService) {
    const auto ad = service.GetAd<MoreGames>();
    const auto events = Listen(*ad);
    ad->Show();
    RunFor(0.3);
    controller->Deinitialize();
    // No frames run after Deinitialize, so "hidden" has to come before that call returns.
    EXPECT_THAT(*events, ElementsAre("shown", "hidden")) << "a button of the game waits for it";
}
