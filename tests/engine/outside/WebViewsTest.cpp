#include <gmock/gmock.h>

#include "engine/core/Threads.h"
#include "engine/device/Device.h"
#include "engine/device/Java.h"
#include "engine/device/OnDisplay.h"
#include "engine/net/Http.h"
#include "engine/outside/WebViews.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct WebViewsTest : testing::Test {
    std::vector<std::string> heard;
    std::string page = Paths::Persistent() + "/page.html";

    void SetUp() override { Files::Write(page, "<img src='$asset_path_0$'>$a$ pause();"); }
    static JavaRef Unit(const char* name) {
        return Java::Class(std::string("com.halvorn.crosspromotion.WebView") + name);
    }
    JavaListener Ear(const std::string& name = "") {
        JavaListener listener("com.halvorn.crosspromotion.WebViewAdEventListener");
        return listener.On("OnAdEventReceived", [this, name](std::string adId, std::string event, std::string data) {
            heard.push_back(name + adId + " " + event + " " + data + (IsMainThread() ? "on main" : ""));
        });
    }
};

}  // namespace

TEST_F(WebViewsTest, AListenerSetAfterTheShowCallHearsThePage) {
    const JavaRef unit = Unit("Rewarded");
    unit.Call("SetAdEventListener", Ear("old "));
    unit.Call("ShowRewarded", "1", "file://" + page, R"({"$asset_path_0$":"$a$", "$a$":"x", " pause();":"\n"})");
    unit.Call("SetAdEventListener", Ear());
    EXPECT_THAT(heard, IsEmpty());
    RunFor(0.1);
    EXPECT_THAT(heard, ElementsAre("1 shown true"));
    EXPECT_EQ(WebViews::Page(WebUnit::Rewarded), "<img src='x'>x\n") << "replaced in the order of the members";
    RunFor(3);
    EXPECT_THAT(heard, ElementsAre("1 shown true", "1 hidden true"));
}

TEST_F(WebViewsTest, APageThatCannotBeReadIsNotShown) {
    const JavaRef unit = Unit("Interstitial");
    unit.Call("SetAdEventListener", Ear());
    unit.Call("ShowInterstitial", "1", page + "x", "{}");
    unit.Call("ShowInterstitial", "2", page, "{");
    unit.Call("ShowInterstitial", "3", page, "{}");
    RunFor(5);
    EXPECT_THAT(heard, ElementsAre("1 shown false", "2 shown false", "3 shown true", "3 hidden "));
}

TEST_F(WebViewsTest, AVideoClosedByHandGivesNoReward) {
    const JavaRef unit = Unit("Rewarded");
    unit.Call("SetAdEventListener", Ear());
    unit.Call("ShowRewarded", "1", page, "{}");
    RunFor(1);
    ASSERT_EQ(OnDisplay::Items().size(), 1u);
    OnDisplay::Items()[0].close();
    RunFor(4);
    EXPECT_THAT(heard, ElementsAre("1 shown true", "1 hidden false"));
}

TEST_F(WebViewsTest, MoreGamesStayOpenInAWindow) {
    OnDisplay::isDrawn = true;
    Unit("MoreGames").Call("SetAdEventListener", Ear());
    Unit("MoreGames").Call("ShowMoreGames", "1", page, "{}");
    RunFor(10);
    OnDisplay::isDrawn = false;
    EXPECT_THAT(heard, ElementsAre("1 shown true"));
}

TEST_F(WebViewsTest, ATapOnMoreGamesNamesTheAppThere) {
    Http::Answer("GET", "https://a/more.png", {{.body = "PNG"}});
    Files::Write(page, R"(<img src="https://a/more.png"><a style="top: 50%; height: 20%" data-app="com.b"></a>)");
    OnDisplay::isDrawn = true;
    Unit("MoreGames").Call("SetAdEventListener", Ear());
    Unit("MoreGames").Call("ShowMoreGames", "1", page, "{}");
    RunFor(0.1);
    Workers::WaitIdle();  // the picture is written there
    RunFrames(2);
    ASSERT_EQ(OnDisplay::Items().size(), 1u);
    EXPECT_EQ(ByteView(Files::Read(OnDisplay::Items()[0].picture)).AsText(), "PNG");
    const Vector2 screen = Device::facts.screenSize;
    for (float fromTop : {0.4f, 0.6f}) OnDisplay::Tap({screen.x / 2, screen.y * (1 - fromTop)});
    RunFrames(1);
    OnDisplay::isDrawn = false;
    EXPECT_THAT(heard, ElementsAre("1 shown true", R"(1 click {"platformId":"com.b","type":"click"})"));
}

TEST_F(WebViewsTest, ABannerReportsWithTheIdOnDisplay) {
    const JavaRef unit = Unit("Banner");
    unit.Call("Initialize");
    unit.Call("SetAdEventListener", Ear());
    unit.Call("HideBanner");
    unit.Call("ShowBanner", "1", page, "{}");
    unit.Call("ShowBanner", "2", page, "{}");
    unit.Call("HideBanner");
    RunFor(0.1);
    EXPECT_TRUE(OnDisplay::Items().empty());
    unit.Call("UnloadBanner");
    unit.Call("UnloadBanner");
    RunFor(0.1);
    EXPECT_THAT(heard, ElementsAre("1 shown true", "1 override ", "2 shown true", "2 hidden ", "2 unloaded "));
}

TEST_F(WebViewsTest, TestsRaiseEventsOfThePage) {
    Unit("Interstitial").Call("SetAdEventListener", Ear());
    WebViews::Raise(WebUnit::Interstitial, "1", "click", "{}");
    EXPECT_THAT(heard, IsEmpty());
    RunFrames(1);
    EXPECT_THAT(heard, ElementsAre("1 click {}"));
}
