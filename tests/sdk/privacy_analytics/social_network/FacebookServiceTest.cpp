/*
 * Drives the Facebook service against a scripted social network and scripted consents, and checks
 * which calls reach the network and in what order. The fixture provides the app's id and token,
 * starts the consents and then looks up the service. Tests act on the service or answer a consent,
 * run frames where the work is deferred, and read the network's calls back from the journal. Each
 * reading moves a mark forward, so an expectation covers just the calls since the one before.
 */
#include "sdk/privacy_analytics/social_network/FacebookService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/outside/SocialNetwork.h"
#include "engine/storage/Resources.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"
#include "tests/support/ScriptedConsent.h"

using namespace engine;
using namespace Quorvane::Facebook;
using enum Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr const char* networkId = "ocv9HNX_g";
constexpr const char* init = R"(Init("app", "token", true, false, true, false, true, null, "en_US"))";

class Friends : public testing::Test {
protected:
    Friends() {
        BringOwnNeighbours("sdk_privacy_analytics_social_network");
        Resources::Provide("Core/config.json", R"({"facebook":{"appId":"app","clientToken":"token"}})");
        consents = ScriptedConsent::Start();
        service = Core::GetService<IFacebookService>();
    }
    /// What the network was told since the last question.
    std::vector<std::string> Calls() {
        const std::string network = "SocialNetwork.";
        std::vector<std::string> calls;
        for (const auto& entry : Journal::Since(mark, {Journal::Kind::Sdk}))
            if (entry.text.starts_with(network)) calls.push_back(entry.text.substr(network.size()));
        // Moving the mark makes reading destructive: a second call in a row returns an empty list,
        // which the IsEmpty checks rely on.
        mark = Journal::Mark();
        return calls;
    }

    ScriptedConsent* consents;
    IFacebookService* service;

private:
    uint64_t mark = 0;
};

}  // namespace

TEST_F(Friends, HearOfEventsFromBeforeTheStartInOrder) {
    std::vector<std::string> heardBeforeStart;
    // Calls() runs inside the handler, so the list holds exactly what the network got before
    // SdkInitialized was raised.
    service->SdkInitialized.Subscribe([&] { heardBeforeStart = Calls(); });
    service->LogEvent("a");
    service->LogLevelEvent(3);
    // This purchase turns up neither in the list taken at the start nor in the later one: events
    // logged too early are kept and sent, purchases are not.
    service->LogPurchase(5, "USD");
    service->InitializeSdk();
    // The second call must add no second Init to the list below.
    service->InitializeSdk();
    RunFrames(2);
    EXPECT_THAT(heardBeforeStart, ElementsAre(init, "SetAutoLog(false)", "Activate()", R"(LogEvent("a", null, null))",
                                              R"(LogEvent("fb_mobile_level_achieved", null, {fb_level=3}))"));

    service->LogCompletedTutorial("intro", false);
    service->LogSpentCreditsEvent("car", "vehicle", 2.5f);
    service->LogPurchase(5, "USD");
    EXPECT_THAT(Calls(), ElementsAre(R"(LogEvent("fb_mobile_tutorial_completion", null, )"
                                     R"({fb_content_id="intro", fb_success=0}))",
                                     R"(LogEvent("fb_mobile_spent_credits", 2.5, )"
                                     R"({fb_content_id="car", fb_content_type="vehicle"}))",
                                     R"(LogPurchase(5, "USD", null))"));
}

TEST_F(Friends, StartOnceTheAnswerAboutTrackingIsKnown) {
    // An answer about the network itself does not start it; the service waits for the one about
    // the advertising identifier.
    consents->Answer({{networkId, Denied}});
    EXPECT_THAT(Calls(), IsEmpty()) << "another consent";
    consents->Answer(ConsentType::AdvertisingIdentifier, Denied);
    RunFrames(2);
    EXPECT_THAT(Calls(), ElementsAre(init, "SetAutoLog(false)", "SetTracking(false)", "Activate()"));
    // After the start, consent for the network switches automatic logging on, while a later answer
    // about tracking sends nothing.
    consents->Answer({{networkId, Granted}});
    EXPECT_THAT(Calls(), ElementsAre("SetDataOptions([])", "SetAutoLog(true)"));
    consents->Answer(ConsentType::AdvertisingIdentifier, Granted);
    EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(Friends, AreAskedAgainOnlyAfterAFailureThatMayPass) {
    // A runtime_error leaves the way open for another attempt, so the next InitializeSdk calls
    // Init again. That attempt ends in invalid_argument, which is final: two calls below, but one
    // Init.
    SocialNetwork::answers.onInit = [] { throw std::runtime_error("no memory"); };
    consents->Answer(ConsentType::AdvertisingIdentifier, Unavailable);
    EXPECT_THAT(Calls(), ElementsAre(init));
    SocialNetwork::answers.onInit = [] { throw std::invalid_argument("no such app"); };
    service->InitializeSdk();
    service->InitializeSdk();
    EXPECT_THAT(Calls(), ElementsAre(init));
}

TEST_F(Friends, AnswerALogInWhoseTokensStayOutOfTheLog) {
    // Both tokens begin with "demo-a" and the user's name does not, so a single substring check at
    // the end covers both tokens.
    SocialNetwork::answers.logIn.authenticationToken = "demo-authentication";
    SocialNetwork::answers.logIn.raw = R"({"token":"demo-access"})";
    std::optional<ILoginResult> result;
    const auto keep = [&](const ILoginResult& answer) { result = answer; };
    // A log-in asked for before the start is dropped, not queued: its callback stays silent even
    // once the SDK runs.
    service->FacebookLogin({"email"}, keep);
    service->InitializeSdk();
    RunFrames(2);
    EXPECT_FALSE(result) << "asked before the start";

    int pages = 0;
    service->ViewWillShow.Subscribe([&] { ++pages; });
    service->ViewClosed.Subscribe([&] { pages += 10; });
    // An empty callback must be accepted too. Both log-ins show and close a page, which gives 2 *
    // (1 + 10) = 22.
    service->FacebookLogin({"email"}, {});
    service->FacebookLogin({"email"}, keep);
    RunFrames(2);
    EXPECT_EQ(pages, 22);
    ASSERT_TRUE(result);
    EXPECT_TRUE(result->IsLoggedIn);
    EXPECT_EQ(result->AccessTokenString, "demo-access");
    EXPECT_THAT(result->Permissions, ElementsAre("email"));
    EXPECT_THAT(result->ToText(), AllOf(HasSubstr("demo-user"), Not(HasSubstr("demo-a"))));
}
