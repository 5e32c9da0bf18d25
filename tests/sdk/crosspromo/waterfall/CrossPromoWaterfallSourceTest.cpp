/*
 * Checks how the waterfall source asks a server for queues of promoted apps and hands the answers
 * to the ad units. Answer scripts the server and keeps each query it receives, Start launches the
 * SDK and initializes the source, and TakeQueries runs the clock and lists what was asked. Answer
 * comes before Start because starting already requests the default queue when consent allows it.
 * The tests follow consent, the contents of a query, filling the units, the offline copy and the
 * waiting for selector data.
 */
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSource.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/device/Device.h"
#include "sdk/foundation/config/Json.h"

using engine::Http;
using engine::Journal;
using Quorvane::Serialization::Json::Json;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using namespace Waterfalls;

namespace {

class WaterfallSource : public testing::Test {
protected:
    Units units;
    std::shared_ptr<CrossPromoWaterfallSource> source = std::make_shared<CrossPromoWaterfallSource>();
    std::vector<CrossPromoWaterfallQuery> queries;

    void Start(const std::string& settings = "") {
        StartSdk(settings);
        source->Initialize(units.Getter());
    }
    void Answer(Http::Reply reply) {
        Http::Answer("POST", ServerUrl + "/api/runtime/queue", [this, reply](const engine::HttpRequest& request) {
            // The body is parsed back into the query type, so tests compare fields and not JSON
            // text.
            queries.push_back(Json::DeserializeFromString<CrossPromoWaterfallQuery>(*request.body));
            return reply;
        });
    }
    /// Queue and advertising id of each request since the last call.
    std::vector<std::string> TakeQueries() {
        // Requests go out and are answered while frames run, so without this time the list would
        // miss the newest ones.
        RunFor(1);
        std::vector<std::string> taken;
        for (const auto& query : std::exchange(queries, {})) taken.push_back(*query.queueName + " " + query.gaid);
        return taken;
    }
};

// The leading space matches the form of TakeQueries, so "menu" + Zeros reads like one of its
// entries.
const std::string Zeros = " 00000000-0000-0000-0000-000000000000";

}  // namespace

TEST_F(WaterfallSource, HoldsQueuesBackUntilThePlayerHasAnswered) {
    Answer({.status = 204});
    Consents::status = ConsentStatus::Unknown;
    Start();
    for (const char* name : {"menu", "menu", ""}) source->PrepareQueueByName(name, false);
    // The offline queue doesn't wait for the player, but it goes out without an advertising id.
    source->PrepareQueueByName("offline", true);
    EXPECT_THAT(TakeQueries(), ElementsAre("offline" + Zeros));

    Consents::Answer(ConsentStatus::Granted);
    // The held queues go out now, with the phone's id. "menu" was asked for twice and is requested
    // once.
    EXPECT_THAT(TakeQueries(), UnorderedElementsAre("default phone-id", "menu phone-id"));
    const auto* service = Core::GetService<CrossPromoService>();
    EXPECT_EQ(service->CachedAdvertisingId(), "phone-id");
    // The same answer again changes nothing, so no queue is requested anew.
    Consents::Answer(ConsentStatus::Granted);
    EXPECT_THAT(TakeQueries(), IsEmpty());
    Consents::Answer(ConsentStatus::Denied);
    // Taking consent back renews the default queue alone, now without the id.
    EXPECT_THAT(TakeQueries(), ElementsAre("default" + Zeros));
    EXPECT_EQ(service->CachedAdvertisingId(), CrossPromoService::NoAdvertisingId) << "nor in tracking addresses";
}

TEST_F(WaterfallSource, DoesNotUseAnIdThatComesAfterTheConsentWasTakenBack) {
    Answer({.status = 204});
    Start();
    // The time is too short for the query to have gone out. Consent is withdrawn in this gap, and
    // the phone's id must not slip into the waiting query or any later one.
    RunFor(0.2);
    Consents::Answer(ConsentStatus::Denied);
    EXPECT_THAT(TakeQueries(), ElementsAre("default" + Zeros));
    source->PrepareQueueByName("menu", false);
    EXPECT_THAT(TakeQueries(), ElementsAre("menu" + Zeros));
}

