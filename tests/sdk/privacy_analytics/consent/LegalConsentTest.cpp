/*
 * Runs the consent views that ship with the program against a scripted platform and checks what
 * they make of its replies. Replies are scripted before the call and arrive only while frames run,
 * so a task stays open until RunFrames. That gap is used to prove that a second request is turned
 * away while the first is pending.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "sdk/privacy_analytics/consent/UsercentricsConsentView.h"
#include "sdk/privacy_analytics/consent/UsercentricsLocalization.h"
#include "tests/support/Frames.h"
#include "tests/support/PhoneCalls.h"

using namespace engine;
using namespace Quorvane::Privacy;
using namespace Quorvane::Privacy::Usercentrics;
using Scripted::Entry, Scripted::StartConsents;
using testing::ElementsAre;
using testing::StartsWith;
using enum ConsentType;
using enum ConsentStatus;

static constexpr const char* platform = "com.quorvane.privacy.usercentrics.CoreUsercentrics";

/// The next question to the platform is answered so.
static void Answer(const char* question, const char* answer, const char* text) {
    // The lambda keeps the pointers, not copies of the texts, so both texts must live until the
    // platform is asked. Literals do.
    Java::Script(platform, question, [=](const JavaCall& call) { call.Answer(answer, text); });
}

TEST(LegalConsent, IsAskedForBetweenTheAgeAndTheTracking) {
    IConsentService& consents =
        StartConsents(Entry(AdvertisingIdentifier, "Quorvane.Privacy.AdvertisingIdentifierConsentView", true) + "," +
                          Entry(Legal, "Quorvane.Privacy.Usercentrics.UsercentricsConsentView", true) + "," +
                          Entry(AgeCompliance, "Quorvane.Privacy.UserAgeRange.UserAgeRangeConsentView", true),
                      R"(,"usercentrics":{"generalRuleSetId":"general","popupLayout":4,"shouldPauseEngine":false})");
    EXPECT_FALSE(consents.DidAskForConsent(AgeCompliance)) << "the start waits for nobody";
    // Gives the three automatic views, which follow one another, time to get their replies.
    RunFrames(20);
    EXPECT_TRUE(consents.DidAskForConsent(All));
    EXPECT_EQ(consents.GetConsents(Legal).size(), 6);
    EXPECT_EQ(consents.GetConsentStatus("42vRvlulK96R-F"), Granted);
    std::vector<std::string> calls = PhoneCalls("CoreUsercentrics");
    // These calls are removed so that their number does not matter to the comparison.
    std::erase(calls, "getInstance()");
    // The place is looked up before the rule set is loaded, and only then is the layer shown.
    // "general" and 4 come from the settings above.
    EXPECT_THAT(calls, ElementsAre(StartsWith("checkCountryAndRegion"), "reinitialize(\"general\")",
                                   testing::AllOf(StartsWith("showFirstLayerIfNeeded("),
                                                  testing::EndsWith(", false, 4, false)"))));
}

TEST(LegalConsent, ReadsThePlatformsAnswer) {
    StartConsents("");
    // No count means the result has no consents at all, which differs from an empty list. A null
    // error stands for any text that is not empty. Missing consents are fine only if
    // shouldCollectConsent is false; then they count as an empty list.
    const struct {
        const char *answer, *text;
        std::optional<size_t> consents;
        const char* error;
    } cases[] = {
        {"ResponseReceived", R"({"consents":[{"templateId":"a","status":true},{"templateId":"b","status":false}]})", 2,
         ""},
        {"ResponseReceived", R"({"consents":[],"shouldCollectConsent":false})", 0, ""},
        {"ResponseReceived", R"({"shouldCollectConsent":false})", 0, ""},
        {"ResponseFailed", "no network", {}, "no network"},
        {"ResponseFailed", "", {}, "Unknown error."},
        {"ResponseReceived", "no JSON", {}, nullptr},
        {"ResponseReceived", "", {}, nullptr},
        {"ResponseReceived", R"({"consents":null,"shouldCollectConsent":true})", {}, nullptr},
    };
    for (const auto& [answer, text, count, error] : cases) {
        Answer("showFirstLayerIfNeeded", answer, text);
        UsercentricsConsentView view;
        const Task<ConsentViewResult> shown = view.Show();
        // The first request is still waiting for frames, so this one is refused at once and must
        // not disturb it.
        EXPECT_EQ(view.Show().Result().Error,
                  "Unable to show Usercentrics consent view: another view is already showing.");
        RunFrames(5);
        ASSERT_TRUE(shown.IsDone());
        const ConsentViewResult result = shown.Result();
        EXPECT_EQ(result.Consents ? std::optional(result.Consents->size()) : std::nullopt, count) << text;
        if (error)
            EXPECT_EQ(result.Error, error);
        else
            EXPECT_NE(result.Error, "") << text;
        // Checks the mapping once: templateId becomes the service name, and a status of false
        // becomes Denied.
        if (count == 2) {
            EXPECT_EQ(result.Consents->at(1).ServiceIdentifier, "b");
            EXPECT_EQ(result.Consents->at(1).Status, Denied);
        }
    }
}

TEST(LegalConsent, FollowsTheRulesForMinors) {
    StartConsents("");
    UsercentricsConsentView view;
    view.SetUserUnderChildProtection(true);
    EXPECT_FALSE(view.UsingAlternativeRuleSet());
    view.SetUserUnderChildProtection(false);
    EXPECT_TRUE(view.UsingAlternativeRuleSet());
    // Back to a minor after an adult: the alternative rule set must not stick.
    view.SetUserUnderChildProtection(true);
    EXPECT_FALSE(view.UsingAlternativeRuleSet());
}

TEST(LegalConsent, LooksUpThePlaceOnce) {
    StartConsents("");
    const auto lookUp = [] { return UsercentricsLocalization::GetCountryAndRegion(); };
    Java::Script(platform, "checkCountryAndRegion", [](const JavaCall&) { throw JavaError("not today"); });
    // The exception reaches the caller and is not remembered. The lookup after it starts anew
    // instead of being refused as already running.
    EXPECT_THROW(lookUp().Result(), JavaError);

    Answer("checkCountryAndRegion", "GetLocalizationFailed", "no network");
    const auto first = lookUp();
    // Refused because the first lookup has no reply yet. The refusal is not kept as the answer.
    EXPECT_EQ(lookUp().Result().error,
              "Unable to get Usercentrics status: another method is already obtaining status.");
    RunFrames(5);
    EXPECT_EQ(first.Result().error, "no network");
    Answer("checkCountryAndRegion", "GetLocalizationFailed", "another one");
    // The new script is not used: the first reply is kept for later lookups, even though it was a
    // failure.
    EXPECT_EQ(lookUp().Result().error, "no network");
}
