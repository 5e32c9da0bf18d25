/*
 * Drives a banner controller through preparing, showing, refreshing, hiding and giving way to
 * full-screen ads. The fixture hands it two scripted providers and a selector directly, so a test
 * steers it by changing their callbacks, readiness and choice, then lets simulated time pass and
 * looks at which provider is on screen. Make has to run before anything else touches the unit, and
 * behaviour set on a provider before Make also affects the preparation at the start.
 */
#include "sdk/ads/core/BannerController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ScriptedAds.h"
#include "sdk/ads/core/ProviderCapabilities.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"

using namespace Quorvane::Advertisements;
using testing::ElementsAre;

namespace {

/// Loads and shows at once.
class ScriptedBanner : public ScriptedProvider, public IHideableAdProvider, public IDestroyableAdProvider {
public:
    bool isOnScreen = false, failsToHide = false;

    ScriptedBanner() {
        onPrepare = [](ScriptedProvider& it) { it.Report(AdState::Ready); };
        onShow = [this](ScriptedProvider& it) {
            // Set before the report, so whoever reacts to Showing already finds the banner on
            // screen. Hide keeps the same order.
            isOnScreen = true;
            it.Report(AdState::Showing);
        };
    }
    void Hide() override {
        // Throws before anything changes, so a failed hide leaves isOnScreen and the state as they
        // were.
        if (failsToHide) throw std::runtime_error("no view");
        isOnScreen = false;
        Report(AdState::Hidden);
    }
    void Destroy() override { Hide(); }

protected:
    std::shared_ptr<IAdResult> MakeResult(const std::string& placement) override {
        return std::make_shared<BannerAdResult>(placement);
    }
};

// Makes two switches of the base class public, because Make has to set them before Initialize.
struct BannerUnit : Banners::BannerController {
    using BannerController::prepareOnInitialize;
    using BannerController::retryPrepareOnFailed;
};

class Banner : public testing::Test {
protected:
    // Settings come first, then the switches, then Initialize; the two frames let the preparation
    // at the start finish. A further call replaces the controller but keeps the providers and the
    // selector with whatever state they have.
    void Make(const std::string& settings = R"("bannerRefreshTimeMs":2000)") {
        ConfigureAds(settings);
        unit = std::make_shared<BannerUnit>();
        unit->prepareOnInitialize = unit->retryPrepareOnFailed = true;
        unit->Initialize({first, second}, selector);
        RunFrames(2);
    }
    void Show() {
        unit->Show("menu");
        RunFrames(2);
    }
    void StartAd() { unit->OnAdEvent(Events::FullscreenAdShownEvent()); }
    void EndAd() {
        unit->OnAdEvent(Events::FullscreenAdHiddenEvent());
        RunFrames(2);
    }
    bool IsOnScreen() const { return first->isOnScreen || second->isOnScreen; }

    // The fixture shares ownership of the providers, so they outlive the controller and can still
    // report after it is gone.
    std::shared_ptr<ScriptedBanner> first = std::make_shared<ScriptedBanner>(),
                                    second = std::make_shared<ScriptedBanner>();
    std::shared_ptr<ScriptedSelector> selector = std::make_shared<ScriptedSelector>();
    std::shared_ptr<BannerUnit> unit;
};

}  // namespace

TEST_F(Banner, IsPreparedAgainUntilItCanBeShown) {
    for (const auto& provider : {first, second})
        provider->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::PrepareFailed); };
    Make();
    EXPECT_FALSE(unit->IsReady());
    first->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::Ready); };
    // Only the first provider has been mended, and the test asks for nothing: readiness within 1.5
    // s has to come from the controller's own retry.
    RunFor(1.5);
    EXPECT_TRUE(unit->IsReady());
}

TEST_F(Banner, ChoosesItsProviderAnewWhileItIsShown) {
    Make();
    Show();
    EXPECT_TRUE(first->isOnScreen);
    selector->choice = 1;
    Show();
    // With a refresh time of 2000 ms, 1.8 s is still too early for the new choice and 0.3 s more
    // is past it. The second Show must not swap the provider ahead of time.
    RunFor(1.8);
    EXPECT_FALSE(second->isOnScreen) << "a second show changes nothing";
    RunFor(0.3);
    EXPECT_TRUE(second->isOnScreen);
    EXPECT_FALSE(first->isOnScreen);

    // An exception from one provider must not keep the other one's banner on screen.
    first->failsToHide = true;
    unit->Hide();
    EXPECT_FALSE(second->isOnScreen);
    // Five seconds span more than two refresh times, so a refresh that survived Hide would raise
    // the count of shows.
    RunFor(5);
    EXPECT_FALSE(IsOnScreen());
    EXPECT_EQ(second->shows, 1);
}