TEST_F(WaterfallSource, TellsTheServerWhatItRunsOn) {
    Answer({.status = 204});
    engine::Device::facts.installer = "com.amazon.venezia";
    Start(R"("queryForRewarded": false)");
    RunFor(1);
    ASSERT_EQ(queries.size(), 1u);
    const auto& query = queries.front();
    EXPECT_EQ(query.productId, "com.demo.game");
    EXPECT_EQ(query.userCountry, "US");
    EXPECT_EQ(query.resolution.height, 1920);
    // The installer decides this value, and Amazon's store also adds "amazon" to the click targets
    // below.
    EXPECT_EQ(query.osType, "amazon");
    EXPECT_THAT(query.supportedClickTargets, ElementsAre("android", "amazon", "web"));
    // Rewarded is missing because its setting is off; the other units stay on by default.
    EXPECT_THAT(query.adUnits, ElementsAre("banner", "embedded", "interstitial", "interactiveIcons"));
}

TEST_F(WaterfallSource, AsksForNothingWhenAllUnitsAreOff) {
    Answer({.status = 204});
    Start(R"("queryForBanners": false, "queryForEmbeddedSquare": false, "queryForInterstitials": false,
             "queryForRewarded": false, "queryForInteractiveIcons": false)");
    source->PrepareQueueByName("menu", false);
    source->PrepareQueueByName("offline", true);
    EXPECT_THAT(TakeQueries(), IsEmpty());
    EXPECT_TRUE(Journal::Has("No ad units are supported."));
    // With no unit to ask for there is nothing to wait for, so the future is done at once and
    // doesn't run into its time limit.
    EXPECT_TRUE(source->GetPatternSelectorDataAsync(AdUnit::Banner, "menu", {}, {}).IsDone());
}

TEST_F(WaterfallSource, FillsTheUnitsThatTheAnswerHasAdsFor) {
    // The second item has nothing but a productId and is dropped, so one entry of the two reaches
    // the unit.
    Answer({.body = Reply("embedded", SquareItem + R"(, {"productId": "empty"})")});
    Start();
    // Starting isn't enough: the source counts as initialized once the first answer has been
    // handled.
    EXPECT_FALSE(source->IsInitialized());
    RunFor(1);
    EXPECT_TRUE(source->IsInitialized());
    ASSERT_EQ(units[AdUnit::EmbeddedSquare].entries.size(), 1u);
    EXPECT_EQ(units[AdUnit::EmbeddedSquare].entries[0].targetPlacement, "default");
    // A unit that the answer has no ads for isn't filled with an empty list; the source logs it
    // and leaves the unit alone.
    EXPECT_EQ(units[AdUnit::Banner].fillings, 0);
    EXPECT_TRUE(Journal::Has("No Fill. Response for Banner was successful, but the queue is empty."));

    source->PrepareQueueByName("late", false);
    // The request for "late" is still under way. Its answer is logged and discarded, so the count
    // of fillings stays at 1.
    source->Deinitialize();
    RunFor(1);
    EXPECT_TRUE(Journal::Has("Service has been de-initialized before the response has arrived"));
    EXPECT_EQ(units[AdUnit::EmbeddedSquare].fillings, 1);
}

