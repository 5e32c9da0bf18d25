/*
 * Gives the controller three sources whose answers the test sets by hand, and checks the one set
 * of texts that comes back. Gather() opens a round, then a test sets, fails or withholds answers
 * and lets frames or seconds pass. The callback stores the result in gathered, which stays empty
 * until frames have run after the last answer or the time limit.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "sdk/privacy_analytics/attribution/IAttributionAdditionalDataSourceWithTimeout.h"

using namespace engine;
using namespace Quorvane::Attribution;
using AppsFlyer::AppsFlyerAdditionalDataController;
using AppsFlyer::Configuration::AppsFlyerConfigNode;

namespace {

using Data = IAttributionAdditionalDataSource::AdditionalData;
using Texts = IAttributionService::Texts;

/// Answers when the test says so.
template <class Interface>
struct Asked : Interface {
    Completion<std::optional<Data>> answer;

    bool Enabled() const override { return true; }
    void Initialize() override {}
    Task<std::optional<Data>> GetAdditionalDataAsync() override { return answer.GetTask(); }
};
struct Patient : Asked<IAttributionAdditionalDataSource> {};
struct Hasty : Asked<IAttributionAdditionalDataSourceWithTimeout> {
    std::optional<Data> GetAdditionalDataAfterTimeout() override { return Data{{"hasty", "late"}}; }
};

struct AdditionalData : testing::Test {
    void Gather(float timeoutSeconds) {
        auto node = std::make_shared<AppsFlyerConfigNode>();
        node->additionalDataTimeoutSeconds = timeoutSeconds;
        controller.Initialize(node);
        controller.GetAdditionalData({patient, hasty, second}, [this](const Texts& data) {
            // A second callback in one round would fail here, so the tests also check that the
            // result comes just once.
            EXPECT_FALSE(gathered);
            gathered = data;
        });
    }

    std::shared_ptr<Patient> patient = std::make_shared<Patient>();
    std::shared_ptr<Hasty> hasty = std::make_shared<Hasty>(), second = std::make_shared<Hasty>();
    AppsFlyerAdditionalDataController controller;
    std::optional<Texts> gathered;
};

}  // namespace

TEST_F(AdditionalData, ComesTogetherAndTheFirstAnswerWins) {
    Gather(5);
    hasty->answer.Set(Data{{"a", "first"}, {"b", "2"}});
    RunFrames(1);
    // patient stands before hasty in the list but answers a frame later, so its "a" is dropped and
    // only "c" is added.
    patient->answer.Set(Data{{"a", "second"}, {"c", "3"}});
    // No data is an answer too, and it completes the round.
    second->answer.Set(std::nullopt);
    EXPECT_FALSE(gathered);
    RunFrames(3);
    EXPECT_EQ(gathered, (Texts{{"a", "first"}, {"b", "2"}, {"c", "3"}}));
}

TEST_F(AdditionalData, DoesWithoutLateAndFailingSources) {
    Gather(5);
    patient->answer.FailWith(std::runtime_error("no luck"));
    second->answer.FailWith(std::runtime_error("no luck"));
    // 4.9 seconds stay below the limit of 5; the next 0.2 pass it, and the fallback of hasty is
    // used.
    RunFor(4.9);
    EXPECT_FALSE(gathered);
    RunFor(0.2);
    EXPECT_EQ(gathered, (Texts{{"hasty", "late"}}));
    // The round is closed by now, so this answer must change nothing.
    hasty->answer.Set(Data{{"hasty", "in time"}});
    RunFrames(3);
    EXPECT_EQ(gathered, (Texts{{"hasty", "late"}}));
}

TEST_F(AdditionalData, WithoutATimeoutEverybodyIsWaitedFor) {
    // Zero sets no limit: even 60 seconds don't close the round while hasty is silent.
    Gather(0);
    patient->answer.Set(Data{});
    second->answer.Set(Data{});
    RunFor(60);
    EXPECT_FALSE(gathered);
    hasty->answer.Set(Data{{"hasty", "in time"}});
    RunFrames(3);
    EXPECT_EQ(gathered, (Texts{{"hasty", "in time"}}));
}
