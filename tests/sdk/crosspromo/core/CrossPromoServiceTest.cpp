/*
 * Runs the service with the scripted neighbours and compares the notes they leave in `heard`.
 * TakeHeard empties that list, so an expectation covers the calls since the one before. Time and
 * main-thread work move on through RunFrames. The neighbours' answers are static and stay as set
 * until the test changes them, which several tests build on.
 */
#include "sdk/crosspromo/core/CrossPromoService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/device/Device.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"

using namespace Scripted;
using engine::Journal;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(CrossPromoService, RequestsItsQueuesOnceAndThenFromTimeToTime) {
    auto& service = StartCrossPromo(
        R"("waterfallsRefreshDelayHours": 0.5, "additionalQueues": ["a", "a", "b"],
           "bannerConfiguration": {"defaultPlacementIdentifier": "strip"})");
    // The double "a" is asked for once. The default queue and the banner's own come with the later
    // refresh, not at the start.
    EXPECT_THAT(TakeHeard(), ElementsAre("start", "a", "b", "offline (cached)", "more games"));
    service.PrepareQueues();
    // Half an hour is 30 frames of 60 seconds: 29 of them bring nothing, two more bring the next
    // round.
    RunFrames(29, 60);
    EXPECT_THAT(TakeHeard(), IsEmpty());
    RunFrames(2, 60);
    EXPECT_THAT(TakeHeard(), ElementsAre("a", "b", "default", "strip", "offline (cached)"));

    // PrepareQueues leaves no note while the service is stopped. If the refresh of the first start
    // outlived Deinitialize, the last check would count ten entries instead of five.
    service.Deinitialize();
    service.PrepareQueues();
    service.Initialize();
    EXPECT_THAT(TakeHeard(), ElementsAre("stop", "start", "a", "b", "offline (cached)", "more games"));
    RunFrames(31, 60);
    EXPECT_EQ(TakeHeard().size(), 5u) << "one round, not two";
}

TEST(CrossPromoService, StaysStoppedWithoutASource) {
    // No name, a name that belongs to no described type, and a described type with another
    // interface. The last two lead to the same line.
    const struct {
        const char *source, *line;
    } cases[] = {
        {"", "The waterfall source is not set!"},
        {"Scripted.Missing", "The waterfall source instance type is not assignable to IWaterfallsSource!"},
        {"Scripted.Filter", "The waterfall source instance type is not assignable to IWaterfallsSource!"},
    };
    for (const auto& one : cases) {
        engine::World::StartAfresh();
        auto& service = StartCrossPromo(R"("prepareQueuesOnInit": true)", one.source);
        EXPECT_FALSE(service.IsInitialized());
        EXPECT_TRUE(Journal::Has(one.line)) << one.source;
        EXPECT_FALSE(service.IsAdAvailable(AdUnit::Banner));
        service.PrepareQueues();
        EXPECT_THAT(TakeHeard(), IsEmpty());
    }
}

namespace {
/// Has an ad for each placement it is asked for, and says which.
struct Placements : IAdUnitController {
    bool IsAvailable() const override { return true; }
    void Initialize() override {}
    void Deinitialize() override {}
    std::shared_ptr<IAd> GetAdForPlacement(const std::string& placement) override {
        heard.push_back("ad of " + placement);
        return nullptr;
    }
    void SetWaterfallsData(std::vector<WaterfallEntry>) override {}
    bool IsAdAvailableForPlacement(const std::string& placement) override {
        heard.push_back(placement);
        return true;
    }
    void AdvanceQueue(const std::string& placement) override { heard.push_back("advance " + placement); }
};
}  // namespace

TEST(CrossPromoService, WithoutConnectionServesTheOfflineQueue) {
    auto& service = StartCrossPromo();
    service.SetAdUnitController(AdUnit::Interstitial, std::make_shared<Placements>());
    // An empty placement is refused without asking the controller; leaving the argument out asks
    // for "default".
    EXPECT_FALSE(service.IsAdAvailable(AdUnit::Interstitial, ""));
    EXPECT_TRUE(service.IsAdAvailable(AdUnit::Interstitial));
    service.GetAd(AdUnit::Interstitial, "menu");
    EXPECT_THAT(TakeHeard(), ElementsAre("default", "ad of menu"));

    // Without a network the placement asked for is passed over and "offline" takes its place.
    NetworkHandler::Offline = true;
    engine::Device::facts.network = engine::Network::None;
    EXPECT_TRUE(service.IsAdAvailable(AdUnit::Interstitial, "menu"));
    service.GetAd(AdUnit::Interstitial, "menu");
    EXPECT_THAT(TakeHeard(), ElementsAre("offline", "ad of offline"));

    // The device has a network again but Offline still holds: "menu" is asked first, gives null,
    // and "offline" follows.
    engine::Device::facts.network = engine::Network::Local;
    service.GetAd(AdUnit::Interstitial, "menu");
    EXPECT_THAT(TakeHeard(), ElementsAre("ad of menu", "ad of offline")) << "no server has answered since";
}