TEST_F(Banner, KeepsTryingWhenNothingCanBeShown) {
    Make();
    first->onPrepare = [](ScriptedProvider& it) { it.Report(AdState::PrepareFailed); };
    first->isReady = false;
    Show();
    EXPECT_FALSE(IsOnScreen());
    // There are two providers, so at(7) throws inside the selector. The controller has to outlast
    // that and try again once the choice is valid.
    selector->choice = 7;  // an error of the selector
    RunFor(2);
    selector->choice = 1;
    RunFor(2.1);
    EXPECT_TRUE(second->isOnScreen);
}

TEST_F(Banner, ComesBackAfterAFullScreenAdWhenTheGameWantsIt) {
    // The lambdas read unit when they are called, so the table can be built before Make creates
    // the controller. A Hide during the ad does not cancel the return, whereas a Hide before it
    // does; a Show during the ad is kept for later.
    const struct {
        const char* what;
        std::function<void()> before, during;
        bool isBack;
    } cases[] = {
        {"shown before", [&] { Show(); }, [] {}, true},
        {"hidden before", [&] { Show(), unit->Hide(); }, [] {}, false},
        {"hidden during the ad", [&] { Show(); }, [&] { unit->Hide(); }, true},
        {"shown during the ad", [] {}, [&] { Show(); }, true},
        {"never shown", [] {}, [] {}, false},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        Make();
        one.before();
        StartAd();
        EXPECT_FALSE(IsOnScreen());
        one.during();
        // Longer than the refresh time of 2 s, so a refresh that falls into the ad must not bring
        // the banner up either.
        RunFor(3);
        EXPECT_FALSE(IsOnScreen());
        EndAd();
        EXPECT_EQ(IsOnScreen(), one.isBack);
        // The next case reuses the same providers, so none of them may still be on screen.
        unit->Hide();
    }
}

TEST_F(Banner, TellsOfEachEventOnceAlsoFromTheProviderPreparedAtTheStart) {
    Make();
    ASSERT_EQ(unit->CurrentProvider(), first);
    // The handlers are added after the first provider was prepared and became current. If the
    // controller listened to it both at the preparation and at the show, entries would appear
    // twice.
    std::vector<std::string> heard;
    unit->Showing.Subscribe([&] { heard.push_back("showing"); });
    unit->Clicked.Subscribe([&] { heard.push_back("clicked"); });
    unit->Finished.Subscribe([&](IBannerAdResult& result) { heard.push_back("finished " + result.Placement); });
    Show();
    first->Report(AdState::Clicked);
    first->Report(AdState::Finished);
    EXPECT_THAT(heard, ElementsAre("showing", "clicked", "finished menu"));
    EXPECT_THAT(selector->finished, ElementsAre("menu"));
    EXPECT_EQ(unit->CurrentProvider(), first);
}

TEST_F(Banner, EndsThePreparationUnderWayWhenItIsShown) {
    first->onPrepare = [this](ScriptedProvider& it) {
        it.Report(AdState::Ready);
        // Calls back into the controller while it is still preparing. Make assigns unit before
        // Initialize, so the pointer is already valid here.
        unit->Show("menu");
    };
    Make();
    RunFrames(4);
    EXPECT_TRUE(first->isOnScreen);
    EXPECT_EQ(unit->CurrentProvider(), first) << "another one was prepared and took its place";
}

TEST_F(Banner, StaysForTheUsualTimeWithoutAUsableSetting) {
    Make(R"("bannerRefreshTimeMs":0)");
    Show();
    // A refresh time of 0 is not used. The first show lasts beyond 24.5 s and the next comes
    // before about 25.5 s, so the usual time lies near 25 s.
    RunFor(24.5);
    EXPECT_EQ(first->shows, 1);
    RunFor(1);
    EXPECT_EQ(first->shows, 2);
}

TEST_F(Banner, IsTakenAwayWhileThePlayerIsElsewhereIfTheSettingsSaySo) {
    Make(R"("destroyBannersOnFocusLost":true)");
    Core::Initialize();
    Show();
    auto& focus = Core::HostComponent()->ApplicationFocus();
    // The loss of focus takes the banner away at once, without a frame; its return needs a few
    // frames.
    focus.Raise(false);
    EXPECT_FALSE(IsOnScreen());
    focus.Raise(true);
    RunFrames(2);
    EXPECT_TRUE(IsOnScreen());

    const int shows = first->shows;
    Core::Deinitialize();
    // No refresh time is set here, so 30 s outlasts the usual one of about 25 s and a leftover
    // refresh would show.
    RunFor(30);
    EXPECT_EQ(first->shows, shows) << "nothing is shown once the SDK has stopped";
}

TEST_F(Banner, EndsQuietlyInTheMiddleOfAShow) {
    Make();
    first->onPrepare = nullptr;
    first->isReady = false;
    Show();
    // The show still waits for a provider that has reported nothing. The Ready that follows
    // reaches a controller that no longer exists and must cause neither a show nor a crash.
    unit = nullptr;
    first->Report(AdState::Ready);
    RunFor(3);
    EXPECT_EQ(first->shows, 0);
}