TEST_F(WaterfallSource, HasTheLastGoodOfflineQueueWithoutConnection) {
    // Unknown consent holds back the default queue, so the first scripted answer goes to the
    // offline queue.
    Consents::status = ConsentStatus::Unknown;
    const std::string good = Reply("embedded", SquareItem);
    Http::Answer("POST", ServerUrl,
                 {{.body = good}, {.body = "<html>no json"}, {.outcome = engine::HttpAnswer::Outcome::NoConnection}});
    Start();
    const auto fillings = [&] {
        source->PrepareQueueByName("offline", true);
        RunFor(1);
        return units[AdUnit::EmbeddedSquare].fillings;
    };
    // The three tries trace the cache. The good answer fills the unit and is kept, the unreadable
    // one neither fills it nor replaces the copy, and without a connection the copy fills it a
    // second time.
    EXPECT_EQ(fillings(), 1);
    EXPECT_EQ(fillings(), 1) << "an answer that can't be read";
    EXPECT_TRUE(Journal::Has("Exception occured while querying for ads."));
    EXPECT_EQ(fillings(), 2);
    EXPECT_EQ(units[AdUnit::EmbeddedSquare].entries.size(), 1u);
    EXPECT_EQ(CrossPromoWaterfallSource::CachedWaterfallsResponsesDict["offline"], good);
}

TEST_F(WaterfallSource, GivesTheSelectorDataOfAQueueWhenItComes) {
    // The answer takes 0.5, so the future is still open after 0.3 and done well within the second
    // that follows.
    Answer({.body = Reply("embedded", SquareItem, R"(, "selectorData": {"timeoutMs": 45000})"), .delay = 0.5});
    Start();
    const auto data = source->GetPatternSelectorDataAsync(AdUnit::EmbeddedSquare, "menu", {}, {});
    const auto missing = source->GetPatternSelectorDataAsync(AdUnit::Rewarded, "menu", {}, {});
    RunFor(0.3);
    EXPECT_FALSE(data.IsDone());
    RunFor(1);
    ASSERT_TRUE(data.IsDone() && data.Result());
    EXPECT_EQ(data.Result()->timeoutMs, 45000);
    // The answer has nothing for Rewarded, so that future ends with null as soon as this is known.
    EXPECT_TRUE(missing.IsDone() && !missing.Result());
}

TEST_F(WaterfallSource, WaitsForSelectorDataOnlySoLong) {
    Answer({.outcome = engine::HttpAnswer::Outcome::NoConnection});
    Start();
    const engine::CancelSource cancel;
    // The empty time span leaves the usual limit in force. It lies between 29.2 and 31.2 by the
    // checks below: 0.2 + 1 + 28 is still waiting, and 2 more is done.
    const auto usual = source->GetPatternSelectorDataAsync(AdUnit::Banner, "menu", {}, {});
    const auto quick = source->GetPatternSelectorDataAsync(AdUnit::Banner, "menu", {}, engine::TimeSpan::Seconds(1));
    const auto cancelled = source->GetPatternSelectorDataAsync(AdUnit::Banner, "menu", cancel.Token(), {});
    cancel.Cancel();
    RunFor(0.2);
    // Cancelling ends the wait early with null and leaves the other two futures for the same queue
    // waiting.
    EXPECT_TRUE(cancelled.IsDone() && !cancelled.Result());
    // The lost connection doesn't end the wait either; this future runs until its own limit of one
    // second.
    EXPECT_FALSE(quick.IsDone());
    RunFor(1);
    EXPECT_TRUE(quick.IsDone() && !quick.Result());
    RunFor(28);
    EXPECT_FALSE(usual.IsDone());
    RunFor(2);
    EXPECT_TRUE(usual.IsDone() && !usual.Result());
}

TEST(CrossPromoWaterfallSourceConfigNode, KnowsItsServer) {
    CrossPromoWaterfallSourceConfigNode settings;
    EXPECT_THAT(settings.ValidatePrebuild({}), IsEmpty());
    settings.customServerUrl = "http://127.0.0.1:8099";
    // While the production server is in use, the custom address has no effect.
    EXPECT_EQ(settings.ServiceUrl(), ServerUrl);
    settings.useProductionServer = false;
    EXPECT_EQ(settings.ServiceUrl(), "http://127.0.0.1:8099");
    // A build with the production server switched off gets one complaint, though the custom
    // address is still used.
    EXPECT_EQ(settings.ValidatePrebuild({}).size(), 1u);
    settings.customServerUrl = "";
    // Without a custom address the production server serves even when it is switched off.
    EXPECT_EQ(settings.ServiceUrl(), ServerUrl);
}
