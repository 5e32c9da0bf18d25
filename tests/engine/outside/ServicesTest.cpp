#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/outside/Attribution.h"
#include "engine/outside/Billboards.h"
#include "engine/outside/MobileAds.h"
#include "engine/outside/SocialNetwork.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Receiver : Component, AttributionReceiver {
    static inline std::vector<std::string> heard;
    void OnConversionSuccess(const std::string& json) override { heard.push_back(json); }
    void OnConversionFailure(const std::string& error) override { heard.push_back("failed: " + error); }
    void OnAppOpenSuccess(const std::string&) override {}
    void OnAppOpenFailure(const std::string&) override {}
    void OnDeepLink(const std::string&) override {}
};

}  // namespace

TEST(Attribution, TellsTheReceiverWhereTheInstallCameFrom) {
    Receiver::heard.clear();
    auto* receiver = SceneObject::Create("Receiver")->Add<Receiver>();
    EXPECT_EQ(Attribution::DeviceId(), "demo-device-1");
    Attribution::Init("key", "com.demo.game", receiver);
    Attribution::Start();
    RunFor(0.1);
    EXPECT_THAT(Receiver::heard, IsEmpty());
    RunFor(0.15);
    Attribution::answers.conversionError = "offline";
    Attribution::Start();
    RunFor(0.3);
    EXPECT_THAT(Receiver::heard, ElementsAre(R"({"af_status":"Organic"})", "failed: offline"));

    Attribution::Start();
    Destroy(receiver);
    RunFor(0.3);
    EXPECT_EQ(Receiver::heard.size(), 2u);
}

TEST(SocialNetwork, IsReadyInTheNextFrameAndLogsIn) {
    std::vector<std::string> story;
    SocialNetwork::Init(
        {.appId = "1"}, [&](bool isHidden) { story.push_back(isHidden ? "hidden" : "back"); },
        [&] { story.push_back(SocialNetwork::IsReady() ? "ready" : "not ready"); });
    EXPECT_THAT(story, IsEmpty());
    RunFrames(1);
    SocialNetwork::LogIn({"email"}, SocialNetwork::Permissions::Read, [&](const SocialLogIn& result) {
        story.push_back(result.access->userId + " " + result.access->permissions.at(0));
    });
    EXPECT_FALSE(SocialNetwork::IsLoggedIn());
    RunFrames(1);
    EXPECT_TRUE(SocialNetwork::IsLoggedIn());
    EXPECT_THAT(story, ElementsAre("ready", "hidden", "back", "demo-user email"));

    const uint64_t mark = Journal::Mark();
    SocialNetwork::LogEvent("fb_mobile_level_achieved", {}, SocialNetwork::Values{{"fb_level", Value::Of(3)}});
    EXPECT_TRUE(Journal::Has(R"(SocialNetwork.LogEvent("fb_mobile_level_achieved", null, {fb_level=3}))", mark));
}

TEST(MobileAds, EachStartIsDoneAfterAMoment) {
    int done = 0;
    EXPECT_FALSE(MobileAds::Config());
    MobileAds::SetConfig({.testDevices = {"a"}});
    EXPECT_EQ(MobileAds::Config()->testDevices.size(), 1u);
    MobileAds::Start([&] { ++done; });
    MobileAds::StartImmersive([&] { ++done; });
    MobileAds::OpenInspector([&](std::optional<std::string> error) { done += error ? 0 : 1; });
    EXPECT_EQ(done, 0);
    RunFor(0.1);
    EXPECT_EQ(done, 3);
}

TEST(Billboards, EachPlacementThatIsOnAnswersOnceTheNetworkHasStarted) {
    std::vector<std::string> story;
    const auto place = [&](const char* name) {
        auto* placement = SceneObject::Create(name)->Add<BillboardPlacement>();
        placement->ContentFailed.Subscribe([&story, name] { story.push_back(std::string(name) + " failed"); });
        placement->RenderChanged.Subscribe(
            [&story, name](bool on) { story.push_back(name + std::string(on ? " on" : " off")); });
        return placement;
    };
    place("early");
    auto* off = place("off");
    off->SetEnabled(false);
    RunFor(1);
    Billboards::Start();
    EXPECT_TRUE(Billboards::IsStarted());
    place("late");
    EXPECT_THAT(story, IsEmpty());
    RunFor(0.4);
    EXPECT_THAT(story, ElementsAre("early failed", "late failed"));
    Billboards::fills = true;
    off->SetEnabled(true);
    RunFor(0.4);
    EXPECT_EQ(story.back(), "off on");
}