TEST(CrossPromoService, AsksItsClickTargetsUntilOneHasDealtWithTheClick) {
    auto& service = StartCrossPromo();
    // Targets are asked from the highest priority down. The error of 3 is logged and passed over,
    // the yes of 2 ends the round, so 1 hears nothing.
    Clicks<3>::answer = Answer::Error;
    Clicks<2>::answer = Answer::Yes;
    engine::Task<bool> click;
    engine::Workers::Post([&] { click = service.ExecuteClickAsync(AdUnit::Banner, nullptr); });
    // Lets the worker set `click` before the test thread reads it.
    engine::Workers::WaitIdle();
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "they work on the main thread";
    RunFrames(5);
    EXPECT_TRUE(click.IsDone() && click.Result());
    EXPECT_THAT(TakeHeard(), ElementsAre("click to 3", "click to 2"));
    EXPECT_TRUE(Journal::Has("[CP] Click aborted with error: no store"));

    // Target 3 still fails and 1 says no by default, so the click runs through all three and ends
    // as false.
    Clicks<2>::answer = Answer::No;
    click = service.ExecuteClickAsync(AdUnit::Banner, nullptr, "app", {});
    RunFrames(5);
    EXPECT_TRUE(click.IsDone() && !click.Result());
    EXPECT_THAT(TakeHeard(), ElementsAre("click on app to 3", "click on app to 2", "click on app to 1"));
}

TEST(CrossPromoService, ReportsAnImpressionToOneTargetAndMovesTheQueueOn) {
    auto& service = StartCrossPromo();
    service.SetAdUnitController(AdUnit::Banner, std::make_shared<Placements>());
    const auto info = std::make_shared<DisplayedAdInfo>();
    info->placementIdentifier = "menu";
    // A yes from 2 keeps 1 from being asked. The flag decides whether the queue advances, and it
    // does so before the target is told.
    Impressions<2>::answer = Answer::Yes;
    service.ExecuteImpression(AdUnit::Banner, info, true);
    service.ExecuteImpression(AdUnit::Banner, info, false);
    EXPECT_THAT(TakeHeard(), ElementsAre("advance menu", "seen to 2", "seen to 2"));

    // Unlike with clicks, an error here ends the round: 1 is not asked.
    Impressions<2>::answer = Answer::Error;
    service.ExecuteImpression(AdUnit::Banner, info, false);
    EXPECT_THAT(TakeHeard(), ElementsAre("seen to 2"));
    EXPECT_TRUE(Journal::Has("[cp] Error when processing impression: no line."));
    // With endpoints given, the failure of 2 does not stop the round and 1 is asked too.
    service.ExecuteImpression(info, {"/imp"});
    EXPECT_THAT(TakeHeard(), ElementsAre("/imp to 2", "/imp to 1"));
}

TEST(CrossPromoService, KeepsTheLastGoodAdvertisingId) {
    auto& service = StartCrossPromo();
    const std::string zeros = "00000000-0000-0000-0000-000000000000";
    // The order counts, as one service goes through the cases. Unsupported, failed and empty
    // answers leave the zeros; the good "a" replaces them and outlasts the unsupported "b".
    const struct {
        bool isSupported;
        const char *id, *error, *known;
    } cases[] = {
        {false, "a", "", zeros.c_str()}, {true, "a", "late", zeros.c_str()},
        {true, "", "", zeros.c_str()},   {true, "a", "", "a"},
        {false, "b", "", "a"},
    };
    for (const auto& one : cases) {
        AdvertisingIds::info = {one.isSupported, one.id, {}, one.error};
        const auto id = service.GetAdvertisingId();
        RunFrames(2);
        EXPECT_EQ(id.Result(), one.known);
        EXPECT_EQ(service.CachedAdvertisingId(), one.known);
    }
}

TEST(CrossPromoService, PassesOnWhatTheServerSaysOfAUnit) {
    auto& service = StartCrossPromo();
    Source::selectorData = SelectorData{.timeoutMs = 5};
    EXPECT_EQ(service.GetPatternSelectorDataAsync(AdUnit::Rewarded, {}).Result()->timeoutMs, 5);
    Source::selectorData = std::nullopt;
    EXPECT_FALSE(service.GetPatternSelectorDataAsync(AdUnit::Rewarded, "menu", {}).Result());
    // With prepareQueuesOnInit off the source is not started before it is needed; the first
    // selector request brings the three start notes. Without a queue name it goes to "default".
    EXPECT_THAT(TakeHeard(), ElementsAre("start", "offline (cached)", "more games", "selector of default",
                                         "selector of menu"));
    EXPECT_TRUE(Journal::Has("null selector data for ad unit Rewarded and queue menu."));
}

TEST(CrossPromoConfigNode, TakesWhatTheSettingsSayAndKeepsItsOwnElsewhere) {
    const auto& service = StartCrossPromo(
        R"("prepareQueuesOnInit": false, "maximumConcurrentDownloads": 5,
           "embeddedSquareConfiguration": {"behaviourOnClick": 2}, "rewardedConfiguration": {"adsDownloadedInAdvance": 4})");
    EXPECT_EQ(service.AssetsDownloadManager().MaximumActiveDownloads, 5);
    // The rewarded 4 comes from the settings; the square's 2 and the ones are the configurations'
    // own values.
    const std::map<AdUnit, int> adsDownloadedInAdvance{{AdUnit::EmbeddedSquare, 2}, {AdUnit::Banner, 1},
                                                       {AdUnit::Interstitial, 1},   {AdUnit::Rewarded, 4},
                                                       {AdUnit::MoreGames, 1},      {AdUnit::InteractiveIcon, 1}};
    for (const auto& [adUnit, count] : adsDownloadedInAdvance) {
        EXPECT_EQ(service.GetAdUnitConfiguration(adUnit)->adsDownloadedInAdvance, count) << int(adUnit);
        EXPECT_EQ(service.GetAdUnitConfiguration(adUnit)->defaultPlacementIdentifier, "default");
    }
    // The cast is unchecked and rests on this unit having the square's own configuration type. The
    // number 2 in the settings becomes Hide.
    const auto& square =
        static_cast<const EmbeddedSquareAdUnitConfiguration&>(*service.GetAdUnitConfiguration(AdUnit::EmbeddedSquare));
    EXPECT_EQ(square.behaviourOnClick, EmbeddedSquareBehaviourOnClick::Hide);
}
