/*
 * Checks which customer id the provider gets and when its library starts. The id comes from the
 * logged-in player or from the game, and Ids() turns the provider's calls into one entry for each
 * start.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"

using namespace engine;
using namespace Scripted;
using testing::ElementsAre;
using testing::IsEmpty;

/// The ids that the provider got, each after the start of its library.
static std::vector<std::string> Ids() {
    std::vector<std::string> ids;
    for (const std::string& call : ProviderCalls()) {
        if (call.starts_with("Init")) ids.push_back("none");
        // Cuts the 14 characters of "SetCustomerId(" but keeps the closing bracket, hence the ")"
        // in the expected texts. back() needs an Init before it.
        if (call.starts_with("SetCustomerId")) ids.back() = call.substr(14);
    }
    return ids;
}

TEST(CustomerUserId, IsThatOfTheLoggedInPlayer) {
    Games::player = "player";
    StartAttribution();
    EXPECT_THAT(Ids(), ElementsAre(R"("player"))"));
}

TEST(CustomerUserId, WaitsForALogInButNotForEver) {
    struct Case {
        const char* name;
        double seconds;
        Event<> GameServices::IGameServicesService::*ending;
        const char* id;
    };
    for (const Case& one : {Case{"in time", 5, &Games::LogInSuccessful, R"("player"))"},
                            {"failed", 5, &Games::LogInFailed, "none"},
                            {"too late", 16, &Games::LogInSuccessful, "none"}}) {
        World::StartAfresh();
        Games::isLoggedIn = false;
        Games::player = "player";
        StartAttribution();
        // Stopped game time must not stop the wait, which ends after about 15 seconds all the
        // same.
        Clock::SetTimeScale(0);
        RunFrames(int(one.seconds * 10), 0.1);
        EXPECT_EQ(Ids().empty(), one.seconds < 15) << one.name;
        (Core::GetService<Games>()->*one.ending).Raise();
        // Runs 16 more seconds, so that a second start would show up.
        RunFrames(160, 0.1);
        EXPECT_THAT(Ids(), ElementsAre(one.id)) << one.name;
    }
}

TEST(CustomerUserId, ComesFromTheGameWhereTheSettingsSaySo) {
    auto& service = StartAttribution(R"(,"customerUserIdSource":1,"customerUserIdSourceMigrationCompleted":true)");
    // An empty id is no id: 20 seconds later the library still waits.
    service.SetCustomUserId("");
    RunFrames(200, 0.1);
    EXPECT_THAT(Ids(), IsEmpty());
    service.SetCustomUserId("first");
    service.SetCustomUserId("second");
    EXPECT_THAT(Ids(), ElementsAre(R"("first"))"));
}
